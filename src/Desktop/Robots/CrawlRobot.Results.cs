namespace Quillet.Desktop.Robots;

// Prints what the robot couldn't press, and why.
internal sealed partial class CrawlRobot
{
    private void PrintResults(List<Target> allTargets)
    {
        Print("");
        var unpressedCount = PrintUnpressedTargets(allTargets);
        var uncalledCount = PrintUncalledHandlers();
        Print($"{allTargets.DistinctBy(static target => target.Name).Count()} places, {unpressedCount} of them not pressed; "
            + $"{calledHandlers.Count} answers to clicks in the code, and {uncalledCount} that were not heard; {faults.Count} faults");
        if (faults.Count > 0) Fail($"{faults.Count} faults:\n{string.Join("\n", faults)}");
    }

    /// <summary>Prints the names of all targets that were never pressed, and returns their number.</summary>
    private int PrintUnpressedTargets(List<Target> allTargets)
    {
        var pressedNames = allTargets.Where(static target => target.TriedPatterns > 0).Select(static target => target.Name).ToHashSet();
        var unpressed = allTargets.Where(target => !pressedNames.Contains(target.Name) && !TargetsThatQuit.Contains(target.Name))
            .GroupBy(static target => target.Name).OrderBy(static group => group.Key).ToArray();
        foreach (var group in unpressed)
        {
            currentAction = group.Key;
            var wasReachable = group.Any(static target => target.ReachableAt.Count > 0);
            var suspect = group.FirstOrDefault(static target => target.SuspectObstacle != "");
            if (!wasReachable && suspect is not null) HandleFault($"always {suspect.SuspectObstacle}");
            else
            {
                var obstacle = group.Last().Obstacle;
                Print($"not pressed: {group.Key} ({(obstacle == "" ? "only seen in passing" : obstacle)})");
            }
        }
        return unpressed.Length;
    }

    /// <summary>
    /// Prints the click handlers that were never called, and returns their number. Returns 0 if the robot has tested only a part of the game.
    /// </summary>
    private int PrintUncalledHandlers()
    {
        if (rooms != "") return 0;
        var uncalled = ClickHandlers.GetAllNames().Where(name => !calledHandlers.Contains(name)).Order().ToArray();
        foreach (var name in uncalled)
            Print($"not pressed: {name} ({UnreachableHandlers.FindReason(name) ?? "no room showed it"})");
        return uncalled.Length;
    }
}
