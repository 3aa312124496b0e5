namespace Quillet.Game;

/// <summary>How far the player has come in the postcard event.</summary>
public sealed class GoldPigData : IData
{
    /// <summary>None until the event has been told what it holds.</summary>
    public GoldPigConfigData? Config { get; private set; }
    public int UnlockedLevel { get; set; }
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

    public void Initilize() { }

    /// <summary>Whoever has won a level of it needs no introduction.</summary>
    public void CloseGuides()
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
