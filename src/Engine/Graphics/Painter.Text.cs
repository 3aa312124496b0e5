namespace Quillet.Engine;

public sealed partial class Painter
{
    /// <summary>
    /// One coat of a text. Grown letters lie below the real ones as their outline; all of a coat is drawn before the
    /// next, so that no letter's outline covers its neighbour.
    /// </summary>
    internal void Text(in TextPlacement text, Color upper, Color lower, float grow, Vec2 offset)
    {
        var font = text.Font;
        var marks = text.Layout.Glyphs;
        if (marks.IsEmpty) return;
        var sheet = Stage.Pictures.GlyphSheet;
        var channel = sheet.GetChannel(font);
        var corners = Reserve(sheet.Texture, marks.Length);
        var (upperTint, lowerTint) = (Pack(upper), Pack(lower));
        var coat = grow > 0 || offset != Vec2.Zero;
        // Where clear outlines overlap they would be darker, so each ends half-way to its neighbour.
        var parted = grow > 0 && upper.A * Alpha < 1;
        var next = 0;
        foreach (ref readonly var line in text.Layout.Lines)
        {
            var start = text.Corner + offset + new Vec2((text.Room - line.Width * text.Zoom) * text.Share, line.Y * text.Zoom);
            for (var i = line.First; i < line.End; i++)
            {
                ref readonly var mark = ref marks[i];
                ref readonly var letter = ref font[mark.Letter];
                var scale = mark.Scale * text.Zoom;
                var (x, y) = (start.X + mark.X * text.Zoom + letter.OffsetX * scale, start.Y - letter.OffsetY * scale);
                var (width, height) = (letter.Width * scale, letter.Height * scale);

                // Pixels for the whole range of the field, and where in it the letter's edge is.
                var sharp = PixelsPerUnit * scale * 2 * font.Spread;
                var edge = Math.Max(0.5f - grow / (scale * 2 * font.Spread), 0.6f / sharp);
                var (top, bottom) = (upperTint, lowerTint);
                if (mark.Tinted && !coat) top = bottom = Pack(mark.Tint.Fade(upper.A));
                else if (upper != lower)
                {
                    var capital = font.CapHeight * scale;
                    top = Pack(Color.Lerp(lower, upper, (y - start.Y) / capital));
                    bottom = Pack(Color.Lerp(lower, upper, (y - height - start.Y) / capital));
                }

                const float Texel = 1f / Atlas.PageSize;
                var (u0, v0) = (letter.X * Texel, letter.Y * Texel);
                var (u1, v1) = (u0 + letter.Width * Texel, v0 + letter.Height * Texel);
                if (parted)
                {
                    var before = i > line.First ? Math.Max(start.X + text.GetBoundaryBefore(i) - x, 0) : 0;
                    var after = i < line.End - 1 ? Math.Max(x + width - start.X - text.GetBoundaryBefore(i + 1), 0) : 0;
                    (x, width) = (x + before, Math.Max(width - before - after, 0));
                    (u0, u1) = (u0 + before / scale * Texel, u1 - after / scale * Texel);
                }
                var m = Matrix;
                var (atX, atY) = (x * m.M11 + y * m.M21 + m.M31, x * m.M12 + y * m.M22 + m.M32);
                var (rightX, rightY, downX, downY) = (width * m.M11, width * m.M12, -height * m.M21, -height * m.M22);
                corners[next + 3] = new(atX + rightX, atY + rightY, u1, v0, top, sharp, edge, channel);
                corners[next + 2] = new(atX + rightX + downX, atY + rightY + downY, u1, v1, bottom, sharp, edge, channel);
                corners[next + 1] = new(atX + downX, atY + downY, u0, v1, bottom, sharp, edge, channel);
                corners[next] = new(atX, atY, u0, v0, top, sharp, edge, channel);
                next += 4;
            }
        }
    }
}

/// <summary>A text and where it goes: its upper left corner, the room for its lines and what share of the free room is on their left.</summary>
internal readonly record struct TextPlacement(GlyphSet Font, TextLayout Layout, Vec2 Corner, float Room, float Share, float Zoom)
{
    /// <summary>Half-way from a letter's ink to that of the one before it, from the start of their line.</summary>
    public float GetBoundaryBefore(int mark)
    {
        ref readonly var left = ref Layout.Glyphs[mark - 1];
        ref readonly var right = ref Layout.Glyphs[mark];
        var (before, after) = (Font[left.Letter], Font[right.Letter]);
        return (left.X + (before.OffsetX + before.Width - Font.Spread) * left.Scale + right.X + (after.OffsetX + Font.Spread) * right.Scale) / 2 * Zoom;
    }
}
