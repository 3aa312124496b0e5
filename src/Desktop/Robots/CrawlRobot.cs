namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the game by pressing every button in every scene, page and dialog ("room"). It also tries double clicks, other input right after a press,
/// and presses while something else happens. It reports mistakes, such as an error in the log, input that stays locked, coins that are paid twice, a
/// second click that hits a new button, or a room that can't be left. At the end, it prints what it couldn't press, and why.
/// </summary>
/// <param name="rooms">The names of the rooms to test, separated by commas; empty for all, or "short" for the selection of the tests.</param>
internal sealed partial class CrawlRobot(string rooms) : SocialRobot
{
    private const string ShortRun = "short";

    /// <summary>How often the robot presses something in one scene, page or dialog before it moves on to the next one.</summary>
    private const int MaxPresses = 600;

    /// <summary>
    /// How often the robot may return to the same scene, page or dialog without finding anything new. Also limits how often it presses one button
    /// only to get to others.
    /// </summary>
    private const int MaxVisits = 6;

    /// <summary>How many attempts the robot makes to leave a dialog or page.</summary>
    private const int MaxWaysBack = 12;

    /// <summary>The time between the two clicks of a double click, in seconds.</summary>
    private const float DoubleClickDelay = 0.15f;

    /// <summary>The game counts as idle if nothing has been moving or loading for this many seconds.</summary>
    private const float IdleDuration = 0.5f;

    /// <summary>If the game stays busy for longer than this after a press, the robot reports a mistake. In seconds.</summary>
    private const float MaxBusyDuration = 20;

    /// <summary>How many seconds after an event the robot presses a button. Each button is tested with each of these delays.</summary>
    private static readonly float[] EventDelays = [0, 0.3f, 1];

    private static readonly string[] TargetsThatQuit = [nameof(QuitDialog) + ": Quit"];

    /// <summary>
    /// The ways to press a target, in the order in which they are tried: a click, a double click, a click followed by Escape, and a click followed by
    /// one on another target.
    /// </summary>
    private enum PressPattern { Once, Twice, ThenEscape, ThenAnother }

    /// <summary>What the player lacks during the test: nothing, everything to pay with (such as coins), or the connection to the service.</summary>
    private enum Shortage { Nothing, Coins, Service }

    /// <summary>The names of the click handlers that were called during the test.</summary>
    private readonly HashSet<string> calledHandlers = [];

    /// <summary>The scenes and full-screen pages that the robot has already tested. It doesn't follow buttons that lead there.</summary>
    private readonly HashSet<string> knownBackgrounds = [];

    private readonly List<string> faults = [];

    /// <summary>
    /// The buttons that were clicked by the current press. <c>FrontName</c> is the dialog, page or scene that was in front at that time.
    /// </summary>
    private readonly List<(Button Button, string FrontName)> clicks = [];

    /// <summary>Set if the second click of a double click has hit a button that only appeared after the first click.</summary>
    private (Button Button, string FrontName)? strayClick;

    private Dictionary<string, Target> targets = [];
    private Shortage shortage;

    /// <summary>What the robot is doing, such as "the way to map". Used at the beginning of error messages.</summary>
    private string currentAction = "";

    protected override bool SkipsDrawing => true;

    private bool IsShort => rooms == ShortRun;

    /// <summary>
    /// The last way in which the robot presses each button, in the order of <see cref="PressPattern"/>. Short tests stop earlier to save time.
    /// </summary>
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
        // Use a separate coroutine for each room (a scene, page or dialog). An exception then only ends the test of that room.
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

    /// <summary>
    /// Ends the test of the current scene, page or dialog. The exception appears in the log as an error, which <see cref="HandleFault"/> records.
    /// </summary>
    protected override void HandleTimeout(string why) => throw new TimeoutException($"{why}, at {GetFrontName()} on {GetBackgroundName()}");

    /// <summary>
    /// Presses every button in a room (a scene, page or dialog). If a press leads elsewhere, the robot returns to the room and continues.
    /// </summary>
    private IEnumerator<Wait> TestRoom(Room room)
    {
        Print(shortage == Shortage.Nothing ? room.Name : $"{room.Name}, without {$"{shortage}".ToLowerInvariant()}");
        // The names of the tested scene or full-screen page, and of the dialog in front of it if that dialog is tested.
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

    /// <summary>
    /// Tests each button of a room (a scene, page or dialog) together with an event: starts the event, and presses the button shortly after that.
    /// </summary>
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

    /// <summary>Waits until an event, such as midnight, has had its effect. Closes dialogs that delay it.</summary>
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
