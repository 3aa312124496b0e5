using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Stores the letters of up to four fonts in the texture of the atlas that also holds pictures. Letters and pictures can then be drawn in one call.
/// Each font has its own colour channel.
/// </summary>
internal sealed class GlyphSheet(Atlas atlas)
{
    private const int MaxFonts = 4;

    private readonly List<GlyphSet> fonts = [];
    private readonly byte[] rgba = new byte[Atlas.PageSize * Atlas.GlyphsHeight * 4];

    public uint Texture => atlas.GlyphTexture;

    /// <summary>Returns the font's channel as <see cref="Vertex.Channel"/> expects it. A font is added when it is drawn for the first time.</summary>
    public uint GetChannel(GlyphSet font)
    {
        var channel = fonts.IndexOf(font);
        if (channel < 0) channel = Add(font);
        return 255u << 8 * channel;
    }

    private int Add(GlyphSet font)
    {
        var channel = fonts.Count;
        if (channel == MaxFonts) throw new InvalidOperationException($"No more than {MaxFonts} fonts can be shown");
        var field = font.DistanceField;
        if (field.Length * 4 > rgba.Length) throw new InvalidOperationException($"A font's distance field is higher than {Atlas.GlyphsHeight} pixels");
        CopyToChannel(field, channel);
        Rlgl.EnableTexture(Texture);
        OpenGl.UpdateTexture(0, 0, 0, Atlas.PageSize, Atlas.GlyphsHeight, rgba);
        Rlgl.DisableTexture();
        fonts.Add(font);
        return channel;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void CopyToChannel(byte[] field, int channel)
    {
        for (var i = 0; i < field.Length; i++) rgba[i * 4 + channel] = field[i];
    }
}
