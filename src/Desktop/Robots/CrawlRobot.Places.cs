using System.Text.RegularExpressions;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// What can be pressed, and what lies over it.
internal sealed partial class CrawlRobot
{
    private const string Mute = ", which answers nothing", Lost = "off the screen, where nothing scrolls";

    /// <summary>Something that answers the pointer. Those that differ only by a number are one.</summary>
    private sealed class Target(string name)
    {
        public string Name => name;
        /// <summary>In how many ways it was pressed.</summary>
        public int Done { get; set; }
        /// <summary>What kept the pointer from it.</summary>
        public string Why { get; set; } = "";
        /// <summary>What hid it in an open room for no reason: something that answers nothing itself, or the edge of the screen.</summary>
        public string Hidden { get; set; } = "";
        /// <summary>What was in front when it could be pressed, and what came of that.</summary>
        public HashSet<string> SeenAt { get; } = [];
        public HashSet<string> LeadsTo { get; } = [];
        public int Visits { get; set; }
    }

    /// <summary>What is in front now.</summary>
    private static string Here() =>
        TestAdLibrary.IsShowing ? nameof(TestAd)
        : PurchaserManager.IsBuying ? nameof(TestPurchase)
        : DialogController.instance?.current is { } dialog ? dialog.GetType().Name
        : StaticUI.Instance.IsSettingShowing() ? nameof(SettingPanel)
        : PageManager.Instance?.Guide is not null ? "Guide"
        : PageManager.Instance?.Current is { } page ? page.pageConfig.Name
        : Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } bar ? MapTab.All.First(tab => tab.Number == bar.OpenTab).Name
        : NextButton is { ActiveInHierarchy: true, RealAlpha: > 0.5f } ? nameof(NewWinDialog)
        : Stage.Scenes.Active!;

    /// <summary>On what all else lies: a scene, or a page that fills it.</summary>
    private static string Ground() => PageManager.Instance?.GetCurrentFullPage()?.pageConfig.Name ?? Stage.Scenes.Active!;

    /// <summary>To whom a node belongs.</summary>
    private static string OwnerOf(Node node)
    {
        for (var up = node; up is not null; up = up.Parent)
            foreach (var part in up.Components)
                if (part is Dialog or BasePanel or SettingPanel or TestPage or NewWinDialog or NewDailyWinDialog) return part.GetType().Name;
                else if (part is PageBase page) return page.pageConfig.Name;
        return Stage.Scenes.Active!;
    }

    private static string NameOf(Node node)
    {
        var plain = node.Name == node.GetType().Name || node.Name == nameof(Button);
        var name = !plain ? node.Name : node is Button { Text: { Length: > 0 } text } ? text : $"{node.Parent?.Name}/{node.Name}";
        return $"{OwnerOf(node)}: {Digits().Replace(name, "#")}";
    }

    [GeneratedRegex(@"[\d.,:]*\d")]
    private static partial Regex Digits();

    /// <summary>All that the pointer can reach now, with a spot where it does. The others learn why not.</summary>
    private Dictionary<Target, Vec2> Reached()
    {
        var reached = new Dictionary<Target, Vec2>();
        var here = Here();
        foreach (var node in Touchables(Stage.World).Concat(Touchables(Stage.Persistent)))
        {
            var name = NameOf(node);
            // The same button can mean something else by now.
            var key = node is Button button ? $"{name} {ClickHandlers.FindName(button)}" : name;
            if (!places.TryGetValue(key, out var place)) places[key] = place = new(name);
            if (reached.ContainsKey(place)) continue;
            if (WhyNot(node, out var spot) is { } why)
            {
                place.Why = why;
                if (why.EndsWith(Mute) || why == Lost) place.Hidden = why;
                continue;
            }
            reached[place] = spot;
            place.SeenAt.Add(here);
        }
        return reached;
    }

    private static IEnumerable<Node> Touchables(Node node)
    {
        if (!node.ActiveInHierarchy || node.TouchThrough) yield break;
        if (node.Touchable && Answers(node)) yield return node;
        for (var i = 0; i < node.Children.Count; i++)
            foreach (var deeper in Touchables(node.Children[i])) yield return deeper;
    }

    private static bool Answers(Node node) => node is IPointerTarget || node.Components.Any(static part => part is IPointerTarget && part.Enabled);

    /// <summary>None if it does, at that spot.</summary>
    private static string? WhyNot(Node node, out Vec2 spot)
    {
        spot = GetScreenPosition(node);
        for (var up = node; up is not null; up = up.Parent)
            if (!up.Interactable) return "switched off";
        string? why = null;
        // Something may lie on its middle.
        foreach (var part in (Vec2[])[Vec2.Half, (0.2f, 0.5f), (0.8f, 0.5f), (0.5f, 0.15f), (0.5f, 0.85f), (0.04f, 0.04f), (0.96f, 0.96f)])
        {
            spot = Picking.LocalToScreen(node, node.Rect.Min + node.Rect.Size * part);
            if (spot.X < 0 || spot.Y < 0 || spot.X >= Stage.Screen.Size.X || spot.Y >= Stage.Screen.Size.Y) continue;
            var front = Picking.FrontMost(spot);
            while (front is not null && front != node && !Answers(front)) front = front.Parent;
            if (front == node) return null;
            // What lies over the middle tells most.
            why ??= $"under {Picking.FrontMost(spot)?.Name ?? "nothing"}{(front is null && IsOpen ? Mute : "")}";
        }
        return why ?? (Here() == Ground() && !Scrolls(node) ? Lost : "off the screen");
    }

    /// <summary>Whether nothing lies over the room on purpose, as the dark does from which a letter is picked.</summary>
    private static bool IsOpen => Here() == Ground() && !StaticUI.Instance.isSpecialHintShowing;

    private static bool Scrolls(Node node)
    {
        for (var up = node; up is not null; up = up.Parent)
            if (up.Clip || up is IDragTarget || up.Components.Any(static part => part is IDragTarget)) return true;
        return false;
    }
}
