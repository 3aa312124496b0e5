using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A group of lines with a title, used on the pages for testers.</summary>
public class ToolGroup : Column
{
    /// <summary>The width of the lines in the group.</summary>
    public const float ContentWidth = TallCard.InnerWidth - 48;

    public ToolGroup(string name)
    {
        Name = name;
        Picture = "ui/panel-blue";
        Width = TallCard.InnerWidth;
        FitHeight = true;
        Spacing = 10;
        Padding = (24, 18);
        Add(new Label { Text = name, TextSize = Theme.Body, Color = Theme.Blue.Dark, Align = Engine.Align.Left, Size = (ContentWidth, 42) });
    }
}

/// <summary>A line that shows a name and a value.</summary>
public sealed class ToolFact : Row
{
    private const float NameWidth = 214;
    private const float Gap = 14;

    public ToolFact(string name, string value)
    {
        FitWidth = true;
        FitHeight = true;
        Spacing = Gap;
        Align = TopLeft;
        Add(CreateText(name.TrimEnd(':', ' '), Theme.SoftInk, NameWidth));
        // In this text, "<" would begin a formatting tag. A carriage return after it prevents that.
        Add(CreateText(value == "" ? "–" : value.Replace("<", "<\r"), Theme.Ink, ToolGroup.ContentWidth - NameWidth - Gap));
    }

    private static Label CreateText(string text, Color color, float width) =>
        new() { Text = text, TextSize = Theme.Small, Font = Font.Medium, Color = color, Align = Engine.Align.Left, Wrap = true, Width = width };
}
