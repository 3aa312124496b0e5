namespace Quillet.Desktop.Robots;

// Chooses what to press next, and leaves dialogs and pages.
internal sealed partial class CrawlRobot
{
    /// <summary>The endings of the names of targets that close their screen.</summary>
    private static readonly string[] ExitNames = ["Close", "Back", "Block", "Mask"];

    /// <summary>The last pattern with which the robot presses each target. Short tests, and tests without coins or service, stop earlier.</summary>
    private PressPattern LastPattern
    {
        get
        {
            if (shortage != Shortage.Nothing) return PressPattern.Once;
            return IsShort ? PressPattern.Twice : PressPattern.ThenAnother;
        }
    }

    private bool HasUntriedPattern(PressTarget target) =>
        target.TriedPatterns <= (int)LastPattern && !TargetsThatQuit.Contains(target.Name);

    /// <summary>Whether the robot should still press something on the given screens in another way.</summary>
    private bool HasUntriedTarget(HashSet<string> screens) =>
        finder.Targets.Any(target => HasUntriedPattern(target) && target.ReachableAt.Overlaps(screens));

    /// <summary>
    /// Returns the next target to press. Prefers those that don't lead to another screen. If everything here was already tried, returns a target that
    /// leads to untried ones.
    /// </summary>
    private PressTarget? ChooseTarget(Dictionary<PressTarget, Vec2> reachable, string frontName)
    {
        var untried = reachable.Keys.Where(HasUntriedPattern).MinBy(static target => (LeavesScreen(target), target.TriedPatterns));
        return untried ?? reachable.Keys.FirstOrDefault(target => HasUntriedTarget(FindScreensBehind(target, frontName)));

        static bool LeavesScreen(PressTarget target) => target.LeadsTo.Count > 0 || IsExit(target.Name);
    }

    /// <summary>Returns the screens that a target opens, and all others that can be opened from there. Leaves out the current screen.</summary>
    private HashSet<string> FindScreensBehind(PressTarget target, string currentScreen)
    {
        var screens = new HashSet<string>();
        var targetsToFollow = new Stack<PressTarget>([target]);
        while (targetsToFollow.TryPop(out var next))
        {
            if (next.Visits >= MaxVisits) continue;
            foreach (var screen in next.LeadsTo)
            {
                if (screen == currentScreen || !screens.Add(screen)) continue;
                foreach (var targetThere in finder.Targets.Where(other => other.ReachableAt.Contains(screen))) targetsToFollow.Push(targetThere);
            }
        }
        return screens;
    }

    /// <summary>Returns a target that opens a dialog or panel, to see whether it shows anything new. Returns each target only once.</summary>
    private PressTarget? FindTargetToReopen(Dictionary<PressTarget, Vec2> reachable, HashSet<PressTarget> reopenedTargets)
    {
        var target = reachable.Keys.FirstOrDefault(target => !reopenedTargets.Contains(target) && !IsExit(target.Name)
            && target.LeadsTo.Any(name => !knownBackgrounds.Contains(name)));
        if (target is not null) reopenedTargets.Add(target);
        return target;
    }

    /// <summary>Whether a target closes its screen, judging by its name.</summary>
    private static bool IsExit(string name) => Array.Exists(ExitNames, name.EndsWith);

    /// <summary>
    /// Leaves a dialog or page with the Escape key. If that has no effect, presses the buttons one after the other. Some dialogs can't be left before
    /// they have finished, for example while a wheel is turning.
    /// </summary>
    private IEnumerator<Wait> GoBack(string frontName)
    {
        currentAction = $"Escape in {frontName}";
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(WaitUntilIdle());
        var triedNames = new HashSet<string>();
        for (var attempt = 0; attempt < MaxAttemptsToLeave && ScreenNames.GetFront() == frontName; attempt++)
        {
            var (target, position) = finder.FindReachable().OrderByDescending(static entry => entry.Key.LeadsTo.Count)
                .FirstOrDefault(entry => !triedNames.Contains(entry.Key.Name));
            if (target is not null)
            {
                triedNames.Add(target.Name);
                yield return Wait.For(Tap(position));
            }
            else
            {
                triedNames.Clear();
                yield return Wait.Seconds(1);
            }
            yield return Wait.For(WaitUntilIdle());
        }
        if (ScreenNames.GetFront() != frontName) yield break;
        // Some tutorials only close after the player has made a move. It's no mistake that they stay open.
        if (frontName != "Guide") HandleFault("no way leads back");
        yield return Wait.For(LoadScene(SceneNames.Login));
    }
}
