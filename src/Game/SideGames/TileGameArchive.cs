namespace Quillet.Game.SideGames;

/// <summary>The saved state of the current level: its tiles, and counts for prices and reports.</summary>
public static partial class TileGameArchive
{
    /// <summary>Returns the number of the board whose tiles are saved. Returns -1 if no tiles are saved.</summary>
    public static int GetCacheLevelInfo() => UPlayerPrefs.GetInt(PrefKeys.TileGameArchiveLevel, -1);

    public static void SetLevelInfo(int boardNumber) => UPlayerPrefs.SetInt(PrefKeys.TileGameArchiveLevel, boardNumber);

    /// <summary>Returns how often the player has continued this level after a loss.</summary>
    public static int GetPlayonTimes() => UPlayerPrefs.GetInt(PrefKeys.TileGamePlayonTimes);

    public static void SetPlayonTimes(int count) => UPlayerPrefs.SetInt(PrefKeys.TileGamePlayonTimes, count);
    public static void AddPlayonTimes() => SetPlayonTimes(GetPlayonTimes() + 1);

    /// <summary>Returns how often the player has paid coins to continue this level. The next price depends on this number.</summary>
    public static int GetCoinPlayonTimes() => UPlayerPrefs.GetInt(PrefKeys.TileGameCoinPlayonTimes);

    public static void SetCoinPlayonTimes(int count) => UPlayerPrefs.SetInt(PrefKeys.TileGameCoinPlayonTimes, count);
    public static void AddCoinPlayonTimes() => SetCoinPlayonTimes(GetCoinPlayonTimes() + 1);

    /// <summary>Returns how often the player has tapped the board in this level.</summary>
    public static int GetClickNum() => UPlayerPrefs.GetInt(PrefKeys.TileGameClickNum);

    public static void SetClickNum(int count) => UPlayerPrefs.SetInt(PrefKeys.TileGameClickNum, count);
    public static void AddClickNum() => SetClickNum(GetClickNum() + 1);

    /// <summary>Returns the speed of the clock in the memory game. 1 is the normal speed, and a slower clock gives the player more time.</summary>
    public static float GetTimeScale() => UPlayerPrefs.GetFloat(PrefKeys.TileGameTimeScale, 1);

    public static void SetTimeScale(float timeScale) => UPlayerPrefs.SetFloat(PrefKeys.TileGameTimeScale, timeScale);
}
