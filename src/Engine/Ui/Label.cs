namespace Quillet.Engine;

public enum Align { Left, Center, Right }

/// <summary>A text on one or more lines. It may contain tags: <c>&lt;color=#ff0000&gt;</c> and <c>&lt;size=30&gt;</c>.</summary>
public class Label : Node
{
    /// <summary>How far the rectangles of <see cref="GetLetterRects"/> reach below the baseline, as a share of the text size.</summary>
    private const float DescentShare = 0.2f;

    private TextLayout layout = new();

    /// <summary>Null while the text is only in <see cref="chars"/>. <see cref="Text"/> creates the string when it is read.</summary>
    private string? text = "";

    private char[] chars = [];
    private int charCount;

    /// <summary>The size for which the text was laid out.</summary>
    private Vec2 layoutSize;

    /// <summary>Below 1 if the text was shrunk to fit.</summary>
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

    /// <summary>The font size, in canvas units. Capitals have 0.7 times this height.</summary>
    public float TextSize { get; set => SetStyle(ref field, value); } = 32;

    public Align Align { get; set; } = Align.Center;

    /// <summary>Vertical position of the text in the label: from 0 at the bottom to 1 at the top.</summary>
    public float VerticalAlign { get; set; } = 0.5f;

    public bool Wrap { get; set => SetStyle(ref field, value); }

    /// <summary>Whether the lines of a wrapped and centred text get about the same length, so that no single word is left for the last one.</summary>
    public bool BalanceLines { get; set => SetStyle(ref field, value); }

    /// <summary>If above 0, a text that is too large for the label is shrunk, at most to this size.</summary>
    public float MinTextSize { get; set => SetStyle(ref field, value); }

    public float LetterSpacing { get; set => SetStyle(ref field, value); }
    public float LineSpacing { get; set => SetStyle(ref field, value); } = 1;

    /// <summary>The colour at the foot of the letters, for a vertical gradient; null if they have only one colour.</summary>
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
    /// Returns the rectangles that some of the letters fill, relative to the pivot: one for each line that has any of them. Spaces and tags
    /// don't count as letters.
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

    /// <summary>Sets a text that changes often. No string is allocated for it.</summary>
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
        // Text that is wider than the label is also visible outside it.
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

    /// <summary>The share of a line's free width that is on its left.</summary>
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

    /// <summary>Sets the zoom to the largest at which the text fits, but to no less than <see cref="MinTextSize"/> asks for.</summary>
    private void Shrink()
    {
        var low = MinTextSize / TextSize;
        if (Wrap)
        {
            // A smaller text wraps at other words, so the zoom can only be found by trying. Each attempt halves the range in which it lies.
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

    /// <summary>Wraps the text at the smallest width that needs no additional line, which makes the lines about equally long.</summary>
    private void Balance()
    {
        // Each attempt halves the range in which the width lies.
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

    /// <summary>The empty part of the text's height, above and below the letters. A text fits even if that part is outside the label.</summary>
    private float UnusedHeight => TextSize * 0.2f;

    private bool Fits(float wantedZoom) => !layout.HasBrokenWord
        && layout.Extent.X * wantedZoom <= layoutSize.X + 0.01f
        && (layout.Extent.Y - UnusedHeight) * wantedZoom <= layoutSize.Y;

    private void LayOutForZoom(float wantedZoom) => LayOut(Wrap && layoutSize.X > 0 ? layoutSize.X / wantedZoom : float.MaxValue);

    /// <param name="width">The width at which lines are wrapped, before zooming.</param>
    private void LayOut(float width) => layout.SetText(Characters, new(Font, TextSize, LetterSpacing, LineSpacing), width);
}
