using System.Numerics;

namespace Quillet.Engine;

public sealed partial class Painter
{
    /// <summary>
    /// A line through points, with round joins and ends. Its pieces meet without lying on each other, so that a clear
    /// colour is even all along.
    /// </summary>
    public void Stroke(ReadOnlySpan<Vec2> points, float width, Color color)
    {
        if (points.IsEmpty || width <= 0 || PixelsPerUnit <= 0) return;
        var pen = new Pen(this, width / 2, Pack(color));
        var along = points.Length > 1 ? Direction(points[0], points[1]) : new Vec2(1, 0);
        pen.End(points[0], -along);
        pen.Begin(points[0], along);
        for (var i = 1; i < points.Length - 1; i++)
        {
            var next = Direction(points[i], points[i + 1]);
            var room = Math.Min(Vec2.Distance(points[i - 1], points[i]), Vec2.Distance(points[i], points[i + 1])) / 2;
            pen.Turn(points[i], along, next, room);
            along = next;
        }
        if (points.Length > 1) pen.Straight(points[^1] + Left(along) * pen.Reach, points[^1] - Left(along) * pen.Reach);
        pen.End(points[^1], along);
    }

    private static Vec2 Direction(Vec2 from, Vec2 to) => (to - from) / Math.Max(Vec2.Distance(from, to), 1e-6f);
    private static Vec2 Left(Vec2 along) => new(-along.Y, along.X);

    /// <summary>
    /// Draws the pieces of a line. Every corner knows how far it is from the line's middle, and the shader cuts the
    /// edge from that; the pieces reach a pixel further to leave it room.
    /// </summary>
    private ref struct Pen(Painter to, float half, uint color)
    {
        private const float Step = 0.25f;

        private Vec2 left;
        private Vec2 right;

        public readonly float Reach => half + 1 / to.PixelsPerUnit;
        private readonly float Side => Reach / half;

        public void Begin(Vec2 at, Vec2 along) => (left, right) = (at + Left(along) * Reach, at - Left(along) * Reach);

        /// <summary>The piece from where the last one ended to these two corners.</summary>
        public void Straight(Vec2 newLeft, Vec2 newRight)
        {
            Quad(Corner(left, (0, Side)), Corner(right, (0, -Side)), Corner(newRight, (0, -Side)), Corner(newLeft, (0, Side)));
            (left, right) = (newLeft, newRight);
        }

        /// <summary>Half a disc.</summary>
        public readonly void End(Vec2 at, Vec2 along)
        {
            var (out1, side) = (along * Reach, Left(along) * Reach);
            Quad(Corner(at - side, (0, -Side)), Corner(at - side + out1, (Side, -Side)), Corner(at + side + out1, (Side, Side)), Corner(at + side, (0, Side)));
        }

        /// <summary>Ends a straight piece at a point and fills the wedge up to the next. The inner corners of both are one.</summary>
        public void Turn(Vec2 at, Vec2 along, Vec2 next, float room)
        {
            var cos = along.X * next.X + along.Y * next.Y;
            var sin = along.X * next.Y - along.Y * next.X;
            // The inner side is the left one in a turn to the left.
            var inner = sin >= 0 ? 1 : -1;
            var (oldSide, newSide) = (Left(along) * (Reach * inner), Left(next) * (Reach * inner));
            var back = cos > -0.99f ? Reach * Math.Abs(sin) / (1 + cos) : float.MaxValue;
            var shared = back < room;
            var corner = shared ? at + oldSide - along * back : at + oldSide;

            if (inner > 0) Straight(corner, at - oldSide);
            else Straight(at - oldSide, corner);
            if (shared) Quad(Corner(corner, (0, Side)), Corner(at - oldSide, (0, -Side)), Corner(at, (0, 0)), Corner(at - newSide, (0, -Side)));
            else corner = at + newSide;
            Fan(at, -oldSide, MathF.Atan2(sin, cos));
            (left, right) = inner > 0 ? (corner, at - newSide) : (at - newSide, corner);
        }

        private readonly void Fan(Vec2 at, Vec2 from, float angle)
        {
            var steps = (int)MathF.Ceiling(Math.Abs(angle) / Step);
            if (steps == 0) return;
            var (sin, cos) = MathF.SinCos(angle / steps);
            for (var i = 0; i < steps; i++)
            {
                var next = new Vec2(from.X * cos - from.Y * sin, from.X * sin + from.Y * cos);
                var middle = Corner(at, (0, 0));
                Quad(middle, Corner(at + from, from / half), Corner(at + next, next / half), middle);
                from = next;
            }
        }

        private readonly Vertex Corner(Vec2 at, Vec2 fromMiddle)
        {
            var place = Vector2.Transform(at, to.Matrix);
            return new(place.X, place.Y, fromMiddle.X, fromMiddle.Y, color, Vertex.ShapeSharpness * half * to.PixelsPerUnit);
        }

        private readonly void Quad(in Vertex a, in Vertex b, in Vertex c, in Vertex d)
        {
            // Of a long road one sees a piece.
            var seen = to.ClipRegions.Bounds(to.clipRegion);
            if (Math.Max(Math.Max(a.Y, b.Y), Math.Max(c.Y, d.Y)) < seen.Y || Math.Min(Math.Min(a.Y, b.Y), Math.Min(c.Y, d.Y)) > seen.Max.Y) return;
            var corners = to.Reserve(0, 1);
            corners[3] = d;
            corners[2] = c;
            corners[1] = b;
            corners[0] = a;
        }
    }
}
