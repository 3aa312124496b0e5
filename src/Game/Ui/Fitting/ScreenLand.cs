namespace Quillet.Game;

/// <summary>The ground of a map that fills one screen. Its picture reaches as far above the map as below it, and wide windows show its sides.</summary>
public sealed class ScreenLand : Node
{
    private readonly string picture;

    public ScreenLand(string picture) : base("Land")
    {
        this.picture = picture;
        AddComponent(new FitsScreen());
    }

    protected override void Draw(Painter to, Vec2 size) => WideLand.Draw(to, picture, (0, -Stage.Pictures[picture].Size.Y / 2), Parent!.RealSize.X / 2 / Scale.X, Color);
}
