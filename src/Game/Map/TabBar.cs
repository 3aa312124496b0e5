using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The bar of tabs at the lower edge of the map. While a panel is open, the bar isn't dimmed, and the panel's tab is highlighted.</summary>
public sealed class TabBar : Node
{
    /// <summary>The height of the bar, in canvas units.</summary>
    public const float BarHeight = 126;

    private const float CornerRadius = 40, TabWidth = 142;

    private readonly Row tabs = new() { Name = "Tabs", FitWidth = true, Height = BarHeight };

    public TabBar() : base(nameof(TabBar))
    {
        Anchor = BottomRow;
        Height = BarHeight;
        Y = BarHeight / 2;
        // The pictures are higher than the bar, so that their rounded lower corners are outside the screen.
        Add(new Panel("Shadow") { Picture = "ui/box-40", Color = "#0b254538", Anchor = Fill, Size = (12, CornerRadius), Y = 5 - CornerRadius / 2 });
        Add(new Panel("Bar") { Picture = "ui/box-40", Color = "#fffaf0", Anchor = Fill, Size = (0, CornerRadius), Y = -CornerRadius / 2, Touchable = true });
        Add(tabs);
    }

    public TabButton Add(MapTab tab, Action onClick) => tabs.Add(new TabButton(tab) { Size = (TabWidth, BarHeight), Click = onClick });
}

/// <summary>A tab's button with its icon and name. A badge shows how much there is to see or collect.</summary>
public sealed class TabButton : Button
{
    private const float NormalIconSize = 60, SelectedIconSize = 68;

    private static readonly Color SelectedTextColor = "#7a3d0c";

    private readonly Panel highlight, tabIcon;
    private readonly Label label;
    private readonly Badge badge;

    public TabButton(MapTab tab)
    {
        Name = tab.Name;
        highlight = Add(new Panel("Field") { Picture = "ui/box-28", Color = "#ffe3a3", Size = (132, 110), Active = false });
        tabIcon = Add(new Panel { Picture = tab.Icon, Y = 17 });
        label = Add(new Label { Text = tab.Name, TextSize = Theme.Small, Y = -36, Size = (136, 34), MinTextSize = 14 });
        badge = Add(new Badge { Anchor = Center, Position = (32, 40) });
        IsSelected = false;
    }

    public bool IsSelected
    {
        set
        {
            highlight.Active = value;
            tabIcon.Size = value ? (SelectedIconSize, SelectedIconSize) : (NormalIconSize, NormalIconSize);
            label.Color = value ? SelectedTextColor : Theme.Ink;
        }
    }

    /// <summary>The text of the badge. An empty text hides the badge.</summary>
    public string BadgeText { get => badge.Text; set => badge.Text = value; }
}
