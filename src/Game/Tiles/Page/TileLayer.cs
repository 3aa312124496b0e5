namespace Quillet.Game.Tiles;

/// <summary>A layer of a board. It contains its tiles, and draws their shadows.</summary>
internal sealed class TileLayer() : Node("Floor")
{
    private static readonly Picture Shadow = "tiles/shadow";
    private static readonly Color ShadowTint = Color.White.Fade(0.4f);

    /// <summary>The size of a tile's shadow, relative to the tile.</summary>
    private static readonly Vec2 ShadowScale = (124 / 92f, 132 / 97f);

    protected override void Draw(Painter painter, Vec2 size)
    {
        for (var i = 0; i < Children.Count; i++)
        {
            var block = Children[i];
            var shadowSize = block.Size * ShadowScale * block.Scale;
            painter.DrawPicture(Shadow, new(block.Position - shadowSize / 2, shadowSize), ShadowTint);
        }
    }
}
