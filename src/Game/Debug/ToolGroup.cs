using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Lines that belong together, on a plate with a name: what the testers' pages are made of.</summary>
public class ToolGroup : Column
{
    /// <summary>The room for a line.</summary>
    public const float ContentWidth = TallCard.InnerWidth - 48;

    public ToolGroup(string name)
    {
        (Name, Picture, Width, FitHeight, Spacing, Padding) = (name, "ui/panel-blue", TallCard.InnerWidth, true, 10, (24, 18));
        Add(new Label { Text = name, TextSize = Theme.Body, Color = Theme.Blue.Dark, Align = Engine.Align.Left, Size = (ContentWidth, 42) });
    }
}

/// <summary>Something that is so: its name, and beside it what it is.</summary>
public sealed class ToolFact : Row
{
    private const float NameWidth = 214, Gap = 14;

    public ToolFact(string name, string value)
    {
        (FitWidth, FitHeight, Spacing, Align) = (true, true, Gap, TopLeft);
        Add(Text(name.TrimEnd(':', ' '), Theme.SoftInk, NameWidth));
        Add(Text(value == "" ? "–" : value.Replace("<", "<\r"), Theme.Ink, ToolGroup.ContentWidth - NameWidth - Gap));
    }

    private static Label Text(string text, Color color, float width) =>
        new() { Text = text, TextSize = Theme.Small, Font = Font.Medium, Color = color, Align = Engine.Align.Left, Wrap = true, Width = width };
}
