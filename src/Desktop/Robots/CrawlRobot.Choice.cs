namespace Quillet.Desktop.Robots;

// Chooses what to press next, and leaves dialogs and pages.
internal sealed partial class CrawlRobot
{
    private bool HasUntriedPattern(Target target) => target.TriedPatterns <= (int)LastPattern && !TargetsThatQuit.Contains(target.Name);

    /// <summary>
    /// Whether the given scenes, pages and dialogs contain a button (or another target) that the robot should still press in another way.
    /// </summary>
    private bool HasUntriedTarget(HashSet<string> frontNames) =>
        targets.Values.Any(target => HasUntriedPattern(target) && target.ReachableAt.Overlaps(frontNames));

    /// <summary>
    /// Returns the next button (or other target) to press. Prefers those that don't lead to another dialog or page. If all were already tried here,
    /// returns one that leads to untried ones.
    /// </summary>
    private Target? ChooseTarget(Dictionary<Target, Vec2> reachable, string frontName) =>
        reachable.Keys.Where(HasUntriedPattern).MinBy(static target => (target.LeadsTo.Count > 0 || IsWayOut(target.Name), target.TriedPatterns))
        ?? reachable.Keys.FirstOrDefault(target =>
            target.Visits < MaxVisits && target.LeadsTo.Any(name => name != frontName && LeadsToUntried(name, [frontName])));

    /// <summary>
    /// Returns a button (or other target) that opens a dialog or panel, to see whether it shows anything new. Returns each of them only once.
    /// </summary>
    private Target? FindTargetToReopen(Dictionary<Target, Vec2> reachable, HashSet<Target> reopenedTargets) =>
        reachable.Keys.FirstOrDefault(target =>
            target.LeadsTo.Any(name => !knownBackgrounds.Contains(name)) && !IsWayOut(target.Name) && reopenedTargets.Add(target));

    private bool LeadsToUntried(string frontName, HashSet<string> checkedNames) =>
        checkedNames.Add(frontName) && targets.Values.Any(target => target.ReachableAt.Contains(frontName) && target.Visits < MaxVisits
            && (HasUntriedPattern(target) || target.LeadsTo.Any(next => LeadsToUntried(next, checkedNames))));

    private static bool IsWayOut(string name) => name.EndsWith("Close") || name.EndsWith("Back") || name.EndsWith("Block") || name.EndsWith("Mask");

    /// <summary>
    /// Leaves a dialog or page with the Escape key. If that has no effect, presses the buttons one after the other. Some dialogs can't be left before
    /// they have finished, for example while a wheel is turning.
    /// </summary>
    private IEnumerator<Wait> GoBack(string frontName)
    {
        currentAction = $"Escape in {frontName}";
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(WaitUntilIdle(null));
        var triedNames = new HashSet<string>();
        for (var tries = 0; tries < MaxWaysBack && GetFrontName() == frontName; tries++)
        {
            var wayOut = FindReachable().OrderByDescending(static entry => entry.Key.LeadsTo.Count)
                .FirstOrDefault(entry => triedNames.Add(entry.Key.Name));
            if (wayOut.Key is not null) yield return Wait.For(Tap(wayOut.Value));
            else
            {
                triedNames.Clear();
                yield return Wait.Seconds(1);
            }
            yield return Wait.For(WaitUntilIdle(null));
        }
        if (GetFrontName() != frontName) yield break;
        // Some tutorials only close after the player has made a move. It's no mistake that they stay open.
        if (frontName != "Guide") HandleFault("no way leads back");
        yield return Wait.For(LoadScene(SceneNames.Login));
    }
}
