namespace Quillet.Game.SideGames;

/// <summary>What is kept of the level in play, for its questions, prices and reports.</summary>
public static partial class TileGameArchive
{
    /// <summary>The board to which the stored pieces belong; -1 for none.</summary>
    public static int GetCacheLevelInfo() => UPlayerPrefs.GetInt(PrefKeys.TileGameArchiveLevel, -1);
    public static void SetLevelInfo(int pLevelIndex) => UPlayerPrefs.SetInt(PrefKeys.TileGameArchiveLevel, pLevelIndex);

    /// <summary>In seconds.</summary>
    public static double GetTileGamePlayTime() => UPlayerPrefs.GetDouble(PrefKeys.TileGamePlayTime);
    public static void SetTileGamePlayTime(double playTime) => UPlayerPrefs.SetDouble(PrefKeys.TileGamePlayTime, playTime);

    /// <summary>How often play went on after a loss.</summary>
    public static int GetPlayonTimes() => UPlayerPrefs.GetInt(PrefKeys.TileGamePlayonTimes);
    public static void SetPlayonTimes(int playonTimes) => UPlayerPrefs.SetInt(PrefKeys.TileGamePlayonTimes, playonTimes);
    public static void AddPlayonTimes() => SetPlayonTimes(GetPlayonTimes() + 1);

    /// <summary>How often that was paid with coins. The next price follows from it.</summary>
    public static int GetCoinPlayonTimes() => UPlayerPrefs.GetInt(PrefKeys.TileGameCoinPlayonTimes);
    public static void SetCoinPlayonTimes(int playonTimes) => UPlayerPrefs.SetInt(PrefKeys.TileGameCoinPlayonTimes, playonTimes);
    public static void AddCoinPlayonTimes() => SetCoinPlayonTimes(GetCoinPlayonTimes() + 1);

    /// <summary>How often the board was tapped.</summary>
    public static int GetClickNum() => UPlayerPrefs.GetInt(PrefKeys.TileGameClickNum);
    public static void SetClickNum(int pClickNum) => UPlayerPrefs.SetInt(PrefKeys.TileGameClickNum, pClickNum);
    public static void AddClickNum() => SetClickNum(GetClickNum() + 1);

    /// <summary>How fast the memory game's clock runs.</summary>
    public static float GetTimeScale() => UPlayerPrefs.GetFloat(PrefKeys.TileGameTimeScale, 1);
    public static void SetTimeScale(float timeScale) => UPlayerPrefs.SetFloat(PrefKeys.TileGameTimeScale, timeScale);
}
