namespace Quillet.Desktop.Robots;

// Chooses the next target, and the way back from a dialog or page.
internal sealed partial class CrawlRobot
{
    private bool HasUntriedPattern(Target target) => target.TriedPatterns <= (int)LastPattern && !TargetsThatQuit.Contains(target.Name);

    /// <summary>Whether a target in one of these scenes, pages and dialogs has patterns left to try.</summary>
    private bool HasUntriedTarget(HashSet<string> frontNames) =>
        targets.Values.Any(target => HasUntriedPattern(target) && target.ReachableAt.Overlaps(frontNames));

    /// <summary>
    /// Returns the next target to press: one with patterns left to try, preferably one that doesn't lead away. If there is none, returns a target
    /// that leads to others with patterns left.
    /// </summary>
    private Target? ChooseTarget(Dictionary<Target, Vec2> reachable, string frontName) =>
        reachable.Keys.Where(HasUntriedPattern).MinBy(static target => (target.LeadsTo.Count > 0 || IsWayOut(target.Name), target.TriedPatterns))
        ?? reachable.Keys.FirstOrDefault(target =>
            target.Visits < MaxVisits && target.LeadsTo.Any(name => name != frontName && LeadsToUntried(name, [frontName])));

    /// <summary>Returns a target that opens a dialog or panel, to see whether that shows anything new. Returns each target once per room.</summary>
    private Target? FindTargetToReopen(Dictionary<Target, Vec2> reachable, HashSet<Target> reopenedTargets) =>
        reachable.Keys.FirstOrDefault(target =>
            target.LeadsTo.Any(name => !knownBackgrounds.Contains(name)) && !IsWayOut(target.Name) && reopenedTargets.Add(target));

    private bool LeadsToUntried(string frontName, HashSet<string> checkedNames) =>
        checkedNames.Add(frontName) && targets.Values.Any(target => target.ReachableAt.Contains(frontName) && target.Visits < MaxVisits
            && (HasUntriedPattern(target) || target.LeadsTo.Any(next => LeadsToUntried(next, checkedNames))));

    private static bool IsWayOut(string name) => name.EndsWith("Close") || name.EndsWith("Back") || name.EndsWith("Block") || name.EndsWith("Mask");

    /// <summary>
    /// Leaves a dialog or page with Escape, or else by pressing whatever can be pressed. Some can't be left before they have finished, such as
    /// a wheel that turns.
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
        // Some guides only close after a move in the game, so staying there is no mistake.
        if (frontName != "Guide") HandleFault("no way leads back");
        yield return Wait.For(LoadScene(SceneNames.Login));
    }
}
