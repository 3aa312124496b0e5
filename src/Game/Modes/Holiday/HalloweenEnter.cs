namespace Quillet.Game;

/// <summary>The button on the map that leads to the Halloween nights. While it is shown, it replaces the button of the gardens.</summary>
public sealed class HalloweenEnter : Component
{
    private readonly SideButton button = new(Icon, "") { Name = "Halloween" };

    private static Picture Icon => $"{Const.ActivitysBundleFolder}/Halloween";
    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static bool CanPlay => Activity.localHalloweenData.isCanPlayHalloween();

    /// <summary>Whether another night follows the present one this year.</summary>
    public static bool HasNextNight => Activity.bigActivityOpen && Activity.lastTime > Activity.Day.AddDays(1);

    /// <summary>Whether the button is shown: until the player has finished the last night.</summary>
    public static bool IsOpen => Activity.bigActivityOpen && (CanPlay || HasNextNight);

    /// <summary>Whether the next night begins on the player's present day. Nights change at midnight UTC, which is still evening in America.</summary>
    private static bool IsNextNightToday => XUtils.ToLocalDateTime(Activity.Day.AddDays(1)).Date == XUtils.ToLocalDateTime(Stage.Clock.ServerNow).Date;

    /// <summary>Shown when the player has finished a night and another one follows.</summary>
    public static string NextNightMessage => $"The pumpkins will be waiting again {(IsNextNightToday ? "later today" : "tomorrow")}.";

    /// <summary>The time that is left to play, or when the next night begins.</summary>
    private static string StatusText
    {
        get
        {
            if (CanPlay) return $"{new CountDownTime(Activity.SecondsLeft)}";
            return IsNextNightToday ? "Later today" : "Tomorrow";
        }
    }

    /// <summary>Introduces the event on the map, once a year.</summary>
    public static ArrivalPopup IntroductionPopup { get; } = new("Halloween", static () => IsOpen && CanPlay && !IsIntroduced, ShowIntroduction);

    /// <summary>Whether the player knows this year's event.</summary>
    private static bool IsIntroduced => UPlayerPrefs.GetString(PrefKeys.HalloweenActivityNew) == $"{Activity.Day.Year}";

    public static Node Create()
    {
        var controller = new HalloweenEnter();
        controller.button.Click = Click;
        return controller.button.WithController(controller);
    }

    /// <summary>Creates the row for the events panel; null while Halloween is closed.</summary>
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
        // Starts the next night if the player is on the map at midnight.
        TimersManager.SetLoopableTimer(this, 1, Activity.SubTodayInfo);
        // The first request fails if the game was started without a network.
        if (!Data.ProcessData.holidayConfigLoad) Activity.RefreshStates();
        Refresh();
    }

    private static void ShowIntroduction()
    {
        MarkAsIntroduced();
        DialogController.Instance?.ShowDialog(DialogType.HalloweenDialog);
    }

    /// <summary>Records that the player knows this year's event, so that it isn't introduced any more.</summary>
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
        var hasClicked = Data.ProcessData.halloweenDot > 0;
        button.BadgeText = CanPlay && Data.PlayerData.HalloweenLifeCount > 0 && !hasClicked ? "!" : "";
    }
}
