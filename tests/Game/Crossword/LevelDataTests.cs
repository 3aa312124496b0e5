namespace Quillet.Tests;

public class LevelDataTests : DataTest
{
    [Theory]
    [InlineData(0, 0, 0, 1, 12)]
    [InlineData(0, 0, 11, 12, 12)]
    [InlineData(0, 1, 0, 13, 30)]
    [InlineData(0, 4, 17, 84, 84)]
    [InlineData(1, 0, 0, 85, 102)]
    [InlineData(2, 0, 0, 175, 192)]
    public void LevelsAreNumberedThroughAllWorlds(int world, int subWorld, int level, int number, int lastOfSubWorld)
    {
        var data = GameData.LevelData;
        (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel) = (world, subWorld, level);
        Assert.Equal(number, data.CurrentAbsUnlockLevel);
        Assert.Equal(lastOfSubWorld, data.NextSubworldAbsUnlockLevel);
        Assert.Equal((world, subWorld, level), LevelData.FromAbsoluteLevel(number));
    }

    [Fact]
    public void DamagedRecordsAreTakenAsEmpty()
    {
        UPlayerPrefs.SetString("ButterflyUnlockLevel", "{ 1: ");
        UPlayerPrefs.SetString("ButterflySubworldClaimBox", """{"2":5}""");
        CPlayerPrefs.SetString("level_progress", "?");
        var data = GameData.LevelData;
        Assert.Equal((0, 5, -1), (data.GetButterflyUnlockLevel(1), data.GetButterflyClaimBox(2), data.GetButterflyClaimBox(1)));
        Assert.Empty(data.LevelProgress);
        Assert.NotEmpty(Errors);
        Errors.Clear();
    }

    [Theory]
    [InlineData(0, 0, 12, 0, 0, 11)]
    [InlineData(1, 5, -1, 1, 4, 0)]
    [InlineData(-3, 0, 17, 0, 0, 11)]
    [InlineData(10, 0, 0, 10, 0, 0)]
    public void InvalidLevelIsReplacedByTheNearest(int world, int subWorld, int level, int nearWorld, int nearSubWorld, int nearLevel)
    {
        CPlayerPrefs.SetInt("unlocked_world", world);
        CPlayerPrefs.SetInt("unlocked_sub_world", subWorld);
        CPlayerPrefs.SetInt("unlocked_level", level);
        var data = GameData.LevelData;
        Assert.Equal((nearWorld, nearSubWorld, nearLevel), (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel));
        Assert.Equal(world == 10 ? 0 : 1, Errors.Count);
        Errors.Clear();
    }

    /// <summary>
    /// A copy tells the place too.
    /// Where the map is shorter than it was, the player waits behind its end, and goes on when it is whole again.
    /// </summary>
    [Theory]
    [InlineData(2, 20)]
    [InlineData(20, 2)]
    public void AShorterMapTakesNoLevels(int worlds, int more)
    {
        var data = GameData.LevelData;
        (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel) = (6, 3, 9);
        foreach (var count in new[] { worlds, more })
        {
            RestartWithManagers();
            GameData.MapData = new MapData([.. Enumerable.Repeat(new MapWorldData(), count)]);
            GameData.LevelData.RepairUnlockedLevel();
            Assert.Equal((6, 3, 9, count < 6),
                (GameData.LevelData.UnlockedWorld, GameData.LevelData.UnlockedSubWorld, GameData.LevelData.UnlockedLevel, GameData.LevelData.HasPassAllLevel()));
        }
        CPlayerPrefs.SetString("unlocked_sub_world", "x");
        RestartWithManagers();
        Assert.Equal((6, 3, 9), (GameData.LevelData.UnlockedWorld, GameData.LevelData.UnlockedSubWorld, GameData.LevelData.UnlockedLevel));
        Errors.Clear();
    }

    [Theory]
    [InlineData("3|1|VA|dog", "DOG", 3, 1, false, true)]
    [InlineData("0|2|H|Iris", "IRIS", 0, 2, true, false)]
    [InlineData("3|1|X|dog", "DOG", 3, 1, false, false)]
    [InlineData("3|1|dog", "", 0, 0, false, false)]
    [InlineData("3|1|H|dog|x", "", 0, 0, false, false)]
    [InlineData("3|300|H|dog", "", 0, 0, false, false)]
    [InlineData("3|1|H|", "", 0, 0, false, false)]
    public void AnAnswerThatCannotBeReadIsLeftOut(string text, string word, int row, int column, bool across, bool coins)
    {
        var info = new AnswerInfo(text);
        Assert.Equal((word, row, column, across, coins), (info.answer, info.firstLetterRow, info.firstLetterCol, info.isHorizontal, info.isAloneWord));
        var level = new GameLevel(new() { answers = ["0|0|H|first", text] });
        Assert.Equal(word == "" ? ["FIRST"] : ["FIRST", word], level.Answers);
        Assert.Equal(level.Answers.Count, level.data.Length);
        if (word == "") Errors.Clear();
    }

    [Fact]
    public void BonusWordsAreFoundByLength()
    {
        var (three, four) = (new TSTNode(), new TSTNode());
        foreach (var word in new[] { "cat", "car", "bee", "cat" }) three.Put(word);
        four.Put("cart");
        Assert.False(GameData.BonusData.IsExitInBonusWords("cat"));
        GameData.BonusData.AddToWordList(0, three);
        GameData.BonusData.AddToWordList(1, four);
        GameData.BonusData.AddToWordList(0, four);
        Assert.Equal(["Cat", "CAR", "bee", "cart"],
            new[] { "Cat", "CAR", "bee", "cart", "ca", "c", "", "cars", "cab", "carts", "bees" }.Where(GameData.BonusData.IsExitInBonusWords));
        Assert.False(four.Get("car"));
        Assert.Throws<ArgumentException>(() => three.Put(""));
    }
}
