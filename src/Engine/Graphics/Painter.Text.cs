namespace Quillet.Engine;

public sealed partial class Painter
{
    /// <summary>
    /// Draws one layer of a text: its shadow, its outline or the letters themselves. All letters of a layer are drawn before the next layer,
    /// so that no outline covers a neighbouring letter.
    /// </summary>
    /// <param name="outlineWidth">How much wider than the letters the layer is on each side.</param>
    internal void DrawText(in TextPlacement text, Color upper, Color lower, float outlineWidth, Vec2 offset)
    {
        const float UvPerPixel = 1f / Atlas.PageSize;
        var font = text.Font;
        var glyphs = text.Layout.Glyphs;
        if (glyphs.IsEmpty) return;
        var sheet = Stage.Pictures.GlyphSheet;
        var channel = sheet.GetChannel(font);
        var corners = AddQuads(sheet.Texture, glyphs.Length);
        var (upperColor, lowerColor) = (Pack(upper), Pack(lower));
        var isLetterLayer = outlineWidth <= 0 && offset == Vec2.Zero;
        // Translucent outlines would look darker where they overlap, so each outline ends half-way to the neighbouring letter.
        var isCutOff = outlineWidth > 0 && upper.A * Alpha < 1;
        var next = 0;
        foreach (ref readonly var line in text.Layout.Lines)
        {
            var start = text.Corner + offset + new Vec2((text.Width - line.Width * text.Zoom) * text.AlignShare, line.Baseline * text.Zoom);
            for (var i = line.First; i < line.End; i++)
            {
                ref readonly var placed = ref glyphs[i];
                ref readonly var glyph = ref font[placed.GlyphIndex];
                var scale = placed.Scale * text.Zoom;
                var (x, y) = (start.X + placed.X * text.Zoom + glyph.OffsetX * scale, start.Y - glyph.OffsetY * scale);
                var (width, height) = (glyph.Width * scale, glyph.Height * scale);

                // The distance field covers twice its spread: its values go from 0 outside to 1 inside, with 0.5 at the outline of the letter.
                var sharpness = PixelsPerUnit * scale * 2 * font.Spread;
                var edge = Math.Max(0.5f - outlineWidth / (scale * 2 * font.Spread), 0.6f / sharpness);
                var (top, bottom) = (upperColor, lowerColor);
                if (placed.HasTint && isLetterLayer) top = bottom = Pack(placed.Tint.Fade(upper.A));
                else if (upper != lower)
                {
                    // The gradient goes from the baseline to the top of the capitals.
                    var capHeight = font.CapHeight * scale;
                    top = Pack(Color.Lerp(lower, upper, (y - start.Y) / capHeight));
                    bottom = Pack(Color.Lerp(lower, upper, (y - height - start.Y) / capHeight));
                }

                var (u0, v0) = (glyph.X * UvPerPixel, glyph.Y * UvPerPixel);
                var (u1, v1) = (u0 + glyph.Width * UvPerPixel, v0 + glyph.Height * UvPerPixel);
                if (isCutOff)
                {
                    var cutLeft = i > line.First ? Math.Max(start.X + text.GetBoundaryBefore(i) - x, 0) : 0;
                    var cutRight = i < line.End - 1 ? Math.Max(x + width - start.X - text.GetBoundaryBefore(i + 1), 0) : 0;
                    x += cutLeft;
                    width = Math.Max(width - cutLeft - cutRight, 0);
                    u0 += cutLeft / scale * UvPerPixel;
                    u1 -= cutRight / scale * UvPerPixel;
                }
                var m = Matrix;
                var (pixelX, pixelY) = (x * m.M11 + y * m.M21 + m.M31, x * m.M12 + y * m.M22 + m.M32);
                var (rightX, rightY) = (width * m.M11, width * m.M12);
                var (downX, downY) = (-height * m.M21, -height * m.M22);
                corners[next + 3] = new(pixelX + rightX, pixelY + rightY, u1, v0, top, sharpness, edge, channel);
                corners[next + 2] = new(pixelX + rightX + downX, pixelY + rightY + downY, u1, v1, bottom, sharpness, edge, channel);
                corners[next + 1] = new(pixelX + downX, pixelY + downY, u0, v1, bottom, sharpness, edge, channel);
                corners[next] = new(pixelX, pixelY, u0, v0, top, sharpness, edge, channel);
                next += VerticesPerQuad;
            }
        }
    }
}

/// <summary>A text that is laid out, and where it is drawn.</summary>
/// <param name="Corner">The upper left corner of the text's rectangle.</param>
/// <param name="Width">The width of that rectangle.</param>
/// <param name="AlignShare">How much of a line's free width lies on its left: 0 for left-aligned text, 0.5 for centred and 1 for right-aligned text.</param>
/// <param name="Zoom">Scale of the layout.</param>
internal readonly record struct TextPlacement(GlyphSet Font, TextLayout Layout, Vec2 Corner, float Width, float AlignShare, float Zoom)
{
    /// <summary>Returns the middle between a letter and the previous one, measured from the start of their line.</summary>
    public float GetBoundaryBefore(int index)
    {
        ref readonly var left = ref Layout.Glyphs[index - 1];
        ref readonly var right = ref Layout.Glyphs[index];
        var (leftGlyph, rightGlyph) = (Font[left.GlyphIndex], Font[right.GlyphIndex]);
        // The rectangle of a glyph is larger than its outline by the spread of the distance field.
        var leftEnd = left.X + (leftGlyph.OffsetX + leftGlyph.Width - Font.Spread) * left.Scale;
        return (leftEnd + right.X + (rightGlyph.OffsetX + Font.Spread) * right.Scale) / 2 * Zoom;
    }
}
