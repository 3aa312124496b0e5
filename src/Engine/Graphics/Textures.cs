using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Textures that hold one large picture each, with all its mipmap levels.</summary>
internal static unsafe class Textures
{
    private const int WrapS = 0x2802, WrapT = 0x2803, ClampToEdge = 0x812F;

    public static uint Load(Pixels pixels)
    {
        var texture = Rlgl.LoadTexture(null, pixels.Width, pixels.Height, PixelFormat.UncompressedR8G8B8A8, Levels(pixels));
        Rlgl.TextureParameters(texture, WrapS, ClampToEdge);
        Rlgl.TextureParameters(texture, WrapT, ClampToEdge);
        Fill(texture, pixels);
        return texture;
    }

    public static void Fill(uint texture, Pixels pixels)
    {
        var last = Levels(pixels) - 1;
        Rlgl.EnableTexture(texture);
        for (var i = 0; i <= last; i++)
        {
            if (i > 0) pixels = pixels.Halved();
            Gl.Update(i, 0, 0, pixels.Width, pixels.Height, pixels.Rgba);
        }
        Gl.LimitLevels(last);
        Rlgl.DisableTexture();
    }

    public static void Unload(uint texture) => Rlgl.UnloadTexture(texture);

    /// <summary>Down to an eighth, which is smaller than anything is shown.</summary>
    private static int Levels(Pixels pixels) => Math.Min(pixels.Width, pixels.Height) >= 8 ? 4 : 1;
}
