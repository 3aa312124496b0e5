namespace Quillet.Engine;

// Draws texts. Quads are added and colours converted by the methods in Painter.cs.
public sealed partial class Painter
{
    /// <summary>
    /// Draws one layer of a text: its shadow, its outline or the letters themselves. All letters of a layer are drawn before the next layer,
    /// so that no outline covers a neighbouring letter.
    /// </summary>
    /// <param name="outlineWidth">How much wider than the letters the layer is on each side.</param>
    internal void DrawText(in TextPlacement text, Color upper, Color lower, float outlineWidth, Vec2 offset)
    {
        var glyphs = text.Layout.Glyphs;
        if (glyphs.IsEmpty) return;
        var sheet = Stage.Pictures.GlyphSheet;
        var layer = new TextLayer
        {
            Channel = sheet.GetChannel(text.Font),
            UpperColor = upper,
            LowerColor = lower,
            OutlineWidth = outlineWidth,
            HasTints = outlineWidth <= 0 && offset == Vec2.Zero,
            EndsHalfWay = outlineWidth > 0 && upper.A * Alpha < 1,
        };
        var corners = AddQuads(sheet.Texture, glyphs.Length);
        foreach (ref readonly var line in text.Layout.Lines)
        {
            var lineStart = text.Corner + offset + new Vec2((text.Width - line.Width * text.Zoom) * text.AlignShare, line.Baseline * text.Zoom);
            for (var i = line.First; i < line.End; i++)
                DrawGlyph(text, layer, line, lineStart, i, corners.Slice(i * VerticesPerQuad, VerticesPerQuad));
        }
    }

    private void DrawGlyph(
        in TextPlacement text, in TextLayer layer, in TextLayout.Line line, Vec2 lineStart, int index, Span<Vertex> corners)
    {
        var font = text.Font;
        ref readonly var placed = ref text.Layout.Glyphs[index];
        var scale = placed.Scale * text.Zoom;
        var pen = new Vec2(lineStart.X + placed.X * text.Zoom, lineStart.Y);
        var quad = new GlyphQuad(font[placed.GlyphIndex], pen, scale);
        var top = quad.Y - lineStart.Y;
        var bottom = quad.Y - quad.Height - lineStart.Y;
        var (topColor, bottomColor) = GetGlyphColors(layer, placed, font.CapHeight * scale, top, bottom);
        if (layer.EndsHalfWay)
        {
            var (overlapLeft, overlapRight) = GetOverlap(text, line, index, lineStart.X, quad);
            quad.CutSides(overlapLeft, overlapRight, scale);
        }

        // In the distance field, 0 is outside a letter, 1 is inside, and 0.5 is the letter's edge. This range covers twice the font's spread.
        var sharpness = PixelsPerUnit * scale * 2 * font.Spread;
        var edge = Math.Max(0.5f - layer.OutlineWidth / (scale * 2 * font.Spread), 0.6f / sharpness);

        // Y points up, so the rectangle reaches downwards from its upper left corner.
        var (upperLeft, right, down) = ToPixels(quad.X, quad.Y, quad.Width, -quad.Height);
        var lowerLeft = upperLeft + down;
        var upperRight = upperLeft + right;
        var lowerRight = upperRight + down;
        corners[3] = new(upperRight.X, upperRight.Y, quad.UvRight, quad.UvTop, topColor, sharpness, edge, layer.Channel);
        corners[2] = new(lowerRight.X, lowerRight.Y, quad.UvRight, quad.UvBottom, bottomColor, sharpness, edge, layer.Channel);
        corners[1] = new(lowerLeft.X, lowerLeft.Y, quad.UvLeft, quad.UvBottom, bottomColor, sharpness, edge, layer.Channel);
        corners[0] = new(upperLeft.X, upperLeft.Y, quad.UvLeft, quad.UvTop, topColor, sharpness, edge, layer.Channel);
    }

    /// <summary>
    /// Neighbouring glyphs share the gap between them half and half. Returns how far a glyph's rectangle reaches into the other half, on the left and
    /// on the right.
    /// </summary>
    private static (float Left, float Right) GetOverlap(in TextPlacement text, in TextLayout.Line line, int index, float lineX, in GlyphQuad quad)
    {
        var isFirst = index == line.First;
        var isLast = index == line.End - 1;
        var left = isFirst ? 0 : Math.Max(lineX + text.GetBoundaryBefore(index) - quad.X, 0);
        var right = isLast ? 0 : Math.Max(quad.X + quad.Width - lineX - text.GetBoundaryBefore(index + 1), 0);
        return (left, right);
    }

    /// <summary>Returns the colours at the upper and the lower edge of a glyph's rectangle.</summary>
    /// <param name="top">Height of the rectangle's upper edge above the baseline.</param>
    /// <param name="bottom">Height of the rectangle's lower edge above the baseline.</param>
    private (uint Top, uint Bottom) GetGlyphColors(in TextLayer layer, in TextLayout.PlacedGlyph glyph, float capHeight, float top, float bottom)
    {
        if (glyph.HasTint && layer.HasTints)
        {
            var tint = PackColor(glyph.Tint.Fade(layer.UpperColor.A));
            return (tint, tint);
        }
        if (layer.UpperColor == layer.LowerColor)
        {
            var color = PackColor(layer.UpperColor);
            return (color, color);
        }
        // The gradient goes from the baseline to the top of the capitals.
        var topColor = Color.Lerp(layer.LowerColor, layer.UpperColor, top / capHeight);
        var bottomColor = Color.Lerp(layer.LowerColor, layer.UpperColor, bottom / capHeight);
        return (PackColor(topColor), PackColor(bottomColor));
    }

    /// <summary>The rectangle in which a glyph is drawn, and the part of the texture that it shows.</summary>
    private struct GlyphQuad
    {
        private const float UvPerPixel = 1f / Atlas.PageSize;

        /// <summary>The upper left corner of the rectangle, in units.</summary>
        public float X, Y;

        public float Width, Height;
        public float UvLeft, UvTop, UvRight, UvBottom;

        /// <param name="pen">Where the letter begins on the baseline.</param>
        /// <param name="scale">Units per pixel of the texture.</param>
        public GlyphQuad(in Glyph glyph, Vec2 pen, float scale)
        {
            X = pen.X + glyph.OffsetX * scale;
            Y = pen.Y - glyph.OffsetY * scale;
            Width = glyph.Width * scale;
            Height = glyph.Height * scale;
            UvLeft = glyph.X * UvPerPixel;
            UvTop = glyph.Y * UvPerPixel;
            UvRight = UvLeft + glyph.Width * UvPerPixel;
            UvBottom = UvTop + glyph.Height * UvPerPixel;
        }

        /// <summary>Makes the rectangle narrower without moving the letter.</summary>
        public void CutSides(float left, float right, float scale)
        {
            X += left;
            Width = Math.Max(Width - left - right, 0);
            UvLeft += left / scale * UvPerPixel;
            UvRight -= right / scale * UvPerPixel;
        }
    }

    /// <summary>The settings for drawing one layer of a text, such as its outline or its shadow.</summary>
    private readonly struct TextLayer
    {
        public uint Channel { get; init; }
        public Color UpperColor { get; init; }
        public Color LowerColor { get; init; }
        public float OutlineWidth { get; init; }

        /// <summary>Whether colour tags apply. In outlines and shadows, all letters have the same colour.</summary>
        public bool HasTints { get; init; }

        /// <summary>
        /// Whether each glyph ends half-way to its neighbours. Translucent outlines need that, because they would look darker where they overlap.
        /// </summary>
        public bool EndsHalfWay { get; init; }
    }
}

/// <summary>A text that is divided into lines, and the place where it is drawn.</summary>
/// <param name="Corner">The upper left corner of the text's rectangle.</param>
/// <param name="Width">The width of the text's rectangle.</param>
/// <param name="AlignShare">The alignment: 0 for left, 0.5 for centred and 1 for right-aligned text.</param>
/// <param name="Zoom">The scale at which the text is drawn.</param>
internal readonly record struct TextPlacement(GlyphSet Font, TextLayout Layout, Vec2 Corner, float Width, float AlignShare, float Zoom)
{
    /// <summary>Returns the middle between a letter and the previous one, measured from the start of their line.</summary>
    public float GetBoundaryBefore(int index)
    {
        ref readonly var left = ref Layout.Glyphs[index - 1];
        ref readonly var right = ref Layout.Glyphs[index];
        ref readonly var leftGlyph = ref Font[left.GlyphIndex];
        ref readonly var rightGlyph = ref Font[right.GlyphIndex];
        // The rectangle of a glyph is larger than its outline by the spread of the distance field.
        var leftEnd = left.X + (leftGlyph.OffsetX + leftGlyph.Width - Font.Spread) * left.Scale;
        return (leftEnd + right.X + (rightGlyph.OffsetX + Font.Spread) * right.Scale) / 2 * Zoom;
    }
}
