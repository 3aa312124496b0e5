using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Draws the pieces of a line. Each vertex holds its offset from the middle of the line, from which the shader calculates a smooth edge. Each piece is
/// one pixel wider than the line on each side, which leaves room for that edge.
/// </summary>
internal ref struct Pen(Painter painter, float lineHalfWidth, uint color)
{
    /// <summary>The largest angle of one piece of a round join, in radians.</summary>
    private const float MaxSectorAngle = 0.25f;

    /// <summary>
    /// If the cosine of a turn's angle is lower than this, the line turns back almost completely. Its inner edges would only meet far away.
    /// </summary>
    private const float MinCosine = -0.99f;

    /// <summary>Where the next piece begins, on the left and on the right side of the line.</summary>
    private Vec2 left, right;

    /// <summary>Half the width of a piece: half the width of the line, and one pixel for the smooth edge.</summary>
    private readonly float HalfWidth => lineHalfWidth + 1 / painter.PixelsPerUnit;

    /// <summary>The distance from the middle of the line to the edge of a piece, as a multiple of half the line's width.</summary>
    private readonly float EdgeOffset => HalfWidth / lineHalfWidth;

    /// <summary>
    /// Draws a line through points, with round joins and ends. Its pieces meet without overlapping, so that a translucent colour looks even.
    /// </summary>
    public void DrawLine(ReadOnlySpan<Vec2> points)
    {
        var direction = points.Length > 1 ? GetDirection(points[0], points[1]) : new Vec2(1, 0);
        DrawCap(points[0], -direction);
        (left, right) = GetEdges(points[0], direction);
        for (var i = 1; i < points.Length - 1; i++)
        {
            var nextDirection = GetDirection(points[i], points[i + 1]);
            var shorterSegment = Math.Min(Vec2.Distance(points[i - 1], points[i]), Vec2.Distance(points[i], points[i + 1]));
            DrawToTurn(points[i], direction, nextDirection, maxCutback: shorterSegment / 2);
            direction = nextDirection;
        }
        if (points.Length > 1)
        {
            var (endLeft, endRight) = GetEdges(points[^1], direction);
            DrawTo(endLeft, endRight);
        }
        DrawCap(points[^1], direction);
    }

    /// <summary>Returns a vector of length 1.</summary>
    private static Vec2 GetDirection(Vec2 from, Vec2 to) => (to - from) / Math.Max(Vec2.Distance(from, to), 1e-6f);

    private static Vec2 RotateLeft(Vec2 direction) => new(-direction.Y, direction.X);

    /// <summary>Returns the points on the left and right edge of the line that lie beside a point in its middle.</summary>
    private readonly (Vec2 Left, Vec2 Right) GetEdges(Vec2 point, Vec2 direction)
    {
        var toLeft = RotateLeft(direction) * HalfWidth;
        return (point + toLeft, point - toLeft);
    }

    /// <summary>Draws the round end of the line as a half disc.</summary>
    private readonly void DrawCap(Vec2 point, Vec2 outward)
    {
        var forward = outward * HalfWidth;
        var side = RotateLeft(outward) * HalfWidth;
        AddQuad(
            CreateVertex(point - side, (0, -EdgeOffset)),
            CreateVertex(point - side + forward, (EdgeOffset, -EdgeOffset)),
            CreateVertex(point + side + forward, (EdgeOffset, EdgeOffset)),
            CreateVertex(point + side, (0, EdgeOffset)));
    }

    /// <summary>Draws a straight piece up to a point where the line changes its direction, and a round join on the outer side of the turn.</summary>
    /// <param name="maxCutback">How far the inner edges may be shortened so that they meet in one corner.</param>
    private void DrawToTurn(Vec2 point, Vec2 direction, Vec2 nextDirection, float maxCutback)
    {
        // A left turn:
        //                |   .   |      P  the point
        //   -------------I   .   |      I  the inner corner, at which both inner edges end
        //   . . . . . . . .  P   N      O  the outer corner of this piece
        //   -----------------O- /       N  the outer corner of the next piece; the round join goes from O to N
        var cos = direction.X * nextDirection.X + direction.Y * nextDirection.Y;
        var sin = direction.X * nextDirection.Y - direction.Y * nextDirection.X;
        var isLeftTurn = sin >= 0;
        var innerHalfWidth = isLeftTurn ? HalfWidth : -HalfWidth;
        var toInnerEdge = RotateLeft(direction) * innerHalfWidth;
        var toNextInnerEdge = RotateLeft(nextDirection) * innerHalfWidth;
        var outerCorner = point - toInnerEdge;
        var nextOuterCorner = point - toNextInnerEdge;
        var cutback = cos > MinCosine ? HalfWidth * Math.Abs(sin) / (1 + cos) : float.MaxValue;
        Vec2? innerCorner = cutback < maxCutback ? point + toInnerEdge - direction * cutback : null;
        // Without an inner corner, both pieces end straight at the point.
        var innerEnd = innerCorner ?? point + toInnerEdge;
        var nextInnerStart = innerCorner ?? point + toNextInnerEdge;

        if (isLeftTurn) DrawTo(innerEnd, outerCorner);
        else DrawTo(outerCorner, innerEnd);

        if (innerCorner is { } corner)
        {
            AddQuad(
                CreateVertex(corner, (0, EdgeOffset)),
                CreateVertex(outerCorner, (0, -EdgeOffset)),
                CreateVertex(point, (0, 0)),
                CreateVertex(nextOuterCorner, (0, -EdgeOffset)));
        }
        DrawSector(point, -toInnerEdge, MathF.Atan2(sin, cos));

        left = isLeftTurn ? nextInnerStart : nextOuterCorner;
        right = isLeftTurn ? nextOuterCorner : nextInnerStart;
    }

    /// <summary>Draws a straight piece from the end of the previous one.</summary>
    private void DrawTo(Vec2 newLeft, Vec2 newRight)
    {
        AddQuad(
            CreateVertex(left, (0, EdgeOffset)),
            CreateVertex(right, (0, -EdgeOffset)),
            CreateVertex(newRight, (0, -EdgeOffset)),
            CreateVertex(newLeft, (0, EdgeOffset)));
        left = newLeft;
        right = newRight;
    }

    /// <summary>Draws a slice of a disc. The slice begins at the given radius and covers the given angle.</summary>
    private readonly void DrawSector(Vec2 center, Vec2 radius, float angle)
    {
        var count = (int)MathF.Ceiling(Math.Abs(angle) / MaxSectorAngle);
        if (count == 0) return;
        var (sin, cos) = MathF.SinCos(angle / count);
        // Each piece is a triangle, so two corners of its quad are in the middle.
        var middle = CreateVertex(center, (0, 0));
        for (var i = 0; i < count; i++)
        {
            var nextRadius = new Vec2(radius.X * cos - radius.Y * sin, radius.X * sin + radius.Y * cos);
            AddQuad(
                middle,
                CreateVertex(center + radius, radius / lineHalfWidth),
                CreateVertex(center + nextRadius, nextRadius / lineHalfWidth),
                middle);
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
        var clip = painter.ClipBounds;
        var top = Math.Max(Math.Max(a.Y, b.Y), Math.Max(c.Y, d.Y));
        var bottom = Math.Min(Math.Min(a.Y, b.Y), Math.Min(c.Y, d.Y));
        if (top < clip.Y || bottom > clip.Max.Y) return;
        painter.AddQuad(Painter.NoTexture, a, b, c, d);
    }
}
