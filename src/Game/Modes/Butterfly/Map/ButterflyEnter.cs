namespace Quillet.Game;

/// <summary>The door to the gardens at the side of the map.</summary>
public sealed class ButterflyEnter : Component
{
    private readonly SideEntry door = new("ui/icon-butterfly", "Gardens") { Name = "Gardens" };

    /// <summary>Whether a garden is open.</summary>
    public static bool IsOpen => Data.PlayerData.IsButterflyStart && Data.LevelData.ButterflyUnlockSubworld >= 0;

    public static Node Make()
    {
        var enter = new ButterflyEnter();
        enter.door.Click = enter.Click;
        return enter.door.KeptBy(enter);
    }

    /// <summary>Shows once where the butterflies are.</summary>
    public static void StartGuide()
    {
        Data.PlayerData.IsButterflyStart = true;
        if (Data.LevelData.ButterflyUnlockSubworld < 0) Data.ButterflyData.CheckToUnlockSubworld();
        if (Front.Find<ButterflyEnter>() is not { } enter) return;
        Data.GuideData.ButterflyEnterBtnClicked.Value = true;
        UPlayerPrefs.SetBool("NewButterflyGuideShow", true);
        enter.UpdateContent();
        HalloweenGuid.StartHalloweenGuid(enter.door, "The first garden is open.\nCatch its butterflies!");
    }

    public void Click()
    {
        ReportDataManager.ButterflyGuide_Btn_Join();
        Data.PlayerData.IsButterflyHasNewUnlock = false;
        ButterflyMapNewController.EnterMap();
    }

    protected override void OnStart()
    {
        UpdateContent();
        EventDispatcher.AddEventListener(GlobalEvents.ButterflyUnlockSubworld, UpdateContent);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, UpdateContent);
    }

    private void UpdateContent()
    {
        var (total, open) = (Data.LevelData.ButterflyTotalSubworlds, Math.Min(Data.LevelData.ButterflyUnlockSubworld + 1, Data.LevelData.ButterflyTotalSubworlds));
        door.Active = IsOpen && total > 0 && !HalloweenEnter.IsOpen;
        door.Caption = $"{open} / {total}";
        door.Count = Data.PlayerData.IsButterflyHasNewUnlock ? "!" : "";
    }
}
