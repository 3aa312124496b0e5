using static Quillet.Game.LevelData;

namespace Quillet.Tests;

/// <summary>Points in the modes of the word game, and their sum in the ranking.</summary>
public class ScoreTests : DataTest
{
    private static ScoreData Score => GameData.ScoreData;

    [Fact]
    public void OnlyTheNewestLevelEarnsPoints()
    {
        Score.AddComboPoints(3);
        Score.AddComboPoints(50);
        foreach (var word in new[] { "cat", "hides", "quizzes", "quizzical" }) Score.ExtraWord(word);
        Assert.Equal(3 + 6 + 1 + 3 + 5, Score.PlayerScore);

        GameData.LevelData.UnlockedLevel = 4;
        Score.AddComboPoints(3);
        Score.AddWordPoint();
        Score.ClearScore();
        Assert.Equal((0, 18), (Score.PlayerScore, Score.Score));
    }

    [Fact]
    public void EachModeHasItsOwnPoints()
    {
        Score.PlayerScore = 1;
        foreach (var (mode, points) in new[] { (GameMode.Daily, 2), (GameMode.GoldPig, 3), (GameMode.ButterFly, 4) })
        {
            GameData.LevelData.gameMode = mode;
            Score.PlayerScore = points;
        }
        GameData.LevelData.ButterflyCurrentLevel = 1;
        Score.PlayerScore = 12;
        Assert.Equal((1, 2, 3, 4), (Score.Score, Score.DailyScore, Score.GoldPigScore, Score.ButterflyScore));
        Score.PlayerScore = 0;
        Assert.Equal(0, Score.ButterflyScore);

        RestartWithManagers();
        Assert.Equal((1, 2, 3, 0), (Score.Score, Score.DailyScore, Score.GoldPigScore, Score.ButterflyScore));
    }

    /// <summary>Points that haven't been sent to the ranking yet remain unsent when the score is replaced by that of another computer.</summary>
    [Theory]
    [InlineData("1000", 5000, "4800")]
    [InlineData("1000", 100, "0")]
    [InlineData("?", 5000, "5000")]
    public void SyncedScoreKeepsUnsentPoints(string sentScore, int cloudScore, string sentScoreAfter)
    {
        Score.All_PlayerScore = 1200;
        GameData.RankData.PreviousScore = sentScore;
        Score.SyncScore(cloudScore);
        Assert.Equal((cloudScore, sentScoreAfter), (Score.All_PlayerScore, GameData.RankData.PreviousScore));
    }

    [Fact]
    public void PlayersOfEarlierVersionsGetPointsForTheirLevelsOnce()
    {
        GameData.LevelData.UnlockedSubWorld = 2;
        GameData.LevelData.UnlockedLevel = 0;
        ScoreController.Instance.CountLastScore();
        ScoreController.Instance.CountLastScore();
        Assert.Equal(150, ScoreController.Instance.GetScore());
    }
}
