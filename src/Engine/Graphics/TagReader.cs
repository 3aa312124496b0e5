using System.Globalization;
using System.Runtime.CompilerServices;

namespace Quillet.Engine;

/// <summary>Reads the tags for colours and sizes in a text, which can be nested. Any other text in angle brackets is ordinary text.</summary>
internal ref struct TagReader(float size)
{
    private const string ColorPrefix = "color=";
    private const string SizePrefix = "size=";

    /// <summary>How deeply tags of one kind can be nested. Tags that are nested more deeply are treated as ordinary text.</summary>
    private const int MaxDepth = 8;

    /// <summary>The colours to which the text returns when its open colour tags end.</summary>
    private Buffer<Color> outerColors;

    /// <summary>The sizes to which the text returns when its open size tags end.</summary>
    private Buffer<float> outerSizes;

    private int colorDepth;
    private int sizeDepth;

    public float Size { get; private set; } = size;
    public Color Tint { get; private set; }

    /// <summary>Whether the text is inside a colour tag, so that <see cref="Tint"/> applies. Otherwise, the text has its usual colour.</summary>
    public readonly bool HasTint => colorDepth > 0;

    /// <summary>Applies the tag at the start of the text and returns its length, or 0 if there is none.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf('>');
        if (end < 0) return 0;
        var tag = text[1..end];
        var isApplied = TryCloseTag(tag) || TryOpenColor(tag) || TryOpenSize(tag);
        return isApplied ? end + 1 : 0;
    }

    private bool TryCloseTag(ReadOnlySpan<char> tag)
    {
        if (tag.SequenceEqual("/color") && colorDepth > 0)
        {
            colorDepth--;
            Tint = outerColors[colorDepth];
            return true;
        }
        if (tag.SequenceEqual("/size") && sizeDepth > 0)
        {
            sizeDepth--;
            Size = outerSizes[sizeDepth];
            return true;
        }
        return false;
    }

    private bool TryOpenColor(ReadOnlySpan<char> tag)
    {
        if (!tag.StartsWith(ColorPrefix) || colorDepth == MaxDepth) return false;
        if (!Color.TryParse(tag[ColorPrefix.Length..].Trim('"'), out var newColor)) return false;
        outerColors[colorDepth] = Tint;
        colorDepth++;
        Tint = newColor;
        return true;
    }

    private bool TryOpenSize(ReadOnlySpan<char> tag)
    {
        if (!tag.StartsWith(SizePrefix) || sizeDepth == MaxDepth) return false;
        var number = tag[SizePrefix.Length..].Trim('"');
        if (!float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var newSize)) return false;
        outerSizes[sizeDepth] = Size;
        sizeDepth++;
        Size = newSize;
        return true;
    }

    /// <summary>An array that is part of the struct, so that it needn't be allocated.</summary>
    [InlineArray(MaxDepth)]
    private struct Buffer<T>
    {
        private T first;
    }
}
