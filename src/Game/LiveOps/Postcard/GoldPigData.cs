namespace Quillet.Game.Postcards;

/// <summary>
/// How far the player has come on the journey from postcard to postcard, and how full the bar of pigs is.
/// All of it waits from one journey to the next.
/// </summary>
public sealed partial class GoldPigData : IData, IPigCounts
{
    private const int MostAheadOfMap = 10;

    public int CurCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_cur_c, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_cur_c);
    public int TargetCount
    {
        get => field > 0 ? field : TargetCount = Math.Max(Gift.full, 1);
        set => UPlayerPrefs.SetInt(PrefKeys.GP_tar_c, field = value);
    } = UPlayerPrefs.GetInt(PrefKeys.GP_tar_c);
    public int BeginCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_b_C, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_b_C);
    public int LevelNum { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_lvl_n, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_lvl_n, -1);
    public int ConfigExtraCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_config_ext_n, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GP_config_ext_n);
    public int ProduceExtraCount { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_produce_extra, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_produce_extra);
    public int LastStateRemainedExtra { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_lastRemained, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_lastRemained);
    public int LevelRemainExt { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_levelremain_ext, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_levelremain_ext);

    /// <summary>The newest level, counted from 0 over all postcards.</summary>
    public int UnlockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_unlock_level, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_unlock_level, UPlayerPrefs.GetInt(PrefKeys.GP_map_level));
    /// <summary>The one that the map has shown as the newest. Boxes before it are open.</summary>
    public int MapUnlockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_map_level, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_map_level, UPlayerPrefs.GetInt(PrefKeys.GP_unlock_level));
    /// <summary>The postcard whose levels are loaded.</summary>
    public int LibSubWorld { get; set; }

    // Its lessons that the player has had
    public PrefData<bool> DidfirstWordGuide { get; } = new BoolPrefData(PrefKeys.GP_FW_G, false);
    public PrefData<bool> DidgoldFirstWordGuide { get; } = new BoolPrefData(PrefKeys.GP_GoldFW_G, false);
    public PrefData<bool> Level2_G { get; } = new BoolPrefData(PrefKeys.GP_level2_G, false);
    public PrefData<bool> CollectPigGuide { get; } = new BoolPrefData(PrefKeys.GP_collect_G, false);
    public PrefData<bool> CollectgoldPigGuide { get; } = new BoolPrefData(PrefKeys.GP_Cgold_G, false);
    public PrefData<bool> ResetProgreGuide { get; } = new BoolPrefData(PrefKeys.GP_RP_G, false);
    public PrefData<bool> WordShowed { get; } = new BoolPrefData(PrefKeys.GP_sw_G, false);
    public PrefData<bool> EnterGuideShown { get; } = new BoolPrefData(PrefKeys.GP_enter_guide, false);
    public PrefData<bool> MapGiftGuideShown { get; } = new BoolPrefData(PrefKeys.GP_map_gift_guide, false);
    public PrefData<bool> MapGoldPigGuideShown { get; } = new BoolPrefData(PrefKeys.GP_map_goldpig_guide, false);

    /// <summary>Whether the player has yet to see its map.</summary>
    public PrefData<bool> FirstEnter { get; } = new BoolPrefData(PrefKeys.GP_first_enter, true);

    /// <summary>The map points at the next golden pigs.</summary>
    public bool ShowMapGoldPigGuide { get; set; }
    /// <summary>The events panel points at its row.</summary>
    public bool ShowEventPanelGuide { get; set; }

    public PostCardLevel? Level => Config.GetLevel(UnlockedLevel);
    /// <summary>What a full bar brings now.</summary>
    public GoldPigLevelGift Gift => Config.GetCollectGift(UnlockedLevel) ?? new();
    public bool HasPassedAll => UnlockedLevel >= Config.LevelCount;

    /// <summary>The first level whose box is earned and still closed; none if all are open.</summary>
    public PostCardLevel? UnopenedBoxLevel
    {
        get
        {
            for (var level = MapUnlockedLevel; level < UnlockedLevel; level++)
                if (Config.GetLevel(level) is { gift: not null } owed) return owed;
            return null;
        }
    }

    public void Initilize()
    {
        LoadConfig();
        // A journey may be longer than the one that ships. But its boxes lead to the map, which never falls so far behind.
        if (UnlockedLevel > Config.LevelCount && UnlockedLevel - MapUnlockedLevel > MostAheadOfMap) UnlockedLevel = MapUnlockedLevel;
    }

    /// <summary>Progress came from another computer.</summary>
    /// <param name="map">The boxes before it were opened there; left out, all were.</param>
    public void SetProgress(int level, int? map = null)
    {
        if (level != UnlockedLevel || map is not null) (UnlockedLevel, MapUnlockedLevel) = (level, Math.Min(map ?? level, level));
    }

    /// <summary>The level is won: the player moves on, and what was found in it is forgotten.</summary>
    public void RecordWin()
    {
        ClearForEndLevel();
        Data.LevelData.GoldPigLevelProgress = [];
        UnlockedLevel++;
    }

    public void ClearForEndLevel() => GoldPigRules.EndLevel(this);

    /// <summary>Opens the box of a level. What is in it is the player's at once, and no way leads to it again.</summary>
    /// <returns>How often its pigs have filled the bar.</returns>
    public int OpenBox(PostCardLevel level)
    {
        var gift = level.gift!;
        MapUnlockedLevel = level.AllLevelIndex + 1;
        // The table of rewards knows no points, bars and pigs. They stand where others have the product, its price and lives.
        Prize.Give(PropStatisticsData.RewardLocation.vezeridoraze_box, gift.Prizes, null, new($"{gift.score}", $"{CurCount}", "", gift.pig));
        if (gift.score > 0) Data.ScoreData.All_PlayerScore += gift.score;
        var full = gift.pig > 0 ? AddPigs(gift.pig) : 0;
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        return full;
    }

    /// <summary>Puts pigs into the bar, and pays for each time that it is full.</summary>
    public int AddPigs(int pigs)
    {
        var (gift, full) = (Gift, GoldPigRules.AddPigs(this, pigs, Gift));
        for (var i = 0; i < full; i++) GiveBarReward(gift);
        return full;
    }

    /// <summary>The bar was full.</summary>
    public static void GiveBarReward(GoldPigLevelGift gift)
    {
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.vezeridoraze_pigy, 0, 0, 0, gift.coin, 0, 0, 0, $"{gift.score}");
        Data.CurrencyData.CreditBalance(gift.coin);
        if (gift.score > 0) Data.ScoreData.All_PlayerScore += gift.score;
    }

    /// <summary>Whoever has won a level of it needs no introduction.</summary>
    public void MarkGuidesShown()
    {
        if (UnlockedLevel < 1) return;
        FirstEnter.Value = false;
        foreach (var lesson in new[]
                 {
                     MapGiftGuideShown, EnterGuideShown, DidfirstWordGuide, DidgoldFirstWordGuide, CollectPigGuide, CollectgoldPigGuide, ResetProgreGuide,
                 })
            lesson.Value = true;
        if (UnlockedLevel > 2) MapGoldPigGuideShown.Value = true;
    }
}
