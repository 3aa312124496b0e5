namespace Quillet.Game;

/// <summary>The door to the nights of Halloween. It stands in the place of the gardens' door.</summary>
public sealed class HalloweenEnter : Component
{
    private static Picture sign => $"{Const.ActivitysBundleFolder}/Halloween";

    private readonly SideEntry door = new(sign, "") { Name = "Halloween" };

    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static bool CanPlay => Activity.localHalloweenData.isCanPlayHalloween();

    /// <summary>Whether another night follows.</summary>
    public static bool ComesAgain => Activity.bigActivityOpen && Activity.lastTime > Activity.Day.AddDays(1);

    /// <summary>Until the turns of the last night are played.</summary>
    public static bool IsOpen => Activity.bigActivityOpen && (CanPlay || ComesAgain);

    /// <summary>Nights change at universal midnight: in America the next one begins while it is the same day still.</summary>
    private static bool BeginsToday => XUtils.ToLocal(Activity.Day.AddDays(1)).Date == XUtils.ToLocal(Stage.Clock.Server).Date;

    /// <summary>To whoever is through with a night, while another follows.</summary>
    public static string Promise => $"The pumpkins will be waiting again {(BeginsToday ? "later today" : "tomorrow")}.";

    private static string Text => CanPlay ? $"{new CountDownTime(Activity.Left)}" : BeginsToday ? "Later today" : "Tomorrow";

    /// <summary>Once a year.</summary>
    public static ArrivalStep Introduction { get; } = new("Halloween",
        static () => IsOpen && CanPlay && UPlayerPrefs.GetString(PrefKeys.HalloweenActivityNew) != $"{Activity.Day.Year}",
        static () =>
        {
            UPlayerPrefs.SetString(PrefKeys.HalloweenActivityNew, $"{Activity.Day.Year}");
            DialogController.instance?.ShowDialog(DialogType.HalloweenDialog);
        });

    public static Node Make()
    {
        var enter = new HalloweenEnter();
        enter.door.Click = Click;
        return enter.door.KeptBy(enter);
    }

    /// <summary>Its row on the events panel; none while it is closed.</summary>
    public static Node? MakeRow()
    {
        if (!IsOpen) return null;
        var row = new EventRow("Halloween", Theme.Purple, sign, CanPlay ? "Play" : "View", Click) { Name = "HalloweenRow" };
        row.GoAfter(static () => IsOpen ? Activity.Left : 0, static () => Text);
        return row;
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Node.AddComponent(new CountDown(static () => Activity.Left, _ => Refresh()));
        // The map may be open at midnight.
        TimersManager.SetLoopableTimer(this, 1, Activity.SubTodayInfo);
        // The game may have been open before the network was there.
        if (!Data.ProcessData.holidayConfigLoad) Activity.RefreshStates();
        Refresh();
    }

    private static void Click()
    {
        if (!Data.GuideData.HalloweenSlideGuide.Value)
        {
            Data.GuideData.HalloweenSlideGuide.Value = true;
            ReportDataManager.Halloween_sidebar();
        }
        Data.ProcessData.halloweenDot++;
        if (CanPlay) HalloweenMapController.EnterMap();
        else Toast.instance?.ShowMessage(Promise, 2, ToastPositionEnum.low, 35);
    }

    private void Refresh()
    {
        door.Active = IsOpen;
        if (!door.Active) return;
        door.Caption = Text;
        door.Count = CanPlay && Data.PlayerData.HalloweenLifeCount > 0 && Data.ProcessData.halloweenDot == 0 ? "!" : "";
    }
}
