namespace Quillet.Tests;

/// <summary>Loading of the player's data and of levels.</summary>
public class DataManagerTests : DataTest
{
    [Fact]
    public void DataIsInitialisedOverSeveralFrames()
    {
        var before = GameData.CurrencyData;
        var start = GameData.StartCoroutine(GameData.Init());
        for (var frames = 0; frames < 7; frames++)
        {
            Assert.False(start.IsDone);
            PlayFrame();
        }
        Assert.True(start.IsDone);
        Assert.Same(before, GameData.CurrencyData);
        Assert.True(UPlayerPrefs.HasKey("CPlayerLoginDay"));
    }

    [Fact]
    public void LevelsAreLoadedFromTheFileOfTheirSubWorld()
    {
        WriteContent("level/level_0_1.json", """
            { "Layouts": [
                { "level": 1, "letter": "TEA", "row": 3, "col": 3, "answers": ["0|0|H|tea", "0|2|VA|ate"] },
                { "level": 2, "letter": "CAT", "row": 1, "col": 3, "answers": ["0|0|H|cat"] } ] }
            """);
        GameData.LevelData.CurrentWorld = 0;
        GameData.LevelData.CurrentSubWorld = 1;
        GameData.LoadLevel(0, 1);
        var loaded = GameData.WordData.GameNormalSubWorld;
        GameData.LoadLevel(0, 1);
        Assert.Same(loaded, GameData.WordData.GameNormalSubWorld);

        var level = GameData.GetGameLevel(0, 1, 0)!;
        var tea = level.PlacedWords[0];
        var ate = level.PlacedWords[1];
        Assert.Equal(("TEA", true, false), (tea.Answer, tea.isHorizontal, tea.isAloneWord));
        Assert.Equal(("ATE", false, true, 0, 2), (ate.Answer, ate.isHorizontal, ate.isAloneWord, ate.firstLetterRow, ate.firstLetterCol));
        Assert.Equal(LevelData.LevelType.Easy, GameData.LevelData.CurrentLevelType);
        Assert.Null(GameData.GetGameLevel(0, 1, 2));
        Assert.Throws<FileNotFoundException>(() => LevelAssetLoadUtils.GetSubWorld(0, 2));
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
        GameData.BusinessData.ConfigData.SetUserConfigData(new UserConfig
        {
            ConfigLevelDifficulty = new() { LevelDifficultyAdjustCoins = coins, LevelDifficultyAdjustIndex = distance },
        });
        GameData.WordData.GameNormalSubWorld = new SubWorld(new() { Layouts = [new() { Letters = "CAT" }] });
        GameData.WordData.AttatchWordLib = new();
        GameData.WordData.GameHardSubWorld = new SubWorld(new() { Layouts = [new() { Letters = "QUARTZ" }] });
        GameData.LevelData.CurrentLevelType = type;
        Assert.Equal(isHard ? "QUARTZ" : "CAT", GameData.GetGameLevel(0, 0, 0)!.Letters);
        Assert.Equal(isHard, GameData.LevelData.IsDynamicLevel);
        Assert.Equal(isHard ? 1 : -9999, GameData.LevelData.DynamicLevel);
        Assert.Equal(isHard ? LevelData.LevelType.Hard : LevelData.LevelType.Easy, GameData.LevelData.CurrentLevelType);

        GameData.WordData.AttatchWordLib = null;
        Assert.Equal("CAT", GameData.GetGameLevel(0, 0, 0)!.Letters);
    }

    [Fact]
    public void LastBoughtProductThatIsStillOfferedIsReturned()
    {
        Assert.Null(GameData.GetMaxPriceIapItem());
        GameData.BusinessData.ConfigData.SetUserConfigData(new UserConfig());
        Assert.Equal("", GameData.GetMaxPriceIapItem());
        foreach (var product in new[] { "b", "a", "gone" }) GameData.ShopData.PurchasedItems[product] = 1;
        foreach (var product in new[] { "a", "b", "c" }) GameData.ShopData.ServerProductList[product] = new() { id = "id of " + product };
        Assert.Equal("id of a", GameData.GetMaxPriceIapItem());
    }
}
