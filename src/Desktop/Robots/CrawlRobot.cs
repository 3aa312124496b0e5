namespace Quillet.Desktop.Robots;

/// <summary>
/// Presses everything that the pointer can reach, room by room, and repeats that with double clicks, with other input right after the press,
/// and while something else happens. After each press it looks for mistakes: an error in the log, input that stays locked, coins or props that
/// change twice, a second click that hits a new button, or a room without a way back. At the end it prints what it couldn't press, and why.
/// </summary>
/// <param name="rooms">The names of the rooms to test, separated by commas; empty for all, or "short" for the selection of the tests.</param>
internal sealed partial class CrawlRobot(string rooms) : SocialRobot
{
    private const string ShortRun = "short";

    /// <summary>How often the robot presses something in one room.</summary>
    private const int MaxPresses = 600;

    /// <summary>How often the robot enters a room, or presses a target to get to others, without finding anything new.</summary>
    private const int MaxVisits = 6;

    /// <summary>How often the robot tries to leave a dialog or page.</summary>
    private const int MaxWaysBack = 12;

    /// <summary>The seconds between the two clicks of a double click.</summary>
    private const float DoubleClickDelay = 0.15f;

    /// <summary>The game is idle if it hasn't been busy for this many seconds.</summary>
    private const float IdleDuration = 0.5f;

    /// <summary>It is a mistake if the game is busy for more seconds after a press.</summary>
    private const float MaxBusyDuration = 20;

    /// <summary>The delays between an event and the press that it may disturb, in seconds.</summary>
    private static readonly float[] EventDelays = [0, 0.3f, 1];

    private static readonly string[] TargetsThatQuit = [nameof(QuitDialog) + ": Quit"];

    /// <summary>The ways to press a target, in the order in which they are tried. The last two add the Escape key or a press on another target.</summary>
    private enum PressPattern { Once, Twice, ThenEscape, ThenAnother }

    /// <summary>What the player has run out of. <see cref="Coins"/> includes hints, props, hearts and lives.</summary>
    private enum Shortage { Nothing, Coins, Service }

    /// <summary>The click handlers that were called.</summary>
    private readonly HashSet<string> calledHandlers = [];

    /// <summary>The scenes and full pages that were visited as rooms. Targets that lead there needn't be followed.</summary>
    private readonly HashSet<string> knownBackgrounds = [];

    private readonly List<string> faults = [];

    /// <summary>The buttons that the current press has clicked, and what was in front then.</summary>
    private readonly List<(Button Button, string FrontName)> clicks = [];

    /// <summary>The second click of a double click, if it has hit something that the first one has opened.</summary>
    private (Button Button, string FrontName)? strayClick;

    private Dictionary<string, Target> targets = [];
    private Shortage shortage;

    /// <summary>What the robot is doing, such as "the way to map". Each reported fault begins with it.</summary>
    private string currentAction = "";

    protected override bool SkipsDrawing => true;

    private bool IsShort => rooms == ShortRun;

    /// <summary>The last pattern to try on each target. With fewer patterns, the robot needs less time.</summary>
    private PressPattern LastPattern
    {
        get
        {
            if (shortage != Shortage.Nothing) return PressPattern.Once;
            return IsShort ? PressPattern.Twice : PressPattern.ThenAnother;
        }
    }

    public static bool HasRooms(string rooms) => rooms == ShortRun || rooms.Split(',').All(static name => AllRooms.Any(room => room.Name == name));

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapGuides();
        Guide.InitUserGuide(UserGuid.GuideType.None);
        SetNewestLevel(Level);
        Player.ButterflyData.CheckToUnlockSubworld();
        var previousHandler = Button.AnyClicked;
        Button.AnyClicked = RecordClick + previousHandler;
        var chosenRooms = AllRooms.Where(room => rooms == "" || (IsShort ? room.IsShort : rooms.Split(',').Contains(room.Name))).ToArray();
        // Each room has its own coroutine, so that an exception in one doesn't end the others.
        foreach (var room in chosenRooms)
            yield return Wait.For(Stage.Persistent.StartCoroutine(room.StartEvent is null ? TestRoom(room) : TestDuringEvent(room)));
        var allTargets = targets.Values.ToList();
        foreach (var nextShortage in IsShort ? [] : (Shortage[])[Shortage.Coins, Shortage.Service])
        {
            shortage = nextShortage;
            targets = [];
            foreach (var room in chosenRooms.Where(static room => room.StartEvent is null))
                yield return Wait.For(Stage.Persistent.StartCoroutine(TestRoom(room)));
            allTargets.AddRange(targets.Values);
        }
        Button.AnyClicked = previousHandler;
        PrintResults(allTargets);
    }

    private void RecordClick(Button button)
    {
        clicks.Add((button, GetFrontName()));
        if (ClickHandlers.FindName(button) is { } name) calledHandlers.Add(name);
    }

    protected override void HandleFault(string fault)
    {
        faults.Add($"{currentAction}: {fault}");
        Print($"  FAULT {faults[^1]}");
    }

    /// <summary>Ends the test of the room. The exception is logged as an error, which <see cref="HandleFault"/> records.</summary>
    protected override void HandleTimeout(string why) => throw new TimeoutException($"{why}, at {GetFrontName()} on {GetBackgroundName()}");

    /// <summary>Presses all targets in a room, and enters it again whenever a press has led away.</summary>
    private IEnumerator<Wait> TestRoom(Room room)
    {
        Print(shortage == Shortage.Nothing ? room.Name : $"{room.Name}, without {$"{shortage}".ToLowerInvariant()}");
        // The scene or full page of the room, and the dialog or page over it if the room is a popup.
        var background = "";
        var roomFrontName = "";
        var visited = new HashSet<string>();
        var uselessVisits = 0;
        var reopenedTargets = new HashSet<Target>();
        for (var presses = 0; presses < MaxPresses; presses++)
        {
            var hasPopupClosed = GetFrontName() == background && roomFrontName != background;
            var hasLeftRoom = GetBackgroundName() != background || hasPopupClosed;
            if (hasLeftRoom)
            {
                var isDone = visited.Contains(roomFrontName) && !HasUntriedTarget(visited);
                if (isDone || uselessVisits == MaxVisits) yield break;
                uselessVisits++;
                yield return Wait.For(Enter(room));
                if (visited.Count == 0) yield return Wait.For(TakeScreenshot(room.Name));
                background = GetBackgroundName();
                knownBackgrounds.Add(background);
                roomFrontName = room.IsPopup ? GetFrontName() : background;
            }
            var frontName = GetFrontName();
            var reachable = FindReachable();
            visited.Add(frontName);
            if ((ChooseTarget(reachable, frontName) ?? FindTargetToReopen(reachable, reopenedTargets)) is { } next)
            {
                if (HasUntriedPattern(next)) uselessVisits = 0;
                yield return Wait.For(Press(next, reachable));
            }
            else if (frontName == roomFrontName) yield break;
            else yield return Wait.For(GoBack(frontName));
        }
    }

    /// <summary>Presses each target of a room shortly after the room's event has begun.</summary>
    private IEnumerator<Wait> TestDuringEvent(Room room)
    {
        Print(room.Name);
        var pressed = new HashSet<string>();
        foreach (var delay in EventDelays)
        {
            pressed.Clear();
            while (true)
            {
                yield return Wait.For(Enter(room));
                var (target, position) = FindReachable().FirstOrDefault(entry => !pressed.Contains(entry.Key.Name));
                if (target is null) break;
                pressed.Add(target.Name);
                currentAction = $"{room.Name}, after {delay} seconds {target.Name}";
                var inventory = new InventoryTracker();
                room.StartEvent!();
                yield return Wait.Seconds(delay);
                yield return Wait.For(TapImmediately(position));
                yield return Wait.For(WaitUntilIdle(inventory));
                Print($"  {currentAction} > {GetFrontName()} ({inventory})");
                if (room.HasExpectedResult is { } hasExpectedResult) yield return Wait.For(ExpectResult(hasExpectedResult));
            }
        }
    }

    /// <summary>Closes what the press has opened until the event has had its effect.</summary>
    private IEnumerator<Wait> ExpectResult(Func<bool> hasExpectedResult)
    {
        for (var triesLeft = MaxWaysBack; !hasExpectedResult(); triesLeft--)
        {
            if (triesLeft == 0)
            {
                HandleFault("the event had no effect");
                yield break;
            }
            if (GetFrontName() != GetBackgroundName()) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
    }
}
