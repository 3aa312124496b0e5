namespace Quillet.Game;

/// <summary>The sum of points of earlier versions, which friends still see. A player without one starts with what their levels were worth.</summary>
public sealed class ScoreController : MonoSingleton<ScoreController>
{
    private static readonly PerStage<Action?> _onScoreChanged = new();

    private const string KEY = "EN_Score";
    private const int NormalScore = 5;

    public static Action? onScoreChanged { get => _onScoreChanged.Value; set => _onScoreChanged.Value = value; }

    public int GetScore() => CPlayerPrefs.GetInt(KEY);

    public int GetNormalLevelScore() => (Data.LevelData.CurrentAbsUnlockLevel - 1) * NormalScore;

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
