/*
 * Checks how the data manager starts up, loads sub-worlds and chooses between normal and hard
 * levels, with small level files and configurations written by the tests. LoadLevel puts a
 * sub-world into WordData, and GetGameLevel then takes a level from it by index. GetGameLevel also
 * updates the level type and the last dynamic level in LevelData, so the tests set up that state
 * before the call and check it afterwards.
 */
namespace Quillet.Tests;

/// <summary>Loading of the player's data and of levels.</summary>
public class DataManagerTests : DataTest
{
    [Fact]
    public void DataIsInitialisedOverSeveralFrames()
    {
        var before = Player.CurrencyData;
        var start = Player.StartCoroutine(Player.Init());
        // Init needs exactly seven frames: it is unfinished before each of them and done right
        // after the seventh.
        for (var frames = 0; frames < 7; frames++)
        {
            Assert.False(start.IsDone);
            PlayFrame();
        }
        Assert.True(start.IsDone);
        // Init has to fill the existing object, as a replaced one would leave earlier references
        // with outdated data.
        Assert.Same(before, Player.CurrencyData);
        Assert.True(UPlayerPrefs.HasKey("CPlayerLoginDay"));
    }

    [Fact]
    public void LevelsAreLoadedFromTheFileOfTheirSubWorld()
    {
        // An answer consists of row, column, direction and word. "0|2|VA|ate" starts in row 0,
        // column 2, runs vertically because of the V, and is an alone word because of the A. Words
        // come back in capitals.
        WriteContent("level/level_0_1.json", """
            { "Layouts": [
                { "level": 1, "letter": "TEA", "row": 3, "col": 3, "answers": ["0|0|H|tea", "0|2|VA|ate"] },
                { "level": 2, "letter": "CAT", "row": 1, "col": 3, "answers": ["0|0|H|cat"] } ] }
            """);
        Player.LevelData.CurrentWorld = 0;
        Player.LevelData.CurrentSubWorld = 1;
        Player.LoadLevel(0, 1);
        var loaded = Player.WordData.GameNormalSubWorld;
        Player.LoadLevel(0, 1);
        // Loading the same sub-world again keeps the object that is already there.
        Assert.Same(loaded, Player.WordData.GameNormalSubWorld);

        var level = Player.GetGameLevel(0, 1, 0)!;
        var tea = level.PlacedWords[0];
        var ate = level.PlacedWords[1];
        Assert.Equal("TEA", tea.Answer);
        Assert.True(tea.isHorizontal);
        Assert.False(tea.isAloneWord);
        Assert.Equal("ATE", ate.Answer);
        Assert.False(ate.isHorizontal);
        Assert.True(ate.isAloneWord);
        Assert.Equal(0, ate.firstLetterRow);
        Assert.Equal(2, ate.firstLetterCol);
        Assert.Equal(LevelData.LevelType.Easy, Player.LevelData.CurrentLevelType);
        // The last argument is an index from zero, so 2 is past the two layouts.
        Assert.Null(Player.GetGameLevel(0, 1, 2));
        Assert.Throws<FileNotFoundException>(() => LevelAssetLoadUtils.GetSubWorld(0, 2));

        WriteContent("level/level_1_1.json", """{ "Layouts": [{ "level": 1, "letter": "DOG", "row": 1, "col": 3, "answers": ["0|0|H|dog"] }] }""");
        Player.LoadLevel(1, 1);
        Assert.Equal("DOG", Player.GetGameLevel(1, 1, 0)!.Letters);
        // Without a file there is no level, not one of another sub-world.
        Player.LoadLevel(1, 2);
        Assert.Null(Player.GetGameLevel(1, 2, 0));
        Assert.Single(Errors);
        Errors.Clear();
    }

    /// <summary>The player has 200 coins, is at level 1, and hasn't had a hard level yet.</summary>
    /// <param name="coins">Coins that the player needs for hard levels.</param>
    /// <param name="distance">Minimum distance between two hard levels.</param>
    [Theory]
    [InlineData(LevelData.LevelType.Default, 200, 10000, true)]
    [InlineData(LevelData.LevelType.Default, 201, 0, false)]
    [InlineData(LevelData.LevelType.Default, 0, 10001, false)]
    [InlineData(LevelData.LevelType.Easy, 0, 0, false)]
    [InlineData(LevelData.LevelType.Hard, 999, 99999, true)]
    public void HardLevelsAreForPlayersWithEnoughCoins(LevelData.LevelType type, int coins, int distance, bool isHard)
    {
        // Both limits are inclusive. The last dynamic level starts at -9999, so at level 1 the
        // distance is 1 + 9999 = 10000, which meets a minimum of 10000 but not 10001. The limits
        // count only for the type Default; Easy and Hard are already decided and stay as they are.
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig
        {
            ConfigLevelDifficulty = new() { LevelDifficultyAdjustCoins = coins, LevelDifficultyAdjustIndex = distance },
        });
        Player.WordData.GameNormalSubWorld = new SubWorld(new() { Layouts = [new() { Letters = "CAT" }] });
        Player.WordData.AttatchWordLib = new();
        Player.WordData.GameHardSubWorld = new SubWorld(new() { Layouts = [new() { Letters = "QUARTZ" }] });
        Player.LevelData.CurrentLevelType = type;
        Assert.Equal(isHard ? "QUARTZ" : "CAT", Player.GetGameLevel(0, 0, 0)!.Letters);
        Assert.Equal(isHard, Player.LevelData.IsDynamicLevel);
        Assert.Equal(isHard ? 1 : -9999, Player.LevelData.DynamicLevel);
        Assert.Equal(isHard ? LevelData.LevelType.Hard : LevelData.LevelType.Easy, Player.LevelData.CurrentLevelType);

        // Without this library the normal level is returned, even if the type is already Hard.
        Player.WordData.AttatchWordLib = null;
        Assert.Equal("CAT", Player.GetGameLevel(0, 0, 0)!.Letters);
    }

    [Fact]
    public void LastBoughtProductThatIsStillOfferedIsReturned()
    {
        Assert.Null(Player.GetMaxPriceIapItem());
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig());
        Assert.Equal("", Player.GetMaxPriceIapItem());
        foreach (var product in new[] { "b", "a", "gone" }) Player.ShopData.PurchasedItems[product] = 1;
        foreach (var product in new[] { "a", "b", "c" }) Player.ShopData.ServerProductList[product] = new() { id = "id of " + product };
        // "gone" was bought last but isn't offered, and "c" is offered but wasn't bought. That
        // leaves "a", bought after "b". The result is the product's id, not its key.
        Assert.Equal("id of a", Player.GetMaxPriceIapItem());
    }
}
