namespace Quillet.Desktop.Robots;

// Prints what the robot couldn't press, and why.
internal sealed partial class CrawlRobot
{
    private void PrintResults(List<PressTarget> allTargets)
    {
        Print("");
        var unpressedCount = PrintUnpressedTargets(allTargets);
        var uncalledCount = PrintUncalledHandlers();
        Print($"{allTargets.DistinctBy(static target => target.Name).Count()} places, {unpressedCount} of them not pressed; "
            + $"{calledHandlers.Count} answers to clicks in the code, and {uncalledCount} that were not heard; {faults.Count} faults");
        if (faults.Count > 0) FailWithFaults();
    }

    private void FailWithFaults() => Fail($"{faults.Count} faults:\n{string.Join("\n", faults)}");

    /// <summary>Prints the names of all targets that were never pressed, and returns their number.</summary>
    private int PrintUnpressedTargets(List<PressTarget> allTargets)
    {
        var pressedNames = allTargets.Where(static target => target.TriedPatterns > 0).Select(static target => target.Name).ToHashSet();
        var unpressed = allTargets.Where(target => !pressedNames.Contains(target.Name) && !TargetsThatQuit.Contains(target.Name))
            .GroupBy(static target => target.Name).OrderBy(static group => group.Key).ToArray();
        foreach (var targetsWithName in unpressed) PrintUnpressedTarget(targetsWithName.Key, [.. targetsWithName]);
        return unpressed.Length;
    }

    private void PrintUnpressedTarget(string name, PressTarget[] targetsWithName)
    {
        currentAction = name;
        var wasReachable = targetsWithName.Any(static target => target.ReachableAt.Count > 0);
        var mistake = targetsWithName.Select(static target => target.LayoutMistake).FirstOrDefault(static mistake => mistake is not null);
        if (!wasReachable && mistake is not null) HandleFault($"always {mistake.Description}");
        else Print($"not pressed: {name} ({targetsWithName[^1].LastObstacle?.Description ?? "only seen in passing"})");
    }

    /// <summary>
    /// Prints the click handlers that were never called, and returns their number. Returns 0 if the robot has tested only a part of the game.
    /// </summary>
    private int PrintUncalledHandlers()
    {
        if (screenNames != "") return 0;
        var uncalled = ClickHandlers.GetAllNames().Where(name => !calledHandlers.Contains(name)).Order().ToArray();
        foreach (var name in uncalled)
            Print($"not pressed: {name} ({UnreachableHandlers.FindReason(name) ?? "no screen showed it"})");
        return uncalled.Length;
    }
}
