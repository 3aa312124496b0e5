namespace Quillet.Engine;

public enum Align { Left, Center, Right }

/// <summary>A text on one or more lines. It may contain tags: <c>&lt;color=#ff0000&gt;</c> and <c>&lt;size=30&gt;</c>.</summary>
public class Label : Node
{
    /// <summary>How far the rectangle around a letter reaches below the baseline, as a share of the text size.</summary>
    private const float DescentShare = 0.2f;

    private TextLayout layout = new();

    /// <summary>The text as a string. Null if it is only stored in <see cref="chars"/>; the string is then created when it is needed.</summary>
    private string? text = "";

    private char[] chars = [];
    private int charCount;

    /// <summary>The label's size when the text was last divided into lines.</summary>
    private Vec2 layoutSize;

    /// <summary>The scale of the text. It is below 1 if the text was shrunk to fit.</summary>
    private float zoom = 1;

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

    /// <summary>The size to which a text may be shrunk if it is too large for the label. With 0, the text is never shrunk.</summary>
    public float MinTextSize { get; set => SetStyle(ref field, value); }

    public float LetterSpacing { get; set => SetStyle(ref field, value); }
    public float LineSpacing { get; set => SetStyle(ref field, value); } = 1;

    /// <summary>The colour at the lower end of the letters, for a gradient. If null, the letters have a single colour.</summary>
    public Color? LowerColor { get; set; }

    public Color OutlineColor { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }
    public Color ShadowColor { get; set; } = Color.Clear;
    public Vec2 ShadowOffset { get; set; } = (0, -3);

    /// <summary>The size of the text itself, after wrapping and shrinking.</summary>
    public Vec2 TextExtent
    {
        get
        {
            EnsureLayout(RealSize);
            return layout.Extent * zoom;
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
        for (var i = 0; i < layout.Lines.Length; i++)
        {
            var line = layout.Lines[i];
            var start = Math.Max(first, line.First);
            var end = Math.Min(first + count, line.End);
            if (start >= end) continue;
            var startGlyph = layout.Glyphs[start];
            var lastGlyph = layout.Glyphs[end - 1];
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
        layout = new();
        chars = [.. chars];
        needsLayout = true;
    }

    protected internal override void Draw(Painter painter, Vec2 size)
    {
        if (Characters.IsEmpty) return;
        EnsureLayout(size);
        var extent = layout.Extent * zoom;
        var corner = GetTextCorner(size);
        // A text that is wider than the label is also visible outside the label.
        var left = corner.X + Math.Min(0, (size.X - extent.X) * AlignShare);
        var margin = OutlineWidth + Math.Abs(ShadowOffset.X) + Math.Abs(ShadowOffset.Y) + TextSize / 4;
        if (!painter.IsVisible(new Rect(left, corner.Y - extent.Y, Math.Max(extent.X, size.X), extent.Y).Grow(margin))) return;

        var placement = new TextPlacement(Font.Glyphs, layout, corner, size.X, AlignShare, zoom);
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
        var height = layout.Extent.Y * zoom;
        return (-Pivot.X * size.X, -Pivot.Y * size.Y + height + (size.Y - height) * VerticalAlign);
    }

    private void SetStyle<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        needsLayout = true;
    }

    // ---- layout ----

    private void EnsureLayout(Vec2 size)
    {
        var dependsOnSize = Wrap || MinTextSize != 0;
        if (!needsLayout && (size == layoutSize || !dependsOnSize)) return;
        needsLayout = false;
        layoutSize = size;
        zoom = 1;
        LayOutForZoom(1);
        if (MinTextSize > 0 && MinTextSize < TextSize && !Fits(1)) Shrink();
        if (BalanceLines && Wrap && Align == Align.Center && layout.Lines.Length > 1 && !layout.HasBrokenWord) Balance();
    }

    /// <summary>Finds the largest scale at which the text fits into the label. The text doesn't get smaller than <see cref="MinTextSize"/>.</summary>
    private void Shrink()
    {
        var low = MinTextSize / TextSize;
        if (Wrap)
        {
            // A smaller text is wrapped at other words, so the right size can only be found by trying. Each attempt halves the possible range.
            const int Attempts = 7;
            var high = 1f;
            for (var i = 0; i < Attempts; i++)
            {
                var middle = (low + high) / 2;
                LayOutForZoom(middle);
                if (Fits(middle)) low = middle;
                else high = middle;
            }
            LayOutForZoom(low);
        }
        else low = Math.Max(low, Math.Min(layoutSize.X / layout.Extent.X, layoutSize.Y / (layout.Extent.Y - UnusedHeight)));
        zoom = Math.Min(low, 1);
    }

    /// <summary>Makes the lines about equally long, by wrapping the text at the smallest width that needs no additional line.</summary>
    private void Balance()
    {
        // Each attempt halves the range of possible widths.
        const int Attempts = 8;
        var lineCount = layout.Lines.Length;
        var low = 0f;
        var high = layoutSize.X / zoom;
        for (var i = 0; i < Attempts; i++)
        {
            var middle = (low + high) / 2;
            LayOut(middle);
            if (layout.Lines.Length <= lineCount && !layout.HasBrokenWord) high = middle;
            else low = middle;
        }
        LayOut(high);
    }

    /// <summary>The height of the empty space above and below the letters. This space may be outside the label.</summary>
    private float UnusedHeight => TextSize * 0.2f;

    private bool Fits(float wantedZoom) => !layout.HasBrokenWord
        && layout.Extent.X * wantedZoom <= layoutSize.X + 0.01f
        && (layout.Extent.Y - UnusedHeight) * wantedZoom <= layoutSize.Y;

    private void LayOutForZoom(float wantedZoom) => LayOut(Wrap && layoutSize.X > 0 ? layoutSize.X / wantedZoom : float.MaxValue);

    /// <param name="width">The width at which lines are wrapped, measured before the text is shrunk.</param>
    private void LayOut(float width) => layout.SetText(Characters, new(Font, TextSize, LetterSpacing, LineSpacing), width);
}
