namespace Quillet.Game.Tiles;

/// <summary>Joins equal tiles that lie side by side in the tray: a plate below them, in a colour of its own.</summary>
public sealed class ColorBG : Panel
{
    private const float Rim = 7;
    private static readonly Color[] colors = ["#ffd76b", "#9fe3b4", "#a9c8ff", "#ffb3c8", "#d6b8ff", "#ffc493", "#a5e7ea"];

    /// <param name="group">From left to right.</param>
    public ColorBG(IReadOnlyList<BaseBlock> group, int colorId)
    {
        (Name, Picture, Color) = ("ColorBG", "ui/box-28", colors[colorId % colors.Length]);
        SetRect(group);
    }

    public void SetRect(IReadOnlyList<BaseBlock> group)
    {
        var (first, last) = (group[0], group[^1]);
        Position = (first.Position + last.Position) / 2;
        Size = first.Size * first.Scale + (last.X - first.X + 2 * Rim, 2 * Rim);
    }

    public void HideBG() => Alpha = 0;
}
