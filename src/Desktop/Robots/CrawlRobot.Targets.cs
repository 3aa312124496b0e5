using System.Text.RegularExpressions;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Finds the nodes that can be pressed, and what covers the others.
internal sealed partial class CrawlRobot
{
    /// <summary>Endings of the messages about obstacles. They point to a mistake in the game's layout.</summary>
    private const string WithoutHandlerText = ", which answers nothing", OffScreenText = "off the screen, where nothing scrolls";

    /// <summary>
    /// Where to press a node, as shares of its width and height. If something covers the middle, another point may still be free.
    /// </summary>
    private static readonly Vec2[] PressPoints = [Vec2.Half, (0.2f, 0.5f), (0.8f, 0.5f), (0.5f, 0.15f), (0.5f, 0.85f), (0.04f, 0.04f), (0.96f, 0.96f)];

    /// <summary>A node that reacts to the pointer. Nodes whose names differ only by numbers share a target.</summary>
    private sealed class Target(string name)
    {
        public string Name => name;

        /// <summary>The number of <see cref="PressPattern"/>s in which it was pressed.</summary>
        public int TriedPatterns { get; set; }

        /// <summary>Why the pointer couldn't reach it when it was last covered.</summary>
        public string Obstacle { get; set; } = "";

        /// <summary>An obstacle that shouldn't be there: a node that doesn't react to the pointer itself, or the edge of the screen.</summary>
        public string SuspectObstacle { get; set; } = "";

        /// <summary>The scenes, pages and dialogs that were in front when it could be pressed.</summary>
        public HashSet<string> ReachableAt { get; } = [];

        /// <summary>The scenes, pages and dialogs that a press has opened.</summary>
        public HashSet<string> LeadsTo { get; } = [];

        /// <summary>How often it was pressed only to get to the targets behind it.</summary>
        public int Visits { get; set; }
    }

    /// <summary>Returns the name of the dialog, page, panel or scene that is in front.</summary>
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

    /// <summary>Returns the name of the scene, or of the page that fills it. Dialogs and panels lie over it.</summary>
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

    /// <summary>Returns a name that tells the node from others, with "#" in place of numbers.</summary>
    private static string GetName(Node node)
    {
        var hasDefaultName = node.Name == node.GetType().Name || node.Name == nameof(Button);
        var name = node.Name;
        if (hasDefaultName) name = node is Button { Text: { Length: > 0 } text } ? text : $"{node.Parent?.Name}/{node.Name}";
        return $"{GetOwnerName(node)}: {NumberPattern().Replace(name, "#")}";
    }

    [GeneratedRegex(@"[\d.,:]*\d")]
    private static partial Regex NumberPattern();

    /// <summary>Returns the targets that the pointer can reach now, each with a position to press. The others get their obstacle noted.</summary>
    private Dictionary<Target, Vec2> FindReachable()
    {
        var reachable = new Dictionary<Target, Vec2>();
        var frontName = GetFrontName();
        foreach (var node in FindTouchables(Stage.World).Concat(FindTouchables(Stage.Persistent)))
        {
            var name = GetName(node);
            // A button with another handler is another target, even under the same name.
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

    /// <summary>Returns why the pointer can't reach a node, or null if it can, at <paramref name="position"/>.</summary>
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
            // Reports the obstacle at the first point, which is the middle of the node.
            obstacle ??= $"under {Picking.FindFrontMost(position)?.Name ?? "nothing"}{(front is null && IsUncovered ? WithoutHandlerText : "")}";
        }
        return obstacle ?? (GetFrontName() == GetBackgroundName() && !IsInScrollArea(node) ? OffScreenText : "off the screen");
    }

    /// <summary>Whether nothing covers the scene on purpose, such as a dialog, or the shade while the player picks a letter for a hint.</summary>
    private static bool IsUncovered => GetFrontName() == GetBackgroundName() && !StaticUI.Instance.isSpecialHintShowing;

    private static bool IsInScrollArea(Node node)
    {
        for (var ancestor = node; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor.ClipsChildren || ancestor is IDragTarget || ancestor.Components.Any(static part => part is IDragTarget)) return true;
        return false;
    }
}
