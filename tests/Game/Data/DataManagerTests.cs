namespace Quillet.Tests;

public class DataManagerTests : DataTest
{
    [Fact]
    public void TheStartLoadsStepByStep()
    {
        var before = Game.CurrencyData;
        var start = Game.StartCoroutine(Game.Init());
        for (var frames = 0; frames < 7; frames++)
        {
            Assert.False(start.IsDone);
            Step();
        }
        Assert.True(start.IsDone);
        Assert.Same(before, Game.CurrencyData);
        Assert.True(UPlayerPrefs.HasKey("CPlayerLoginDay"));
    }

    [Fact]
    public void TheLevelComesFromItsSubWorldsFile()
    {
        Write("level/level_0_1.json", """
            { "Layouts": [
                { "level": 1, "letter": "TEA", "row": 3, "col": 3, "answers": ["0|0|H|tea", "0|2|VA|ate"] },
                { "level": 2, "letter": "CAT", "row": 1, "col": 3, "answers": ["0|0|H|cat"] } ] }
            """);
        (Game.LevelData.CurrentWorld, Game.LevelData.CurrentSubWorld) = (0, 1);
        Game.LoadLevel(0, 1);
        var loaded = Game.WordData.GameNormalSubWorld;
        Game.LoadLevel(0, 1);
        Assert.Same(loaded, Game.WordData.GameNormalSubWorld);

        var level = Game.GetGameLevel(0, 1, 0)!;
        var (tea, ate) = (level.data[0], level.data[1]);
        Assert.Equal(("TEA", true, false), (tea.answer, tea.isHorizontal, tea.isAloneWord));
        Assert.Equal(("ATE", false, true, 0, 2), (ate.answer, ate.isHorizontal, ate.isAloneWord, ate.firstLetterRow, ate.firstLetterCol));
        Assert.Equal(LevelData.LevelType.Easy, Game.LevelData.CurrentLevelType);
        Assert.Null(Game.GetGameLevel(0, 1, 2));
        Assert.Throws<FileNotFoundException>(() => LevelAssetLoadUtils.GetSubWorld(0, 2));
    }

    /// <summary>The player has 200 coins and stands at level 1; the hard layout was never served.</summary>
    [Theory]
    [InlineData(LevelData.LevelType.Default, 200, 10000, true)]
    [InlineData(LevelData.LevelType.Default, 201, 0, false)]
    [InlineData(LevelData.LevelType.Default, 0, 10001, false)]
    [InlineData(LevelData.LevelType.Easy, 0, 0, false)]
    [InlineData(LevelData.LevelType.Hard, 999, 99999, true)]
    public void AHardLevelIsForThoseWhoCanAffordIt(LevelData.LevelType type, int coins, int distance, bool hard)
    {
        Game.BusinessData.ConfigData.SetUserConfigData(new UserConfig
        {
            ConfigLevelDifficulty = new() { LevelDifficultyAdjustCoins = coins, LevelDifficultyAdjustIndex = distance },
        });
        Game.WordData.GameNormalSubWorld = new SubWorld(new() { Layouts = [new() { letter = "CAT" }] });
        Game.WordData.AttatchWordLib = new();
        Game.WordData.GameHardSubWorld = new SubWorld(new() { Layouts = [new() { letter = "QUARTZ" }] });
        Game.LevelData.CurrentLevelType = type;
        Assert.Equal(hard ? "QUARTZ" : "CAT", Game.GetGameLevel(0, 0, 0)!.letter);
        Assert.Equal(hard, Game.LevelData.IsDynamicLevel);
        Assert.Equal(hard ? 1 : -9999, Game.LevelData.DynamicLevel);
        Assert.Equal(hard ? LevelData.LevelType.Hard : LevelData.LevelType.Easy, Game.LevelData.CurrentLevelType);

        Game.WordData.AttatchWordLib = null;
        Assert.Equal("CAT", Game.GetGameLevel(0, 0, 0)!.letter);
    }

    [Fact]
    public void TheLastBoughtOfTheOfferedProductsIsNamed()
    {
        Assert.Null(Game.GetMaxPriceIapItem());
        Game.BusinessData.ConfigData.SetUserConfigData(new UserConfig());
        Assert.Equal("", Game.GetMaxPriceIapItem());
        foreach (var product in new[] { "b", "a", "gone" }) Game.ShopData.PurchasedItems[product] = 1;
        foreach (var product in new[] { "a", "b", "c" }) Game.ShopData.ServerProductList[product] = new() { id = "id of " + product };
        Assert.Equal("id of a", Game.GetMaxPriceIapItem());
    }
}
