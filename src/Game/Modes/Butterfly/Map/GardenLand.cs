namespace Quillet.Game;

/// <summary>Sky and lawn, on which all gardens lie. In wide windows mirror images go on at both sides.</summary>
public sealed class GardenLand : Node
{
    private static readonly Picture land = "gardens/land";

    /// <summary>The picture reaches as far above the garden as below it.</summary>
    protected override void Draw(Painter to, Vec2 size) =>
        WideLand.Draw(to, land, (0, land.Size.Y), (0, -land.Size.Y / 2), 1, Parent!.RealSize.X / 2 / Scale.X, Color);
}
