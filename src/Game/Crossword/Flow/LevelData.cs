namespace Quillet.Game;

/// <summary>
/// The player's position in the levels of the word game. The map consists of worlds, which are divided into sub-worlds. Worlds, sub-worlds and
/// levels count from 0, but the level numbers that players see count from 1. All changes of a frame are stored together, so that a crash can't keep
/// some and lose others.
/// </summary>
public sealed partial class LevelData : IData
{
    public enum GameMode { Classic, Daily, ButterFly, GoldPig }

    /// <summary>The difficulty that was chosen for the newest level.</summary>
    public enum LevelType { Default, Easy, Hard }

    private const int SubWorldsPerWorld = Const.NUM_SUBWORLD;
    private const int NoDynamicLevel = -9999;
    private const int NotStored = -1;

    // The position of the newest level. Each value is stored twice, so that a damaged one can be repaired.
    public int UnlockedWorld { get; set => StoreTwice(PrefKeys.Unlocked_World, PrefKeys.New_Unlocked_World, field = value); } =
        ReadStored(PrefKeys.Unlocked_World);
    public int UnlockedSubWorld { get; set => StoreTwice(PrefKeys.Unlocked_Sub_World, PrefKeys.New_Unlocked_Sub_World, field = value); } =
        ReadStored(PrefKeys.Unlocked_Sub_World);
    public int UnlockedLevel { get; set => StoreTwice(PrefKeys.Unlocked_Level, PrefKeys.New_Unlocked_Level, field = value); } =
        ReadStored(PrefKeys.Unlocked_Level);

    /// <summary>The number of levels that the player had won when the game was started.</summary>
    public int UnlockedMapLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.Unlocked_Maplevel, field = value); }

    // The position of the level that is being played.
    public int CurrentWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_World, field = value); } = CPlayerPrefs.GetInt(PrefKeys.Current_World);
    public int CurrentSubWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Sub_World, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Current_Sub_World);
    public int CurrentLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Level, field = value); } = CPlayerPrefs.GetInt(PrefKeys.Current_Level);

    /// <summary>The day of the year whose daily puzzle is being played, counted from 1.</summary>
    public int DailyLevelIndex { get; set => CPlayerPrefs.SetInt(PrefKeys.Daily_Level_Index, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Daily_Level_Index);

    /// <summary>The number of the newest level at the time when the player last got a harder version of a level.</summary>
    public int DynamicLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.DynamicLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.DynamicLevel, NoDynamicLevel);

    /// <summary>Whether the player gets the harder version of the newest level.</summary>
    public bool IsDynamicLevel { get; set => CPlayerPrefs.SetBool(PrefKeys.IsDynamicLevel, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.IsDynamicLevel, false);

    public LevelType CurrentLevelType { get; set => CPlayerPrefs.SetInt(PrefKeys.LevelType, (int)(field = value)); } =
        (LevelType)CPlayerPrefs.GetInt(PrefKeys.LevelType);

    // The saved progress of unfinished levels, one text per word. Setting an empty array deletes the progress.
    public string[] LevelProgress { get => GetProgress(PrefKeys.Level_Progress); set => SetProgress(PrefKeys.Level_Progress, value); }

    /// <summary>The progress on the level's old board, if an update of the game has just replaced that board; otherwise empty.</summary>
    public string[] ReplacedBoardProgress { get; private set; } = [];

    public string[] DailyLevelProgress { get => GetProgress(PrefKeys.Daily_Level_Progress); set => SetProgress(PrefKeys.Daily_Level_Progress, value); }
    public string[] GoldPigLevelProgress { get => GetProgress(PrefKeys.GP_lvl_progress); set => SetProgress(PrefKeys.GP_lvl_progress, value); }
    public IntPrefData LevelProgressStar { get; } = new("week_rank_progress_star", 0);

    /// <summary>The mode of the current level, or of the level that is about to start.</summary>
    public PlayMode Mode { get; set; } = PlayMode.Classic;

    public GameMode gameMode
    {
        get => Mode.GameMode;
        set
        {
            if (value != gameMode) Mode = PlayMode.All.First(mode => mode.GameMode == value);
        }
    }

    /// <summary>The data of the current level. All levels reuse this object.</summary>
    public GameLevelData gameLevelData { get; } = new();

    public string UserId => PlatformUtil.GetDeviceId();

    /// <summary>The number of the current level, as players see it.</summary>
    public int CurrentAbsLevel => ToAbsoluteLevel(CurrentWorld, CurrentSubWorld, CurrentLevel);

    /// <summary>The number of the newest level, as players see it.</summary>
    public int CurrentAbsUnlockLevel => ToAbsoluteLevel(UnlockedWorld, UnlockedSubWorld, UnlockedLevel);

    public int ClassicTotalLevelCount => ToAbsoluteLevel(WorldCount, 0, 0) - 1;

    /// <summary>The number of the current sub-world, counted from 1 over all worlds.</summary>
    public int TotalSubWordIndex => CurrentWorld * SubWorldsPerWorld + CurrentSubWorld + 1;

    /// <summary>The number of the level that the player must win to open the next sub-world.</summary>
    public int NextSubworldAbsUnlockLevel =>
        ToAbsoluteLevel(UnlockedWorld, UnlockedSubWorld, GetLastLevel(UnlockedWorld, UnlockedSubWorld));

    private static int WorldCount => Data.MapData?.WorldCount ?? 0;

    public void Initilize()
    {
        ReportIfCopyDiffers(UnlockedWorld, PrefKeys.New_Unlocked_World, ReportDataManager.UnlockWordError);
        ReportIfCopyDiffers(UnlockedSubWorld, PrefKeys.New_Unlocked_Sub_World, ReportDataManager.UnlockSuWordError);
        ReportIfCopyDiffers(UnlockedLevel, PrefKeys.New_Unlocked_Level, ReportDataManager.UnlockLevelError);
        RepairUnlockedLevel();
        StoreMissingKeys();
        UnlockedMapLevel = CurrentAbsUnlockLevel - 1;
        BQAnalyReport.UserPool();
    }

    /// <summary>Whether the current level is the newest one.</summary>
    public bool IsLastLevel() =>
        (CurrentWorld, CurrentSubWorld, CurrentLevel) == (UnlockedWorld, UnlockedSubWorld, UnlockedLevel);

    public bool IsFirstUnlockedLevel() => (UnlockedWorld, UnlockedSubWorld, UnlockedLevel) == (0, 0, 0);
    public bool IsSubWorldLastLevel() => CurrentLevel == GetLastLevel(CurrentWorld, CurrentSubWorld);
    public bool IsFinalLevel() =>
        (CurrentWorld, CurrentSubWorld, CurrentLevel) == (WorldCount - 1, SubWorldsPerWorld - 1, Const.NUM_LEVEL - 1);

    /// <summary>Whether the player has won all levels. False until the map is loaded.</summary>
    public bool HasPassAllLevel() => WorldCount > 0 && UnlockedWorld >= WorldCount;

    /// <summary>Loads the mode's current level into <see cref="gameLevelData"/>. Returns false if the level doesn't exist or has no words.</summary>
    public bool LoadGameLevel()
    {
        ReplacedBoardProgress = [];
        if (!gameLevelData.Load(Mode)) return false;
        if (Mode.HasClassicLevels && IsLastLevel()) ReplacedBoardProgress = ReplacedBoard.TakeProgress(this);
        return true;
    }

    /// <summary>Returns the number of the current level for reports; -1 if no level is open.</summary>
    public int GetCurrentLevelNum() => Puzzle.FindByScene(Stage.Scenes.Active)?.LevelNumber ?? -1;

    /// <summary>Converts a level's number, as players see it, to the level's position.</summary>
    public static (int World, int SubWorld, int Level) FromAbsoluteLevel(int number)
    {
        if (number <= Const.NUM_FIRSTLEVEL) return (0, 0, number - 1);
        // The first sub-world has fewer levels than the others. Add the difference, so that the divisions below work for all sub-worlds.
        var index = number - 1 + Const.NUM_LEVEL - Const.NUM_FIRSTLEVEL;
        return (index / (SubWorldsPerWorld * Const.NUM_LEVEL), index / Const.NUM_LEVEL % SubWorldsPerWorld, index % Const.NUM_LEVEL);
    }

    /// <summary>Returns this position if a level exists there. Otherwise, returns the position of the nearest level.</summary>
    public static (int World, int SubWorld, int Level) GetNearestLevel(int world, int subWorld, int level) =>
        Clamp((world, subWorld, level), Math.Max(WorldCount - 1, 0));

    /// <summary>
    /// Stores the current value of each key that was never stored before. If one of these keys is missing later, the player's data was lost.
    /// </summary>
    private void StoreMissingKeys()
    {
        if (!CPlayerPrefs.HasKey(PrefKeys.Unlocked_World)) CPlayerPrefs.SetInt(PrefKeys.Unlocked_World, UnlockedWorld);
        if (!CPlayerPrefs.HasKey(PrefKeys.Current_Level)) CPlayerPrefs.SetInt(PrefKeys.Current_Level, CurrentLevel);
        if (!CPlayerPrefs.HasKey(PrefKeys.IsDynamicLevel)) CPlayerPrefs.SetBool(PrefKeys.IsDynamicLevel, IsDynamicLevel);
    }

    /// <summary>
    /// Repairs the stored position of the newest level if no level exists there. Uses the stored copy of the position, or else the number of levels
    /// that were won at the last start, or else the nearest level. A position beyond the last level is kept if its copy is the same, because the player
    /// may have used a version with more levels.
    /// </summary>
    public void RepairUnlockedLevel()
    {
        var stored = (UnlockedWorld, UnlockedSubWorld, UnlockedLevel);
        var copy = (ReadCopy(PrefKeys.New_Unlocked_World), ReadCopy(PrefKeys.New_Unlocked_Sub_World), ReadCopy(PrefKeys.New_Unlocked_Level));
        if (Exists(stored) || (stored == copy && stored == Clamp(stored, short.MaxValue))) return;

        var atLastStart = CPlayerPrefs.FindInt(PrefKeys.Unlocked_Maplevel) is { } wonLevels ? FromAbsoluteLevel(wonLevels + 1) : stored;
        var repaired = Clamp(stored, MaxWorld);
        if (Exists(copy)) repaired = copy;
        else if (Exists(atLastStart)) repaired = atLastStart;
        if (CPlayerPrefs.HasKey(PrefKeys.Unlocked_World))
            KeelLog.Log.Error($"The stored newest level {stored} doesn't exist and is replaced by {repaired}");
        (UnlockedWorld, UnlockedSubWorld, UnlockedLevel) = repaired;
    }

    private static int ReadStored(string key) => CPlayerPrefs.FindInt(key) ?? NotStored;
    private static int ReadCopy(string key) => UPlayerPrefs.FindInt(key) ?? NotStored;

    /// <summary>
    /// The highest world index that is valid: one beyond the last world, for players who have won all levels. Unlimited until the map is loaded.
    /// </summary>
    private static int MaxWorld => WorldCount > 0 ? WorldCount : short.MaxValue;

    private static bool Exists((int, int, int) position) => position == Clamp(position, MaxWorld);

    private static (int World, int SubWorld, int Level) Clamp((int World, int SubWorld, int Level) position, int maxWorld)
    {
        var world = Math.Clamp(position.World, 0, maxWorld);
        var subWorld = Math.Clamp(position.SubWorld, 0, SubWorldsPerWorld - 1);
        return (world, subWorld, Math.Clamp(position.Level, 0, GetLastLevel(world, subWorld)));
    }

    /// <summary>Reports a stored value that differs from its copy.</summary>
    /// <param name="report">Called with the value and its copy.</param>
    private static void ReportIfCopyDiffers(int value, string copyKey, Action<string, string> report)
    {
        if (!UPlayerPrefs.HasKey(copyKey)) return;
        var copy = UPlayerPrefs.GetInt(copyKey);
        if (copy != value) report($"{value}", $"{copy}");
    }

    private static void StoreTwice(string key, string copyKey, int value)
    {
        CPlayerPrefs.SetInt(key, value);
        UPlayerPrefs.SetInt(copyKey, value);
    }

    private static string[] GetProgress(string key) => CryptoPlayerPrefsX.GetStringArray(key);

    private static void SetProgress(string key, string[] progress)
    {
        if (progress.Length > 0) CryptoPlayerPrefsX.SetStringArray(key, progress);
        else CPlayerPrefs.DeleteKey(key);
    }

    /// <summary>Returns the index of a sub-world's last level. The first sub-world has fewer levels than the others.</summary>
    private static int GetLastLevel(int world, int subWorld) =>
        (world + subWorld == 0 ? Const.NUM_FIRSTLEVEL : Const.NUM_LEVEL) - 1;

    /// <summary>Returns the number of a level, as players see it.</summary>
    public static int ToAbsoluteLevel(int world, int subWorld, int level)
    {
        // The first sub-world has fewer levels than the others. Count as if it had the same number, and subtract the difference below.
        var number = (world * SubWorldsPerWorld + subWorld) * Const.NUM_LEVEL + level + 1;
        var isAfterFirstSubWorld = world + subWorld > 0;
        return isAfterFirstSubWorld ? number - (Const.NUM_LEVEL - Const.NUM_FIRSTLEVEL) : number;
    }
}
