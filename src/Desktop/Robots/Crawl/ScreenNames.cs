using System.Text.RegularExpressions;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Names the visible screens and the nodes on them. A screen is a scene, page, panel or dialog.</summary>
internal static partial class ScreenNames
{
    /// <summary>Whether a dialog, panel or page covers the scene or the full-screen page behind it.</summary>
    public static bool IsBackgroundCovered => GetFront() != GetBackground();

    private static Dialog? CurrentDialog => DialogController.Instance?.Current;

    /// <summary>Returns the name of the frontmost dialog, panel, page or scene.</summary>
    public static string GetFront()
    {
        if (TestAdLibrary.IsShowing) return nameof(TestAd);
        if (PurchaserManager.IsBuying) return nameof(TestPurchase);
        if (CurrentDialog is { } dialog) return dialog.GetType().Name;
        if (StaticUI.Instance.IsSettingShowing()) return nameof(SettingPanel);
        if (PageManager.Instance?.Guide is not null) return "Guide";
        if (PageManager.Instance?.Current is { } page) return page.pageConfig.Name;
        if (Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } sidebar) return MapTab.All.First(tab => tab.Number == sidebar.OpenTab).Name;
        if (Stage.World.FindDeep<NewWinDialog>()?.NextButton is { ActiveInHierarchy: true, RealAlpha: > 0.5f }) return nameof(NewWinDialog);
        if (Stage.World.FindDeep<NewDailyWinDialog>() is not null) return nameof(NewDailyWinDialog);
        return Stage.Scenes.Active!;
    }

    /// <summary>Returns the name of the scene, or of the page that fills the screen. Dialogs and panels don't count.</summary>
    public static string GetBackground() => PageManager.Instance?.GetCurrentFullPage()?.pageConfig.Name ?? Stage.Scenes.Active!;

    /// <summary>Returns a name for a node, which begins with the screen that contains it. Numbers are replaced by "#".</summary>
    public static string Describe(Node node)
    {
        var hasDefaultName = node.Name == node.GetType().Name || node.Name == nameof(Button);
        var name = node.Name;
        if (hasDefaultName) name = node is Button { Text: { Length: > 0 } text } ? text : $"{node.Parent?.Name}/{node.Name}";
        return $"{GetOwner(node)}: {NumberPattern().Replace(name, "#")}";
    }

    /// <summary>Returns the name of the dialog, panel, page or scene that contains a node.</summary>
    private static string GetOwner(Node node)
    {
        for (var ancestor = node; ancestor is not null; ancestor = ancestor.Parent)
            foreach (var part in ancestor.Components)
            {
                if (part is Dialog or BasePanel or SettingPanel or TestPage or NewWinDialog or NewDailyWinDialog) return part.GetType().Name;
                if (part is PageBase page) return page.pageConfig.Name;
            }
        return Stage.Scenes.Active!;
    }

    [GeneratedRegex(@"[\d.,:]*\d")]
    private static partial Regex NumberPattern();
}
