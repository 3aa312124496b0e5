using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The cream bar along the lower edge of the map. It stays lit under an open panel, and that panel's tab lies on a warm field.
/// </summary>
public sealed class TabBar : Node
{
    /// <summary>How much of the screen it takes.</summary>
    public const float BarHeight = 126;

    private const float Corner = 40, TabWidth = 142;

    private readonly Row tabs = new() { Name = "Tabs", FitWidth = true, Height = BarHeight };

    public TabBar() : base(nameof(TabBar))
    {
        (Anchor, Height, Y) = (BottomRow, BarHeight, BarHeight / 2);
        // Its lower corners lie beyond the screen.
        Add(new Panel("Shadow") { Picture = "ui/box-40", Color = "#0b254538", Anchor = Fill, Size = (12, Corner), Y = 5 - Corner / 2 });
        Add(new Panel("Ground") { Picture = "ui/box-40", Color = "#fffaf0", Anchor = Fill, Size = (0, Corner), Y = -Corner / 2, Touchable = true });
        Add(tabs);
    }

    public TabButton Add(MapTab tab, Action click) => tabs.Add(new TabButton(tab) { Size = (TabWidth, BarHeight), Click = click });
}

/// <summary>A tab's sign and name, and how much waits behind it.</summary>
public sealed class TabButton : Button
{
    private const float SignSize = 60, OpenSize = 68;

    private static readonly Color Warm = "#7a3d0c";

    private readonly Panel ground, sign;
    private readonly Label label;
    private readonly Badge badge;

    public TabButton(MapTab tab)
    {
        Name = tab.Name;
        ground = Add(new Panel("Field") { Picture = "ui/box-28", Color = "#ffe3a3", Size = (132, 110), Active = false });
        sign = Add(new Panel { Picture = tab.Icon, Y = 17 });
        label = Add(new Label { Text = tab.Name, TextSize = Theme.Small, Y = -36, Size = (136, 34), MinTextSize = 14 });
        badge = Add(new Badge { Anchor = Center, Position = (32, 40) });
        IsSelected = false;
    }

    public bool IsSelected
    {
        set
        {
            ground.Active = value;
            sign.Size = value ? (OpenSize, OpenSize) : (SignSize, SignSize);
            label.Color = value ? Warm : Theme.Ink;
        }
    }

    /// <summary>Empty for none.</summary>
    public string BadgeText { get => badge.Text; set => badge.Text = value; }
}
