namespace Quillet.Game.SideGames;

/// <summary>The stored state of the level in play: counts for prices and reports, and the tiles of its board.</summary>
public static partial class TileGameArchive
{
    /// <summary>Returns the number of the board to which the stored tiles belong; -1 for none.</summary>
    public static int GetCacheLevelInfo() => UPlayerPrefs.GetInt(PrefKeys.TileGameArchiveLevel, -1);

    public static void SetLevelInfo(int boardNumber) => UPlayerPrefs.SetInt(PrefKeys.TileGameArchiveLevel, boardNumber);

    /// <summary>Returns the play time in seconds.</summary>
    public static double GetTileGamePlayTime() => UPlayerPrefs.GetDouble(PrefKeys.TileGamePlayTime);

    public static void SetTileGamePlayTime(double playTime) => UPlayerPrefs.SetDouble(PrefKeys.TileGamePlayTime, playTime);

    /// <summary>Returns how often the player went on after a loss.</summary>
    public static int GetPlayonTimes() => UPlayerPrefs.GetInt(PrefKeys.TileGamePlayonTimes);

    public static void SetPlayonTimes(int count) => UPlayerPrefs.SetInt(PrefKeys.TileGamePlayonTimes, count);
    public static void AddPlayonTimes() => SetPlayonTimes(GetPlayonTimes() + 1);

    /// <summary>Returns how often the player paid coins to go on. The next price depends on it.</summary>
    public static int GetCoinPlayonTimes() => UPlayerPrefs.GetInt(PrefKeys.TileGameCoinPlayonTimes);

    public static void SetCoinPlayonTimes(int count) => UPlayerPrefs.SetInt(PrefKeys.TileGameCoinPlayonTimes, count);
    public static void AddCoinPlayonTimes() => SetCoinPlayonTimes(GetCoinPlayonTimes() + 1);

    /// <summary>Returns how often the player tapped the board.</summary>
    public static int GetClickNum() => UPlayerPrefs.GetInt(PrefKeys.TileGameClickNum);

    public static void SetClickNum(int count) => UPlayerPrefs.SetInt(PrefKeys.TileGameClickNum, count);
    public static void AddClickNum() => SetClickNum(GetClickNum() + 1);

    /// <summary>Returns the speed of the memory game's clock: 1 is real time, less gives the player more time.</summary>
    public static float GetTimeScale() => UPlayerPrefs.GetFloat(PrefKeys.TileGameTimeScale, 1);

    public static void SetTimeScale(float timeScale) => UPlayerPrefs.SetFloat(PrefKeys.TileGameTimeScale, timeScale);
}
