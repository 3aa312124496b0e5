namespace Quillet.Game;

/// <summary>The door to the gardens at the side of the map. While another one stands in its place, they have a row on the events panel.</summary>
public sealed class ButterflyEnter : Component
{
    private readonly SideButton door = new("ui/icon-butterfly", "Gardens") { Name = "Gardens" };

    /// <summary>Whether a garden is open.</summary>
    public static bool IsOpen => Data.PlayerData.IsButterflyStart && Data.LevelData is { ButterflyUnlockSubworld: >= 0, ButterflyTotalSubworlds: > 0 };

    /// <summary>Whether no other door needs its place.</summary>
    public static bool IsPlaceFree => !HalloweenEnter.IsOpen && !GoldPigEnterBtn.IsOpen;

    /// <summary>The garden that the door leads to, as the gardens' own pager says it. How many are open would read as if all were won.</summary>
    private static string Text => $"{Data.LevelData.ButterflyCurrentNeedPlaySubworld + 1} / {Data.LevelData.ButterflyTotalSubworlds}";

    public static Node Create()
    {
        var enter = new ButterflyEnter();
        enter.door.Click = Click;
        return enter.door.WithController(enter);
    }

    /// <summary>None while the door is there.</summary>
    public static Node? CreateRow() => IsOpen && !IsPlaceFree
        ? new EventRow("Gardens", Theme.Green, "ui/icon-butterfly", "Play", ClickRow) { Name = "GardensRow", Description = Text }
        : null;

    /// <summary>Shows once where the butterflies are.</summary>
    public static void StartGuide()
    {
        Data.PlayerData.IsButterflyStart = true;
        if (Data.LevelData.ButterflyUnlockSubworld < 0) Data.ButterflyData.CheckToUnlockSubworld();
        if (SceneComponents.Find<ButterflyEnter>() is not { } enter) return;
        Data.GuideData.ButterflyEnterBtnClicked.Value = true;
        UPlayerPrefs.SetBool("NewButterflyGuideShow", true);
        enter.UpdateContent();
        HalloweenGuid.StartHalloweenGuid(enter.door, "The first garden is open.\nCatch its butterflies!", fromRoad: true);
    }

    public static void Click()
    {
        Sound.instance?.Play(Sound.Others.MainButton, 1);
        // The lesson has no other answer than the door itself.
        if (StaticUI.Instance.isUserGuideShowing) ReportDataManager.ButterflyGuide_Btn_OK();
        ReportDataManager.ButterflyGuide_Btn_Join();
        Data.PlayerData.IsButterflyHasNewUnlock = false;
        ButterflyMapNewController.EnterMap();
    }

    private static void ClickRow()
    {
        ReportDataManager.PlayerClickGardens();
        Click();
    }

    protected override void OnStart()
    {
        UpdateContent();
        EventDispatcher.AddEventListener(GlobalEvents.ButterflyUnlockSubworld, UpdateContent);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, UpdateContent);
        EventDispatcher.AddEventListener(GlobalEvents.GoldPigStateChanged, UpdateContent);
    }

    private void UpdateContent()
    {
        door.Active = IsOpen && IsPlaceFree;
        door.Caption = Text;
        door.BadgeText = Data.PlayerData.IsButterflyHasNewUnlock ? "!" : "";
    }
}
