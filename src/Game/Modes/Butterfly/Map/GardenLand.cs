namespace Quillet.Game;

/// <summary>Sky and lawn, on which all gardens lie. In wide windows mirror images go on at both sides.</summary>
public sealed class GardenLand : Node
{
    private static readonly Picture land = "gardens/land";

    /// <summary>The picture reaches as far above the garden as below it.</summary>
    protected override void Draw(Painter to, Vec2 size)
    {
        var (wide, tall) = (land.Size.X, land.Size.Y);
        var reach = Parent!.RealSize.X / 2 / Scale.X;
        for (var i = -(int)MathF.Ceiling(Math.Max(reach / wide - 0.5f, 0)); i * wide - wide / 2 < reach; i++)
            to.Part(land, i % 2 == 0 ? new(0, 0, wide, tall) : new(wide, 0, -wide, tall), new(i * wide - wide / 2, -tall / 2, wide, tall), Color);
    }
}
