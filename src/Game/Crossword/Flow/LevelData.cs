namespace Quillet.Game;

/// <summary>
/// Where the player stands in the word games. Positions count from 0, the numbers that players see from 1. Every change
/// is stored at once; what changes within one frame is kept or lost together.
/// </summary>
public sealed partial class LevelData : IData
{
    public enum GameMode { Classic, Daily, ButterFly, GoldPig }

    /// <summary>Which layout was chosen for the newest level.</summary>
    public enum LevelType { Default, Easy, Hard }

    private const int SubWorlds = Const.NUM_SUBWORLD;
    private const int NoDynamicLevel = -9999;

    // The newest level. Reports compare it with a copy in the plain store.
    public int UnlockedWorld { get; set => StoreTwice(PrefKeys.Unlocked_World, PrefKeys.New_Unlocked_World, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Unlocked_World);
    public int UnlockedSubWorld { get; set => StoreTwice(PrefKeys.Unlocked_Sub_World, PrefKeys.New_Unlocked_Sub_World, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Unlocked_Sub_World);
    public int UnlockedLevel { get; set => StoreTwice(PrefKeys.Unlocked_Level, PrefKeys.New_Unlocked_Level, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Unlocked_Level);
    /// <summary>How many levels were won when the game started.</summary>
    public int UnlockedMapLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.Unlocked_Maplevel, field = value); }

    // The level that is being played.
    public int CurrentWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_World, field = value); } = CPlayerPrefs.GetInt(PrefKeys.Current_World);
    public int CurrentSubWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Sub_World, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Current_Sub_World);
    public int CurrentLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Level, field = value); } = CPlayerPrefs.GetInt(PrefKeys.Current_Level);
    /// <summary>The day of the daily puzzle, from 1 on.</summary>
    public int DailyLevelIndex { get; set => CPlayerPrefs.SetInt(PrefKeys.Daily_Level_Index, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Daily_Level_Index);

    /// <summary>The newest level at which the hard layout was last served.</summary>
    public int DynamicLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.DynamicLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.DynamicLevel, NoDynamicLevel);
    /// <summary>Whether the hard layout is being played.</summary>
    public bool IsDynamicLevel { get; set => CPlayerPrefs.SetBool(PrefKeys.IsDynamicLevel, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.IsDynamicLevel, false);
    public LevelType CurrentLevelType { get; set => CPlayerPrefs.SetInt(PrefKeys.LevelType, (int)(field = value)); } =
        (LevelType)CPlayerPrefs.GetInt(PrefKeys.LevelType);

    // What is found of the levels in play, a text for each word. Setting an empty one forgets it.
    public string[] LevelProgress { get => GetProgress(PrefKeys.Level_Progress); set => SetProgress(PrefKeys.Level_Progress, value); }
    public string[] DailyLevelProgress { get => GetProgress(PrefKeys.Daily_Level_Progress); set => SetProgress(PrefKeys.Daily_Level_Progress, value); }
    public string[] GoldPigLevelProgress { get => GetProgress(PrefKeys.GP_lvl_progress); set => SetProgress(PrefKeys.GP_lvl_progress, value); }
    public IntPrefData LevelProgressStar { get; } = new("week_rank_progress_star", 0);

    /// <summary>Of the level that is about to be entered.</summary>
    public PlayMode Mode { get; set; } = PlayMode.Classic;
    public GameMode gameMode
    {
        get => Mode.gameMode;
        set
        {
            if (value != gameMode) Mode = PlayMode.All.First(mode => mode.gameMode == value);
        }
    }
    /// <summary>The level being played. It is one object, filled anew for each level.</summary>
    public GameLevelData gameLevelData { get; } = new();

    public string UserId => PlatformUtil.GetDeviceId();
    public int CurrentGoldPigWorld { get; set; }
    public int CurrentGoldPigSubWorld { get; set; }
    public int CurrentGoldPigLevel { get; set; }

    public int CurrentAbsLevel => ToAbsolute(CurrentWorld, CurrentSubWorld, CurrentLevel);
    public int CurrentAbsUnlockLevel => ToAbsolute(UnlockedWorld, UnlockedSubWorld, UnlockedLevel);
    public int ClassicTotalLevelCount => ToAbsolute(WorldCount, 0, 0) - 1;
    /// <summary>The current sub-world among those of all worlds, from 1 on.</summary>
    public int TotalSubWordIndex => CurrentWorld * SubWorlds + CurrentSubWorld + 1;
    /// <summary>The level that opens the next sub-world when it is won.</summary>
    public int NextSubworldAbsUnlockLevel => ToAbsolute(UnlockedWorld, UnlockedSubWorld, LastLevel(UnlockedWorld, UnlockedSubWorld));

    private static int WorldCount => Data.MapData?.WorldCount ?? 0;

    public void Initilize()
    {
        WriteMissing();
        MendPlace();
        UnlockedMapLevel = CurrentAbsUnlockLevel - 1;
        Compare(UnlockedWorld, PrefKeys.New_Unlocked_World, ReportDataManager.UnlockWordError);
        Compare(UnlockedSubWorld, PrefKeys.New_Unlocked_Sub_World, ReportDataManager.UnlockSuWordError);
        Compare(UnlockedLevel, PrefKeys.New_Unlocked_Level, ReportDataManager.UnlockLevelError);
        BQAnalyReport.UserPool();
    }

    /// <summary>Whether the newest level is being played.</summary>
    public bool IsLastLevel() => (CurrentWorld, CurrentSubWorld, CurrentLevel) == (UnlockedWorld, UnlockedSubWorld, UnlockedLevel);
    public bool IsFirstUnlockedLevel() => (UnlockedWorld, UnlockedSubWorld, UnlockedLevel) == (0, 0, 0);
    public bool IsSubWorldLastLevel() => CurrentLevel == LastLevel(CurrentWorld, CurrentSubWorld);
    public bool IsFinalLevel() => (CurrentWorld, CurrentSubWorld, CurrentLevel) == (WorldCount - 1, SubWorlds - 1, Const.NUM_LEVEL - 1);
    public bool HasPassAllLevel() => WorldCount > 0 && UnlockedWorld >= WorldCount;

    /// <summary>Fills <see cref="gameLevelData"/> for the mode. Answers false when there is no such level, or none that can be played.</summary>
    public bool LoadGameLevel()
    {
        if (!gameLevelData.Load(Mode)) return false;
        if (Mode.IsRoad && IsLastLevel()) MeetBoard();
        return true;
    }

    /// <summary>What reports call the level in play; -1 where there is none.</summary>
    public int GetCurrentLevelNum() => Puzzle.Of(Stage.Scenes.Active)?.LevelNumber ?? -1;

    /// <summary>Where the level with this number stands.</summary>
    public static (int World, int SubWorld, int Level) FromAbsolute(int number)
    {
        if (number <= Const.NUM_FIRSTLEVEL) return (0, 0, number - 1);
        var place = number - 1 + Const.NUM_LEVEL - Const.NUM_FIRSTLEVEL;
        return (place / (SubWorlds * Const.NUM_LEVEL), place / Const.NUM_LEVEL % SubWorlds, place % Const.NUM_LEVEL);
    }

    /// <summary>The level nearest to a place that may not exist.</summary>
    public static (int World, int SubWorld, int Level) Nearest(int world, int subWorld, int level)
    {
        (world, subWorld) = (Math.Clamp(world, 0, Math.Max(WorldCount - 1, 0)), Math.Clamp(subWorld, 0, SubWorlds - 1));
        return (world, subWorld, Math.Clamp(level, 0, LastLevel(world, subWorld)));
    }

    /// <summary>
    /// A new version of the game can bring another board for the level that the player is in the middle of. It begins anew then, and the
    /// coins of its bonus words stay the player's.
    /// </summary>
    private void MeetBoard()
    {
        var board = string.Join(' ', gameLevelData.answerList);
        if (UPlayerPrefs.GetString(PrefKeys.Level_Board) == board) return;
        UPlayerPrefs.SetString(PrefKeys.Level_Board, board);
        if (LevelProgress.Length == 0) return;
        LevelProgress = [];
        var key = PrefKeys.Extra_prefix + Mode.StoreName;
        if (Data.PlayerData.GetExtraWords(key) is not { } words) return;
        Data.PlayerData.ExtraProgress += words.Count;
        Data.PlayerData.SetExtraWords(key, null);
    }

    /// <summary>A key that is missing later on tells that the player's data was lost.</summary>
    private void WriteMissing()
    {
        if (!CPlayerPrefs.HasKey(PrefKeys.Unlocked_World)) CPlayerPrefs.SetInt(PrefKeys.Unlocked_World, UnlockedWorld);
        if (!CPlayerPrefs.HasKey(PrefKeys.Current_Level)) CPlayerPrefs.SetInt(PrefKeys.Current_Level, CurrentLevel);
        if (!CPlayerPrefs.HasKey(PrefKeys.IsDynamicLevel)) CPlayerPrefs.SetBool(PrefKeys.IsDynamicLevel, IsDynamicLevel);
    }

    /// <summary>A damaged record must not leave the player where there is nothing to play. Once the map is there, it is known how many worlds there are.</summary>
    public void MendPlace()
    {
        var world = Sound(UnlockedWorld, PrefKeys.New_Unlocked_World, WorldCount > 0 ? WorldCount : short.MaxValue);
        var subWorld = Sound(UnlockedSubWorld, PrefKeys.New_Unlocked_Sub_World, SubWorlds - 1);
        var level = Sound(UnlockedLevel, PrefKeys.New_Unlocked_Level, LastLevel(world, subWorld));
        if ((world, subWorld, level) == (UnlockedWorld, UnlockedSubWorld, UnlockedLevel)) return;
        KeelLog.Log.Error($"There is no level {UnlockedWorld}-{UnlockedSubWorld}-{UnlockedLevel}; the player goes on at {world}-{subWorld}-{level}");
        (UnlockedWorld, UnlockedSubWorld, UnlockedLevel) = (world, subWorld, level);
    }

    /// <summary>What can't be is looked up in the copy; else the nearest takes its place.</summary>
    private static int Sound(int value, string copyKey, int most) =>
        value < 0 || value > most ? Math.Clamp(UPlayerPrefs.GetInt(copyKey, value) is >= 0 and var copy && copy <= most ? copy : value, 0, most) : value;

    private static void Compare(int value, string copyKey, Action<string, string> report)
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

    /// <summary>The first sub-world is shorter than the others.</summary>
    private static int LastLevel(int world, int subWorld) => (world + subWorld == 0 ? Const.NUM_FIRSTLEVEL : Const.NUM_LEVEL) - 1;

    public static int ToAbsolute(int world, int subWorld, int level) =>
        (world * SubWorlds + subWorld) * Const.NUM_LEVEL + level + 1 - (world + subWorld > 0 ? Const.NUM_LEVEL - Const.NUM_FIRSTLEVEL : 0);
}
