using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Presses buttons in different ways, and checks what happens.
internal sealed partial class CrawlRobot
{
    /// <summary>
    /// Presses a button (or another target) in the next way that wasn't tried yet, such as a double click. Reports mistakes in what follows.
    /// </summary>
    private IEnumerator<Wait> Press(Target target, Dictionary<Target, Vec2> reachable)
    {
        var frontName = GetFrontName();
        var pattern = CountPress(target);
        currentAction = pattern == PressPattern.Once ? target.Name : $"{target.Name}, {pattern}";
        if (shortage == Shortage.Coins) InventoryTracker.EmptyInventory();
        else InventoryTracker.FillInventory();
        var inventory = new InventoryTracker();
        var hiddenLetters = CountHiddenLetters();
        yield return Wait.For(PressInPattern(pattern, reachable[target], reachable.Values, inventory));
        yield return Wait.For(WaitUntilIdle(inventory));

        var newFrontName = GetFrontName();
        if (strayClick is { } stray && newFrontName != stray.FrontName)
            HandleFault($"the second click fell into {stray.Button.Name} and led to {newFrontName}");
        if (pattern <= PressPattern.Twice)
            foreach (var fault in inventory.GetRepeatedChanges()) HandleFault(fault);
        if (newFrontName != frontName) target.LeadsTo.Add(newFrontName);
        else if (CountHiddenLetters() == hiddenLetters)
            foreach (var payment in inventory.GetWastedPayments()) HandleFault($"{payment} went for nothing");
        var destination = newFrontName == frontName ? "" : $" > {newFrontName}";
        var changes = $"{inventory}";
        Print($"  {currentAction}{destination}{(changes == "" ? "" : $" ({changes})")}");
    }

    /// <summary>Returns in which way to press the target next, such as with a double click, and counts that press.</summary>
    private PressPattern CountPress(Target target)
    {
        if (!HasUntriedPattern(target))
        {
            target.Visits++;
            return PressPattern.Once;
        }
        var pattern = (PressPattern)target.TriedPatterns;
        target.TriedPatterns++;
        return pattern;
    }

    /// <param name="positions">
    /// The positions of everything that can be pressed. The pattern <see cref="PressPattern.ThenAnother"/> also presses a random one of them.
    /// </param>
    private IEnumerator<Wait> PressInPattern(
        PressPattern pattern, Vec2 position, IReadOnlyCollection<Vec2> positions, InventoryTracker inventory)
    {
        var frontName = GetFrontName();
        clicks.Clear();
        strayClick = null;
        yield return Wait.For(Tap(position));
        if (Stage.Input.Focus is TextField { Text: "" } field) field.Text = "Bee";
        switch (pattern)
        {
            case PressPattern.Twice:
                yield return Wait.For(PressAgain(position, inventory, frontName));
                break;
            case PressPattern.ThenEscape:
                yield return Wait.For(Press(Key.Escape));
                break;
            case PressPattern.ThenAnother:
                yield return Wait.For(TapImmediately(positions.ElementAt(Stage.Random.Between(0, positions.Count))));
                break;
        }
    }

    /// <summary>
    /// Makes the second click of a double click. Records whether that click has hit a new button, which the first click had opened.
    /// </summary>
    private IEnumerator<Wait> PressAgain(Vec2 position, InventoryTracker inventory, string frontName)
    {
        var clicksBefore = clicks.Count;
        for (var end = Stage.Clock.RealTime + DoubleClickDelay; Stage.Clock.RealTime < end;)
        {
            inventory.Update();
            yield return Wait.Frame;
        }
        yield return Wait.For(TapImmediately(position));
        if (clicks.Count > clicksBefore && clicks[clicksBefore].FrontName != frontName) strayClick = clicks[clicksBefore];
    }

    /// <summary>Returns the number of hidden letters on the board, or -1 outside a level.</summary>
    private static int CountHiddenLetters() => CurrentGame is { } game && !game.IsGameFinish() ? game.GetUnShowedCells().Count : -1;

    /// <summary>Waits until the player could continue: no animation is running, no response is pending, and the input isn't locked.</summary>
    private IEnumerator<Wait> WaitUntilIdle(InventoryTracker? inventory)
    {
        var start = Stage.Clock.RealTime;
        var lastBusyTime = start;
        while (Stage.Clock.RealTime - lastBusyTime < IdleDuration)
        {
            inventory?.Update();
            // Wait for pending responses. If one arrived after the next press, its effect would be attributed to that press.
            if (Stage.Web.HasPendingRequests && Stage.Clock.RealTime - start < MaxBusyDuration) lastBusyTime = Stage.Clock.RealTime;
            if (FindBusyReason() is { } reason)
            {
                lastBusyTime = Stage.Clock.RealTime;
                // The service and background threads don't speed up with the game, so pause for some real time.
                if (lastBusyTime - start > 2) Thread.Sleep(2);
                if (lastBusyTime - start > (CurrentDialog is WaitDialog ? MaxEnterDuration : MaxBusyDuration))
                {
                    // The game isn't stuck if something can be pressed. It may wait for the player, for example to open a letter on a map.
                    if (!Stage.Input.IsLocked && FindReachable().Count > 0) yield break;
                    HandleFault($"after {MaxBusyDuration} seconds still {reason}");
                    yield break;
                }
            }
            yield return Wait.Frame;
        }
    }

    /// <summary>Returns what the game is busy with, or null if the player can continue.</summary>
    private static string? FindBusyReason()
    {
        if (Stage.Input.IsLocked) return $"locked: {string.Join(", ", Stage.Input.LockReasons)}";
        if (IsCurtainClosed) return "behind the curtain";
        if (CurrentDialog is { isAnimPlaying: true } dialog) return $"{dialog.GetType().Name} comes";
        if (PageManager.Instance?.Current is { isOpened: false } page) return $"{page.pageConfig.Name} comes";
        if (CurrentDialog is WaitDialog) return "waiting";
        if (CurrentDialog is null && Stage.World.FindDeep("Mask") is { Touchable: true } and not Button) return "under a mask";
        return StaticUI.Instance.isDialogInClosing ? "a dialog goes" : null;
    }
}
