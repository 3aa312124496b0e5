namespace Quillet.Game.SideGames;

/// <summary>Two banks of clouds at the lower edge of the screen, however wide that is. They drift, the near one faster.</summary>
public sealed class CloudBank : Node
{
    private static readonly Vec2 Piece = (1080, 400);

    /// <summary>The colours of the two banks.</summary>
    public Color Far { get; init; } = "#fff0f4c0";
    public Color Near { get; init; } = "#fffaf6";

    /// <param name="height">How far up the heads of the near ones reach.</param>
    public CloudBank(float height) => (Anchor, Height, Pivot) = (Anchor.BottomRow, height, (0.5f, 0));

    protected override void Draw(Painter to, Vec2 size)
    {
        Draw(to, size, "journey/bank-far", size.Y * 1.22f, 5, Far);
        Draw(to, size, "journey/bank", size.Y, 9, Near);
    }

    private static void Draw(Painter to, Vec2 size, string picture, float top, float speed, Color color)
    {
        var from = -size.X / 2 - speed * Stage.Scenes.Time % Piece.X;
        for (var x = from; x < size.X / 2; x += Piece.X) to.Picture(picture, new(x, top - Piece.Y, Piece.X, Piece.Y), color);
        if (top > Piece.Y) to.Box(new(-size.X / 2, 0, size.X, top - Piece.Y), color);
    }
}
