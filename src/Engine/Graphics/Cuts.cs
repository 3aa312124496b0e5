using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// What parts of the screen the things of a frame are seen in: a rectangle and the shapes of masks. Cut 0 is the
/// whole screen; each other one lies in an outer one.
/// </summary>
internal sealed class Cuts
{
    private readonly List<Cut> cuts = [];

    /// <summary>From the world to pixels, as the present camera sees it.</summary>
    public Matrix3x2 View { get; set; }

    public Cut this[int cut] => cuts[cut];
    public Rect Bounds(int cut) => cuts[cut].Bounds;

    public void Clear()
    {
        cuts.Clear();
        cuts.Add(new Cut(new(Vec2.Zero, Stage.Screen.Size), -1, default));
    }

    /// <summary>Cuts off at a rectangle; a turned one becomes a mask.</summary>
    public int Clip(int outer, in Rect rect, in Matrix3x2 matrix)
    {
        if (matrix.M12 != 0 || matrix.M21 != 0) return Mask(outer, new Shape(null, rect, matrix, hole: false));
        return Add(outer, BoundsOf(rect, matrix), cuts[outer].Masks, default);
    }

    public int Mask(int outer, in Shape shape)
    {
        var bounds = shape.Hole ? cuts[outer].Bounds : shape.Bounds;
        return Add(outer, bounds, cuts.Count, shape);
    }

    private int Add(int outer, in Rect rect, int masks, in Shape shape)
    {
        var old = cuts[outer].Bounds;
        var (x0, y0) = (Math.Max(old.X, MathF.Round(rect.X)), Math.Max(old.Y, MathF.Round(rect.Y)));
        var x1 = Math.Min(old.X + old.Width, MathF.Round(rect.X + rect.Width));
        var y1 = Math.Min(old.Y + old.Height, MathF.Round(rect.Y + rect.Height));
        cuts.Add(new Cut(new(x0, y0, Math.Max(x1 - x0, 0), Math.Max(y1 - y0, 0)), masks, shape) { Outer = cuts[outer].Masks });
        return cuts.Count - 1;
    }

    private static Rect BoundsOf(in Rect rect, in Matrix3x2 matrix)
    {
        Vec2 center = Vector2.Transform(rect.Center, matrix);
        var half = new Vec2(MathF.Abs(matrix.M11) * rect.Width + MathF.Abs(matrix.M21) * rect.Height,
            MathF.Abs(matrix.M12) * rect.Width + MathF.Abs(matrix.M22) * rect.Height) / 2;
        return new(center - half, half * 2);
    }

    /// <param name="Masks">The innermost cut that has a shape, or -1.</param>
    internal readonly record struct Cut(Rect Bounds, int Masks, Shape Shape)
    {
        /// <summary>For a cut with a shape, the next one outwards that has one, or -1.</summary>
        public int Outer { get; init; }
    }

    /// <summary>A picture's alpha stretched over a rectangle, or the whole rectangle where there is no picture.</summary>
    internal readonly struct Shape(Picture? picture, Rect rect, Matrix3x2 matrix, bool hole)
    {
        public Picture? Picture => picture;
        public Rect Rect => rect;
        public Matrix3x2 Matrix => matrix;
        public bool Hole => hole;
        public Rect Bounds => BoundsOf(rect, matrix);
    }
}
