namespace Quillet.Engine;

/// <summary>How a text is fitted into a label.</summary>
/// <param name="Wrap">Whether the text is divided into lines at the label's width.</param>
/// <param name="BalanceLines">Whether the lines of a wrapped text get about the same length.</param>
/// <param name="MinTextSize">The size to which the text may be shrunk; 0 if it must not be shrunk.</param>
internal readonly record struct TextFitting(bool Wrap, bool BalanceLines, float MinTextSize);

/// <summary>Divides a text into lines, and shrinks it if it is too large for its label.</summary>
internal sealed class FittedText
{
    /// <summary>Prevents a rounding error from making a text too wide that has exactly the available width.</summary>
    private const float WidthTolerance = 0.01f;

    /// <summary>The label's size when the text was last divided into lines.</summary>
    private Vec2 availableSize;

    private TextStyle style;

    /// <summary>The text at its original size. <see cref="Zoom"/> applies in addition.</summary>
    public TextLayout Layout { get; } = new();

    /// <summary>The scale of the text. It is below 1 if the text was shrunk to fit.</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>The size of the text itself, after wrapping and shrinking.</summary>
    public Vec2 Extent => Layout.Extent * Zoom;

    /// <summary>The height of the empty space above and below the letters. This space may be outside the label.</summary>
    private float UnusedHeight => style.Size * 0.2f;

    public void Update(ReadOnlySpan<char> text, in TextStyle newStyle, in TextFitting fitting, Vec2 size)
    {
        style = newStyle;
        availableSize = size;
        Zoom = 1;
        LayOutForZoom(text, 1, fitting.Wrap);
        var canShrink = fitting.MinTextSize > 0 && fitting.MinTextSize < style.Size;
        if (canShrink && !Fits(1)) Shrink(text, fitting);
        if (fitting is { BalanceLines: true, Wrap: true } && Layout.Lines.Length > 1 && !Layout.HasBrokenWord) Balance(text);
    }

    /// <summary>Finds the largest scale at which the text fits into the label.</summary>
    private void Shrink(ReadOnlySpan<char> text, in TextFitting fitting)
    {
        var minZoom = fitting.MinTextSize / style.Size;
        var fittingZoom = fitting.Wrap
            ? FindZoomOfWrappedText(text, minZoom)
            : Math.Min(availableSize.X / Layout.Extent.X, availableSize.Y / (Layout.Extent.Y - UnusedHeight));
        Zoom = Math.Min(Math.Max(minZoom, fittingZoom), 1);
    }

    /// <summary>
    /// A smaller text is wrapped at other words, so the right scale can only be found by trying. Each attempt halves the possible range.
    /// </summary>
    private float FindZoomOfWrappedText(ReadOnlySpan<char> text, float minZoom)
    {
        const int Attempts = 7;
        var low = minZoom;
        var high = 1f;
        for (var i = 0; i < Attempts; i++)
        {
            var middle = (low + high) / 2;
            LayOutForZoom(text, middle, wrap: true);
            if (Fits(middle)) low = middle;
            else high = middle;
        }
        LayOutForZoom(text, low, wrap: true);
        return low;
    }

    /// <summary>Makes the lines about equally long, by wrapping the text at the smallest width that needs no additional line.</summary>
    private void Balance(ReadOnlySpan<char> text)
    {
        // Each attempt halves the range of possible widths.
        const int Attempts = 8;
        var lineCount = Layout.Lines.Length;
        var low = 0f;
        var high = availableSize.X / Zoom;
        for (var i = 0; i < Attempts; i++)
        {
            var middle = (low + high) / 2;
            Layout.SetText(text, style, middle);
            if (Layout.Lines.Length <= lineCount && !Layout.HasBrokenWord) high = middle;
            else low = middle;
        }
        Layout.SetText(text, style, high);
    }

    private bool Fits(float zoom) => !Layout.HasBrokenWord
        && Layout.Extent.X * zoom <= availableSize.X + WidthTolerance
        && (Layout.Extent.Y - UnusedHeight) * zoom <= availableSize.Y;

    /// <summary>Divides the text into lines that fit into the label after the text was scaled.</summary>
    private void LayOutForZoom(ReadOnlySpan<char> text, float zoom, bool wrap)
    {
        var lineWidth = wrap && availableSize.X > 0 ? availableSize.X / zoom : float.MaxValue;
        Layout.SetText(text, style, lineWidth);
    }
}
