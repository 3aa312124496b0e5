using System.Numerics;

namespace Quillet.Engine;

// Draws gradients, sectors, and pictures that are clipped, rotated or stretched between their borders.
public sealed partial class Painter
{
    /// <summary>Draws a vertical gradient.</summary>
    /// <param name="stops">The colours from top to bottom. Each has its distance from the upper edge, as a share of the height.</param>
    public void DrawGradient(Rect target, ReadOnlySpan<(float Down, Color Color)> stops)
    {
        if (!IsVisible(target)) return;
        var (left, right) = CreateEnds(stops[0]);
        // There is one quad between each two colours. Neighbouring quads use the same vertices for their common edge, so that no gap appears there.
        foreach (var stop in stops[1..])
        {
            var (nextLeft, nextRight) = CreateEnds(stop);
            AddQuad(NoTexture, nextLeft, left, right, nextRight);
            (left, right) = (nextLeft, nextRight);
        }

        (Vertex Left, Vertex Right) CreateEnds((float Down, Color Color) stop)
        {
            var y = 1 - 2 * stop.Down;
            var color = PackColor(stop.Color);
            return (CreateVertex(picture: null, target, (-1, y), color), CreateVertex(picture: null, target, (1, y), color));
        }
    }

    /// <summary>
    /// Draws a picture whose borders keep their shape while the rest is stretched. Everything outside the clip rectangle is cut off.
    /// </summary>
    internal void DrawNinePatch(Picture picture, in Rect target, in Rect clip, Color color)
    {
        var size = picture.Size;
        var (left, top, right, bottom) = picture.Borders;
        var scale = NinePatchLayout.GetBorderScale(picture.Borders, target.Size);
        Span<float> targetX = stackalloc float[4], targetY = stackalloc float[4], sourceX = stackalloc float[4], sourceY = stackalloc float[4];
        NinePatchLayout.CalculateStops(targetX, target.X, target.Width, left * scale, right * scale);
        NinePatchLayout.CalculateStops(targetY, target.Y, target.Height, bottom * scale, top * scale);
        NinePatchLayout.CalculateStops(sourceX, 0, size.X, left, right);
        NinePatchLayout.CalculateStops(sourceY, 0, size.Y, bottom, top);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var targetPiece = NinePatchLayout.GetPiece(targetX, targetY, column, row);
                var sourcePiece = NinePatchLayout.GetPiece(sourceX, sourceY, column, row);
                // Y points up in the panel, but down in the picture.
                sourcePiece = sourcePiece with { Y = size.Y - sourceY[row + 1] };
                DrawClippedPart(picture, sourcePiece, targetPiece, clip, color);
            }
        }
    }

    /// <summary>Draws a part of a picture like <see cref="DrawPart"/>. Everything outside the clip rectangle is cut off.</summary>
    internal void DrawClippedPart(Picture picture, Rect source, Rect target, in Rect clip, Color color)
    {
        if (target.Width <= 0 || target.Height <= 0) return;
        var (min, max) = (Vector2.Max(target.Min, clip.Min), Vector2.Min(target.Max, clip.Max));
        if (max.X <= min.X || max.Y <= min.Y) return;
        var isClipped = max.X - min.X < target.Width || max.Y - min.Y < target.Height;
        if (isClipped)
        {
            var scale = source.Size / target.Size;
            var sourceX = (min.X - target.X) * scale.X + source.X;
            var sourceY = (target.Max.Y - max.Y) * scale.Y + source.Y;
            source = new(sourceX, sourceY, (max.X - min.X) * scale.X, (max.Y - min.Y) * scale.Y);
            target = new(min, max - min);
        }
        DrawPart(picture, source, target, color);
    }

    /// <summary>Draws a whole picture, or a filled rectangle if there is no picture. All positions are in pixels.</summary>
    /// <param name="right">The vector from the centre to the right edge.</param>
    /// <param name="up">The vector from the centre to the upper edge.</param>
    internal void DrawSprite(Picture? picture, Vec2 center, Vec2 right, Vec2 up, Color color)
    {
        var packed = PackColor(color);
        if (packed == 0 || picture?.TryPrepare() == false) return;
        var uvStart = picture is null ? Vec2.Zero : picture.UvStart;
        var uvEnd = picture is null ? Vec2.Zero : uvStart + picture.Size * picture.UvPerUnit;
        var sharpness = picture is null ? Vertex.ShapeSharpness : Vertex.PictureSharpness;
        AddQuad(
            picture?.Texture ?? NoTexture,
            CreateCorner(center - right - up, uvStart.X, uvEnd.Y),
            CreateCorner(center - right + up, uvStart.X, uvStart.Y),
            CreateCorner(center + right + up, uvEnd.X, uvStart.Y),
            CreateCorner(center + right - up, uvEnd.X, uvEnd.Y));

        Vertex CreateCorner(Vec2 position, float u, float v) => new(position.X, position.Y, u, v, packed, sharpness);
    }

    /// <summary>Draws a part of a rectangle, like a slice of a round cake that begins at twelve o'clock.</summary>
    /// <param name="share">The size of the part: 0 for nothing, 1 for the whole rectangle.</param>
    internal void DrawSector(Picture? picture, in Rect target, float share, bool clockwise, Color color)
    {
        if (picture?.TryPrepare() == false) return;
        var packed = PackColor(color);
        var center = CreateVertex(picture, target, Vec2.Zero, packed);
        // Angles are in eighths of a turn, so the corners of the rectangle lie at 1, 3, 5 and 7. Each piece ends at the next corner.
        var end = Math.Min(share, 1) * 8;
        for (var pieceStart = 0f; pieceStart < end;)
        {
            var nextCorner = MathF.Floor((pieceStart + 1) / 2) * 2 + 1;
            var pieceEnd = Math.Min(nextCorner, end);
            var start = CreateVertex(picture, target, GetPointOnSquare(pieceStart, clockwise), packed);
            var last = CreateVertex(picture, target, GetPointOnSquare(pieceEnd, clockwise), packed);
            // A piece is a triangle, so two corners of the quad are in the same place.
            AddQuad(picture?.Texture ?? NoTexture, center, start, last, center);
            pieceStart = pieceEnd;
        }
    }

    /// <summary>Draws a rotated rectangle. Its edges fade out over one pixel, because hard edges would look jagged.</summary>
    private void DrawRotatedRectangle(in Rect target, uint color)
    {
        if (color == 0 || !IsVisible(target)) return;
        var inner = target.Grow(-0.5f / PixelsPerUnit);
        var outer = target.Grow(0.5f / PixelsPerUnit);
        Span<Vertex> innerCorners = stackalloc Vertex[4], outerCorners = stackalloc Vertex[4];
        ReadOnlySpan<Vec2> positions = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];
        for (var i = 0; i < 4; i++)
        {
            innerCorners[i] = CreateVertex(picture: null, inner, positions[i], color);
            outerCorners[i] = CreateVertex(picture: null, outer, positions[i], color: 0);
        }
        // One quad for the inside, and one for each edge.
        AddQuad(NoTexture, innerCorners[0], innerCorners[1], innerCorners[2], innerCorners[3]);
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            AddQuad(NoTexture, innerCorners[i], innerCorners[next], outerCorners[next], outerCorners[i]);
        }
    }

    /// <summary>Creates a vertex for a rectangle that shows a picture, or only a colour if there is no picture.</summary>
    /// <param name="position">The vertex's position in the rectangle: (-1, -1) is the lower left corner, (1, 1) the upper right one.</param>
    private Vertex CreateVertex(Picture? picture, in Rect rect, Vec2 position, uint color)
    {
        var pixel = Vector2.Transform(rect.Center + position * rect.Size / 2, Matrix);
        if (picture is null) return new(pixel.X, pixel.Y, 0, 0, color, Vertex.ShapeSharpness);
        var uv = picture.UvStart + (new Vec2(1 + position.X, 1 - position.Y) / 2) * picture.Size * picture.UvPerUnit;
        return new(pixel.X, pixel.Y, uv.X, uv.Y, color, Vertex.PictureSharpness);
    }

    /// <summary>
    /// Returns the point where a clock hand crosses the edge of a square that reaches from -1 to 1. The hand's angle is given in eighths of a turn.
    /// </summary>
    private static Vec2 GetPointOnSquare(float eighths, bool clockwise)
    {
        var (sin, cos) = MathF.SinCos(eighths * (MathF.PI / 4));
        var distance = Math.Max(Math.Abs(sin), Math.Abs(cos));
        return new((clockwise ? sin : -sin) / distance, cos / distance);
    }
}
