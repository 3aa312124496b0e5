namespace Quillet.Game.Postcards;

// The stored numbers of pigs. GoldPigRules changes them through the interface IPigCounts, which explains them.
public sealed partial class GoldPigData : IPigCounts
{
    /// <summary>The number of caught pigs in the progress bar.</summary>
    public int CurCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_cur_c, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_cur_c);

    /// <summary>How many caught pigs fill the progress bar.</summary>
    public int TargetCount
    {
        get
        {
            if (field <= 0) TargetCount = Math.Max(Gift.PigsToFill, 1);
            return field;
        }
        set => UPlayerPrefs.SetInt(PrefKeys.GP_tar_c, field = value);
    } = UPlayerPrefs.GetInt(PrefKeys.GP_tar_c);

    /// <summary>How many pigs were in the progress bar when the level began.</summary>
    public int BeginCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_b_C, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_b_C);

    /// <summary>The level that the player has started last.</summary>
    public int LevelNum { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_lvl_n, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_lvl_n, -1);

    public int DrawnExtraPigs { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_config_ext_n, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_config_ext_n);
    public int ShownExtraPigs { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_produce_extra, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_produce_extra);

    /// <summary>How many extra pigs can still appear in the level.</summary>
    public int LevelRemainExt { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_levelremain_ext, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_levelremain_ext);

    public int LeftOverExtraPigs { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_lastRemained, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_lastRemained);

    int IPigCounts.PigsInBar { get => CurCount; set => CurCount = value; }
    int IPigCounts.BarSize { get => TargetCount; set => TargetCount = value; }
    int IPigCounts.PigsInBarAtStart { get => BeginCount; set => BeginCount = value; }
    int IPigCounts.StartedLevel { get => LevelNum; set => LevelNum = value; }
    int IPigCounts.RemainingExtraPigs { get => LevelRemainExt; set => LevelRemainExt = value; }
}
