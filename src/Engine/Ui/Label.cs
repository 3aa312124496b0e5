namespace Quillet.Engine;

public enum Align { Left, Center, Right }

/// <summary>A text, on one line or wrapped, with <c>&lt;color=#ff0000&gt;</c> and <c>&lt;size=30&gt;</c> tags.</summary>
public class Label : Node
{
    private TextLayout layout = new();
    private string? text = "";
    private char[] chars = [];
    private int charCount;
    private Vec2 laidFor;
    private float zoom = 1;
    private bool stale = true;

    public Label() { }
    public Label(string name) : base(name) { }

    public string Text
    {
        get => text ??= new string(chars, 0, charCount);
        set
        {
            if (ReferenceEquals(text, value)) return;
            text = value;
            stale = true;
        }
    }

    public Font Font { get; set => Change(ref field, value); } = Font.Bold;
    /// <summary>The size of the font, in canvas units. Capitals are 0.7 of it high.</summary>
    public float TextSize { get; set => Change(ref field, value); } = 32;
    public Align Align { get; set; } = Align.Center;
    /// <summary>Where the lines stand in the rectangle: 1 at its top, 0 at its bottom.</summary>
    public float VerticalAlign { get; set; } = 0.5f;
    public bool Wrap { get; set => Change(ref field, value); }
    /// <summary>Whether the wrapped lines of a centred text come out about equally long, so that no word stands alone on the last one.</summary>
    public bool BalanceLines { get; set => Change(ref field, value); }
    /// <summary>Shrinks the text until it fits the rectangle, down to this size; 0 for never.</summary>
    public float MinTextSize { get; set => Change(ref field, value); }
    public float LetterSpacing { get; set => Change(ref field, value); }
    public float LineSpacing { get; set => Change(ref field, value); } = 1;

    /// <summary>The colour at the feet of the letters, when they shade from one to another.</summary>
    public Color? LowerColor { get; set; }
    public Color Outline { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }
    public Color Shadow { get; set; } = Color.Clear;
    public Vec2 ShadowOffset { get; set; } = (0, -3);

    /// <summary>How much room the text takes as it is set now, wrapped lines counted in.</summary>
    public Vec2 TextExtent
    {
        get
        {
            Lay(RealSize);
            return layout.Extent * zoom;
        }
    }

    /// <summary>
    /// Where some of the letters stand around the own pivot: a rectangle for each line that has any of them. Spaces and tags
    /// aren't counted.
    /// </summary>
    public IEnumerable<Rect> GetLetterRects(int first, int count)
    {
        var size = RealSize;
        Lay(size);
        var corner = CornerIn(size);
        for (var i = 0; i < layout.Lines.Length; i++)
        {
            var line = layout.Lines[i];
            var (from, to) = (Math.Max(first, line.First), Math.Min(first + count, line.End));
            if (from >= to) continue;
            var (start, last) = (layout.Glyphs[from], layout.Glyphs[to - 1]);
            var width = last.X + Font.Glyphs[last.Letter].Advance * last.Scale - start.X;
            var left = corner.X + (size.X - line.Width * zoom) * Share;
            yield return new(left + start.X * zoom, corner.Y + (line.Y - line.Size * 0.2f) * zoom, width * zoom, line.Size * zoom);
        }
    }

    /// <summary>Shows a text that changes often without making a string of it.</summary>
    public void SetText(ReadOnlySpan<char> value)
    {
        if (value.SequenceEqual(Characters)) return;
        if (value.Length > chars.Length) chars = new char[Math.Max(value.Length, 16)];
        value.CopyTo(chars);
        charCount = value.Length;
        text = null;
        stale = true;
    }

    /// <summary>Shows a number, with commas for the format "N0".</summary>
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
        stale = true;
    }

    protected internal override void Draw(Painter to, Vec2 size)
    {
        if (Characters.IsEmpty) return;
        Lay(size);
        var extent = layout.Extent * zoom;
        var corner = CornerIn(size);
        var left = corner.X + Math.Min(0, (size.X - extent.X) * Share);
        var margin = OutlineWidth + Math.Abs(ShadowOffset.X) + Math.Abs(ShadowOffset.Y) + TextSize / 4;
        if (!to.IsVisible(new Rect(left, corner.Y - extent.Y, Math.Max(extent.X, size.X), extent.Y).Grow(margin))) return;

        var setting = new TextPlacement(Font.Glyphs, layout, corner, size.X, Share, zoom);
        var outline = Outline.A > 0 ? OutlineWidth : 0;
        if (Shadow.A > 0) to.Text(setting, Shadow, Shadow, outline, ShadowOffset);
        if (outline > 0) to.Text(setting, Outline, Outline, outline, Vec2.Zero);
        to.Text(setting, Color, LowerColor ?? Color, 0, Vec2.Zero);
    }

    private ReadOnlySpan<char> Characters => text is not null ? text : chars.AsSpan(0, charCount);

    /// <summary>How much of the free room lies on the left of a line.</summary>
    private float Share => (int)Align * 0.5f;

    /// <summary>The upper left corner of the lines.</summary>
    private Vec2 CornerIn(Vec2 size)
    {
        var height = layout.Extent.Y * zoom;
        return (-Pivot.X * size.X, -Pivot.Y * size.Y + height + (size.Y - height) * VerticalAlign);
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        stale = true;
    }

    // ---- layout ----

    private void Lay(Vec2 size)
    {
        if (!stale && (size == laidFor || (!Wrap && MinTextSize == 0))) return;
        (stale, laidFor, zoom) = (false, size, 1);
        LayZoomed(1);
        if (MinTextSize > 0 && MinTextSize < TextSize && !Fits(1)) Shrink(size);
        if (BalanceLines && Wrap && Align == Align.Center && layout.Lines.Length > 1 && !layout.HasBrokenWord) EvenOut();
    }

    private void Shrink(Vec2 size)
    {
        var (low, high) = (MinTextSize / TextSize, 1f);
        if (!Wrap) low = Math.Max(low, Math.Min(size.X / layout.Extent.X, size.Y / (layout.Extent.Y - Slack)));
        else
        {
            for (var i = 0; i < 7; i++)
            {
                var middle = (low + high) / 2;
                LayZoomed(middle);
                if (Fits(middle)) low = middle;
                else high = middle;
            }
            LayZoomed(low);
        }
        zoom = Math.Min(low, 1);
    }

    /// <summary>Looks for the least width that needs no further line.</summary>
    private void EvenOut()
    {
        var (lines, low, high) = (layout.Lines.Length, 0f, laidFor.X / zoom);
        for (var i = 0; i < 8; i++)
        {
            var middle = (low + high) / 2;
            LayIn(middle);
            if (layout.Lines.Length <= lines && !layout.HasBrokenWord) high = middle;
            else low = middle;
        }
        LayIn(high);
    }

    /// <summary>Letters may use the empty edge that a line has above and below.</summary>
    private float Slack => TextSize * 0.2f;

    private bool Fits(float at) =>
        layout.Extent.X * at <= laidFor.X + 0.01f && (layout.Extent.Y - Slack) * at <= laidFor.Y && !layout.HasBrokenWord;

    private void LayZoomed(float at) => LayIn(Wrap && laidFor.X > 0 ? laidFor.X / at : float.MaxValue);

    private void LayIn(float width) => layout.Set(Characters, new(Font, TextSize, LetterSpacing, LineSpacing), width);
}
