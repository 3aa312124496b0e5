namespace Quillet.Game.Postcards;

/// <summary>
/// The player's progress on the postcard journey (<c>GoldPig</c>). The journey is an event with its own map, whose levels lead from postcard to
/// postcard. In the levels the player catches pigs, and each full bar of them brings a reward. The next journey continues with the same level and pigs.
/// </summary>
public sealed partial class GoldPigData : IData
{
    /// <summary>
    /// The player returns to the map for every gift box. Therefore the newest level can't be further than this ahead of the one that the map has shown.
    /// </summary>
    private const int MaxLevelsAheadOfMap = 10;

    // ---- the levels ----

    /// <summary>The player's newest level, counted from 0 on over all postcards.</summary>
    public int UnlockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_unlock_level, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_unlock_level, UPlayerPrefs.GetInt(PrefKeys.GP_map_level));

    /// <summary>The level that the map has last shown as the newest one. All gift boxes before it are open.</summary>
    public int MapUnlockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_map_level, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_map_level, UPlayerPrefs.GetInt(PrefKeys.GP_unlock_level));

    /// <summary>The postcard whose levels are loaded.</summary>
    public int LibSubWorld { get; set; }

    // ---- which guides the player has seen ----

    /// <summary>Whether the player has seen the tutorial that shows which word to swipe. The second level has a tutorial of its own.</summary>
    public PrefData<bool> IsSwipeGuideShown => UnlockedLevel == GoldPigRules.GuidedLevel ? Level2_G : DidfirstWordGuide;

    // The tutorials that show which word to swipe: in the first level, in the first level with golden pigs, and twice in the second level.
    public PrefData<bool> DidfirstWordGuide { get; } = new BoolPrefData(PrefKeys.GP_FW_G, false);
    public PrefData<bool> DidgoldFirstWordGuide { get; } = new BoolPrefData(PrefKeys.GP_GoldFW_G, false);
    public PrefData<bool> Level2_G { get; } = new BoolPrefData(PrefKeys.GP_level2_G, false);
    public PrefData<bool> WordShowed { get; } = new BoolPrefData(PrefKeys.GP_sw_G, false);

    // The tutorials about the progress bar of caught pigs: what pigs are worth, what golden pigs are worth, and that the bar starts again.
    public PrefData<bool> CollectPigGuide { get; } = new BoolPrefData(PrefKeys.GP_collect_G, false);
    public PrefData<bool> CollectgoldPigGuide { get; } = new BoolPrefData(PrefKeys.GP_Cgold_G, false);
    public PrefData<bool> ResetProgreGuide { get; } = new BoolPrefData(PrefKeys.GP_RP_G, false);

    // The introduction of the journey, and the tutorials on its map.
    public PrefData<bool> EnterGuideShown { get; } = new BoolPrefData(PrefKeys.GP_enter_guide, false);
    public PrefData<bool> MapGiftGuideShown { get; } = new BoolPrefData(PrefKeys.GP_map_gift_guide, false);
    public PrefData<bool> MapGoldPigGuideShown { get; } = new BoolPrefData(PrefKeys.GP_map_goldpig_guide, false);

    /// <summary>True until the player has seen the journey's map.</summary>
    public PrefData<bool> FirstEnter { get; } = new BoolPrefData(PrefKeys.GP_first_enter, true);

    /// <summary>Whether the map should point at the next level with golden pigs.</summary>
    public bool ShowMapGoldPigGuide { get; set; }

    /// <summary>Whether the events panel should point at the journey's row when it opens.</summary>
    public bool ShowEventPanelGuide { get; set; }

    // ---- the progress ----

    /// <summary>The player's newest level. Null if all levels are won.</summary>
    public PostCardLevel? Level => Config.GetLevel(UnlockedLevel);

    /// <summary>The reward for a full progress bar of caught pigs in the present level.</summary>
    public GoldPigLevelGift Gift => Config.GetCollectGift(UnlockedLevel) ?? new();

    public bool HasPassedAll => UnlockedLevel >= Config.LevelCount;

    /// <summary>The first level whose gift box the player has earned but not opened; null if there is none.</summary>
    public PostCardLevel? UnopenedBoxLevel
    {
        get
        {
            for (var level = MapUnlockedLevel; level < UnlockedLevel; level++)
                if (Config.GetLevel(level) is { Gift: not null } levelWithBox) return levelWithBox;
            return null;
        }
    }

    public void Initilize()
    {
        LoadConfig();
        // Repairs a damaged level. A level beyond the last one isn't always damaged, because an earlier journey may have had more levels.
        if (UnlockedLevel > Config.LevelCount && UnlockedLevel - MapUnlockedLevel > MaxLevelsAheadOfMap) UnlockedLevel = MapUnlockedLevel;
    }

    /// <summary>Sets the progress, for example to that of a save from another computer.</summary>
    /// <param name="map">The new <see cref="MapUnlockedLevel"/>; null if all gift boxes are open.</param>
    public void SetProgress(int level, int? map = null)
    {
        if (level == UnlockedLevel && map is null) return;
        UnlockedLevel = level;
        MapUnlockedLevel = Math.Min(map ?? level, level);
    }

    /// <summary>Unlocks the next level after a win, and deletes the stored board of the old one.</summary>
    public void RecordWin()
    {
        GoldPigRules.EndLevel(this);
        Data.LevelData.GoldPigLevelProgress = [];
        UnlockedLevel++;
    }

    /// <summary>Opens the gift box of a level: credits its content and stores that the box is open.</summary>
    /// <returns>How often the pigs in the box have filled the bar.</returns>
    public int OpenBox(PostCardLevel level)
    {
        var gift = level.Gift!;
        MapUnlockedLevel = level.AllLevelIndex + 1;
        // The report has no columns for points, the bar and pigs, so the columns for a purchase's product, price and lives contain them.
        Prize.Give(PropStatisticsData.RewardLocation.vezeridoraze_box, gift.Prizes, null, new($"{gift.Points}", $"{CurCount}", "", gift.Pigs));
        if (gift.Points > 0) Data.ScoreData.All_PlayerScore += gift.Points;
        var fullBars = gift.Pigs > 0 ? AddPigs(gift.Pigs) : 0;
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        return fullBars;
    }

    /// <summary>Credits and reports the reward for a full progress bar of caught pigs.</summary>
    public static void GiveBarReward(GoldPigLevelGift gift)
    {
        // The report has no column for points, so the one for the product of a purchase contains them. The zeros stand for hints and the level.
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.vezeridoraze_pigy, 0, 0, 0, gift.Coins, 0, 0, 0, $"{gift.Points}");
        Data.CurrencyData.CreditBalance(gift.Coins);
        if (gift.Points > 0) Data.ScoreData.All_PlayerScore += gift.Points;
    }

    /// <summary>Marks the tutorials as seen if the player has won a level, for example in a save from another computer.</summary>
    public void MarkGuidesShown()
    {
        if (UnlockedLevel < 1) return;
        FirstEnter.Value = false;
        PrefData<bool>[] guides =
        [
            MapGiftGuideShown, EnterGuideShown, DidfirstWordGuide, DidgoldFirstWordGuide, CollectPigGuide, CollectgoldPigGuide, ResetProgreGuide,
        ];
        foreach (var guide in guides) guide.Value = true;
        if (UnlockedLevel > 2) MapGoldPigGuideShown.Value = true;
    }

    /// <summary>Adds pigs to the progress bar. Each time that the bar is full, credits the reward.</summary>
    /// <returns>How often the bar was full.</returns>
    private int AddPigs(int pigs)
    {
        var gift = Gift;
        var fullBars = GoldPigRules.AddPigs(this, pigs, gift);
        for (var i = 0; i < fullBars; i++) GiveBarReward(gift);
        return fullBars;
    }
}
