using System.Text.RegularExpressions;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Finds the nodes that can be pressed, and explains why others can't be.
internal sealed partial class CrawlRobot
{
    /// <summary>The endings of messages about nodes that can't be pressed because of a mistake in the layout.</summary>
    private const string WithoutHandlerText = ", which answers nothing", OffScreenText = "off the screen, where nothing scrolls";

    /// <summary>The points at which a node is pressed, relative to its size. If the middle is covered, the next free point is used.</summary>
    private static readonly Vec2[] PressPoints = [Vec2.Half, (0.2f, 0.5f), (0.8f, 0.5f), (0.5f, 0.15f), (0.5f, 0.85f), (0.04f, 0.04f), (0.96f, 0.96f)];

    /// <summary>Something that can be pressed. Nodes whose names differ only by numbers, such as the rows of a list, are one target.</summary>
    private sealed class Target(string name)
    {
        public string Name => name;

        /// <summary>In how many ways the robot has already pressed this target. They are tried in the order of <see cref="PressPattern"/>.</summary>
        public int TriedPatterns { get; set; }

        /// <summary>Why the target couldn't be pressed, for example because another node covered it.</summary>
        public string Obstacle { get; set; } = "";

        /// <summary>
        /// Like <see cref="Obstacle"/>, but only set if the reason is probably a mistake in the layout: the target is off the screen, or covered by a
        /// node that doesn't react to the pointer.
        /// </summary>
        public string SuspectObstacle { get; set; } = "";

        /// <summary>The names of the scenes, pages and dialogs in which the target could be pressed.</summary>
        public HashSet<string> ReachableAt { get; } = [];

        /// <summary>The names of the scenes, pages and dialogs that opened when the target was pressed.</summary>
        public HashSet<string> LeadsTo { get; } = [];

        /// <summary>How often the robot has pressed this target only to reach the dialog or page that it opens.</summary>
        public int Visits { get; set; }
    }

    /// <summary>Returns the name of the frontmost dialog, page, panel or scene.</summary>
    private static string GetFrontName()
    {
        if (TestAdLibrary.IsShowing) return nameof(TestAd);
        if (PurchaserManager.IsBuying) return nameof(TestPurchase);
        if (CurrentDialog is { } dialog) return dialog.GetType().Name;
        if (StaticUI.Instance.IsSettingShowing()) return nameof(SettingPanel);
        if (PageManager.Instance?.Guide is not null) return "Guide";
        if (PageManager.Instance?.Current is { } page) return page.pageConfig.Name;
        if (Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } sidebar) return MapTab.All.First(tab => tab.Number == sidebar.OpenTab).Name;
        if (NextButton is { ActiveInHierarchy: true, RealAlpha: > 0.5f }) return nameof(NewWinDialog);
        return Stage.Scenes.Active!;
    }

    /// <summary>Returns the name of the scene, or of the page that fills the screen. Dialogs and panels don't count.</summary>
    private static string GetBackgroundName() => PageManager.Instance?.GetCurrentFullPage()?.pageConfig.Name ?? Stage.Scenes.Active!;

    /// <summary>Returns the name of the dialog, panel, page or scene that contains a node.</summary>
    private static string GetOwnerName(Node node)
    {
        for (var ancestor = node; ancestor is not null; ancestor = ancestor.Parent)
            foreach (var part in ancestor.Components)
            {
                if (part is Dialog or BasePanel or SettingPanel or TestPage or NewWinDialog or NewDailyWinDialog) return part.GetType().Name;
                if (part is PageBase page) return page.pageConfig.Name;
            }
        return Stage.Scenes.Active!;
    }

    /// <summary>Returns a name for a node, which includes the dialog or page that contains it. Numbers are replaced by "#".</summary>
    private static string GetName(Node node)
    {
        var hasDefaultName = node.Name == node.GetType().Name || node.Name == nameof(Button);
        var name = node.Name;
        if (hasDefaultName) name = node is Button { Text: { Length: > 0 } text } ? text : $"{node.Parent?.Name}/{node.Name}";
        return $"{GetOwnerName(node)}: {NumberPattern().Replace(name, "#")}";
    }

    [GeneratedRegex(@"[\d.,:]*\d")]
    private static partial Regex NumberPattern();

    /// <summary>
    /// Returns everything that can be pressed now, with the position at which to press it. For all other targets, stores why they can't be pressed.
    /// </summary>
    private Dictionary<Target, Vec2> FindReachable()
    {
        var reachable = new Dictionary<Target, Vec2>();
        var frontName = GetFrontName();
        foreach (var node in FindTouchables(Stage.World).Concat(FindTouchables(Stage.Persistent)))
        {
            var name = GetName(node);
            // Buttons with the same name but different click handlers are different targets.
            var key = node is Button button ? $"{name} {ClickHandlers.FindName(button)}" : name;
            if (!targets.TryGetValue(key, out var target))
            {
                target = new(name);
                targets[key] = target;
            }
            if (reachable.ContainsKey(target)) continue;
            if (FindObstacle(node, out var position) is { } obstacle)
            {
                target.Obstacle = obstacle;
                if (obstacle.EndsWith(WithoutHandlerText) || obstacle == OffScreenText) target.SuspectObstacle = obstacle;
                continue;
            }
            reachable[target] = position;
            target.ReachableAt.Add(frontName);
        }
        return reachable;
    }

    private static IEnumerable<Node> FindTouchables(Node node)
    {
        if (!node.ActiveInHierarchy || node.IgnoresPointer) yield break;
        if (node.Touchable && HandlesPointer(node)) yield return node;
        for (var i = 0; i < node.Children.Count; i++)
            foreach (var deeper in FindTouchables(node.Children[i])) yield return deeper;
    }

    private static bool HandlesPointer(Node node) => node is IPointerTarget || node.Components.Any(static part => part is IPointerTarget && part.Enabled);

    /// <summary>Returns why a node can't be pressed. Returns null if it can be pressed, at <paramref name="position"/>.</summary>
    private static string? FindObstacle(Node node, out Vec2 position)
    {
        position = GetScreenPosition(node);
        for (var ancestor = node; ancestor is not null; ancestor = ancestor.Parent)
            if (!ancestor.Interactable) return "switched off";
        string? obstacle = null;
        foreach (var point in PressPoints)
        {
            position = Picking.LocalToScreen(node, node.Rect.Min + node.Rect.Size * point);
            if (position.X < 0 || position.Y < 0 || position.X >= Stage.Screen.Size.X || position.Y >= Stage.Screen.Size.Y) continue;
            var front = Picking.FindFrontMost(position);
            while (front is not null && front != node && !HandlesPointer(front)) front = front.Parent;
            if (front == node) return null;
            // If all points are covered, report what covers the first one, which is the middle of the node.
            obstacle ??= $"under {Picking.FindFrontMost(position)?.Name ?? "nothing"}{(front is null && IsUncovered ? WithoutHandlerText : "")}";
        }
        return obstacle ?? (GetFrontName() == GetBackgroundName() && !IsInScrollArea(node) ? OffScreenText : "off the screen");
    }

    /// <summary>
    /// Whether the whole scene should react to presses. This isn't the case while a dialog covers it, or while the player selects a letter for a
    /// hint.
    /// </summary>
    private static bool IsUncovered => GetFrontName() == GetBackgroundName() && !StaticUI.Instance.isSpecialHintShowing;

    private static bool IsInScrollArea(Node node)
    {
        for (var ancestor = node; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor.ClipsChildren || ancestor is IDragTarget || ancestor.Components.Any(static part => part is IDragTarget)) return true;
        return false;
    }
}
