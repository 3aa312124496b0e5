namespace Quillet.Engine;

public enum Align { Left, Center, Right }

/// <summary>A text on one or more lines. It may contain tags: <c>&lt;color=#ff0000&gt;</c> and <c>&lt;size=30&gt;</c>.</summary>
public class Label : Node
{
    /// <summary>How far the rectangle around a letter reaches below the baseline, as a share of the text size.</summary>
    private const float DescentShare = 0.2f;

    private FittedText fitted = new();

    /// <summary>The text as a string. Null if it is only stored in <see cref="chars"/>; the string is then created when it is needed.</summary>
    private string? text = "";

    private char[] chars = [];
    private int charCount;

    /// <summary>The label's size when the text was last divided into lines.</summary>
    private Vec2 layoutSize;

    private bool needsLayout = true;

    public Label() { }
    public Label(string name) : base(name) { }

    public string Text
    {
        get => text ??= new string(chars, 0, charCount);
        set
        {
            if (ReferenceEquals(text, value)) return;
            text = value;
            needsLayout = true;
        }
    }

    public Font Font { get; set => SetStyle(ref field, value); } = Font.Bold;

    /// <summary>The font size in canvas units. Capital letters are 0.7 times as high.</summary>
    public float TextSize { get; set => SetStyle(ref field, value); } = 32;

    public Align Align { get; set; } = Align.Center;

    /// <summary>The vertical position of the text in the label: 0 is at the bottom, 1 at the top.</summary>
    public float VerticalAlign { get; set; } = 0.5f;

    public bool Wrap { get; set => SetStyle(ref field, value); }

    /// <summary>
    /// Whether all lines of a wrapped and centred text get about the same length, so that the last line doesn't consist of a single word.
    /// </summary>
    public bool BalanceLines { get; set => SetStyle(ref field, value); }

    /// <summary>
    /// The size to which a text may be shrunk if it is too large for the label. A text that is still too large sticks out. With 0, the text is never shrunk.
    /// </summary>
    public float MinTextSize { get; set => SetStyle(ref field, value); }

    public float LetterSpacing { get; set => SetStyle(ref field, value); }
    public float LineSpacing { get; set => SetStyle(ref field, value); } = 1;

    /// <summary>The colour at the lower end of the letters, for a gradient. If null, the letters have a single colour.</summary>
    public Color? LowerColor { get; set; }

    public Color OutlineColor { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }
    public Color ShadowColor { get; set; } = Color.Clear;
    public Vec2 ShadowOffset { get; set; } = (0, -3);

    /// <summary>The size of the text itself, after wrapping and shrinking. Spaces at the end of a line don't count.</summary>
    public Vec2 TextExtent
    {
        get
        {
            EnsureLayout(RealSize);
            return fitted.Extent;
        }
    }

    /// <summary>
    /// Returns the rectangles around some of the letters, relative to the pivot. There is one for each line that contains any of these letters. Spaces
    /// and tags don't count as letters.
    /// </summary>
    public IEnumerable<Rect> GetLetterRects(int first, int count)
    {
        var size = RealSize;
        EnsureLayout(size);
        var corner = GetTextCorner(size);
        var zoom = fitted.Zoom;
        for (var i = 0; i < fitted.Layout.Lines.Length; i++)
        {
            var line = fitted.Layout.Lines[i];
            var start = Math.Max(first, line.First);
            var end = Math.Min(first + count, line.End);
            if (start >= end) continue;
            var startGlyph = fitted.Layout.Glyphs[start];
            var lastGlyph = fitted.Layout.Glyphs[end - 1];
            var width = lastGlyph.X + Font.Glyphs[lastGlyph.GlyphIndex].Advance * lastGlyph.Scale - startGlyph.X;
            var lineX = corner.X + (size.X - line.Width * zoom) * AlignShare;
            var bottom = corner.Y + (line.Baseline - line.TextSize * DescentShare) * zoom;
            yield return new(lineX + startGlyph.X * zoom, bottom, width * zoom, line.TextSize * zoom);
        }
    }

    /// <summary>Sets the text without allocating a string. Useful for a text that changes often.</summary>
    public void SetText(ReadOnlySpan<char> value)
    {
        if (value.SequenceEqual(Characters)) return;
        if (value.Length > chars.Length) chars = new char[Math.Max(value.Length, 16)];
        value.CopyTo(chars);
        charCount = value.Length;
        text = null;
        needsLayout = true;
    }

    /// <summary>Sets a number as the text, without allocating a string. The format "N0" adds thousands separators.</summary>
    public void SetNumber(long value, ReadOnlySpan<char> format = default)
    {
        Span<char> digits = stackalloc char[32];
        value.TryFormat(digits, out var length, format, null);
        SetText(digits[..length]);
    }

    protected override void OnCopied()
    {
        fitted = new();
        chars = [.. chars];
        needsLayout = true;
    }

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (Characters.IsEmpty) return;
        EnsureLayout(size);
        var extent = fitted.Extent;
        var corner = GetTextCorner(size);
        // A text that is wider than the label is also visible outside the label.
        var left = corner.X + Math.Min(0, (size.X - extent.X) * AlignShare);
        var margin = OutlineWidth + Math.Abs(ShadowOffset.X) + Math.Abs(ShadowOffset.Y) + TextSize / 4;
        if (!painter.IsVisible(new Rect(left, corner.Y - extent.Y, Math.Max(extent.X, size.X), extent.Y).Grow(margin))) return;

        var placement = new TextPlacement(Font.Glyphs, fitted.Layout, corner, size.X, AlignShare, fitted.Zoom);
        var outlineWidth = OutlineColor.A > 0 ? OutlineWidth : 0;
        if (ShadowColor.A > 0) painter.DrawText(placement, ShadowColor, ShadowColor, outlineWidth, ShadowOffset);
        if (outlineWidth > 0) painter.DrawText(placement, OutlineColor, OutlineColor, outlineWidth, Vec2.Zero);
        painter.DrawText(placement, Color, LowerColor ?? Color, 0, Vec2.Zero);
    }

    private ReadOnlySpan<char> Characters => text is not null ? text : chars.AsSpan(0, charCount);

    /// <summary>The alignment as a number: 0 for left, 0.5 for centred and 1 for right-aligned text.</summary>
    internal float AlignShare => Align switch
    {
        Align.Left => 0,
        Align.Center => 0.5f,
        _ => 1,
    };

    /// <summary>Returns the upper left corner of the text, relative to the pivot.</summary>
    private Vec2 GetTextCorner(Vec2 size)
    {
        var height = fitted.Extent.Y;
        return (-Pivot.X * size.X, -Pivot.Y * size.Y + height + (size.Y - height) * VerticalAlign);
    }

    private void SetStyle<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        needsLayout = true;
    }

    /// <summary>Divides the text into lines, if that hasn't been done for this size.</summary>
    private void EnsureLayout(Vec2 size)
    {
        var dependsOnSize = Wrap || MinTextSize != 0;
        if (!needsLayout && (size == layoutSize || !dependsOnSize)) return;
        needsLayout = false;
        layoutSize = size;
        var style = new TextStyle(Font, TextSize, LetterSpacing, LineSpacing);
        fitted.Update(Characters, style, new TextFitting(Wrap, BalanceLines && Align == Align.Center, MinTextSize), size);
    }
}
