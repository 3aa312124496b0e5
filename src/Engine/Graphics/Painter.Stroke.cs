using System.Numerics;

namespace Quillet.Engine;

// Draws lines. Quads are added and colours converted by the methods in Painter.cs.
public sealed partial class Painter
{
    /// <summary>
    /// Draws a line through points, with round joins and ends. Its pieces meet without overlapping, so that a translucent colour looks even.
    /// </summary>
    public void DrawStroke(ReadOnlySpan<Vec2> points, float width, Color color)
    {
        if (points.IsEmpty || width <= 0 || PixelsPerUnit <= 0) return;
        var pen = new Pen(this, width / 2, PackColor(color));
        var direction = points.Length > 1 ? GetDirection(points[0], points[1]) : new Vec2(1, 0);
        pen.DrawCap(points[0], -direction);
        pen.Begin(points[0], direction);
        for (var i = 1; i < points.Length - 1; i++)
        {
            var nextDirection = GetDirection(points[i], points[i + 1]);
            var shorterSegment = Math.Min(Vec2.Distance(points[i - 1], points[i]), Vec2.Distance(points[i], points[i + 1]));
            pen.DrawToJoin(points[i], direction, nextDirection, maxCutback: shorterSegment / 2);
            direction = nextDirection;
        }
        if (points.Length > 1) pen.DrawToEnd(points[^1], direction);
        pen.DrawCap(points[^1], direction);
    }

    /// <summary>Returns a vector of length 1.</summary>
    private static Vec2 GetDirection(Vec2 from, Vec2 to) => (to - from) / Math.Max(Vec2.Distance(from, to), 1e-6f);

    private static Vec2 RotateLeft(Vec2 direction) => new(-direction.Y, direction.X);

    /// <summary>
    /// Draws the pieces of a line. Each vertex holds its offset from the middle of the line, from which the shader calculates a smooth edge. Each piece
    /// is one pixel wider than the line on each side, which leaves room for that edge.
    /// </summary>
    private ref struct Pen(Painter painter, float lineHalfWidth, uint color)
    {
        /// <summary>The largest angle of one piece of a round join, in radians.</summary>
        private const float MaxSectorAngle = 0.25f;

        /// <summary>Where the next piece begins, on the left and on the right side of the line.</summary>
        private Vec2 left, right;

        /// <summary>Half the width of a piece: half the width of the line, and one pixel for the smooth edge.</summary>
        private readonly float HalfWidth => lineHalfWidth + 1 / painter.PixelsPerUnit;

        /// <summary>The distance from the middle of the line to the edge of a piece, as a multiple of half the line's width.</summary>
        private readonly float EdgeOffset => HalfWidth / lineHalfWidth;

        public void Begin(Vec2 point, Vec2 direction) =>
            (left, right) = (point + RotateLeft(direction) * HalfWidth, point - RotateLeft(direction) * HalfWidth);

        /// <summary>Draws the last straight piece of the line.</summary>
        public void DrawToEnd(Vec2 point, Vec2 direction) =>
            DrawTo(point + RotateLeft(direction) * HalfWidth, point - RotateLeft(direction) * HalfWidth);

        /// <summary>Draws the round end of the line as a half disc.</summary>
        public readonly void DrawCap(Vec2 point, Vec2 outward)
        {
            var forward = outward * HalfWidth;
            var side = RotateLeft(outward) * HalfWidth;
            AddQuad(
                CreateVertex(point - side, (0, -EdgeOffset)), CreateVertex(point - side + forward, (EdgeOffset, -EdgeOffset)),
                CreateVertex(point + side + forward, (EdgeOffset, EdgeOffset)), CreateVertex(point + side, (0, EdgeOffset)));
        }

        /// <summary>Draws a straight piece up to a point where the line changes its direction, and a round join on the outer side of the turn.</summary>
        /// <param name="maxCutback">How far the inner edges may be shortened so that they meet in one corner.</param>
        public void DrawToJoin(Vec2 point, Vec2 direction, Vec2 nextDirection, float maxCutback)
        {
            var cos = direction.X * nextDirection.X + direction.Y * nextDirection.Y;
            var sin = direction.X * nextDirection.Y - direction.Y * nextDirection.X;
            var isLeftTurn = sin >= 0;
            var innerHalfWidth = isLeftTurn ? HalfWidth : -HalfWidth;
            var toInnerSide = RotateLeft(direction) * innerHalfWidth;
            var toNextInnerSide = RotateLeft(nextDirection) * innerHalfWidth;
            var outerCorner = point - toInnerSide;
            var nextOuterCorner = point - toNextInnerSide;
            // If the line turns back almost completely, its two inner edges would only meet far away from the turn.
            var cutback = cos > -0.99f ? HalfWidth * Math.Abs(sin) / (1 + cos) : float.MaxValue;
            var hasCommonCorner = cutback < maxCutback;
            var innerCorner = hasCommonCorner ? point + toInnerSide - direction * cutback : point + toInnerSide;

            if (isLeftTurn) DrawTo(innerCorner, outerCorner);
            else DrawTo(outerCorner, innerCorner);

            if (hasCommonCorner)
            {
                AddQuad(
                    CreateVertex(innerCorner, (0, EdgeOffset)), CreateVertex(outerCorner, (0, -EdgeOffset)),
                    CreateVertex(point, (0, 0)), CreateVertex(nextOuterCorner, (0, -EdgeOffset)));
            }
            else innerCorner = point + toNextInnerSide;
            DrawSectors(point, -toInnerSide, MathF.Atan2(sin, cos));

            // The next piece of the line begins at these two points.
            left = isLeftTurn ? innerCorner : nextOuterCorner;
            right = isLeftTurn ? nextOuterCorner : innerCorner;
        }

        /// <summary>Draws a straight piece from the end of the previous one.</summary>
        private void DrawTo(Vec2 newLeft, Vec2 newRight)
        {
            AddQuad(
                CreateVertex(left, (0, EdgeOffset)), CreateVertex(right, (0, -EdgeOffset)),
                CreateVertex(newRight, (0, -EdgeOffset)), CreateVertex(newLeft, (0, EdgeOffset)));
            (left, right) = (newLeft, newRight);
        }

        /// <summary>Draws a slice of a disc. The slice begins at the given radius and covers the given angle.</summary>
        private readonly void DrawSectors(Vec2 center, Vec2 radius, float angle)
        {
            var count = (int)MathF.Ceiling(Math.Abs(angle) / MaxSectorAngle);
            if (count == 0) return;
            var (sin, cos) = MathF.SinCos(angle / count);
            for (var i = 0; i < count; i++)
            {
                var nextRadius = new Vec2(radius.X * cos - radius.Y * sin, radius.X * sin + radius.Y * cos);
                var middle = CreateVertex(center, (0, 0));
                AddQuad(middle, CreateVertex(center + radius, radius / lineHalfWidth), CreateVertex(center + nextRadius, nextRadius / lineHalfWidth), middle);
                radius = nextRadius;
            }
        }

        /// <param name="offset">The offset from the middle of the line. A length of 1 is half of the line's width.</param>
        private readonly Vertex CreateVertex(Vec2 point, Vec2 offset)
        {
            var pixel = Vector2.Transform(point, painter.Matrix);
            return new(pixel.X, pixel.Y, offset.X, offset.Y, color, Vertex.ShapeSharpness * lineHalfWidth * painter.PixelsPerUnit);
        }

        private readonly void AddQuad(in Vertex a, in Vertex b, in Vertex c, in Vertex d)
        {
            // The paths on maps are much longer than the screen, so pieces above or below it are skipped.
            var clip = painter.ClipRegions.GetBounds(painter.clipRegion);
            var top = Math.Max(Math.Max(a.Y, b.Y), Math.Max(c.Y, d.Y));
            var bottom = Math.Min(Math.Min(a.Y, b.Y), Math.Min(c.Y, d.Y));
            if (top < clip.Y || bottom > clip.Max.Y) return;
            var corners = painter.AddQuads(NoTexture, 1);
            corners[3] = d;
            corners[2] = c;
            corners[1] = b;
            corners[0] = a;
        }
    }
}
