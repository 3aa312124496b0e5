namespace Quillet.Engine;

/// <summary>Font, size and spacing of a text.</summary>
internal readonly record struct TextStyle(Font Font, float Size, float LetterSpacing, float LineSpacing);

/// <summary>
/// Divides a text into lines and finds the position of each letter. Its buffers are reused, so changing the text in every frame allocates no memory.
/// </summary>
internal sealed class TextLayout
{
    /// <summary>Prevents a rounding error from wrapping a text that has exactly the available width.</summary>
    private const float WidthTolerance = 0.01f;

    private PlacedGlyph[] glyphs = [];
    private Line[] lines = [];
    private int glyphCount;
    private int lineCount;

    public ReadOnlySpan<PlacedGlyph> Glyphs => glyphs.AsSpan(0, glyphCount);
    public ReadOnlySpan<Line> Lines => lines.AsSpan(0, lineCount);

    /// <summary>The width of the widest line, and the height of all lines together.</summary>
    public Vec2 Extent { get; private set; }

    /// <summary>Whether a word was too long for a line and had to be split.</summary>
    public bool HasBrokenWord { get; private set; }

    /// <summary>Replaces the text. Lines that are longer than the width are wrapped between words.</summary>
    public void SetText(ReadOnlySpan<char> text, in TextStyle style, float width = float.MaxValue)
    {
        glyphCount = 0;
        lineCount = 0;
        HasBrokenWord = false;
        var tags = new TagReader(style.Size);
        var line = new OpenLine(firstGlyph: 0);
        var position = 0;
        while (position < text.Length)
        {
            var character = text[position];
            var tagLength = character == '<' ? tags.Read(text[position..]) : 0;
            if (tagLength > 0)
            {
                position += tagLength;
                continue;
            }
            position++;
            line.Height = Math.Max(line.Height, tags.Size);
            if (character == '\n') EndLine(ref line, glyphCount, line.VisibleWidth);
            // Characters such as emoji consist of two chars. Only the first of them gets a glyph.
            else if (character != '\r' && !char.IsLowSurrogate(character)) AddCharacter(character, ref line, tags, style, width + WidthTolerance);
        }
        if (line.Height == 0) line.Height = tags.Size;
        EndLine(ref line, glyphCount, line.VisibleWidth);
        PlaceLines(style.Font.Glyphs, style);
    }

    /// <summary>Adds a letter or a space to the open line. A letter that doesn't fit begins a new line.</summary>
    private void AddCharacter(char character, ref OpenLine line, in TagReader tags, in TextStyle style, float maxWidth)
    {
        var font = style.Font.Glyphs;
        var index = font.GetIndex(character);
        var scale = tags.Size / font.Size;
        if (line.LastGlyph >= 0) line.PenX += font.GetKerning(line.LastGlyph, index) * scale;
        var end = line.PenX + font[index].Advance * scale;
        if (character == ' ')
        {
            line.BreakIndex = glyphCount;
            line.WidthBeforeBreak = line.VisibleWidth;
        }
        else
        {
            if (end > maxWidth && glyphCount > line.First) end -= Wrap(ref line, font.Size, tags.Size);
            Add(new PlacedGlyph(index, end - font[index].Advance * scale, scale, tags.Tint, tags.HasTint));
            line.VisibleWidth = end;
        }
        line.PenX = end + style.LetterSpacing;
        line.LastGlyph = index;
    }

    /// <summary>
    /// Ends a line that has become too long. The text after the line's last space moves to the next line. Returns how far it moves to the left.
    /// </summary>
    /// <param name="letterSize">The size of the letter that didn't fit. That letter will be added to the next line.</param>
    private float Wrap(ref OpenLine line, float fontSize, float letterSize)
    {
        var hasSpace = line.BreakIndex > line.First;
        var firstMoved = hasSpace ? line.BreakIndex : glyphCount;
        var width = hasSpace ? line.WidthBeforeBreak : line.VisibleWidth;
        if (!hasSpace) HasBrokenWord = true;
        var shift = firstMoved < glyphCount ? glyphs[firstMoved].X : line.PenX;
        EndLine(ref line, firstMoved, width);
        line.Height = letterSize;
        for (var i = firstMoved; i < glyphCount; i++)
        {
            glyphs[i].X -= shift;
            line.Height = Math.Max(line.Height, glyphs[i].Scale * fontSize);
        }
        return shift;
    }

    /// <summary>Ends the current line and begins the next one.</summary>
    /// <param name="end">Index of the next line's first letter.</param>
    private void EndLine(ref OpenLine line, int end, float width)
    {
        if (lineCount == lines.Length) Array.Resize(ref lines, Math.Max(lineCount * 2, 2));
        lines[lineCount] = new Line { First = line.First, End = end, Width = width, TextSize = line.Height };
        lineCount++;
        line = new OpenLine(firstGlyph: end);
    }

    private void Add(in PlacedGlyph glyph)
    {
        if (glyphCount == glyphs.Length) Array.Resize(ref glyphs, Math.Max(glyphCount * 2, 8));
        glyphs[glyphCount] = glyph;
        glyphCount++;
    }

    /// <summary>
    /// Sets the vertical positions of the lines. The space above the first capital letters is as high as the space below the last baseline, so that a
    /// single line of capital letters is centred.
    /// </summary>
    private void PlaceLines(GlyphSet font, in TextStyle style)
    {
        var width = 0f;
        var baseline = 0f;
        // The free space above the first line and below the last one, for a text of size 1.
        var margin = (font.LineHeight - font.CapHeight) / 2 / font.Size;
        for (var i = 0; i < lineCount; i++)
        {
            ref var line = ref lines[i];
            if (line.TextSize == 0) line.TextSize = i > 0 ? lines[i - 1].TextSize : style.Size;
            if (i == 0) baseline += (font.CapHeight / font.Size + margin) * line.TextSize;
            else baseline += font.LineHeight / font.Size * line.TextSize * style.LineSpacing;
            line.Baseline = -baseline;
            width = Math.Max(width, line.Width);
        }
        Extent = new(width, baseline + margin * lines[lineCount - 1].TextSize);
    }

    /// <summary>A letter, its horizontal position from the start of its line, and its scale relative to the font's glyphs.</summary>
    public record struct PlacedGlyph(int GlyphIndex, float X, float Scale, Color Tint, bool HasTint);

    public struct Line
    {
        /// <summary>Indexes of the line's first letter and of the first letter after the line.</summary>
        public int First, End;

        public float Width;

        /// <summary>Size of the largest letters.</summary>
        public float TextSize;

        /// <summary>Position of the baseline, measured from the upper edge of the text. Y points up, so it is negative.</summary>
        public float Baseline;
    }

    /// <summary>The line to which letters are being added.</summary>
    private struct OpenLine(int firstGlyph)
    {
        public int First = firstGlyph;

        /// <summary>Index of the last character's glyph in the font; -1 if the line is empty.</summary>
        public int LastGlyph = -1;

        /// <summary>Where the next letter begins.</summary>
        public float PenX;

        /// <summary>Width up to the last letter, without spaces after it.</summary>
        public float VisibleWidth;

        public float Height;

        /// <summary>The index of the first letter after the last space, where the line can be wrapped; -1 if there is no space.</summary>
        public int BreakIndex = -1;

        public float WidthBeforeBreak;
    }
}
