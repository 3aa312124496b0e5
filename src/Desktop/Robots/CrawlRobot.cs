using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Presses everything that the pointer can reach, room by room, and repeats that with double clicks, with other input right after the press,
/// and while something else happens. After each press it looks for mistakes: an error in the log, input that stays locked, coins or props that
/// change twice, a second click that hits a new button, or a room without a way back. At the end it prints what it couldn't press, and why.
/// </summary>
/// <param name="rooms">The names of the rooms to test, separated by commas; empty for all, or "short" for the selection of the tests.</param>
internal sealed partial class CrawlRobot(string rooms) : SocialRobot
{
    private const string Short = "short";
    private const int MaxPresses = 600, MaxVisits = 6, MaxWaysBack = 12;

    /// <summary>The delays between an event and the press that it may disturb, in seconds.</summary>
    private static readonly float[] EventDelays = [0, 0.3f, 1];

    /// <summary>The seconds between the two clicks of a double click.</summary>
    private const float DoubleClickDelay = 0.15f;

    /// <summary>The game counts as idle after so many quiet seconds. If it takes longer than the maximum, that is a mistake.</summary>
    private const float IdleDuration = 0.5f, MaxBusyDuration = 20;

    private static readonly string[] TargetsThatQuit = [nameof(QuitDialog) + ": Quit"];

    // Why no room leads to some handlers.
    private const string Tools = "for testers: see the robot \"tools\"", Computers = "with two computers: see the robot \"cloud\"",
        Offers = "while an offer runs: see the robot \"offers\"";
    private const string Examples = "only in --show", Builds = "only in test builds", NoPage = "only where the settings name a page for it";

    /// <summary>The handlers that this robot can't reach, by the beginnings of their names, with the reason.</summary>
    private static readonly (string Name, string Reason)[] UnreachableHandlers =
    [
        ("ADUtil.", Tools), ("ConsoleDialog.", Tools), ("DebugButton.", Tools), ("OptionLine.", Tools), ("TestMain.", Tools), ("TestScript.", Tools),
        ("ChooseSyncData", Computers), ("PassphraseDialog.", Computers), ("FriendCodes.", Computers), ("LevelOnSaleDialog.", Examples), ("WinDialog.", Examples),
        ("BeeGuideDialog.", Examples), ("SettingDialog.", Examples), ("TileGameFlipRule.LevelTest", Builds), ("UITopRoot.ShowEnds", Builds),
        ("ShopSubscription", Offers), ("SubscriptionDialog.RefreshData", Offers), ("UploadDataDialog.", NoPage), ("PushAdButton.", NoPage),
        ("VideoDialog.", NoPage), ("WebDialog.ContactUs", NoPage), ("SharedPictureDialog.", NoPage),
        ("DailySignItem.ShowUnlock", "while a hint is new"), ("NoAdsOnSaleDialog.", "until it is bought"),
        ("Stage.Quit", "it ends the game"), ("StartNotice.", "it stands in place of a game that can't start"),

    ];

    /// <summary>The ways to press a target, in the order in which they are tried.</summary>
    private enum Manner { Once, Twice, ThenEscape, ThenAnother }

    /// <summary>What the player has run out of. <see cref="Coins"/> includes hints, props, hearts and lives.</summary>
    private enum Shortage { Nothing, Coins, Service }

    /// <summary>The click handlers that were called.</summary>
    private readonly HashSet<string> calledHandlers = [];

    /// <summary>The scenes and full pages that were visited as rooms. Targets that lead there needn't be followed.</summary>
    private readonly HashSet<string> knownBackgrounds = [];

    private readonly List<string> faults = [];

    /// <summary>The buttons that the current press has clicked, and what was in front then.</summary>
    private readonly List<(Button Button, string FrontName)> clicks = [];

    private Dictionary<string, Target> targets = [];
    private Shortage shortage;

    /// <summary>What the robot does now, for the messages.</summary>
    private string step = "";

    protected override bool SkipsDrawing => true;

    private bool IsShort => rooms == Short;

    private Manner LastManner
    {
        get
        {
            if (shortage != Shortage.Nothing) return Manner.Once;
            return IsShort ? Manner.Twice : Manner.ThenAnother;
        }
    }

    public static bool HasRooms(string rooms) => rooms == Short || rooms.Split(',').All(static name => AllRooms.Any(room => room.Name == name));

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapGuides();
        Guide.InitUserGuide(UserGuid.GuideType.None);
        var levels = Player.LevelData;
        (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelData.FromAbsoluteLevel(Level);
        Player.ButterflyData.CheckToUnlockSubworld();
        var previousHandler = Button.AnyClicked;
        Button.AnyClicked = button =>
        {
            clicks.Add((button, GetFrontName()));
            if (ClickHandlers.FindName(button) is { } name) calledHandlers.Add(name);
            previousHandler?.Invoke(button);
        };
        var chosenRooms = AllRooms.Where(room => rooms == "" || (IsShort ? room.IsShort : rooms.Split(',').Contains(room.Name))).ToArray();
        // Each room has its own coroutine, so that an exception in one doesn't end the others.
        foreach (var room in chosenRooms)
            yield return Wait.For(Stage.Persistent.StartCoroutine(room.Meanwhile is null ? TestRoom(room) : TestDuringEvent(room)));
        var allTargets = targets.Values.ToList();
        foreach (var nextShortage in IsShort ? [] : (Shortage[])[Shortage.Coins, Shortage.Service])
        {
            shortage = nextShortage;
            targets = [];
            foreach (var room in chosenRooms.Where(static room => room.Meanwhile is null))
                yield return Wait.For(Stage.Persistent.StartCoroutine(TestRoom(room)));
            allTargets.AddRange(targets.Values);
        }
        Button.AnyClicked = previousHandler;
        PrintResults(allTargets);
    }

    protected override void HandleFault(string fault)
    {
        faults.Add($"{step}: {fault}");
        Print($"  FAULT {faults[^1]}");
    }

    /// <summary>Ends the test of the room. The exception is logged as an error, which <see cref="HandleFault"/> records.</summary>
    protected override void HandleTimeout(string why) => throw new TimeoutException($"{why}, at {GetFrontName()} on {GetBackgroundName()}");

    private void PrintResults(List<Target> allTargets)
    {
        Print("");
        var untested = allTargets.Where(static target => target.TriedManners == 0 && !TargetsThatQuit.Contains(target.Name))
            .GroupBy(static target => target.Name)
            .Where(group => !allTargets.Exists(target => target.Name == group.Key && target.TriedManners > 0)).ToArray();
        foreach (var group in untested.OrderBy(static group => group.Key))
        {
            step = group.Key;
            if (group.All(static target => target.ReachableAt.Count == 0)
                && group.FirstOrDefault(static target => target.SuspectObstacle != "") is { } covered)
            {
                HandleFault($"always {covered.SuspectObstacle}");
            }
            else Print($"not pressed: {group.Key} ({(group.Last().Obstacle is "" ? "only seen in passing" : group.Last().Obstacle)})");
        }
        var uncalled = rooms == "" ? ClickHandlers.GetAllNames().Where(name => !calledHandlers.Contains(name)).Order().ToArray() : [];
        foreach (var name in uncalled)
            Print($"not pressed: {name} ({UnreachableHandlers.FirstOrDefault(entry => name.StartsWith(entry.Name)).Reason ?? "no room showed it"})");
        Print($"{allTargets.DistinctBy(static target => target.Name).Count()} places, {untested.Length} of them not pressed; "
            + $"{calledHandlers.Count} answers to clicks in the code, and {uncalled.Length} that were not heard; {faults.Count} faults");
        if (faults.Count > 0) Fail($"{faults.Count} faults:\n{string.Join("\n", faults)}");
    }

    /// <summary>Presses all targets in a room, and enters it again whenever a press has led away.</summary>
    private IEnumerator<Wait> TestRoom(Room room)
    {
        Print(shortage == Shortage.Nothing ? room.Name : $"{room.Name}, without {$"{shortage}".ToLowerInvariant()}");
        // The scene or page of the room, and the name of the room itself, which differs if it is a popup.
        var (background, roomFrontName) = ("", "");
        var visited = new HashSet<string>();
        var uselessVisits = 0;
        var openedDoors = new HashSet<Target>();
        for (var presses = 0; presses < MaxPresses; presses++)
        {
            // The popup has closed, or a press has led to another scene or page.
            if (GetBackgroundName() != background || (GetFrontName() == background && roomFrontName != background))
            {
                var isDone = visited.Count > 0 && visited.Contains(roomFrontName)
                    && !targets.Values.Any(target => HasUntriedManner(target) && target.ReachableAt.Overlaps(visited));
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
            if ((ChooseTarget(reachable, frontName) ?? FindDoor(reachable, openedDoors)) is { } next)
            {
                if (HasUntriedManner(next)) uselessVisits = 0;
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
                if (FindReachable().FirstOrDefault(entry => !pressed.Contains(entry.Key.Name)) is not { Key: { } target, Value: var spot }) break;
                pressed.Add(target.Name);
                step = $"{room.Name}, after {delay} seconds {target.Name}";
                var inventory = new InventoryTracker();
                room.Meanwhile!();
                yield return Wait.Seconds(delay);
                yield return Wait.For(TapImmediately(spot));
                yield return Wait.For(WaitUntilIdle(inventory));
                Print($"  {step} > {GetFrontName()} ({inventory})");
                if (room.IsExpectedResult is { } isExpectedResult) yield return Wait.For(ExpectResult(isExpectedResult));
            }
        }
    }

    /// <summary>Closes what the press has opened until the event has had its effect.</summary>
    private IEnumerator<Wait> ExpectResult(Func<bool> isExpectedResult)
    {
        for (var triesLeft = MaxWaysBack; !isExpectedResult(); triesLeft--)
        {
            if (triesLeft == 0)
            {
                HandleFault("what had to follow didn't come");
                yield break;
            }
            if (GetFrontName() != GetBackgroundName()) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
    }

    private IEnumerator<Wait> Enter(Room room)
    {
        // The last press may still open something, so wait, and close what lies over the scene.
        for (var tries = 0; tries < 3 && (tries == 0 || GetFrontName() != GetBackgroundName()); tries++)
        {
            if (GetFrontName() != GetBackgroundName()) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
        // Over the win dialog, Escape opens the settings. The next win would wait until they are closed.
        StaticUI.Instance.ShowSetting(false, true);
        step = $"the way to {room.Name}";
        SetService(on: true);
        InventoryTracker.FillInventory();
        var entering = Stage.Persistent.StartCoroutine(room.Enter(this));
        var start = Stage.Clock.RealTime;
        yield return Wait.Until(() => entering.IsDone || Stage.Clock.RealTime - start > MaxEnterDuration);
        if (!entering.IsDone)
        {
            entering.Stop();
            HandleTimeout($"the way to {room.Name} ends at {GetFrontName()}");
        }
        yield return Wait.For(WaitUntilIdle(null));
        yield return Wait.For(FinishLessons());
        if (shortage == Shortage.Service) SetService(on: false);
    }

    /// <summary>Does what the lessons of a level ask, because they block all other input.</summary>
    private IEnumerator<Wait> FinishLessons()
    {
        if (Master is null) yield break;
        yield return Wait.Seconds(2);
        for (var lesson = 0; lesson < 6 && StaticUI.Instance.isUserGuideShowing && GetFrontName() == GetBackgroundName(); lesson++)
        {
            if (Master is { gamePtr: { } game } && game.Wheel.GetFixedAnswer() is { Length: > 0 } guidedWord)
                yield return Wait.For(Swipe(GetSwipePath(game.Wheel, guidedWord)));
            else if (FindNodeToTap() is { } guidedNode) yield return Wait.For(Tap(guidedNode));
            // The lesson accepts any word.
            else if (Master is { gamePtr: { } board } && board.FindAnUnSolvedAnswer() is { Length: > 0 } word)
                yield return Wait.For(Swipe(GetSwipePath(board.Wheel, word)));
            yield return Wait.Seconds(2);
            yield return Wait.For(WaitUntilIdle(null));
        }
    }

    private static void SetService(bool on) => PlatformUtil.ForceOffline = Stage.Web.IsOffline = !on;

    // ---- choosing the next target ----

    private bool HasUntriedManner(Target target) => target.TriedManners <= (int)LastManner && !TargetsThatQuit.Contains(target.Name);

    /// <summary>
    /// Returns a target that wasn't pressed in all manners yet; those that lead away come last. If there is none, returns one that leads to
    /// such targets.
    /// </summary>
    private Target? ChooseTarget(Dictionary<Target, Vec2> reachable, string frontName) =>
        reachable.Keys.Where(HasUntriedManner).MinBy(static target => (target.LeadsTo.Count > 0 || IsWayOut(target.Name), target.TriedManners))
        ?? reachable.Keys.FirstOrDefault(target =>
            target.Visits < MaxVisits && target.LeadsTo.Any(name => name != frontName && LeadsToUntried(name, [frontName])));

    /// <summary>Returns a target that leads to a dialog or panel, whose content may have changed since. Each is used once in a room.</summary>
    private Target? FindDoor(Dictionary<Target, Vec2> reachable, HashSet<Target> openedDoors) =>
        reachable.Keys.FirstOrDefault(target =>
            target.LeadsTo.Any(name => !knownBackgrounds.Contains(name)) && !IsWayOut(target.Name) && openedDoors.Add(target));

    private bool LeadsToUntried(string frontName, HashSet<string> checkedNames) =>
        checkedNames.Add(frontName) && targets.Values.Any(target => target.ReachableAt.Contains(frontName) && target.Visits < MaxVisits
            && (HasUntriedManner(target) || target.LeadsTo.Any(next => LeadsToUntried(next, checkedNames))));

    private static bool IsWayOut(string name) => name.EndsWith("Close") || name.EndsWith("Back") || name.EndsWith("Block") || name.EndsWith("Mask");

    /// <summary>
    /// Leaves a dialog or page with Escape, or else by pressing whatever can be pressed. Some can't be left before they have finished, such as
    /// a wheel that turns.
    /// </summary>
    private IEnumerator<Wait> GoBack(string frontName)
    {
        step = $"Escape in {frontName}";
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(WaitUntilIdle(null));
        var triedNames = new HashSet<string>();
        for (var tries = 0; tries < MaxWaysBack && GetFrontName() == frontName; tries++)
        {
            var wayOut = FindReachable().OrderByDescending(static entry => entry.Key.LeadsTo.Count).FirstOrDefault(entry => triedNames.Add(entry.Key.Name));
            if (wayOut.Key is not null) yield return Wait.For(Tap(wayOut.Value));
            else
            {
                triedNames.Clear();
                yield return Wait.Seconds(1);
            }
            yield return Wait.For(WaitUntilIdle(null));
        }
        if (GetFrontName() != frontName) yield break;
        // A guide can wait for a move in the game, which is no mistake.
        if (frontName != "Guide") HandleFault("no way leads back");
        yield return Wait.For(GoTo(SceneNames.Login));
    }

    // ---- pressing ----

    /// <summary>Presses a target in the next manner, and checks what has changed.</summary>
    private IEnumerator<Wait> Press(Target target, Dictionary<Target, Vec2> reachable)
    {
        var manner = (Manner)Math.Min(target.TriedManners, (int)LastManner);
        var frontName = GetFrontName();
        var spot = reachable[target];
        if (!HasUntriedManner(target))
        {
            manner = Manner.Once;
            target.Visits++;
        }
        else target.TriedManners++;
        step = $"{target.Name}{(manner == Manner.Once ? "" : $", {manner}")}";
        if (shortage == Shortage.Coins) InventoryTracker.EmptyInventory();
        else InventoryTracker.FillInventory();
        var inventory = new InventoryTracker();
        var hiddenLetters = CountHiddenLetters();
        clicks.Clear();
        // The second click of a double click, if it has hit something that the first one has opened.
        (Button Button, string FrontName)? strayClick = null;
        yield return Wait.For(Tap(spot));
        if (Stage.Input.Focus is TextField { Text: "" } field) field.Text = "Bee";
        if (manner == Manner.Twice)
        {
            var clicksBefore = clicks.Count;
            for (var end = Stage.Clock.RealTime + DoubleClickDelay; Stage.Clock.RealTime < end;)
            {
                inventory.Update();
                yield return Wait.Frame;
            }
            yield return Wait.For(TapImmediately(spot));
            if (clicks.Count > clicksBefore && clicks[clicksBefore].FrontName != frontName) strayClick = clicks[clicksBefore];
        }
        else if (manner == Manner.ThenEscape) yield return Wait.For(Press(Key.Escape));
        else if (manner == Manner.ThenAnother) yield return Wait.For(TapImmediately(reachable.Values.ElementAt(Stage.Random.Between(0, reachable.Count))));
        yield return Wait.For(WaitUntilIdle(inventory));
        var newFrontName = GetFrontName();
        if (strayClick is { Button: { } button } && newFrontName != strayClick.Value.FrontName)
            HandleFault($"the second click fell into {button.Name} and led to {newFrontName}");
        if (manner <= Manner.Twice)
            foreach (var fault in inventory.GetRepeatedChanges()) HandleFault(fault);
        if (newFrontName != frontName) target.LeadsTo.Add(newFrontName);
        else if (CountHiddenLetters() == hiddenLetters)
            foreach (var payment in inventory.GetWastedPayments()) HandleFault($"{payment} went for nothing");
        Print($"  {step}{(newFrontName == frontName ? "" : $" > {newFrontName}")}{(inventory.ToString() is { Length: > 0 } changes ? $" ({changes})" : "")}");
    }

    /// <summary>Returns the number of hidden letters on the board, or -1 outside a level.</summary>
    private static int CountHiddenLetters() => Master?.gamePtr is { } game && !game.IsGameFinish() ? game.GetUnShowedCells().Count : -1;

    /// <summary>Waits until no animation, request or lock keeps the player from playing.</summary>
    private IEnumerator<Wait> WaitUntilIdle(InventoryTracker? inventory)
    {
        var start = Stage.Clock.RealTime;
        var lastBusyTime = start;
        while (Stage.Clock.RealTime - lastBusyTime < IdleDuration)
        {
            inventory?.Update();
            // A response that arrives later would count for the next press.
            if (Stage.Web.HasPendingRequests && Stage.Clock.RealTime - start < MaxBusyDuration) lastBusyTime = Stage.Clock.RealTime;
            if (FindBusyReason() is { } reason)
            {
                lastBusyTime = Stage.Clock.RealTime;
                // Gives the service and background threads real time, because they don't speed up with the game.
                if (lastBusyTime - start > 2) Thread.Sleep(2);
                if (lastBusyTime - start > (CurrentDialog is WaitDialog ? MaxEnterDuration : MaxBusyDuration))
                {
                    // The game waits for the player, for example to open a letter on a map.
                    if (!Stage.Input.IsLocked && FindReachable().Count > 0) yield break;
                    HandleFault($"after {MaxBusyDuration} seconds still {reason}");
                    yield break;
                }
            }
            yield return Wait.Frame;
        }
    }

    /// <summary>Returns what keeps the player from playing now, or null.</summary>
    private static string? FindBusyReason()
    {
        if (Stage.Input.IsLocked) return $"locked: {string.Join(", ", Stage.Input.LockReasons)}";
        if (StaticUI.Instance.halloweenMapLoading.Inloading) return "behind the curtain";
        if (DialogController.Instance?.Current is { isAnimPlaying: true } dialog) return $"{dialog.GetType().Name} comes";
        if (PageManager.Instance?.Current is { isOpened: false } page) return $"{page.pageConfig.Name} comes";
        if (CurrentDialog is WaitDialog) return "waiting";
        if (CurrentDialog is null && Stage.World.FindDeep("Mask") is { Touchable: true } and not Button) return "under a mask";
        return StaticUI.Instance.isDialogInClosing ? "a dialog goes" : null;
    }
}
