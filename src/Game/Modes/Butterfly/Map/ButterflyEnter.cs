namespace Quillet.Game;

/// <summary>
/// The button at the side of the map that leads to the gardens. The buttons of Halloween and of the postcards replace it; the gardens then have a row on
/// the events panel.
/// </summary>
public sealed class ButterflyEnter : Component
{
    /// <summary>The preference that is set while a guide has led the player to the gardens, until they return to the main map.</summary>
    public const string GuideShownKey = "NewButterflyGuideShow";

    private readonly SideButton button = new("ui/icon-butterfly", "Gardens") { Name = "Gardens" };

    /// <summary>Whether at least one garden is unlocked.</summary>
    public static bool IsOpen => Data.PlayerData.IsButterflyStart && Data.LevelData is { ButterflyUnlockSubworld: >= 0, ButterflyTotalSubworlds: > 0 };

    /// <summary>Whether no other event uses the button's place.</summary>
    public static bool IsPlaceFree => !HalloweenEnter.IsOpen && !GoldPigEnterBtn.IsOpen;

    /// <summary>
    /// The number of the next garden to play, and how many gardens there are. It doesn't show the unlocked gardens, since the player may not have finished
    /// them.
    /// </summary>
    private static string ProgressText => $"{Data.LevelData.ButterflyCurrentNeedPlaySubworld + 1} / {Data.LevelData.ButterflyTotalSubworlds}";

    public static Node Create()
    {
        var enter = new ButterflyEnter();
        enter.button.Click = Click;
        return enter.button.WithController(enter);
    }

    /// <summary>Creates the row for the events panel; null while the button itself is shown.</summary>
    public static Node? CreateRow() => IsOpen && !IsPlaceFree
        ? new EventRow("Gardens", Theme.Green, "ui/icon-butterfly", "Play", ClickRow) { Name = "GardensRow", Description = ProgressText }
        : null;

    /// <summary>Unlocks the gardens if needed, and points at their button. Called once.</summary>
    public static void StartGuide()
    {
        Data.PlayerData.IsButterflyStart = true;
        if (Data.LevelData.ButterflyUnlockSubworld < 0) Data.ButterflyData.CheckToUnlockSubworld();
        if (SceneComponents.Find<ButterflyEnter>() is not { } enter) return;
        Data.GuideData.ButterflyEnterBtnClicked.Value = true;
        UPlayerPrefs.SetBool(GuideShownKey, true);
        enter.UpdateContent();
        HalloweenGuid.StartHalloweenGuid(enter.button, "The first garden is open.\nCatch its butterflies!", isUnlockedByProgress: true);
    }

    public static void Click()
    {
        Sound.Instance?.Play(Sound.Others.MainButton, 1);
        // While the guide is shown, only this button can be clicked, so the click also finishes the guide.
        if (StaticUI.Instance.isUserGuideShowing) ReportDataManager.ButterflyGuide_Btn_OK();
        ReportDataManager.ButterflyGuide_Btn_Join();
        Data.PlayerData.IsButterflyHasNewUnlock = false;
        ButterflyMapNewController.EnterMap();
    }

    protected override void OnStart()
    {
        UpdateContent();
        EventDispatcher.AddEventListener(GlobalEvents.ButterflyUnlockSubworld, UpdateContent);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, UpdateContent);
        EventDispatcher.AddEventListener(GlobalEvents.GoldPigStateChanged, UpdateContent);
    }

    private static void ClickRow()
    {
        ReportDataManager.PlayerClickGardens();
        Click();
    }

    private void UpdateContent()
    {
        button.Active = IsOpen && IsPlaceFree;
        button.Caption = ProgressText;
        button.BadgeText = Data.PlayerData.IsButterflyHasNewUnlock ? "!" : "";
    }
}
