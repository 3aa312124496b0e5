using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Presses everything that the pointer reaches, room by room, one thing after the other, and once more in awkward moments. After each
/// press it looks for what no player may meet: an error in the log, a lock that stays, something that went or came twice, a click that
/// fell into what had just come, a room without a way back. At the end it tells what nobody could press, and why.
/// </summary>
/// <param name="rooms">The names of some rooms, with a comma between them; all if left out, "short" for what tests go through.</param>
internal sealed partial class CrawlRobot(string rooms) : SocialRobot
{
    private const string Short = "short";
    private const string Tools = "for testers: see the robot \"tools\"", Computers = "with two computers: see the robot \"cloud\"",
        Offers = "while an offer runs: see the robot \"offers\"";
    private const string Examples = "only in --show", Builds = "only in test builds", NoPage = "only where the settings name a page for it";
    private const int MostPresses = 600, MostVisits = 6, MostWaysBack = 12;
    /// <summary>In seconds, from what happens to the press in it.</summary>
    private static readonly float[] Pauses = [0, 0.3f, 1];
    /// <summary>The second click of a double click.</summary>
    private const float Double = 0.15f;
    private const float Rest = 0.5f, LongestRest = 20;

    /// <summary>Those end the game.</summary>
    private static readonly string[] Ends = [nameof(QuitDialog) + ": Quit"];

    /// <summary>What is behind no door here, by the beginnings of names, and why.</summary>
    private static readonly (string Name, string Why)[] Elsewhere =
    [
        ("ADUtil.", Tools), ("ConsoleDialog.", Tools), ("DebugButton.", Tools), ("OptionLine.", Tools), ("TestMain.", Tools), ("TestScript.", Tools),
        ("ChooseSyncData", Computers), ("PassWordsDialog.", Computers), ("FriendCodes.", Computers), ("LevelOnSaleDialog.", Examples), ("WinDialog.", Examples),
        ("BeeGuideDialog.", Examples), ("SettingDialog.", Examples), ("TileGameFlipRule.LevelTest", Builds), ("UITopRoot.ShowEnds", Builds),
        ("ShopSubscription", Offers), ("SubscriptionDialog.RefreshData", Offers), ("UploadDataDialog.", NoPage), ("PushAdButton.", NoPage),
        ("VideoDialog.", NoPage), ("WebDialog.ContactUs", NoPage), ("SharedPictureDialog.", NoPage),
        ("DailySignItem.ShowUnlock", "while a hint is new"), ("NoAdsOnSaleDialog.", "until it is bought"),
        ("Stage.Quit", "it ends the game"), ("StartNotice.", "it stands in place of a game that can't start"),
    ];

    /// <summary>How a place is pressed. All but the first are awkward.</summary>
    private enum Manner { Once, Twice, ThenEscape, ThenAnother }

    /// <summary>What the player is without. Coins stand for hints, hearts and lives too.</summary>
    private enum Lack { Nothing, Coins, Service }

    /// <summary>What the game's code did on clicks.</summary>
    private readonly HashSet<string> done = [];
    /// <summary>Scenes and pages that were seen. What leads there is no door to look behind.</summary>
    private readonly HashSet<string> grounds = [];
    private readonly List<string> faults = [];
    private readonly List<(Button Button, string Where)> clicked = [];
    private Dictionary<string, Target> places = [];
    private Lack lack;
    private string latest = "";

    protected override bool SkipsDrawing => true;

    private bool IsShort => rooms == Short;
    private Manner LastManner => lack != Lack.Nothing ? Manner.Once : IsShort ? Manner.Twice : Manner.ThenAnother;

    public static bool HasRooms(string rooms) => rooms == Short || rooms.Split(',').All(static name => All.Any(room => room.Name == name));

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        SkipMapGuides();
        Guide.InitUserGuide(UserGuid.GuideType.None);
        var road = Player.LevelData;
        (road.UnlockedWorld, road.UnlockedSubWorld, road.UnlockedLevel) = LevelData.FromAbsoluteLevel(Level);
        Player.ButterflyData.CheckToUnlockSubworld();
        var answer = Button.AnyClicked;
        Button.AnyClicked = button =>
        {
            clicked.Add((button, Here()));
            if (ClickHandlers.FindName(button) is { } name) done.Add(name);
            answer?.Invoke(button);
        };
        var chosen = All.Where(room => rooms == "" || (IsShort ? room.IsShort : rooms.Split(',').Contains(room.Name))).ToArray();
        // Each by itself, so that one into which no way leads doesn't keep it from the others.
        foreach (var room in chosen) yield return Wait.For(Stage.Persistent.StartCoroutine(room.Meanwhile is null ? Crawl(room) : Disturb(room)));
        var met = places.Values.ToList();
        foreach (var missing in IsShort ? [] : (Lack[])[Lack.Coins, Lack.Service])
        {
            (lack, places) = (missing, []);
            foreach (var room in chosen.Where(static room => room.Meanwhile is null)) yield return Wait.For(Stage.Persistent.StartCoroutine(Crawl(room)));
            met.AddRange(places.Values);
        }
        Button.AnyClicked = answer;
        Tell(met);
    }

    protected override void HandleFault(string fault)
    {
        faults.Add($"{latest}: {fault}");
        Print($"  FAULT {faults[^1]}");
    }

    /// <summary>It ends the room, and the error in the log tells of it.</summary>
    protected override void HandleTimeout(string why) => throw new TimeoutException($"{why}, at {Here()} on {Ground()}");

    private void Tell(List<Target> met)
    {
        Print("");
        var left = met.Where(static place => place.Done == 0 && !Ends.Contains(place.Name))
            .GroupBy(static place => place.Name).Where(same => !met.Exists(place => place.Name == same.Key && place.Done > 0)).ToArray();
        foreach (var same in left.OrderBy(static same => same.Key))
        {
            latest = same.Key;
            if (same.All(static place => place.SeenAt.Count == 0) && same.FirstOrDefault(static place => place.Hidden != "") is { } hidden)
                HandleFault($"always {hidden.Hidden}");
            else Print($"not pressed: {same.Key} ({(same.Last().Why is "" ? "only seen in passing" : same.Last().Why)})");
        }
        var unseen = rooms == "" ? ClickHandlers.GetAllNames().Where(click => !done.Contains(click)).Order().ToArray() : [];
        foreach (var click in unseen) Print($"not pressed: {click} ({Elsewhere.FirstOrDefault(one => click.StartsWith(one.Name)).Why ?? "no room showed it"})");
        Print($"{met.DistinctBy(static place => place.Name).Count()} places, {left.Length} of them not pressed; "
            + $"{done.Count} answers to clicks in the code, and {unseen.Length} that were not heard; {faults.Count} faults");
        if (faults.Count > 0) Fail($"{faults.Count} faults:\n{string.Join("\n", faults)}");
    }

    /// <summary>Goes in as often as something is left there, and presses it.</summary>
    private IEnumerator<Wait> Crawl(Room room)
    {
        Print(lack == Lack.Nothing ? room.Name : $"{room.Name}, without {$"{lack}".ToLowerInvariant()}");
        var (ground, home, seen, stale) = ("", "", new HashSet<string>(), 0);
        var opened = new HashSet<Target>();
        for (var presses = 0; presses < MostPresses; presses++)
        {
            // A dialog has closed, or a door led out of the room.
            if (Ground() != ground || (Here() == ground && home != ground))
            {
                var isDone = seen.Count > 0 && seen.Contains(home) && !places.Values.Any(place => IsLeft(place) && place.SeenAt.Overlaps(seen));
                if (isDone || stale++ == MostVisits) yield break;
                yield return Wait.For(Enter(room));
                if (seen.Count == 0) yield return Wait.For(TakeScreenshot(room.Name));
                grounds.Add(ground = Ground());
                home = room.IsOver ? Here() : ground;
            }
            var here = Here();
            var reached = Reached();
            seen.Add(here);
            if ((Choose(reached, here) ?? Door(reached, opened)) is { } next)
            {
                if (IsLeft(next)) stale = 0;
                yield return Wait.For(Press(next, reached));
            }
            else if (here == home) yield break;
            else yield return Wait.For(GoBack(here));
        }
    }

    /// <summary>Presses each thing in the moment in which something happens.</summary>
    private IEnumerator<Wait> Disturb(Room room)
    {
        Print(room.Name);
        var pressed = new HashSet<string>();
        foreach (var pause in Pauses)
        {
            pressed.Clear();
            while (true)
            {
                yield return Wait.For(Enter(room));
                if (Reached().FirstOrDefault(place => !pressed.Contains(place.Key.Name)) is not { Key: { } place, Value: var spot }) break;
                pressed.Add(place.Name);
                latest = $"{room.Name}, after {pause} seconds {place.Name}";
                var belongings = new InventoryTracker();
                room.Meanwhile!();
                yield return Wait.Seconds(pause);
                yield return Wait.For(TapImmediately(spot));
                yield return Wait.For(Settle(belongings));
                Print($"  {latest} > {Here()} ({belongings})");
                if (room.Follows is not { } follows) continue;
                for (var left = MostWaysBack; !follows(); left--)
                {
                    if (left == 0)
                    {
                        HandleFault("what had to follow didn't come");
                        break;
                    }
                    if (Here() != Ground()) yield return Wait.For(Press(Key.Escape));
                    yield return Wait.Seconds(2);
                    yield return Wait.For(Settle(null));
                }
            }
        }
    }

    private IEnumerator<Wait> Enter(Room room)
    {
        // Whatever was pressed last may lead somewhere by a long way.
        for (var over = 0; over < 3 && (over == 0 || Here() != Ground()); over++)
        {
            if (Here() != Ground()) yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(2);
            yield return Wait.For(Settle(null));
        }
        // Over the card of a win Escape opens the settings, and the next win would wait for them.
        StaticUI.Instance.ShowSetting(false, true);
        latest = $"the way to {room.Name}";
        SetService(on: true);
        InventoryTracker.FillInventory();
        var (way, begun) = (Stage.Persistent.StartCoroutine(room.Enter(this)), Stage.Clock.RealTime);
        yield return Wait.Until(() => way.IsDone || Stage.Clock.RealTime - begun > LongestWay);
        if (!way.IsDone)
        {
            way.Stop();
            HandleTimeout($"the way to {room.Name} ends at {Here()}");
        }
        yield return Wait.For(Settle(null));
        yield return Wait.For(Learn());
        if (lack == Lack.Service) SetService(on: false);
    }

    /// <summary>Lessons want a word or a tap first, and keep the pointer from all else.</summary>
    private IEnumerator<Wait> Learn()
    {
        if (Master is null) yield break;
        yield return Wait.Seconds(2);
        for (var step = 0; step < 6 && StaticUI.Instance.isUserGuideShowing && Here() == Ground(); step++)
        {
            if (Master is { gamePtr: { } game } && game._pan.GetFixedAnswer() is { Length: > 0 } asked) yield return Wait.For(Swipe(GetSwipePath(game._pan, asked)));
            else if (FindNodeToTap() is { } wanted) yield return Wait.For(Tap(wanted));
            // Any word will do.
            else if (Master is { gamePtr: { } board } && board.FindAnUnSolvedAnswer() is { Length: > 0 } word)
                yield return Wait.For(Swipe(GetSwipePath(board._pan, word)));
            yield return Wait.Seconds(2);
            yield return Wait.For(Settle(null));
        }
    }

    private static void SetService(bool on) => PlatformUtil.ForceOffline = Stage.Web.Offline = !on;

    // ---- where to go ----

    private bool IsLeft(Target place) => place.Done <= (int)LastManner && !Ends.Contains(place.Name);

    /// <summary>What wasn't pressed in all ways yet, what leads away last; else a door to such a place.</summary>
    private Target? Choose(Dictionary<Target, Vec2> reached, string here) =>
        reached.Keys.Where(IsLeft).MinBy(static place => (place.LeadsTo.Count > 0 || IsWayOut(place.Name), place.Done))
        ?? reached.Keys.FirstOrDefault(place => place.Visits < MostVisits && place.LeadsTo.Any(room => room != here && HasLeft(room, [here])));

    /// <summary>Behind a known door may lie what wasn't there before. Each is opened once in a room.</summary>
    private Target? Door(Dictionary<Target, Vec2> reached, HashSet<Target> opened) =>
        reached.Keys.FirstOrDefault(place => place.LeadsTo.Any(room => !grounds.Contains(room)) && !IsWayOut(place.Name) && opened.Add(place));

    private bool HasLeft(string room, HashSet<string> asked) =>
        asked.Add(room) && places.Values.Any(place => place.SeenAt.Contains(room) && place.Visits < MostVisits
            && (IsLeft(place) || place.LeadsTo.Any(next => HasLeft(next, asked))));

    private static bool IsWayOut(string name) => name.EndsWith("Close") || name.EndsWith("Back") || name.EndsWith("Block") || name.EndsWith("Mask");

    /// <summary>By the key, or else by whatever can be pressed. Some things first have to come to their end, such as a wheel.</summary>
    private IEnumerator<Wait> GoBack(string here)
    {
        latest = $"Escape in {here}";
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Settle(null));
        var tried = new HashSet<string>();
        for (var tries = 0; tries < MostWaysBack && Here() == here; tries++)
        {
            var way = Reached().OrderByDescending(static place => place.Key.LeadsTo.Count).FirstOrDefault(place => tried.Add(place.Key.Name));
            if (way.Key is not null) yield return Wait.For(Tap(way.Value));
            else
            {
                tried.Clear();
                yield return Wait.Seconds(1);
            }
            yield return Wait.For(Settle(null));
        }
        if (Here() != here) yield break;
        // A lesson may wait for a move.
        if (here != "Guide") HandleFault("no way leads back");
        yield return Wait.For(To(SceneNames.Login));
    }

    // ---- pressing ----

    private IEnumerator<Wait> Press(Target place, Dictionary<Target, Vec2> reached)
    {
        var (way, here, spot) = ((Manner)Math.Min(place.Done, (int)LastManner), Here(), reached[place]);
        if (!IsLeft(place))
        {
            way = Manner.Once;
            place.Visits++;
        }
        else place.Done++;
        latest = $"{place.Name}{(way == Manner.Once ? "" : $", {way}")}";
        if (lack == Lack.Coins) InventoryTracker.EmptyInventory();
        else InventoryTracker.FillInventory();
        var (belongings, letters) = (new InventoryTracker(), HiddenLetters());
        clicked.Clear();
        (Button Button, string Where)? fell = null;
        yield return Wait.For(Tap(spot));
        if (Stage.Input.Focus is TextField { Text: "" } field) field.Text = "Bee";
        if (way == Manner.Twice)
        {
            var first = clicked.Count;
            for (var until = Stage.Clock.RealTime + Double; Stage.Clock.RealTime < until;)
            {
                belongings.Update();
                yield return Wait.Frame;
            }
            yield return Wait.For(TapImmediately(spot));
            if (clicked.Count > first && clicked[first].Where != here) fell = clicked[first];
        }
        else if (way == Manner.ThenEscape) yield return Wait.For(Press(Key.Escape));
        else if (way == Manner.ThenAnother) yield return Wait.For(TapImmediately(reached.Values.ElementAt(Stage.Random.Between(0, reached.Count))));
        yield return Wait.For(Settle(belongings));
        if (fell is { Button: { } newcomer } && Here() != fell.Value.Where) HandleFault($"the second click fell into {newcomer.Name} and led to {Here()}");
        if (way <= Manner.Twice)
            foreach (var fault in belongings.GetRepeatedChanges()) HandleFault(fault);
        if (Here() is var now && now != here) place.LeadsTo.Add(now);
        else if (HiddenLetters() == letters)
            foreach (var paid in belongings.GetWastedPayments()) HandleFault($"{paid} went for nothing");
        Print($"  {latest}{(now == here ? "" : $" > {now}")}{(belongings.ToString() is { Length: > 0 } changes ? $" ({changes})" : "")}");
    }

    private static int HiddenLetters() => Master?.gamePtr is { } game && !game.IsGameFinish() ? game.GetUnShowedCells().Count : -1;

    /// <summary>Until nothing moves any more that keeps a player from playing.</summary>
    private IEnumerator<Wait> Settle(InventoryTracker? belongings)
    {
        var (begun, calm) = (Stage.Clock.RealTime, Stage.Clock.RealTime);
        while (Stage.Clock.RealTime - calm < Rest)
        {
            belongings?.Update();
            // What was asked for can still come, and would count for the next press.
            if (Stage.Web.HasPendingRequests && Stage.Clock.RealTime - begun < LongestRest) calm = Stage.Clock.RealTime;
            if (Unrest() is { } why)
            {
                calm = Stage.Clock.RealTime;
                // However fast the game runs, the service and workers have a time of their own.
                if (calm - begun > 2) Thread.Sleep(2);
                if (calm - begun > (CurrentDialog is WaitDialog ? LongestWay : LongestRest))
                {
                    // Something waits to be touched, such as a letter on a map.
                    if (!Stage.Input.IsLocked && Reached().Count > 0) yield break;
                    HandleFault($"after {LongestRest} seconds still {why}");
                    yield break;
                }
            }
            yield return Wait.Frame;
        }
    }

    private static string? Unrest() =>
        Stage.Input.IsLocked ? $"locked: {string.Join(", ", Stage.Input.LockReasons)}"
        : StaticUI.Instance.halloweenMapLoading.Inloading ? "behind the curtain"
        : DialogController.instance?.current is { isAnimPlaying: true } dialog ? $"{dialog.GetType().Name} comes"
        : PageManager.Instance?.Current is { isOpened: false } page ? $"{page.pageConfig.Name} comes"
        : CurrentDialog is WaitDialog ? "waiting"
        : CurrentDialog is null && Stage.World.FindDeep("Mask") is { Touchable: true } and not Button ? "under a mask"
        : StaticUI.Instance.isDialogInClosing ? "a dialog goes"
        : null;
}
