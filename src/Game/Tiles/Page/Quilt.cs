namespace Quillet.Game.Tiles;

/// <summary>What the tiles of the memory game lie on: a quilt in a wooden rim, as large as their board. It keeps a dent where each of them lay.</summary>
public sealed class Quilt : Node
{
    /// <summary>How far it reaches beyond the tiles.</summary>
    public const float Margin = 40;

    private const float Rim = 17, Corner = 46, Seam = 114, Stitch = 17;
    private static readonly Color Light = "#c9f2dc", Dark = "#95d8bb", Thread = Color.White.Fade(0.75f), Darkness = "#54356e70";
    private static readonly Picture Shadow = "ui/glow", Seams = "tiles/seams", Dent = "tiles/dent";

    private readonly List<Vec2[]> stitches = [];
    private Rect[] dents = [];

    public Quilt() => Add(new Panel("Rim") { Picture = "ui/rim-wood", Anchor = Anchor.Fill, Size = (0, 20), Y = -10 });

    public void Fit(BlockCreate board, Vec2 tile)
    {
        Size = board.Extent + Vec2.One * (2 * Margin);
        var dent = tile * board.blockScaleInBoard * (0.9f, 0.88f);
        dents = [.. board.Places.Select(place => new Rect(place - dent / 2, dent))];
        Sew(Size / 2 - Vec2.One * (Rim + 16));
    }

    protected override void Draw(Painter to, Vec2 size)
    {
        to.Picture(Shadow, new(-size.X * 0.62f, -size.Y / 2 - 130, size.X * 1.24f, 240), Darkness);
        var cloth = Rect.Grow(-Rim);
        to.Gradient(cloth, [(0, Light), (1, Dark)]);
        for (var x = cloth.X; x < cloth.Max.X; x += Seam)
            for (var y = cloth.Y; y < cloth.Max.Y; y += Seam)
            {
                var piece = new Vec2(Math.Min(Seam, cloth.Max.X - x), Math.Min(Seam, cloth.Max.Y - y));
                // The picture counts from above.
                var share = piece / Seam * Seams.Size;
                to.Part(Seams, new(0, Seams.Size.Y - share.Y, share.X, share.Y), new((x, y), piece), Color.White);
            }
        foreach (var dent in dents) to.Picture(Dent, dent, Color.White);
        foreach (var stitch in stitches) to.Stroke(stitch, 4.5f, Thread);
    }

    /// <summary>A line of stitches along the edge, round its corners.</summary>
    private void Sew(Vec2 half)
    {
        stitches.Clear();
        var (wide, high, bend) = (2 * (half.X - Corner), 2 * (half.Y - Corner), Corner * MathF.PI / 2);
        var way = 2 * (wide + high) + 4 * bend;
        var count = (int)(way / (2 * Stitch));
        for (var i = 0; i < count; i++)
        {
            var from = way * i / count;
            stitches.Add([At(from), At(from + Stitch / 2), At(from + Stitch)]);
        }

        Vec2 At(float along)
        {
            var (corner, side) = (half - Vec2.One * Corner, along % way);
            // Along the upper side to the right, and on with the clock.
            foreach (var (length, turn) in new[] { (wide, 0), (high, 1), (wide, 2), (high, 3) })
            {
                var (x, y) = turn switch { 0 => (1, 1), 1 => (1, -1), 2 => (-1, -1), _ => (-1, 1) };
                if (side < length)
                    return turn switch
                    {
                        0 => (side - length / 2, half.Y),
                        1 => (half.X, length / 2 - side),
                        2 => (length / 2 - side, -half.Y),
                        _ => (-half.X, side - length / 2),
                    };
                side -= length;
                if (side < bend)
                {
                    var (sin, cos) = MathF.SinCos(MathF.PI / 2 * (1 - turn) - side / Corner);
                    return corner * (x, y) + new Vec2(cos, sin) * Corner;
                }
                side -= bend;
            }
            return Vec2.Zero;
        }
    }
}
