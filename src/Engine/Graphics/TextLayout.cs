namespace Quillet.Engine;

/// <summary>How a text is set.</summary>
internal readonly record struct TextStyle(Font Font, float Size, float LetterSpacing, float LineSpacing);

/// <summary>
/// A text laid out in lines: which letter stands where. Its lists are used again, so that a text can change in
/// every frame without leaving garbage.
/// </summary>
internal sealed class TextLayout
{
    private PlacedGlyph[] marks = [];
    private Line[] lines = [];
    private int markCount;
    private int lineCount;

    public ReadOnlySpan<PlacedGlyph> Glyphs => marks.AsSpan(0, markCount);
    public ReadOnlySpan<Line> Lines => lines.AsSpan(0, lineCount);

    /// <summary>The width of the widest line and the height of all.</summary>
    public Vec2 Extent { get; private set; }

    /// <summary>Whether a word was too long for a line and had to be parted.</summary>
    public bool HasBrokenWord { get; private set; }

    /// <summary>Lays the text out, wrapped at words if a width is given.</summary>
    public void Set(ReadOnlySpan<char> text, in TextStyle style, float width = float.MaxValue)
    {
        markCount = lineCount = 0;
        HasBrokenWord = false;
        // A text in a rectangle of its own extent must not wrap for a rounding.
        width += 0.01f;
        var letters = style.Font.Glyphs;
        var tags = new TagReader(style.Size);
        var line = new Run { Height = 0, Break = -1 };
        var last = -1;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && tags.Read(text[i..]) is var skipped and > 0)
            {
                i += skipped - 1;
                continue;
            }
            line.Height = Math.Max(line.Height, tags.Size);
            if (text[i] == '\n')
            {
                End(ref line, markCount, line.Ink);
                last = -1;
                continue;
            }
            if (text[i] == '\r' || char.IsLowSurrogate(text[i])) continue;

            var letter = letters.GetIndex(text[i]);
            var scale = tags.Size / letters.Size;
            if (last >= 0) line.Pen += letters.GetKerning(last, letter) * scale;
            last = letter;
            var next = line.Pen + letters[letter].Advance * scale;
            if (text[i] == ' ')
            {
                (line.Break, line.BreakWidth) = (markCount, line.Ink);
                line.Pen = next + style.LetterSpacing;
                continue;
            }
            if (next > width && markCount > line.First) Wrap(ref line, ref next, letters.Size, tags.Size);
            Add(new PlacedGlyph(letter, next - letters[letter].Advance * scale, scale, tags.Tint, tags.Tinted));
            line.Ink = next;
            line.Pen = next + style.LetterSpacing;
        }
        if (line.Height == 0) line.Height = tags.Size;
        End(ref line, markCount, line.Ink);
        Place(letters, style);
    }

    /// <summary>The line has grown too long: what follows its last space moves to the next one.</summary>
    private void Wrap(ref Run line, ref float next, float letterSize, float height)
    {
        var (at, inkEnd) = line.Break > line.First ? (line.Break, line.BreakWidth) : (markCount, line.Ink);
        HasBrokenWord |= at == markCount && line.Break != at;
        var shift = at < markCount ? marks[at].X : line.Pen;
        var pen = line.Pen;
        End(ref line, at, inkEnd);
        for (var i = at; i < markCount; i++)
        {
            marks[i].X -= shift;
            height = Math.Max(height, marks[i].Scale * letterSize);
        }
        line.Pen = pen - shift;
        line.Height = height;
        next -= shift;
    }

    private void End(ref Run line, int end, float width)
    {
        if (lineCount == lines.Length) Array.Resize(ref lines, Math.Max(lineCount * 2, 2));
        lines[lineCount++] = new Line { First = line.First, End = end, Width = width, Size = line.Height };
        line = new Run { First = end, Break = -1 };
    }

    private void Add(in PlacedGlyph mark)
    {
        if (markCount == marks.Length) Array.Resize(ref marks, Math.Max(markCount * 2, 8));
        marks[markCount++] = mark;
    }

    /// <summary>
    /// Gives the lines their heights. What is above the capitals and what is below the line count the same, so that
    /// a text of capitals stands in the middle of its rectangle.
    /// </summary>
    private void Place(GlyphSet letters, in TextStyle style)
    {
        var (width, y) = (0f, 0f);
        var margin = (letters.LineHeight - letters.CapHeight) / 2 / letters.Size;
        for (var i = 0; i < lineCount; i++)
        {
            ref var line = ref lines[i];
            if (line.Size == 0) line.Size = i > 0 ? lines[i - 1].Size : style.Size;
            y += i == 0 ? (letters.CapHeight / letters.Size + margin) * line.Size : letters.LineHeight / letters.Size * line.Size * style.LineSpacing;
            line.Y = -y;
            width = Math.Max(width, line.Width);
        }
        Extent = new(width, y + margin * lines[lineCount - 1].Size);
    }

    /// <summary>A letter, from the start of its line.</summary>
    public record struct PlacedGlyph(int Letter, float X, float Scale, Color Tint, bool Tinted);

    public struct Line
    {
        public int First, End;
        public float Width;
        /// <summary>The largest letters' size.</summary>
        public float Size;
        /// <summary>Of the line that the letters stand on, from the upper edge of the text.</summary>
        public float Y;
    }

    /// <summary>The line that is being filled.</summary>
    private struct Run
    {
        public int First;
        public float Pen, Ink, Height;
        /// <summary>The first letter after the last space, and the width before that space.</summary>
        public int Break;
        public float BreakWidth;
    }
}
