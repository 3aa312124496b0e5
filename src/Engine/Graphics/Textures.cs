using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Textures that hold one large picture each.</summary>
internal static class Textures
{
    public static void Fill(uint texture, Pixels[] levels)
    {
        Rlgl.EnableTexture(texture);
        for (var i = 0; i < levels.Length; i++) Gl.UpdateTexture(i, 0, 0, levels[i].Width, levels[i].Height, levels[i].Rgba);
        Rlgl.DisableTexture();
    }

    public static void Unload(uint texture) => Rlgl.UnloadTexture(texture);

    /// <summary>A picture and its halves, down to an eighth, which is smaller than anything is shown. They are made before it is drawn.</summary>
    public static Pixels[] CreateMipmaps(Pixels pixels)
    {
        var levels = new Pixels[Math.Min(pixels.Width, pixels.Height) >= 8 ? 4 : 1];
        for (var i = 0; i < levels.Length; i++) levels[i] = i == 0 ? pixels : levels[i - 1].Halved();
        return levels;
    }
}
