using System.Numerics;

namespace Quillet.Engine;

public sealed partial class Painter
{
    /// <summary>Colours that flow into each other on the way down, each with the share of the height at which it stands.</summary>
    public void Gradient(Rect to, ReadOnlySpan<(float Down, Color Color)> stops)
    {
        if (!IsVisible(to)) return;
        // The bands have their corners in common, so that no line is left between them.
        var corners = Reserve(0, stops.Length - 1);
        for (var i = 0; i < stops.Length; i++)
        {
            var (y, tint) = (1 - 2 * stops[i].Down, Pack(stops[i].Color));
            var (left, right) = (Corner(null, to, (-1, y), tint), Corner(null, to, (1, y), tint));
            if (i > 0) (corners[4 * i - 4], corners[4 * i - 1]) = (left, right);
            if (i < stops.Length - 1) (corners[4 * i + 1], corners[4 * i + 2]) = (left, right);
        }
    }

    /// <summary>A picture whose borders keep their shape, cut off at what is shown.</summary>
    internal void NinePatch(Picture picture, in Rect to, in Rect shown, Color color)
    {
        Span<float> toX = stackalloc float[4], toY = stackalloc float[4], fromX = stackalloc float[4], fromY = stackalloc float[4];
        var (borders, size) = (picture.Borders, picture.Size);
        var shrink = NinePatchLayout.GetBorderScale(borders, to.Size);
        NinePatchLayout.GetStops(to.X, to.Width, borders.Left, borders.Right, shrink, size.X, toX, fromX);
        NinePatchLayout.GetStops(to.Y, to.Height, borders.Bottom, borders.Top, shrink, size.Y, toY, fromY);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var piece = new Rect(toX[column], toY[row], toX[column + 1] - toX[column], toY[row + 1] - toY[row]);
                // Up in the panel is down in the picture.
                var from = new Rect(fromX[column], size.Y - fromY[row + 1], fromX[column + 1] - fromX[column], fromY[row + 1] - fromY[row]);
                ClippedPart(picture, from, piece, shown, color);
            }
        }
    }

    /// <summary>A part of a picture, cut off at what is shown.</summary>
    internal void ClippedPart(Picture picture, Rect from, Rect to, in Rect shown, Color color)
    {
        if (to.Width <= 0 || to.Height <= 0) return;
        var (min, max) = (Vector2.Max(to.Min, shown.Min), Vector2.Min(to.Max, shown.Max));
        if (max.X <= min.X || max.Y <= min.Y) return;
        if (max.X - min.X < to.Width || max.Y - min.Y < to.Height)
        {
            var units = from.Size / to.Size;
            from = new((min.X - to.X) * units.X + from.X, (to.Max.Y - max.Y) * units.Y + from.Y, (max.X - min.X) * units.X, (max.Y - min.Y) * units.Y);
            to = new(min, max - min);
        }
        Part(picture, from, to, color);
    }

    /// <summary>A rectangle with edges that fade over a pixel, since slanting ones would show steps.</summary>
    private void TurnedBox(in Rect to, uint tint)
    {
        if (tint == 0 || !IsVisible(to)) return;
        var (inner, outer) = (to.Grow(-0.5f / PixelsPerUnit), to.Grow(0.5f / PixelsPerUnit));
        ReadOnlySpan<Vec2> around = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1), new(-1, -1)];
        var corners = Reserve(0, 5);
        for (var i = 0; i < 4; i++)
        {
            corners[i] = Corner(null, inner, around[i], tint);
            corners[4 * i + 4] = corners[i];
            corners[4 * i + 5] = Corner(null, inner, around[i + 1], tint);
            corners[4 * i + 6] = Corner(null, outer, around[i + 1], 0);
            corners[4 * i + 7] = Corner(null, outer, around[i], 0);
        }
    }

    /// <summary>A whole picture about a middle, all given in pixels.</summary>
    internal void Sprite(Picture? picture, Vec2 middle, Vec2 right, Vec2 up, Color color)
    {
        var tint = Pack(color);
        if (tint == 0 || picture is not null && !picture.TryUse()) return;
        var corners = Reserve(picture?.Texture ?? 0, 1);
        var (start, size, sharp) = picture is null ? (Vec2.Zero, Vec2.Zero, Vertex.ShapeSharpness) : (picture.UvStart, picture.Size * picture.UvPerUnit, 0);
        corners[3] = new(middle.X + right.X - up.X, middle.Y + right.Y - up.Y, start.X + size.X, start.Y + size.Y, tint, sharp);
        corners[2] = new(middle.X + right.X + up.X, middle.Y + right.Y + up.Y, start.X + size.X, start.Y, tint, sharp);
        corners[1] = new(middle.X - right.X + up.X, middle.Y - right.Y + up.Y, start.X, start.Y, tint, sharp);
        corners[0] = new(middle.X - right.X - up.X, middle.Y - right.Y - up.Y, start.X, start.Y + size.Y, tint, sharp);
    }

    /// <summary>The part of a rectangle that a clock's hand has swept, from twelve on.</summary>
    internal void Sector(Picture? picture, in Rect to, float share, bool clockwise, Color color)
    {
        if (picture is not null && !picture.TryUse()) return;
        var tint = Pack(color);
        var end = Math.Min(share, 1) * 8;
        // In eighths of a turn: the corners lie at 1, 3, 5 and 7.
        for (var from = 0f; from < end;)
        {
            var corner = MathF.Floor((from + 1) / 2) * 2 + 1;
            var till = Math.Min(corner, end);
            var corners = Reserve(picture?.Texture ?? 0, 1);
            corners[3] = corners[0] = Corner(picture, to, Vec2.Zero, tint);
            corners[1] = Corner(picture, to, OnSquare(from, clockwise), tint);
            corners[2] = Corner(picture, to, OnSquare(till, clockwise), tint);
            from = till;
        }
    }

    /// <summary>A corner at a place that is given from -1 to 1 about the middle of the rectangle.</summary>
    private Vertex Corner(Picture? picture, in Rect rect, Vec2 at, uint color)
    {
        var place = Vector2.Transform(rect.Center + at * rect.Size / 2, Matrix);
        if (picture is null) return new(place.X, place.Y, 0, 0, color, Vertex.ShapeSharpness);
        var uv = picture.UvStart + (new Vec2(1 + at.X, 1 - at.Y) / 2) * picture.Size * picture.UvPerUnit;
        return new(place.X, place.Y, uv.X, uv.Y, color, 0);
    }

    private static Vec2 OnSquare(float eighths, bool clockwise)
    {
        var (sin, cos) = MathF.SinCos(eighths * (MathF.PI / 4));
        var far = Math.Max(Math.Abs(sin), Math.Abs(cos));
        return new((clockwise ? sin : -sin) / far, cos / far);
    }
}
