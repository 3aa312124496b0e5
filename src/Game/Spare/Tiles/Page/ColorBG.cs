namespace Quillet.Game.Tiles;

/// <summary>A coloured background behind equal tiles that are next to each other in the tray.</summary>
public sealed class ColorBG : Panel
{
    private const float Margin = 7;
    private static readonly Color[] Colors = ["#ffd76b", "#9fe3b4", "#a9c8ff", "#ffb3c8", "#d6b8ff", "#ffc493", "#a5e7ea"];

    /// <param name="group">From left to right.</param>
    public ColorBG(IReadOnlyList<BaseBlock> group, int colorIndex)
    {
        Name = "ColorBG";
        Picture = "ui/box-28";
        Color = Colors[colorIndex % Colors.Length];
        SetRect(group);
    }

    public void SetRect(IReadOnlyList<BaseBlock> group)
    {
        var (first, last) = (group[0], group[^1]);
        Position = (first.Position + last.Position) / 2;
        Size = first.Size * first.Scale + (last.X - first.X + 2 * Margin, 2 * Margin);
    }

    public void Hide() => Alpha = 0;
}
