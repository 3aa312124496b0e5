namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the game by pressing every button on every screen (scene, page or dialog). It also tries double clicks, other input right after a press, and
/// presses while something else happens. It reports mistakes, such as an error in the log, input that stays locked, coins that are paid twice, a
/// second click that hits a new button, or a screen that can't be left. At the end, it prints what it couldn't press, and why.
/// </summary>
/// <param name="screenNames">The screens to test, separated by commas; empty for all, or "short" for the selection of the tests.</param>
internal sealed partial class CrawlRobot(string screenNames) : SocialRobot
{
    private const string ShortRun = "short";

    /// <summary>How often the robot presses something on one screen before it moves on to the next one.</summary>
    private const int MaxPresses = 600;

    /// <summary>
    /// How often the robot may return to the same screen without finding anything new. Also limits how often it presses one button only to get to
    /// others.
    /// </summary>
    private const int MaxVisits = 6;

    /// <summary>How many attempts the robot makes to leave a dialog or page.</summary>
    private const int MaxAttemptsToLeave = 12;

    /// <summary>How many seconds after an event the robot presses a button. Each button is tested with each of these delays.</summary>
    private static readonly float[] EventDelays = [0, 0.3f, 1];

    /// <summary>
    /// Buttons that end or restart the game, as "screen: button". The robot doesn't press them, so their click handlers are also listed in
    /// <see cref="UnreachableHandlers"/>.
    /// </summary>
    private static readonly string[] TargetsThatQuit = [nameof(QuitDialog) + ": Quit"];

    /// <summary>What the player lacks during the test: nothing, everything to pay with (such as coins), or the connection to the service.</summary>
    private enum Shortage { Nothing, Coins, Service }

    /// <summary>The scenes and full-screen pages that the robot has already tested. It doesn't follow buttons that lead there.</summary>
    private readonly HashSet<string> knownBackgrounds = [];

    private readonly List<string> faults = [];

    private TargetFinder finder = new();
    private Shortage shortage;

    /// <summary>The step that the robot is testing. Error messages begin with it.</summary>
    private string currentAction = "";

    protected override bool SkipsDrawing => true;

    private bool IsShort => screenNames == ShortRun;

    public static bool HasScreens(string screenNames) =>
        screenNames == ShortRun || screenNames.Split(',').All(static name => AllScreens.Any(screen => screen.Name == name));

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        Tutorial.InitUserGuide(UserGuid.GuideType.None);
        SetNewestLevel(Level);
        Player.ButterflyData.CheckToUnlockSubworld();
        var previousHandler = Button.AnyClicked;
        Button.AnyClicked = RecordClick + previousHandler;

        var screens = AllScreens.Where(IsChosen).ToArray();
        yield return Wait.For(TestScreens(screens));
        var allTargets = finder.Targets.ToList();
        foreach (var nextShortage in IsShort ? [] : (Shortage[])[Shortage.Coins, Shortage.Service])
        {
            shortage = nextShortage;
            finder = new();
            yield return Wait.For(TestScreens(screens.Where(static screen => screen.StartEvent is null)));
            allTargets.AddRange(finder.Targets);
        }
        Button.AnyClicked = previousHandler;
        PrintResults(allTargets);
    }

    private bool IsChosen(TestedScreen screen)
    {
        if (IsShort) return screen.IsShort;
        return screenNames == "" || screenNames.Split(',').Contains(screen.Name);
    }

    /// <summary>Tests each screen in a coroutine of its own, so that an exception only ends the test of that screen.</summary>
    private IEnumerator<Wait> TestScreens(IEnumerable<TestedScreen> screens)
    {
        foreach (var screen in screens)
            yield return Wait.For(Stage.Persistent.StartCoroutine(screen.StartEvent is null ? TestScreen(screen) : TestDuringEvent(screen)));
    }

    protected override void HandleFault(string fault)
    {
        faults.Add($"{currentAction}: {fault}");
        Print($"  FAULT {faults[^1]}");
    }

    protected override void HandleEarlyQuit()
    {
        HandleFault($"the game has closed. If a button ends or restarts it, add that button to {nameof(TargetsThatQuit)}");
        FailWithFaults();
    }

    /// <summary>Ends the test of the current screen. The exception appears in the log as an error, which <see cref="HandleFault"/> records.</summary>
    protected override void HandleTimeout(string why) =>
        throw new TimeoutException($"{why}, at {ScreenNames.GetFront()} on {ScreenNames.GetBackground()}");

    /// <summary>Presses every button on a screen. If a press leads elsewhere, the robot returns to the screen and continues.</summary>
    private IEnumerator<Wait> TestScreen(TestedScreen screen)
    {
        Print(shortage == Shortage.Nothing ? screen.Name : $"{screen.Name}, without {$"{shortage}".ToLowerInvariant()}");
        // The names of the tested scene or full-screen page, and of the dialog in front of it if that dialog is tested.
        var background = "";
        var testedName = "";
        var visited = new HashSet<string>();
        var uselessVisits = 0;
        var reopenedTargets = new HashSet<PressTarget>();
        for (var presses = 0; presses < MaxPresses; presses++)
        {
            var hasPopupClosed = ScreenNames.GetFront() == background && testedName != background;
            var hasLeftScreen = ScreenNames.GetBackground() != background || hasPopupClosed;
            if (hasLeftScreen)
            {
                var isDone = visited.Contains(testedName) && !HasUntriedTarget(visited);
                if (isDone || uselessVisits == MaxVisits) yield break;
                uselessVisits++;
                yield return Wait.For(Open(screen));
                if (visited.Count == 0) yield return Wait.For(TakeScreenshot(screen.Name));
                background = ScreenNames.GetBackground();
                knownBackgrounds.Add(background);
                testedName = screen.IsPopup ? ScreenNames.GetFront() : background;
            }
            var frontName = ScreenNames.GetFront();
            var reachable = finder.FindReachable();
            visited.Add(frontName);
            if ((ChooseTarget(reachable, frontName) ?? FindTargetToReopen(reachable, reopenedTargets)) is { } next)
            {
                if (HasUntriedPattern(next)) uselessVisits = 0;
                yield return Wait.For(TestPress(next, reachable));
            }
            else if (frontName == testedName) yield break;
            else yield return Wait.For(GoBack(frontName));
        }
    }

    /// <summary>Tests each button of a screen together with an event: starts the event, and presses the button shortly after that.</summary>
    private IEnumerator<Wait> TestDuringEvent(TestedScreen screen)
    {
        Print(screen.Name);
        var pressed = new HashSet<string>();
        foreach (var delay in EventDelays)
        {
            pressed.Clear();
            while (true)
            {
                yield return Wait.For(Open(screen));
                var (target, position) = finder.FindReachable().FirstOrDefault(entry => !pressed.Contains(entry.Key.Name));
                if (target is null) break;
                pressed.Add(target.Name);
                currentAction = $"{screen.Name}, after {delay} seconds {target.Name}";
                var inventory = new InventoryTracker();
                screen.StartEvent!();
                yield return Wait.Seconds(delay);
                yield return Wait.For(TapImmediately(position));
                yield return Wait.For(WaitUntilIdle(inventory));
                Print($"  {currentAction} > {ScreenNames.GetFront()} ({inventory})");
                if (screen.HasExpectedResult is { } hasExpectedResult) yield return Wait.For(ExpectResult(hasExpectedResult));
            }
        }
    }

    /// <summary>Waits until an event, such as midnight, has had its effect. Closes dialogs that delay it.</summary>
    private IEnumerator<Wait> ExpectResult(Func<bool> hasExpectedResult)
    {
        for (var attemptsLeft = MaxAttemptsToLeave; !hasExpectedResult(); attemptsLeft--)
        {
            if (attemptsLeft == 0)
            {
                HandleFault("the event had no effect");
                yield break;
            }
            if (ScreenNames.IsBackgroundCovered) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle());
        }
    }
}
