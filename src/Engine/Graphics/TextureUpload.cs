using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Brings a large picture with all its mipmap levels into graphics memory, at once or in pieces.</summary>
internal sealed class TextureUpload
{
    private readonly Pixels[] levels;
    private int level, row;

    public TextureUpload(Pixels[] levels)
    {
        this.levels = levels;
        Texture = Gl.CreateTexture(levels[0].Width, levels[0].Height, levels.Length);
        Rlgl.DisableTexture();
    }

    public uint Texture { get; }

    /// <summary>Goes on by about so many pixels. True when all are there.</summary>
    public bool Continue(int pixels = int.MaxValue)
    {
        Rlgl.EnableTexture(Texture);
        while (pixels > 0 && level < levels.Length)
        {
            var from = levels[level];
            var rows = Math.Min(from.Height - row, pixels / from.Width + 1);
            Gl.UpdateTexture(level, 0, row, from.Width, rows, from.Rgba.AsSpan(row * from.Width * 4));
            pixels -= rows * from.Width;
            row += rows;
            if (row == from.Height) (level, row) = (level + 1, 0);
        }
        Rlgl.DisableTexture();
        return level == levels.Length;
    }
}
