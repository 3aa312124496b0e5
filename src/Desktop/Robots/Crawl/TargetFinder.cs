using System.Diagnostics.CodeAnalysis;

namespace Quillet.Desktop.Robots;

/// <summary>Finds the nodes that can be pressed, and explains why others can't be.</summary>
internal sealed class TargetFinder
{
    /// <summary>The points at which a node is pressed, relative to its size. If the middle is covered, the next free point is used.</summary>
    private static readonly Vec2[] PressPoints =
        [Vec2.Half, (0.2f, 0.5f), (0.8f, 0.5f), (0.5f, 0.15f), (0.5f, 0.85f), (0.04f, 0.04f), (0.96f, 0.96f)];

    private readonly Dictionary<string, PressTarget> targets = [];

    /// <summary>All targets that were found so far, including those that couldn't be pressed.</summary>
    public IReadOnlyCollection<PressTarget> Targets => targets.Values;

    /// <summary>
    /// Whether the whole background should react to presses. This isn't the case while a dialog covers it, or while the player selects a letter for
    /// a hint.
    /// </summary>
    private static bool IsBackgroundActive => !ScreenNames.IsBackgroundCovered && !StaticUI.Instance.isSpecialHintShowing;

    /// <summary>
    /// Returns everything that can be pressed now, with the position at which to press it. For all other targets, stores why they can't be pressed.
    /// </summary>
    public Dictionary<PressTarget, Vec2> FindReachable()
    {
        var reachable = new Dictionary<PressTarget, Vec2>();
        var frontName = ScreenNames.GetFront();
        foreach (var node in FindTouchables(Stage.World).Concat(FindTouchables(Stage.Persistent)))
        {
            var target = GetTarget(node);
            if (reachable.ContainsKey(target)) continue;
            if (TryFindPosition(node, out var position, out var obstacle))
            {
                reachable[target] = position;
                target.ReachableAt.Add(frontName);
                continue;
            }
            target.LastObstacle = obstacle;
            if (obstacle.IsLayoutMistake) target.LayoutMistake = obstacle;
        }
        return reachable;
    }

    private PressTarget GetTarget(Node node)
    {
        var name = ScreenNames.Describe(node);
        // Buttons with the same name but different click handlers are different targets.
        var key = node is Button button ? $"{name} {ClickHandlers.FindName(button)}" : name;
        if (!targets.TryGetValue(key, out var target))
        {
            target = new(name);
            targets[key] = target;
        }
        return target;
    }

    private static IEnumerable<Node> FindTouchables(Node node)
    {
        if (!node.ActiveInHierarchy || node.IgnoresPointer) yield break;
        if (node.Touchable && HandlesPointer(node)) yield return node;
        for (var i = 0; i < node.Children.Count; i++)
            foreach (var touchable in FindTouchables(node.Children[i])) yield return touchable;
    }

    private static bool HandlesPointer(Node node) => node is IPointerTarget || node.Components.Any(static part => part is IPointerTarget && part.Enabled);

    /// <summary>Finds a position on the screen at which a node can be pressed. If there is none, returns false and the reason.</summary>
    private static bool TryFindPosition(Node node, out Vec2 position, [NotNullWhen(false)] out Obstacle? obstacle)
    {
        position = default;
        obstacle = null;
        if (GetAncestors(node).Any(static ancestor => !ancestor.Interactable))
        {
            obstacle = new("switched off");
            return false;
        }
        foreach (var point in PressPoints)
        {
            position = Picking.LocalToScreen(node, node.Rect.Min + node.Rect.Size * point);
            if (!IsOnScreen(position)) continue;
            var front = Picking.FindFrontMost(position);
            var handler = GetAncestors(front).FirstOrDefault(ancestor => ancestor == node || HandlesPointer(ancestor));
            if (handler == node) return true;
            // If all points are covered, report what covers the first one, which is the middle of the node.
            obstacle ??= DescribeCover(front, isHandled: handler is not null);
        }
        obstacle ??= DescribeDistance(node);
        return false;
    }

    private static bool IsOnScreen(Vec2 position) =>
        position.X >= 0 && position.Y >= 0 && position.X < Stage.Screen.Size.X && position.Y < Stage.Screen.Size.Y;

    /// <param name="cover">The node that lies over the target, or null.</param>
    /// <param name="isHandled">Whether anything reacts to a press at that place.</param>
    private static Obstacle DescribeCover(Node? cover, bool isHandled)
    {
        var isMistake = !isHandled && IsBackgroundActive;
        return new($"under {cover?.Name ?? "nothing"}{(isMistake ? ", which answers nothing" : "")}", isMistake);
    }

    /// <summary>Describes a target that is off the screen. That is a mistake if the player can't scroll to it.</summary>
    private static Obstacle DescribeDistance(Node node)
    {
        var isMistake = !ScreenNames.IsBackgroundCovered && !GetAncestors(node).Any(Scrolls);
        return isMistake ? new("off the screen, where nothing scrolls", isMistake) : new("off the screen");
    }

    private static bool Scrolls(Node node) => node.ClipsChildren || node is IDragTarget || node.Components.Any(static part => part is IDragTarget);

    /// <summary>Returns the node itself, its parent, and so on.</summary>
    private static IEnumerable<Node> GetAncestors(Node? node)
    {
        for (var ancestor = node; ancestor is not null; ancestor = ancestor.Parent) yield return ancestor;
    }
}
