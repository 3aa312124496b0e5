using System.Globalization;
using System.Runtime.CompilerServices;

namespace Quillet.Engine;

/// <summary>
/// Reads the colour and size tags in a text and keeps track of the current colour and size. Tags can be nested. Anything else in angle brackets
/// is ordinary text.
/// </summary>
internal ref struct TagReader(float size)
{
    private const int MaxDepth = 8;

    /// <summary>The values that were current before each open tag.</summary>
    private Buffer<Color> outerColors;

    private Buffer<float> outerSizes;
    private int colorDepth;
    private int sizeDepth;

    public float Size { get; private set; } = size;
    public Color Tint { get; private set; }

    /// <summary>Whether <see cref="Tint"/> applies. Outside of colour tags, a text has its usual colour.</summary>
    public readonly bool HasTint => colorDepth > 0;

    /// <summary>Applies the tag at the start of the text and returns its length, or 0 if there is none.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf('>');
        if (end < 0) return 0;
        var tag = text[1..end];
        if (tag.SequenceEqual("/color") && colorDepth > 0)
        {
            colorDepth--;
            Tint = outerColors[colorDepth];
            return end + 1;
        }
        if (tag.SequenceEqual("/size") && sizeDepth > 0)
        {
            sizeDepth--;
            Size = outerSizes[sizeDepth];
            return end + 1;
        }
        if (tag.StartsWith("color=") && colorDepth < MaxDepth && Color.TryParse(tag[6..].Trim('"'), out var newColor))
        {
            outerColors[colorDepth] = Tint;
            colorDepth++;
            Tint = newColor;
            return end + 1;
        }
        if (tag.StartsWith("size=") && sizeDepth < MaxDepth
            && float.TryParse(tag[5..].Trim('"'), NumberStyles.Float, CultureInfo.InvariantCulture, out var newSize))
        {
            outerSizes[sizeDepth] = Size;
            sizeDepth++;
            Size = newSize;
            return end + 1;
        }
        return 0;
    }

    /// <summary>An array that is part of the struct, so that it needn't be allocated.</summary>
    [InlineArray(MaxDepth)]
    private struct Buffer<T>
    {
        private T first;
    }
}
