using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// The letters of up to four fonts in one part of the atlas, each font in a colour channel of its own, so that
/// texts and pictures are drawn together.
/// </summary>
internal sealed class GlyphSheet(Atlas atlas)
{
    private readonly List<GlyphSet> placed = [];
    private readonly byte[] rgba = new byte[Atlas.PageSize * Atlas.GlyphsHeight * 4];

    public uint Texture => atlas.GlyphTexture;

    /// <summary>The font's channel as the shader wants it. The font is read when it is first drawn.</summary>
    public uint GetChannel(GlyphSet letters)
    {
        var at = placed.IndexOf(letters);
        if (at < 0) at = Add(letters);
        return 255u << 8 * at;
    }

    private int Add(GlyphSet letters)
    {
        var channel = placed.Count;
        if (channel == 4) throw new InvalidOperationException("No more than four fonts can be shown");
        var field = letters.DistanceField;
        if (field.Length * 4 > rgba.Length) throw new InvalidOperationException($"A font's picture is higher than {Atlas.GlyphsHeight} pixels");
        Copy(field, channel);
        Rlgl.EnableTexture(Texture);
        Gl.UpdateTexture(0, 0, 0, Atlas.PageSize, Atlas.GlyphsHeight, rgba);
        Rlgl.DisableTexture();
        placed.Add(letters);
        return channel;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Copy(byte[] field, int channel)
    {
        for (var i = 0; i < field.Length; i++) rgba[i * 4 + channel] = field[i];
    }
}
