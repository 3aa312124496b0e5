using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The player's position in the levels of the word game: the newest level and the one that is being played. <see cref="LevelPositions"/> explains the
/// three values of a position. All changes of a frame are stored together, so that a crash can't keep some and lose others.
/// </summary>
public sealed partial class LevelData : IData
{
    public enum GameMode { Classic, Daily, ButterFly, GoldPig }

    /// <summary>The difficulty that was chosen for the newest level.</summary>
    public enum LevelType { Default, Easy, Hard }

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
    public int CurrentWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_World, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Current_World);
    public int CurrentSubWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Sub_World, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Current_Sub_World);
    public int CurrentLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Level, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Current_Level);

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
    // Modes can't be serialised. The record that ReportScript uploads contains `gameMode` instead.
    [JsonIgnore]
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
    public int CurrentAbsLevel => LevelPositions.ToNumber(CurrentWorld, CurrentSubWorld, CurrentLevel);

    /// <summary>The number of the newest level, as players see it.</summary>
    public int CurrentAbsUnlockLevel => LevelPositions.ToNumber(UnlockedWorld, UnlockedSubWorld, UnlockedLevel);

    public int ClassicTotalLevelCount => LevelPositions.ToNumber(LevelPositions.WorldCount, 0, 0) - 1;

    /// <summary>The number of the current sub-world, counted from 1 over all worlds.</summary>
    public int TotalSubWordIndex => CurrentWorld * Const.NUM_SUBWORLD + CurrentSubWorld + 1;

    /// <summary>The number of the level that the player must win to open the next sub-world.</summary>
    public int NextSubworldAbsUnlockLevel =>
        LevelPositions.ToNumber(UnlockedWorld, UnlockedSubWorld, LevelPositions.GetLastLevel(UnlockedWorld, UnlockedSubWorld));

    private (int World, int SubWorld, int Level) CurrentPosition => (CurrentWorld, CurrentSubWorld, CurrentLevel);
    private (int World, int SubWorld, int Level) NewestPosition => (UnlockedWorld, UnlockedSubWorld, UnlockedLevel);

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
    public bool IsLastLevel() => CurrentPosition == NewestPosition;

    public bool IsFirstUnlockedLevel() => NewestPosition == (0, 0, 0);
    public bool IsSubWorldLastLevel() => CurrentLevel == LevelPositions.GetLastLevel(CurrentWorld, CurrentSubWorld);
    public bool IsFinalLevel() => CurrentPosition == (LevelPositions.WorldCount - 1, Const.NUM_SUBWORLD - 1, Const.NUM_LEVEL - 1);

    /// <summary>Whether the player has won all levels. False until the map is loaded.</summary>
    public bool HasPassAllLevel() => LevelPositions.WorldCount > 0 && UnlockedWorld >= LevelPositions.WorldCount;

    /// <summary>Loads the mode's current level into <see cref="gameLevelData"/>. Returns false if the level doesn't exist or has no words.</summary>
    public bool LoadGameLevel()
    {
        ReplacedBoardProgress = [];
        if (!gameLevelData.Load(Mode)) return false;
        if (Mode.HasClassicLevels && IsLastLevel()) ReplacedBoardProgress = ReplacedBoard.TakeProgress(this);
        return true;
    }

    /// <summary>Returns the number of the current level for reports; -1 if the scene belongs to no game.</summary>
    public int GetCurrentLevelNum() => Puzzle.FindByScene(Stage.Scenes.Active)?.LevelNumber ?? -1;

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
        var stored = NewestPosition;
        var copy = (ReadCopy(PrefKeys.New_Unlocked_World), ReadCopy(PrefKeys.New_Unlocked_Sub_World), ReadCopy(PrefKeys.New_Unlocked_Level));
        var existsOnLargerMap = stored == LevelPositions.Clamp(stored, short.MaxValue);
        if (LevelPositions.IsValid(stored) || (stored == copy && existsOnLargerMap)) return;

        var wonLevels = CPlayerPrefs.FindInt(PrefKeys.Unlocked_Maplevel);
        var atLastStart = wonLevels is null ? stored : LevelPositions.FromNumber(wonLevels.Value + 1);
        var repaired = LevelPositions.Clamp(stored, LevelPositions.MaxWorld);
        if (LevelPositions.IsValid(copy)) repaired = copy;
        else if (LevelPositions.IsValid(atLastStart)) repaired = atLastStart;
        if (CPlayerPrefs.HasKey(PrefKeys.Unlocked_World))
            KeelLog.Log.Error($"The stored newest level {stored} doesn't exist and is replaced by {repaired}");
        (UnlockedWorld, UnlockedSubWorld, UnlockedLevel) = repaired;
    }

    private static int ReadStored(string key) => CPlayerPrefs.FindInt(key) ?? NotStored;
    private static int ReadCopy(string key) => UPlayerPrefs.FindInt(key) ?? NotStored;

    /// <summary>Reports a stored value that differs from its copy.</summary>
    /// <param name="report">Called with the value and its copy.</param>
    private static void ReportIfCopyDiffers(int value, string copyKey, Action<string, string> report)
    {
        // A damaged copy stays as it is. GetInt would replace it by 0, which RepairUnlockedLevel would take for the player's position.
        if (UPlayerPrefs.FindInt(copyKey) is { } copy && copy != value) report($"{value}", $"{copy}");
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
}
