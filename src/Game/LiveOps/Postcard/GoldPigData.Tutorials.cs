using static Quillet.Game.UserGuid;

namespace Quillet.Game.Postcards;

// Which tutorials of the postcard event the player has seen.
public sealed partial class GoldPigData
{
    /// <summary>Whether the player has seen the introduction that leads from the main map to the event.</summary>
    public PrefData<bool> EnterGuideShown { get; } = new BoolPrefData(PrefKeys.GP_enter_guide, false);

    // ---- on the board ----

    /// <summary>Whether the player has seen how to swipe words in the first level.</summary>
    public PrefData<bool> DidfirstWordGuide { get; } = new BoolPrefData(PrefKeys.GP_FW_G, false);

    /// <summary>Whether the player has seen how to swipe the first two words in the second level.</summary>
    public PrefData<bool> Level2_G { get; } = new BoolPrefData(PrefKeys.GP_level2_G, false);

    /// <summary>Whether the player has seen the tutorial for the third word in the second level.</summary>
    public PrefData<bool> WordShowed { get; } = new BoolPrefData(PrefKeys.GP_sw_G, false);

    /// <summary>Whether the player has seen how to swipe a word with a golden pig.</summary>
    public PrefData<bool> DidgoldFirstWordGuide { get; } = new BoolPrefData(PrefKeys.GP_GoldFW_G, false);

    /// <summary>Whether the player has seen how to swipe words in the present level.</summary>
    public PrefData<bool> IsSwipeGuideShown => UnlockedLevel == GoldPigRules.GuidedLevel ? Level2_G : DidfirstWordGuide;

    // ---- about the progress bar ----

    /// <summary>Whether the player knows what caught pigs are worth.</summary>
    public PrefData<bool> CollectPigGuide { get; } = new BoolPrefData(PrefKeys.GP_collect_G, false);

    /// <summary>Whether the player knows what golden pigs are worth.</summary>
    public PrefData<bool> CollectgoldPigGuide { get; } = new BoolPrefData(PrefKeys.GP_Cgold_G, false);

    /// <summary>Whether the player knows that a full bar starts again.</summary>
    public PrefData<bool> ResetProgreGuide { get; } = new BoolPrefData(PrefKeys.GP_RP_G, false);

    // ---- on the event's map ----

    /// <summary>True until the player has seen the event's map for the first time.</summary>
    public PrefData<bool> FirstEnter { get; } = new BoolPrefData(PrefKeys.GP_first_enter, true);

    /// <summary>Whether the player has seen the tutorial about gift boxes.</summary>
    public PrefData<bool> MapGiftGuideShown { get; } = new BoolPrefData(PrefKeys.GP_map_gift_guide, false);

    /// <summary>Whether the player has seen the tutorial about levels with golden pigs.</summary>
    public PrefData<bool> MapGoldPigGuideShown { get; } = new BoolPrefData(PrefKeys.GP_map_goldpig_guide, false);

    // ---- tutorials that wait for the next map or panel ----

    /// <summary>Whether the event's map should point at the next level with golden pigs.</summary>
    public bool ShowMapGoldPigGuide { get; set; }

    /// <summary>Whether a tutorial should point at the postcard event when the player next opens the list of events.</summary>
    public bool ShowEventPanelGuide { get; set; }

    /// <summary>Returns the flag that stores whether the player has seen a tutorial, or null if the tutorial can be shown several times.</summary>
    public PrefData<bool>? FindShownFlag(GuideType tutorial) => tutorial switch
    {
        GuideType.GPCollectPig => CollectPigGuide,
        GuideType.GPCollectGoldPig => CollectgoldPigGuide,
        GuideType.GPResetProgress => ResetProgreGuide,
        GuideType.GPGoldPigWord => WordShowed,
        _ => null,
    };

    /// <summary>
    /// Marks the tutorials as seen, but only if the player has already won a level. The player may have won that level on another computer.
    /// </summary>
    public void MarkGuidesShown()
    {
        if (UnlockedLevel < 1) return;
        FirstEnter.Value = false;
        PrefData<bool>[] seenTutorials =
        [
            MapGiftGuideShown, EnterGuideShown, DidfirstWordGuide, DidgoldFirstWordGuide, CollectPigGuide, CollectgoldPigGuide, ResetProgreGuide,
        ];
        foreach (var tutorial in seenTutorials) tutorial.Value = true;
        if (UnlockedLevel > 2) MapGoldPigGuideShown.Value = true;
    }
}
