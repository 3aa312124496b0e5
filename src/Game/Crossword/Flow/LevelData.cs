namespace Quillet.Game;

/// <summary>Where the player stands in the word game. Positions count from 0, the numbers that players see from 1.</summary>
public sealed class LevelData : IData
{
    /// <summary>Which layout was chosen for the newest level.</summary>
    public enum LevelType { Default, Easy, Hard }

    public enum GameMode { Classic, Daily, ButterFly, GoldPig }

    private const int SubWorlds = Const.NUM_SUBWORLD;
    private const int NoDynamicLevel = -9999;

    public int UnlockedWorld
    {
        get;
        set
        {
            CPlayerPrefs.SetInt(PrefKeys.Unlocked_World, field = value);
            UPlayerPrefs.SetInt(PrefKeys.New_Unlocked_World, value);
        }
    } = CPlayerPrefs.GetInt(PrefKeys.Unlocked_World);

    public int UnlockedSubWorld
    {
        get;
        set
        {
            CPlayerPrefs.SetInt(PrefKeys.Unlocked_Sub_World, field = value);
            UPlayerPrefs.SetInt(PrefKeys.New_Unlocked_Sub_World, value);
        }
    } = CPlayerPrefs.GetInt(PrefKeys.Unlocked_Sub_World);

    public int UnlockedLevel
    {
        get;
        set
        {
            CPlayerPrefs.SetInt(PrefKeys.Unlocked_Level, field = value);
            UPlayerPrefs.SetInt(PrefKeys.New_Unlocked_Level, value);
        }
    } = CPlayerPrefs.GetInt(PrefKeys.Unlocked_Level);

    public int CurrentWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_World, field = value); } = CPlayerPrefs.GetInt(PrefKeys.Current_World);
    public int CurrentSubWorld { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Sub_World, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.Current_Sub_World);
    public int CurrentLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.Current_Level, field = value); } = CPlayerPrefs.GetInt(PrefKeys.Current_Level);

    /// <summary>The newest level at which the hard layout was last served.</summary>
    public int DynamicLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.DynamicLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.DynamicLevel, NoDynamicLevel);
    /// <summary>Whether the hard layout is being played.</summary>
    public bool IsDynamicLevel { get; set => CPlayerPrefs.SetBool(PrefKeys.IsDynamicLevel, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.IsDynamicLevel, false);
    public LevelType CurrentLevelType { get; set => CPlayerPrefs.SetInt(PrefKeys.LevelType, (int)(field = value)); } =
        (LevelType)CPlayerPrefs.GetInt(PrefKeys.LevelType);

    /// <summary>Of the level that is about to be entered.</summary>
    public GameMode gameMode { get; set; }

    public int CurrentAbsLevel => ToAbsolute(CurrentWorld, CurrentSubWorld, CurrentLevel);
    public int CurrentAbsUnlockLevel => ToAbsolute(UnlockedWorld, UnlockedSubWorld, UnlockedLevel);
    public int ClassicTotalLevelCount => ToAbsolute(MapData.WorldCount, 0, 0) - 1;
    public int TotalSubWordIndex => CurrentWorld * SubWorlds + CurrentSubWorld + 1;

    public void Initilize() { }

    /// <summary>The first sub-world is shorter than the others.</summary>
    private static int ToAbsolute(int world, int subWorld, int level) =>
        (world * SubWorlds + subWorld) * Const.NUM_LEVEL + level + 1 - (world + subWorld > 0 ? Const.NUM_LEVEL - Const.NUM_FIRSTLEVEL : 0);
}
