using System.Globalization;
using System.Runtime.CompilerServices;

namespace Quillet.Engine;

/// <summary>Keeps what the colour and size tags of a text say, nested ones too. Anything else in angle brackets is text.</summary>
internal ref struct TagReader(float size)
{
    private const int Deepest = 8;

    private Stack<Color> colors;
    private Stack<float> sizes;
    private int colorCount;
    private int sizeCount;

    public float Size { get; private set; } = size;
    public Color Tint { get; private set; }
    public readonly bool Tinted => colorCount > 0;

    /// <summary>How long the tag at the start of the text is; 0 if there is none.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf('>');
        if (end < 0) return 0;
        var tag = text[1..end];
        if (tag.SequenceEqual("/color") && colorCount > 0)
        {
            Tint = colors[--colorCount];
            return end + 1;
        }
        if (tag.SequenceEqual("/size") && sizeCount > 0)
        {
            Size = sizes[--sizeCount];
            return end + 1;
        }
        if (tag.StartsWith("color=") && colorCount < Deepest && Color.TryParse(tag[6..].Trim('"'), out var color))
        {
            colors[colorCount++] = Tint;
            Tint = color;
            return end + 1;
        }
        if (tag.StartsWith("size=") && sizeCount < Deepest
            && float.TryParse(tag[5..].Trim('"'), NumberStyles.Float, CultureInfo.InvariantCulture, out var newSize))
        {
            sizes[sizeCount++] = Size;
            Size = newSize;
            return end + 1;
        }
        return 0;
    }

    [InlineArray(Deepest)]
    private struct Stack<T>
    {
        private T first;
    }
}
