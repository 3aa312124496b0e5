namespace Quillet.Game;

/// <summary>
/// The total score of earlier versions, which friends still see. If the player has none, it is calculated from the number of levels won.
/// </summary>
public sealed class ScoreController : MonoSingleton<ScoreController>
{
    private static readonly PerStage<Action?> _onScoreChanged = new();

    private const string KEY = "EN_Score";
    private const int ScorePerLevel = 5;

    public static Action? onScoreChanged { get => _onScoreChanged.Value; set => _onScoreChanged.Value = value; }

    public int GetScore() => CPlayerPrefs.GetInt(KEY);

    public int GetNormalLevelScore() => (Data.LevelData.CurrentAbsUnlockLevel - 1) * ScorePerLevel;

    public void AddScore(int score)
    {
        CPlayerPrefs.SetInt(KEY, GetScore() + score);
        onScoreChanged?.Invoke();
    }

    public void CountLastScore()
    {
        if (GetScore() == 0) AddScore(GetNormalLevelScore());
        onScoreChanged?.Invoke();
    }
}
