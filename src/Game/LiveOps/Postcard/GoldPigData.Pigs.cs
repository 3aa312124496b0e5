namespace Quillet.Game.Postcards;

// The stored numbers of pigs in the postcard event. GoldPigRules changes them through the interface IPigCounts, whose names are clearer.
public sealed partial class GoldPigData : IPigCounts
{
    /// <summary>The number of caught pigs in the progress bar.</summary>
    public int CurCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_cur_c, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_cur_c);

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

    /// <summary>How many pigs were in the progress bar when the level began. Set to 0 when the bar becomes full.</summary>
    public int BeginCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_b_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_b_C);

    /// <summary>The level of the postcard event that the player has started last.</summary>
    public int LevelNum { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_lvl_n, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_lvl_n, -1);

    /// <summary>The number of extra pigs for the level, chosen at random. They appear while the player finds words.</summary>
    public int ConfigExtraCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_config_ext_n, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_config_ext_n);

    /// <summary>How many extra pigs have already appeared in the level. Extra pigs appear while the player finds words.</summary>
    public int ProduceExtraCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_produce_extra, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_produce_extra);

    /// <summary>How many extra pigs didn't appear in the previous level, because the level ended before. They are added to this level.</summary>
    public int LastStateRemainedExtra { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_lastRemained, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_lastRemained);

    /// <summary>How many extra pigs can still appear in the level while the player finds words.</summary>
    public int LevelRemainExt { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_levelremain_ext, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_levelremain_ext);

    int IPigCounts.PigsInBar { get => CurCount; set => CurCount = value; }
    int IPigCounts.BarSize { get => TargetCount; set => TargetCount = value; }
    int IPigCounts.PigsInBarAtStart { get => BeginCount; set => BeginCount = value; }
    int IPigCounts.StartedLevel { get => LevelNum; set => LevelNum = value; }
    int IPigCounts.DrawnExtraPigs { get => ConfigExtraCount; set => ConfigExtraCount = value; }
    int IPigCounts.ShownExtraPigs { get => ProduceExtraCount; set => ProduceExtraCount = value; }
    int IPigCounts.LeftOverExtraPigs { get => LastStateRemainedExtra; set => LastStateRemainedExtra = value; }
    int IPigCounts.RemainingExtraPigs { get => LevelRemainExt; set => LevelRemainExt = value; }
}
