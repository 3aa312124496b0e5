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

    public void Initilize() { }

    /// <summary>Whoever has won a level of it needs no introduction.</summary>
    public void CloseGuides()
    {
        if (UnlockedLevel < 1) return;
        foreach (var lesson in new[] { DidfirstWordGuide, DidgoldFirstWordGuide, CollectPigGuide, CollectgoldPigGuide, ResetProgreGuide }) lesson.Value = true;
    }
}
