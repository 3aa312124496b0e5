namespace Quillet.Desktop.Robots;

// Presses buttons in different ways, and checks what happens.
internal sealed partial class CrawlRobot
{
    /// <summary>The time between the two clicks of a double click, in seconds.</summary>
    private const float DoubleClickDelay = 0.15f;

    /// <summary>The names of the click handlers that were called during the test.</summary>
    private readonly HashSet<string> calledHandlers = [];

    /// <summary>The clicks on buttons since the robot has last pressed something. For a double click, only those of its second click.</summary>
    private readonly List<ButtonClick> clicks = [];

    /// <summary>Handles <see cref="Button.AnyClicked"/> during the test.</summary>
    private void RecordClick(Button button)
    {
        clicks.Add(new(button, ScreenNames.GetFront()));
        if (ClickHandlers.FindName(button) is { } name) calledHandlers.Add(name);
    }

    /// <summary>Presses a target in the next way that wasn't tried yet, such as a double click. Reports mistakes in what follows.</summary>
    private IEnumerator<Wait> TestPress(PressTarget target, Dictionary<PressTarget, Vec2> reachable)
    {
        var frontName = ScreenNames.GetFront();
        var pattern = TakeNextPattern(target);
        currentAction = pattern == PressPattern.Once ? target.Name : $"{target.Name}, {pattern}";
        if (shortage == Shortage.Coins) InventoryTracker.EmptyInventory();
        else InventoryTracker.FillInventory();
        var inventory = new InventoryTracker();
        var hiddenLetters = CountHiddenLetters();
        yield return Wait.For(PressInPattern(pattern, reachable[target], reachable.Values, inventory));
        yield return Wait.For(WaitUntilIdle(inventory));

        var newFrontName = ScreenNames.GetFront();
        var hasOpenedScreen = newFrontName != frontName;
        if (hasOpenedScreen) target.LeadsTo.Add(newFrontName);
        if (pattern == PressPattern.Twice) CheckSecondClick(frontName, newFrontName);
        if (pattern is PressPattern.Once or PressPattern.Twice) HandleFaults(inventory.GetRepeatedChanges());
        var hadNoEffect = !hasOpenedScreen && CountHiddenLetters() == hiddenLetters;
        if (hadNoEffect) HandleFaults(inventory.GetWastedPayments().Select(static payment => $"{payment} went for nothing"));

        var destination = hasOpenedScreen ? $" > {newFrontName}" : "";
        var changes = inventory.HasChanges ? $" ({inventory})" : "";
        Print($"  {currentAction}{destination}{changes}");
    }

    /// <summary>Returns the next way in which the target wasn't pressed yet, and marks it as tried. If there is none left, counts a visit instead.</summary>
    private PressPattern TakeNextPattern(PressTarget target)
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

    /// <summary>Reports a mistake if the second click of a double click has hit a button that only appeared after the first click.</summary>
    private void CheckSecondClick(string frontName, string newFrontName)
    {
        if (clicks is not [var secondClick, ..]) return;
        var hasHitNewButton = secondClick.FrontName != frontName;
        if (hasHitNewButton && newFrontName != secondClick.FrontName)
            HandleFault($"the second click fell into {secondClick.Button.Name} and led to {newFrontName}");
    }

    private void HandleFaults(IEnumerable<string> newFaults)
    {
        foreach (var fault in newFaults) HandleFault(fault);
    }

    /// <param name="positions">
    /// The positions of everything that can be pressed. The pattern <see cref="PressPattern.ThenAnother"/> also presses a random one of them.
    /// </param>
    private IEnumerator<Wait> PressInPattern(
        PressPattern pattern, Vec2 position, IReadOnlyCollection<Vec2> positions, InventoryTracker inventory)
    {
        clicks.Clear();
        yield return Wait.For(Tap(position));
        if (Stage.Input.Focus is TextField { Text: "" } field) field.Text = "Bee";
        switch (pattern)
        {
            case PressPattern.Twice:
                yield return Wait.For(PressAgain(position, inventory));
                break;
            case PressPattern.ThenEscape:
                yield return Wait.For(Press(Key.Escape));
                break;
            case PressPattern.ThenAnother:
                yield return Wait.For(TapImmediately(positions.ElementAt(Stage.Random.Between(0, positions.Count))));
                break;
        }
    }

    /// <summary>Makes the second click of a double click.</summary>
    private IEnumerator<Wait> PressAgain(Vec2 position, InventoryTracker inventory)
    {
        clicks.Clear();
        var secondClickTime = Stage.Clock.RealTime + DoubleClickDelay;
        while (Stage.Clock.RealTime < secondClickTime)
        {
            inventory.Update();
            yield return Wait.Frame;
        }
        yield return Wait.For(TapImmediately(position));
    }

    /// <summary>Returns the number of hidden letters on the board, or -1 outside a level.</summary>
    private static int CountHiddenLetters() => CurrentGame is { } game && !game.IsGameFinish() ? game.GetUnShowedCells().Count : -1;

    /// <param name="FrontName">The name of the screen that was in front when the button was clicked.</param>
    private sealed record ButtonClick(Button Button, string FrontName);
}
