/*
 * Checks how points are credited to the mode and level being played, kept over a restart, and
 * reconciled with the ranking. PlayerScore reads and writes the points of the current mode, so the
 * tests switch mode or level first and then look at the separate totals. The last two tests cover
 * a score that comes from elsewhere, and points granted afterwards for levels already reached.
 */
using static Quillet.Game.LevelData;

namespace Quillet.Tests;

/// <summary>Points in the modes of the word game, and their sum in the ranking.</summary>
public class ScoreTests : DataTest
{
    private static ScoreData Score => Player.ScoreData;

    [Fact]
    public void OnlyTheNewestLevelEarnsPoints()
    {
        Score.AddComboPoints(3);
        Score.AddComboPoints(50);
        foreach (var word in new[] { "cat", "hides", "quizzes", "quizzical" }) Score.ExtraWord(word);
        // In the order of the calls, 50 combo points count as 6 only, and words of three, five and
        // seven letters bring 1, 3 and 5.
        Assert.Equal(3 + 6 + 1 + 3 + 5, Score.PlayerScore);

        // The level being played is no longer the newest, so the calls below neither add to the 18
        // points nor clear them.
        Player.LevelData.UnlockedLevel = 4;
        Score.AddComboPoints(3);
        Score.AddWordPoint();
        Score.ClearScore();
        Assert.Equal(0, Score.PlayerScore);
        Assert.Equal(18, Score.Score);
    }

    [Fact]
    public void EachModeHasItsOwnPoints()
    {
        Score.PlayerScore = 1;
        foreach (var (mode, points) in new[] { (GameMode.Daily, 2), (GameMode.GoldPig, 3), (GameMode.ButterFly, 4) })
        {
            Player.LevelData.gameMode = mode;
            Score.PlayerScore = points;
        }
        // The mode is still ButterFly after the loop, but at this level the 12 isn't stored and
        // the 4 stays. The zero further down is accepted.
        Player.LevelData.ButterflyCurrentLevel = 1;
        Score.PlayerScore = 12;
        Assert.Equal(1, Score.Score);
        Assert.Equal(2, Score.DailyScore);
        Assert.Equal(3, Score.GoldPigScore);
        Assert.Equal(4, Score.ButterflyScore);

        Score.PlayerScore = 0;
        Assert.Equal(0, Score.ButterflyScore);

        RestartWithManagers();
        Assert.Equal(1, Score.Score);
        Assert.Equal(2, Score.DailyScore);
        Assert.Equal(3, Score.GoldPigScore);
        Assert.Equal(0, Score.ButterflyScore);
    }

    /// <summary>Points that haven't been sent to the ranking yet remain unsent when the score is replaced by that of another computer.</summary>
    [Theory]
    [InlineData("1000", 5000, "4800")]
    [InlineData("1000", 100, "0")]
    [InlineData("?", 5000, "5000")]
    public void SyncedScoreKeepsUnsentPoints(string sentScore, int cloudScore, string sentScoreAfter)
    {
        // With 1000 of 1200 points sent, 200 are unsent: 5000 - 200 gives 4800, while 100 - 200
        // stops at 0. An unreadable sent score counts nothing as unsent.
        Score.All_PlayerScore = 1200;
        Player.RankData.PreviousScore = sentScore;
        Score.SyncScore(cloudScore);
        Assert.Equal(cloudScore, Score.All_PlayerScore);
        Assert.Equal(sentScoreAfter, Player.RankData.PreviousScore);
    }

    [Fact]
    public void PlayersOfEarlierVersionsGetPointsForTheirLevelsOnce()
    {
        Player.LevelData.UnlockedSubWorld = 2;
        Player.LevelData.UnlockedLevel = 0;
        ScoreController.Instance.CountLastScore();
        ScoreController.Instance.CountLastScore();
        Assert.Equal(150, ScoreController.Instance.GetScore());
    }
}
