namespace Quillet.Game;

/// <summary>The player's place in the weekly ranking.</summary>
public sealed class RankData
{
    /// <summary>The sum of points that the ranking was told last.</summary>
    public string PreviousScore { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerPreviousScore, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerPreviousScore, "0");
    /// <summary>Levels won since then.</summary>
    public int Previouslevel { get; set => UPlayerPrefs.SetInt(PrefKeys.PlayerPreviousLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PlayerPreviousLevel);

    public void Init() { }

    /// <summary>Tells the ranking what the player gained. There is none yet.</summary>
    public void UpLoadInfos(bool forceUpload) { }
}
