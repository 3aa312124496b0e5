namespace Quillet.Game;

/// <summary>The ground of a map that fits on one screen. Its picture extends equally far above and below the middle of the map.</summary>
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
