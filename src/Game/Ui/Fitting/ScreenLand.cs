namespace Quillet.Game;

/// <summary>The ground of a map that fills one screen. Its picture reaches as far above the map as below it.</summary>
public sealed class ScreenLand : Node
{
    private readonly WideLand land;

    public ScreenLand(string picture) : base("Land")
    {
        land = new(picture);
        AddComponent(new ScaleToFit());
    }

    protected override void Draw(Painter to, Vec2 size) => land.Draw(to, (0, -land.Height / 2), Parent!.RealSize.X / 2 / Scale.X, Color);
}
