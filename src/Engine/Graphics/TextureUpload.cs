using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Uploads a large picture with all its mipmap levels to GPU memory, at once or in several steps.</summary>
internal sealed class TextureUpload
{
    private readonly Pixels[] mipmaps;

    /// <summary>The mipmap level and the row at which the next upload begins.</summary>
    private int level, row;

    public TextureUpload(Pixels[] mipmaps)
    {
        this.mipmaps = mipmaps;
        Texture = OpenGl.CreateTexture(mipmaps[0].Width, mipmaps[0].Height, mipmaps.Length);
        Rlgl.DisableTexture();
    }

    public uint Texture { get; }

    /// <summary>Uploads the next rows of the picture. Returns true when the whole picture has been uploaded.</summary>
    /// <param name="pixels">About how many pixels to upload.</param>
    public bool Continue(int pixels = int.MaxValue)
    {
        Rlgl.EnableTexture(Texture);
        while (pixels > 0 && level < mipmaps.Length)
        {
            var mipmap = mipmaps[level];
            var rows = Math.Min(mipmap.Height - row, pixels / mipmap.Width + 1);
            OpenGl.UpdateTexture(level, 0, row, mipmap.Width, rows, mipmap.Rgba.AsSpan(row * mipmap.Width * 4));
            pixels -= rows * mipmap.Width;
            row += rows;
            if (row < mipmap.Height) continue;
            level++;
            row = 0;
        }
        Rlgl.DisableTexture();
        return level == mipmaps.Length;
    }
}
