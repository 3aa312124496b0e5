namespace Quillet.Tests;

/// <summary>A player closes the game during a level, and continues later.</summary>
public class UnfinishedLevelTests : GameTest
{
    private static BaseGame Board => LevelMaster.Instance.gamePtr;
    private static SkillManager Hints => Board._skillManager;
    private static CurrencyData Money => Player.CurrencyData;

    /// <summary>All that the player has in the level and in their purse, including coins that still fly to the balance.</summary>
    private static (string Words, int CoinsOnBoard, string BonusWords, int Points, int TotalPoints, int Hints, int Coins, int NewestLevel) Belongings => (
        ShownWords, Board.allCells.Count(static cell => cell.isCoin), string.Join(' ', Board.ExtraWordController!.ExtraWords),
        Player.ScoreData.Score, Player.ScoreData.All_PlayerScore,
        Player.SkillData.NormalHintRemainCount + Player.SkillData.SpecificHintRemainCount + Player.SkillData.MultiHintRemainCount,
        Money.CurrentBalance + Money.PendingBalance, Player.LevelData.CurrentAbsUnlockLevel);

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
        StartGame();
        SetNewestLevel(23);
        Player.GuideData.CheckToClose();
        Money.SetBalance(1000);
        Player.SkillData.NormalHintRemainCount = 1;
        Player.SkillData.SpecificHintRemainCount = 2;
        StartAgain();
        Assert.Equal("... ... ... .....", ShownWords);

        FindWords("RED", "DEAR", "BEAD");
        // The first hint is the player's own, the second is bought, and the third is the player's own again.
        Hints.normalHint.HintClick();
        Hints.normalHint.HintClick();
        Hints.specificHint.SpecificHintClick();
        Board.wordList[^1].cellList[0].OnClick();
        var before = Belongings;
        Assert.Equal(("RED EAR ... BR...", 3, "DEAR BEAD", 1, 1000 - 50 + 2), (before.Words, before.CoinsOnBoard, before.BonusWords, before.Hints, before.Coins));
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
}
