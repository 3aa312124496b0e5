using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Textures that hold one large picture each.</summary>
internal static class Textures
{
    /// <summary>Four levels are enough, because pictures are never shown at less than an eighth of their size.</summary>
    private const int MipmapLevels = 4;

    public static void Upload(uint texture, Pixels[] mipmaps)
    {
        Rlgl.EnableTexture(texture);
        for (var level = 0; level < mipmaps.Length; level++)
            OpenGl.UpdateTexture(level, 0, 0, mipmaps[level].Width, mipmaps[level].Height, mipmaps[level].Rgba);
        Rlgl.DisableTexture();
    }

    public static void Unload(uint texture) => Rlgl.UnloadTexture(texture);

    /// <summary>Returns the picture itself and its smaller mipmap levels.</summary>
    public static Pixels[] CreateMipmaps(Pixels pixels)
    {
        var canBeHalved = Math.Min(pixels.Width, pixels.Height) >= 8;
        var mipmaps = new Pixels[canBeHalved ? MipmapLevels : 1];
        mipmaps[0] = pixels;
        for (var level = 1; level < mipmaps.Length; level++) mipmaps[level] = mipmaps[level - 1].Halved();
        return mipmaps;
    }
}
