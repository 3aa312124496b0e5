namespace Quillet.Game;

/// <summary>
/// The total score of earlier versions, which friends still see. If the player has none, it is calculated from the number of levels won.
/// </summary>
public sealed class ScoreController : MonoSingleton<ScoreController>
{
    private static readonly PerStage<Action?> ScoreChangedHandlers = new();

    private const string ScoreKey = "EN_Score";
    private const int ScorePerLevel = 5;

    public static Action? OnScoreChanged { get => ScoreChangedHandlers.Value; set => ScoreChangedHandlers.Value = value; }

    public int GetScore() => CPlayerPrefs.GetInt(ScoreKey);

    public int GetNormalLevelScore() => (Data.LevelData.CurrentAbsUnlockLevel - 1) * ScorePerLevel;

    public void AddScore(int score)
    {
        CPlayerPrefs.SetInt(ScoreKey, GetScore() + score);
        OnScoreChanged?.Invoke();
    }

    public void CountLastScore()
    {
        if (GetScore() == 0) AddScore(GetNormalLevelScore());
        OnScoreChanged?.Invoke();
    }
}
