using static Quillet.Game.Const.EventQuestType;

namespace Quillet.Tests;

/// <summary>What players keep when they close the game during a level, and what its win brings.</summary>
public class UnfinishedLevelTests : GameTest
{
    private static BaseGame Board => LevelMaster.Instance.gamePtr;
    private static SkillManager Hints => Board._skillManager;
    private static CurrencyData Money => Player.CurrencyData;

    /// <summary>What the player owns, in this level and elsewhere. Includes coins that are still flying to the balance.</summary>
    private static (string Words, int CoinsOnBoard, string BonusWords, int Points, int Hints, int Coins) Belongings => (
        ShownWords,
        Board.allCells.Count(static cell => cell.isCoin),
        string.Join(' ', Board.ExtraWordController!.ExtraWords),
        Player.ScoreData.Score,
        Player.SkillData.NormalHintRemainCount + Player.SkillData.SpecificHintRemainCount + Player.SkillData.MultiHintRemainCount,
        Money.CurrentBalance + Money.PendingBalance);

    /// <summary>
    /// Opens a level for a player with one hint of each kind. Its words are RED, EAR, BED and BREAD, and there is a coin on each letter of the last one.
    /// </summary>
    private void StartWithHints()
    {
        StartGame();
        SetNewestLevel(23);
        Player.GuideData.CheckToClose();
        // Otherwise the coin jar would introduce itself.
        Player.PiggyBankData.IsActive = true;
        Money.SetBalance(1000);
        Player.SkillData.AddNormalHintCount(1);
        Player.SkillData.AddSpecificHintCount(1);
        Player.SkillData.AddMultiHintCount(1);
        StartAgain();
        Assert.Equal("... ... ... .....", ShownWords);
    }

    private void StartAgain()
    {
        Restart();
        StartGame();
        PlayFor(3);
        Assert.True(SpinWait.SpinUntil(static () => Player.BonusData.IsExitInBonusWords("quizzes"), TimeSpan.FromSeconds(30)));
    }

    private static void FindWords(params string[] words)
    {
        foreach (var word in words) Board.AnswerCheckQueue(word);
    }

    [Fact]
    public void NothingIsLostOrPaidTwice()
    {
        StartWithHints();
        FindWords("RED", "DEAR", "BEAD");
        // Only the second of these hints costs coins.
        Hints.normalHint.HintClick();
        Hints.normalHint.HintClick();
        Hints.specificHint.SpecificHintClick();
        Board.wordList[^1].cellList[0].OnClick();
        var before = Belongings;
        Assert.Equal(("RED EAR ... BR...", 3, "DEAR BEAD", before.Points, 1, 1000 - 50 + 2), before);
        for (var restart = 0; restart < 2; restart++)
        {
            StartAgain();
            Assert.Equal(before, Belongings);
        }

        FindWords("BED", "BREAD");
        PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel > 23);
        // Three coins lay on the board, and each bonus word brings another one.
        Assert.Equal(before.Coins + 3 + 2, Belongings.Coins);
        StartAgain();
        Assert.Equal(before.Coins + 3 + 2, Money.CurrentBalance);
        Assert.Equal("", Belongings.BonusWords);
        Assert.DoesNotContain(Board.allCells, static cell => cell.isShown);
        Assert.Equal((24, 24), (Player.LevelData.CurrentAbsLevel, Player.LevelData.CurrentAbsUnlockLevel));
    }

    /// <summary>Quests and the tasks of holidays pay coins for what the player does in levels.</summary>
    [Fact]
    public void WinAndHintsCountForQuests()
    {
        Const.EventQuestType[] conditions = [LEVEL, NORMAL_LEVEL, USE_HINT1, USE_HINT2, USE_HINT3];
        var tasks = conditions.Select(static type => $$"""{"Id":{{type:D}},"Icon":"Star","Description":"","Condition":{{type:D}},"Parameter":99}""");
        StartWithHints();
        var quests = AppFacade.Instance.GetEventQuestManager;
        quests.HolidayQuestController!.ApplyResponse($$"""{"data":[{"Id":9,"countDown":900,"taskItem":[{{string.Join(',', tasks)}}]}]}""");

        FindWords("DEAR", "BEAD");
        Hints.normalHint.HintClick();
        Hints.specificHint.SpecificHintClick();
        Board.wordList[^1].cellList[0].OnClick();
        Hints.multiHint.MultiHintClick();
        FindWords("RED", "EAR", "BED", "BREAD");
        PlayUntil(static () => Player.LevelData.CurrentAbsUnlockLevel > 23);
        Assert.Equal([(LEVEL, 1), (NORMAL_LEVEL, 23), (USE_HINT1, 1), (USE_HINT2, 1), (USE_HINT3, 1)],
            quests.HolidayQuestController.AvailableTasks.Select(static task => (task.Condition, task.TaskCount)));
        Assert.Equal([(LEVEL, 1), (BOUNS, 2)], quests.GetDailyQuest().Where(static quest => quest.itemType is LEVEL or BOUNS)
            .Select(static quest => (quest.itemType, quest.CurrentSubTaskFinishCount)));
    }
}
