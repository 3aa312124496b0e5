namespace Quillet.Game;

/// <summary>The button on the main map that opens the Halloween event. While it is shown, it replaces the button of the gardens.</summary>
public sealed class HalloweenEnter : Component
{
    private readonly SideButton button = new(Icon, "") { Name = "Halloween" };

    private static Picture Icon => $"{Const.ActivitysBundleFolder}/Halloween";
    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static bool CanPlay => Activity.localHalloweenData.isCanPlayHalloween();

    /// <summary>Whether the Halloween event continues with new levels on the next day.</summary>
    public static bool HasNextNight => Activity.bigActivityOpen && Activity.lastTime > Activity.Day.AddDays(1);

    /// <summary>Whether the event's button is shown. It disappears when the player has won the levels of the event's final night.</summary>
    public static bool IsOpen => Activity.bigActivityOpen && (CanPlay || HasNextNight);

    /// <summary>Whether the event's next levels open today in the player's time zone. They open at midnight UTC, which is still evening in America.</summary>
    private static bool IsNextNightToday => XUtils.ToLocalDateTime(Activity.Day.AddDays(1)).Date == XUtils.ToLocalDateTime(Stage.Clock.ServerNow).Date;

    /// <summary>The message for a player who has won all of the current night's levels, if new ones open in the next night.</summary>
    public static string NextNightMessage => $"The pumpkins will be waiting again {(IsNextNightToday ? "later today" : "tomorrow")}.";

    /// <summary>Tells the player how much time is left for the current night's levels, or when the next ones open.</summary>
    private static string StatusText
    {
        get
        {
            if (CanPlay) return $"{new CountDownTime(Activity.SecondsLeft)}";
            return IsNextNightToday ? "Later today" : "Tomorrow";
        }
    }

    /// <summary>Introduces the Halloween event when the player opens the map. Shown once a year.</summary>
    public static ArrivalPopup IntroductionPopup { get; } = new("Halloween", static () => IsOpen && CanPlay && !IsIntroduced, ShowIntroduction);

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
        var row = new EventRow("Halloween", Theme.Purple, Icon, CanPlay ? "Play" : "View", Click) { Name = "HalloweenRow" };
        row.ShowCountdown(static () => IsOpen ? Activity.SecondsLeft : 0, static () => StatusText);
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
        if (CanPlay) HalloweenMapController.EnterMap();
        else Toast.Instance?.ShowMessage(NextNightMessage, seconds: 2);
    }

    private void Refresh()
    {
        button.Active = IsOpen;
        if (!button.Active) return;
        button.Caption = StatusText;
        var hasLevelToPlay = CanPlay && Data.PlayerData.HalloweenLifeCount > 0;
        var hasClicked = Data.ProcessData.halloweenDot > 0;
        button.BadgeText = hasLevelToPlay && !hasClicked ? "!" : "";
    }
}
