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
    private const int None = -1;

    // The newest level. A copy in the plain store helps where one of these is damaged.
    public int UnlockedWorld { get; set => StoreTwice(PrefKeys.Unlocked_World, PrefKeys.New_Unlocked_World, field = value); } = Stored(PrefKeys.Unlocked_World);
    public int UnlockedSubWorld { get; set => StoreTwice(PrefKeys.Unlocked_Sub_World, PrefKeys.New_Unlocked_Sub_World, field = value); } =
        Stored(PrefKeys.Unlocked_Sub_World);
    public int UnlockedLevel { get; set => StoreTwice(PrefKeys.Unlocked_Level, PrefKeys.New_Unlocked_Level, field = value); } = Stored(PrefKeys.Unlocked_Level);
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
    /// <summary>The record of the board whose place another one has just taken; else nothing.</summary>
    public string[] ReplacedBoardProgress { get; private set; } = [];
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

    public int CurrentAbsLevel => ToAbsoluteLevel(CurrentWorld, CurrentSubWorld, CurrentLevel);
    public int CurrentAbsUnlockLevel => ToAbsoluteLevel(UnlockedWorld, UnlockedSubWorld, UnlockedLevel);
    public int ClassicTotalLevelCount => ToAbsoluteLevel(WorldCount, 0, 0) - 1;
    /// <summary>The current sub-world among those of all worlds, from 1 on.</summary>
    public int TotalSubWordIndex => CurrentWorld * SubWorlds + CurrentSubWorld + 1;
    /// <summary>The level that opens the next sub-world when it is won.</summary>
    public int NextSubworldAbsUnlockLevel => ToAbsoluteLevel(UnlockedWorld, UnlockedSubWorld, LastLevel(UnlockedWorld, UnlockedSubWorld));

    private static int WorldCount => Data.MapData?.WorldCount ?? 0;

    public void Initilize()
    {
        Compare(UnlockedWorld, PrefKeys.New_Unlocked_World, ReportDataManager.UnlockWordError);
        Compare(UnlockedSubWorld, PrefKeys.New_Unlocked_Sub_World, ReportDataManager.UnlockSuWordError);
        Compare(UnlockedLevel, PrefKeys.New_Unlocked_Level, ReportDataManager.UnlockLevelError);
        RepairUnlockedLevel();
        WriteMissing();
        UnlockedMapLevel = CurrentAbsUnlockLevel - 1;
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
        ReplacedBoardProgress = [];
        if (!gameLevelData.Load(Mode)) return false;
        if (Mode.HasClassicLevels && IsLastLevel()) MeetBoard();
        return true;
    }

    /// <summary>What reports call the level in play; -1 where there is none.</summary>
    public int GetCurrentLevelNum() => Puzzle.FindByScene(Stage.Scenes.Active)?.LevelNumber ?? -1;

    /// <summary>Where the level with this number stands.</summary>
    public static (int World, int SubWorld, int Level) FromAbsoluteLevel(int number)
    {
        if (number <= Const.NUM_FIRSTLEVEL) return (0, 0, number - 1);
        var place = number - 1 + Const.NUM_LEVEL - Const.NUM_FIRSTLEVEL;
        return (place / (SubWorlds * Const.NUM_LEVEL), place / Const.NUM_LEVEL % SubWorlds, place % Const.NUM_LEVEL);
    }

    /// <summary>The level nearest to a place that may not exist.</summary>
    public static (int World, int SubWorld, int Level) GetNearestLevel(int world, int subWorld, int level) =>
        Near((world, subWorld, level), Math.Max(WorldCount - 1, 0));

    /// <summary>
    /// A new version of the game can bring another board for the level that the player is in the middle of. It begins anew then, with the
    /// letters that help had shown, and the coins of its bonus words stay the player's.
    /// </summary>
    private void MeetBoard()
    {
        var (board, known, record) = (string.Join(' ', gameLevelData.answerList), UPlayerPrefs.GetString(PrefKeys.Level_Board), LevelProgress);
        if (known == board) return;
        UPlayerPrefs.SetString(PrefKeys.Level_Board, board);
        if (record.Length == 0) return;
        // Older versions didn't say which board it was, and could end just before the win.
        var isOlder = known == "";
        if (isOlder && record.Select(static word => word.Length).SequenceEqual(gameLevelData.answerList.Select(static word => word.Length))) return;
        var won = isOlder && record.All(static word => word.All(static letter => letter == ClassicGame.ShownLetter));
        ReplacedBoardProgress = record;
        LevelProgress = won ? [.. gameLevelData.answerList.Select(static word => new string(ClassicGame.ShownLetter, word.Length))] : [];
        var key = PrefKeys.Extra_prefix + Mode.PrefKeySuffix;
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

    /// <summary>
    /// A damaged record must neither leave the player where there is nothing to play nor take levels from them. The copy tells the place
    /// too, and the number of levels that were won at the last start tells nearly as much. Who knew a longer road than the map has now
    /// keeps their place on it.
    /// </summary>
    public void RepairUnlockedLevel()
    {
        var place = (UnlockedWorld, UnlockedSubWorld, UnlockedLevel);
        var copy = (Copy(PrefKeys.New_Unlocked_World), Copy(PrefKeys.New_Unlocked_Sub_World), Copy(PrefKeys.New_Unlocked_Level));
        if (Exists(place) || (place == copy && place == Near(place, short.MaxValue))) return;
        var last = CPlayerPrefs.FindInt(PrefKeys.Unlocked_Maplevel) is { } won ? FromAbsoluteLevel(won + 1) : place;
        var sound = Exists(copy) ? copy : Exists(last) ? last : Near(place, MostWorlds);
        if (CPlayerPrefs.HasKey(PrefKeys.Unlocked_World)) KeelLog.Log.Error($"There is no level {place}; the player goes on at {sound}");
        (UnlockedWorld, UnlockedSubWorld, UnlockedLevel) = sound;
    }

    private static int Stored(string key) => CPlayerPrefs.FindInt(key) ?? None;
    private static int Copy(string key) => UPlayerPrefs.FindInt(key) ?? None;

    /// <summary>Before the map is there, nobody knows how many it has. Behind the last one stands who has won them all.</summary>
    private static int MostWorlds => WorldCount > 0 ? WorldCount : short.MaxValue;

    private static bool Exists((int, int, int) place) => place == Near(place, MostWorlds);

    private static (int World, int SubWorld, int Level) Near((int World, int SubWorld, int Level) place, int worlds)
    {
        var (world, subWorld) = (Math.Clamp(place.World, 0, worlds), Math.Clamp(place.SubWorld, 0, SubWorlds - 1));
        return (world, subWorld, Math.Clamp(place.Level, 0, LastLevel(world, subWorld)));
    }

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

    public static int ToAbsoluteLevel(int world, int subWorld, int level) =>
        (world * SubWorlds + subWorld) * Const.NUM_LEVEL + level + 1 - (world + subWorld > 0 ? Const.NUM_LEVEL - Const.NUM_FIRSTLEVEL : 0);
}
