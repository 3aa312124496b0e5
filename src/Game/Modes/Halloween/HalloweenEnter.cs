namespace Quillet.Game;

/// <summary>The button on the main map that opens the Halloween event. While it is shown, it replaces the button of the gardens.</summary>
public sealed class HalloweenEnter : Component
{
    private readonly SideButton button = new(Icon, "") { Name = "Halloween" };

    private static Picture Icon => $"{Const.ActivitysBundleFolder}/Halloween";
    private static BigActivitysData Activity => Data.BigActivitysdata;

    /// <summary>Whether the event's button is shown. It disappears when the player has won the levels of the event's final night.</summary>
    public static bool IsOpen => Activity.bigActivityOpen && (HalloweenNight.HasLevels || HalloweenNight.HasNextNight);

    /// <summary>Introduces the Halloween event when the player opens the map. Shown once a year.</summary>
    public static ArrivalPopup IntroductionPopup { get; } =
        new("Halloween", static () => IsOpen && HalloweenNight.HasLevels && !IsIntroduced, ShowIntroduction);

    /// <summary>Whether this year's event was already introduced to the player.</summary>
    private static bool IsIntroduced => UPlayerPrefs.GetString(PrefKeys.HalloweenActivityNew) == $"{Activity.Day.Year}";

    public static Node Create()
    {
        var controller = new HalloweenEnter();
        controller.button.Click = Click;
        return controller.button.WithController(controller);
    }

    /// <summary>Creates the event's row for the events panel. Returns null if the Halloween event isn't open.</summary>
    public static Node? CreateRow()
    {
        if (!IsOpen) return null;
        var row = new EventRow("Halloween", Theme.Purple, Icon, HalloweenNight.HasLevels ? "Play" : "View", Click) { Name = "HalloweenRow" };
        row.ShowCountdown(static () => IsOpen ? Activity.SecondsLeft : 0, static () => HalloweenNight.StatusText);
        return row;
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Node.AddComponent(new CountDown(static () => Activity.SecondsLeft, _ => Refresh()));
        // Checks every second whether the event's next levels have opened, which happens at midnight UTC.
        TimersManager.SetLoopableTimer(this, 1, Activity.SubTodayInfo);
        // If the game was started without a network, the event's schedule is still missing and is requested again.
        if (!Data.ProcessData.holidayConfigLoad) Activity.RefreshStates();
        Refresh();
    }

    private static void ShowIntroduction()
    {
        MarkAsIntroduced();
        DialogController.Instance?.ShowDialog(DialogType.HalloweenDialog);
    }

    /// <summary>Stores that this year's event was introduced to the player, so that this isn't repeated.</summary>
    private static void MarkAsIntroduced() => UPlayerPrefs.SetString(PrefKeys.HalloweenActivityNew, $"{Activity.Day.Year}");

    private static void Click()
    {
        if (!Data.GuideData.HalloweenSlideGuide.Value)
        {
            Data.GuideData.HalloweenSlideGuide.Value = true;
            ReportDataManager.Halloween_sidebar();
        }
        Data.ProcessData.halloweenDot++;
        MarkAsIntroduced();
        if (HalloweenNight.HasLevels) HalloweenMapController.EnterMap();
        else Toast.Instance?.ShowMessage(HalloweenNight.NextNightMessage, seconds: 2);
    }

    private void Refresh()
    {
        button.Active = IsOpen;
        if (!button.Active) return;
        button.Caption = HalloweenNight.StatusText;
        var hasLevelToPlay = HalloweenNight.HasLevels && Data.PlayerData.HalloweenLifeCount > 0;
        var hasClicked = Data.ProcessData.halloweenDot > 0;
        button.BadgeText = hasLevelToPlay && !hasClicked ? "!" : "";
    }
}
