namespace Quillet.Game;

/// <summary>The landscape of a map that fits on one screen. The middle of the picture is in the middle of the map.</summary>
public sealed class MapGround : Node
{
    private readonly WideLandscape land;

    public MapGround(string picture) : base("Land")
    {
        land = new(picture);
        AddComponent(new ScaleToFit());
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var visibleHalfWidth = Parent!.RealSize.X / 2 / Scale.X;
        land.Draw(painter, (0, -land.Height / 2), visibleHalfWidth, Color);
    }
}
