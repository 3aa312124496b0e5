/*
 * Checks how the player's position is numbered, stored and repaired, and how answers and bonus
 * words are read. Most tests write values through Player.LevelData or directly into CPlayerPrefs
 * and UPlayerPrefs, often damaged ones, and then look at what Player.LevelData makes of them.
 * RestartWithManagers simulates a new start, after which Player.LevelData has to be fetched again.
 * Tests that provoke errors empty the Errors list when they are done with it.
 */
namespace Quillet.Tests;

/// <summary>The player's position in the word game, and the data of its levels.</summary>
public class LevelDataTests : DataTest
{
    /// <summary>
    /// The first sub-world has 12 levels, the others here have 18. World 0 thus ends at 12 + 4 * 18
    /// = 84, and world 2 starts at 84 + 90 + 1 = 175. Positions count from 0, numbers from 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 1, 12)]
    [InlineData(0, 0, 11, 12, 12)]
    [InlineData(0, 1, 0, 13, 30)]
    [InlineData(0, 4, 17, 84, 84)]
    [InlineData(1, 0, 0, 85, 102)]
    [InlineData(2, 0, 0, 175, 192)]
    public void LevelsAreNumberedAcrossAllWorlds(int world, int subWorld, int level, int number, int lastOfSubWorld)
    {
        var data = Player.LevelData;
        (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel) = (world, subWorld, level);
        Assert.Equal(number, data.CurrentAbsUnlockLevel);
        Assert.Equal(lastOfSubWorld, data.NextSubworldAbsUnlockLevel);
        // The way back from the number must lead to the same position.
        Assert.Equal((world, subWorld, level), LevelPositions.FromNumber(number));
    }

    [Fact]
    public void DamagedProgressIsTreatedAsEmpty()
    {
        // The first text is cut off, the second is valid: one damaged entry must not affect the
        // other. A missing entry reads as 0 for unlocked levels, but as -1 for claimed boxes.
        UPlayerPrefs.SetString("ButterflyUnlockLevel", "{ 1: ");
        UPlayerPrefs.SetString("ButterflySubworldClaimBox", """{"2":5}""");
        CPlayerPrefs.SetString("level_progress", "?");
        var data = Player.LevelData;
        Assert.Equal(0, data.GetButterflyUnlockLevel(1));
        Assert.Equal(5, data.GetButterflyClaimBox(2));
        Assert.Equal(-1, data.GetButterflyClaimBox(1));
        Assert.Empty(data.LevelProgress);
        Assert.NotEmpty(Errors);
        Errors.Clear();
    }

    /// <summary>
    /// Each part is moved into its range separately: level 12 becomes 11, the last of the first
    /// sub-world; sub-world 5 becomes 4; negative values become 0. The last row is valid and stays.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 12, 0, 0, 11)]
    [InlineData(1, 5, -1, 1, 4, 0)]
    [InlineData(-3, 0, 17, 0, 0, 11)]
    [InlineData(10, 0, 0, 10, 0, 0)]
    public void InvalidLevelIsReplacedByTheNearest(
        int world, int subWorld, int level, int nearestWorld, int nearestSubWorld, int nearestLevel)
    {
        CPlayerPrefs.SetInt("unlocked_world", world);
        CPlayerPrefs.SetInt("unlocked_sub_world", subWorld);
        CPlayerPrefs.SetInt("unlocked_level", level);
        var data = Player.LevelData;
        Assert.Equal((nearestWorld, nearestSubWorld, nearestLevel), (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel));
        // A repaired position is reported once, even if two of its parts were wrong.
        Assert.Equal(world == 10 ? 0 : 1, Errors.Count);
        Errors.Clear();
    }

    /// <summary>
    /// If the map has fewer worlds than before, the player keeps their position behind its end, and continues there when the worlds are back.
    /// A damaged value of the position is restored from a copy.
    /// </summary>
    [Theory]
    [InlineData(2, 20)]
    [InlineData(20, 2)]
    public void PositionIsKeptWhenTheMapGetsShorter(int worldsBefore, int worldsAfter)
    {
        var data = Player.LevelData;
        (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel) = (6, 3, 9);
        foreach (var count in new[] { worldsBefore, worldsAfter })
        {
            RestartWithManagers();
            // The map has to be replaced before the position is read and repaired, since the
            // repair depends on the number of worlds.
            Player.MapData = new MapData([.. Enumerable.Repeat(new MapWorldData(), count)]);
            data = Player.LevelData;
            data.RepairUnlockedLevel();
            // With 2 worlds, world 6 lies behind the end and counts as everything passed. With 20
            // it is an ordinary position again. The repair must not pull it back in either case.
            Assert.Equal((6, 3, 9, count < 6), (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel, data.HasPassAllLevel()));
        }

        // Not a number, so the sub-world can only come from the copy.
        CPlayerPrefs.SetString("unlocked_sub_world", "x");
        RestartWithManagers();
        data = Player.LevelData;
        Assert.Equal((6, 3, 9), (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel));
        Errors.Clear();
    }

    /// <summary>The stored position and its copy are damaged, but not the number of won levels.</summary>
    [Fact]
    public void DamagedPositionIsRestoredFromTheWonLevels()
    {
        var data = Player.LevelData;
        (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel) = (6, 3, 9);
        // The number of the newest level counts from 1, so one less is the number of won levels.
        // Here that is 598 - 1 = 597, from which the position can be calculated.
        data.UnlockedMapLevel = data.CurrentAbsUnlockLevel - 1;
        CPlayerPrefs.SetString("unlocked_sub_world", "x");
        UPlayerPrefs.SetString(PrefKeys.New_Unlocked_Sub_World, "x");
        RestartWithManagers();
        data = Player.LevelData;
        Assert.Equal((6, 3, 9), (data.UnlockedWorld, data.UnlockedSubWorld, data.UnlockedLevel));
        Errors.Clear();
    }

    /// <summary>
    /// The fields are row, column, direction and word. H is horizontal, and the A in VA sets
    /// isAloneWord. An unknown direction such as X is read as vertical, but a wrong number of
    /// fields, a row of 300 or an empty word makes the whole answer invalid.
    /// </summary>
    [Theory]
    [InlineData("3|1|VA|dog", "DOG", 3, 1, false, true)]
    [InlineData("0|2|H|Iris", "IRIS", 0, 2, true, false)]
    [InlineData("3|1|X|dog", "DOG", 3, 1, false, false)]
    [InlineData("3|1|dog", "", 0, 0, false, false)]
    [InlineData("3|1|H|dog|x", "", 0, 0, false, false)]
    [InlineData("3|300|H|dog", "", 0, 0, false, false)]
    [InlineData("3|1|H|", "", 0, 0, false, false)]
    public void InvalidAnswersAreLeftOut(string text, string word, int row, int column, bool isHorizontal, bool hasCoins)
    {
        var info = new AnswerInfo(text);
        Assert.Equal(word, info.Answer);
        Assert.Equal(row, info.firstLetterRow);
        Assert.Equal(column, info.firstLetterCol);
        Assert.Equal(isHorizontal, info.isHorizontal);
        Assert.Equal(hasCoins, info.isAloneWord);
        // The valid first word must survive next to an invalid one, and the placed words must stay
        // in step with the answers.
        var level = new GameLevel(new() { Answers = ["0|0|H|first", text] });
        Assert.Equal(word == "" ? ["FIRST"] : ["FIRST", word], level.Answers);
        Assert.Equal(level.Answers.Count, level.PlacedWords.Length);
        if (word == "") Errors.Clear();
    }

    [Fact]
    public void BonusWordsAreFoundInTheListOfTheirLength()
    {
        var threeLetters = new TSTNode();
        var fourLetters = new TSTNode();
        foreach (var word in new[] { "cat", "car", "bee", "cat" }) threeLetters.Put(word);
        fourLetters.Put("cart");
        // Before a list is added, a lookup finds nothing and doesn't throw.
        Assert.False(Player.BonusData.IsExitInBonusWords("cat"));
        Player.BonusData.AddToWordList(0, threeLetters);
        Player.BonusData.AddToWordList(1, fourLetters);
        // A second list for the same index must not displace the words of the first: "cat" is
        // still found below.
        Player.BonusData.AddToWordList(0, fourLetters);
        // Upper and lower case are treated alike. Beginnings of words, such as "ca", and longer
        // forms, such as "carts", are no matches.
        Assert.Equal(["Cat", "CAR", "bee", "cart"],
            new[] { "Cat", "CAR", "bee", "cart", "ca", "c", "", "cars", "cab", "carts", "bees" }.Where(Player.BonusData.IsExitInBonusWords));
        Assert.False(fourLetters.Get("car"));
        Assert.Throws<ArgumentException>(() => threeLetters.Put(""));
    }
}
