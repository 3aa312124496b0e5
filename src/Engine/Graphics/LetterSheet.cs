using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// The letters of up to four fonts in one part of the atlas, each font in a colour channel of its own, so that
/// texts and pictures are drawn together.
/// </summary>
internal sealed class LetterSheet(Atlas atlas)
{
    private const int Side = Atlas.LettersSide;

    private readonly List<Letters> placed = [];
    private readonly byte[] rgba = new byte[Side * Side * 4];

    public uint Texture => atlas.Letters;

    /// <summary>The font's channel as the shader wants it. The font is read when it is first drawn.</summary>
    public uint Channel(Letters letters)
    {
        var at = placed.IndexOf(letters);
        if (at < 0) at = Add(letters);
        return 255u << 8 * at;
    }

    private int Add(Letters letters)
    {
        var channel = placed.Count;
        if (channel == 4) throw new InvalidOperationException("No more than four fonts can be shown");
        var field = letters.Picture;
        if (field.Width > Side || field.Height > Side) throw new InvalidOperationException($"A font's picture is larger than {Side} pixels");
        CopyAlpha(field, channel);
        Rlgl.EnableTexture(Texture);
        Gl.Update(0, 0, 0, Side, Side, rgba);
        Rlgl.DisableTexture();
        placed.Add(letters);
        return channel;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void CopyAlpha(Pixels field, int channel)
    {
        for (var y = 0; y < field.Height; y++)
        {
            var from = field.Rgba.AsSpan(y * field.Width * 4, field.Width * 4);
            var to = rgba.AsSpan(y * Side * 4);
            for (var i = 0; i < from.Length; i += 4) to[i + channel] = from[i + 3];
        }
    }
}
