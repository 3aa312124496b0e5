namespace Quillet.Game;

/// <summary>
/// The button on the main map that opens the gardens. During some events, the event's button is shown in its place. The gardens are then opened from a row on
/// the events panel.
/// </summary>
public sealed class ButterflyEnter : Component
{
    /// <summary>
    /// The key of a stored flag. It is set when a tutorial leads the player to the gardens, and reset when the player returns to the main map.
    /// </summary>
    public const string TutorialShownKey = "NewButterflyGuideShow";

    private readonly SideButton button = new("ui/icon-butterfly", "Gardens") { Name = "Gardens" };

    /// <summary>Whether at least one garden is unlocked.</summary>
    public static bool IsOpen => Data.PlayerData.IsButterflyStart && Data.LevelData is { ButterflyUnlockSubworld: >= 0, ButterflyTotalSubworlds: > 0 };

    /// <summary>Whether the place for the gardens' button is free. During some events, the event's button is shown there instead.</summary>
    public static bool IsPlaceFree => !HalloweenEnter.IsOpen && !GoldPigEnterBtn.IsOpen;

    /// <summary>
    /// The number of the next garden to play, and the number of all gardens, such as "3 / 30". More gardens than the first number may be unlocked, because the
    /// player may not have finished them.
    /// </summary>
    private static string ProgressText
    {
        get
        {
            var gardenCount = Data.LevelData.ButterflyTotalSubworlds;
            // A new configuration can have fewer gardens than the player has visited.
            var nextGarden = Math.Min(Data.LevelData.ButterflyCurrentNeedPlaySubworld + 1, gardenCount);
            return $"{nextGarden} / {gardenCount}";
        }
    }

    public static Node Create()
    {
        var enter = new ButterflyEnter();
        enter.button.Click = Click;
        return enter.button.WithController(enter);
    }

    /// <summary>Creates the gardens' row for the events panel. Returns null if the map shows the gardens' button instead.</summary>
    public static Node? CreateRow()
    {
        if (!IsOpen || IsPlaceFree) return null;
        return new EventRow("Gardens", Theme.Green, "ui/icon-butterfly", "Play", ClickRow) { Name = "GardensRow", Description = ProgressText };
    }

    /// <summary>Unlocks the gardens if needed, and points at the button that opens them. Called only once per player.</summary>
    public static void StartTutorial()
    {
        Data.PlayerData.IsButterflyStart = true;
        if (Data.LevelData.ButterflyUnlockSubworld < 0) Data.ButterflyData.CheckToUnlockSubworld();
        if (SceneComponents.Find<ButterflyEnter>() is not { } enter) return;
        Data.GuideData.ButterflyEnterBtnClicked.Value = true;
        UPlayerPrefs.SetBool(TutorialShownKey, true);
        enter.UpdateContent();
        HalloweenGuid.StartHalloweenGuid(enter.button, "The first garden is open.\nCatch its butterflies!", isUnlockedByProgress: true);
    }

    protected override void OnStart()
    {
        UpdateContent();
        EventDispatcher.AddEventListener(GlobalEvents.ButterflyUnlockSubworld, UpdateContent);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, UpdateContent);
        EventDispatcher.AddEventListener(GlobalEvents.GoldPigStateChanged, UpdateContent);
    }

    private static void Click()
    {
        Sound.Instance?.Play(Sound.Others.MainButton, 1);
        // While the tutorial points at this button, nothing else can be clicked. So this click also finishes the tutorial.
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

    private void UpdateContent()
    {
        button.Active = IsOpen && IsPlaceFree;
        button.Caption = ProgressText;
        button.BadgeText = Data.PlayerData.IsButterflyHasNewUnlock ? "!" : "";
    }
}
