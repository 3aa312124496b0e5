namespace Quillet.Game;

/// <summary>Pictures in other sizes, made on all processors.</summary>
public static class TextureScale
{
    /// <summary>Each pixel is the nearest one of the source.</summary>
    public static Pixels Point(Pixels from, int newWidth, int newHeight)
    {
        var (stepX, stepY) = (from.Width / (float)newWidth, from.Height / (float)newHeight);
        return Make(newWidth, newHeight, (x, y, to) =>
            from.Rgba.AsSpan(((int)(stepY * y) * from.Width + (int)(stepX * x)) * 4, 4).CopyTo(to));
    }

    /// <summary>Each pixel blends four of the source; at its right and lower edge the last ones stand in for those beyond.</summary>
    public static Pixels Bilinear(Pixels from, int newWidth, int newHeight)
    {
        var (stepX, stepY) = ((from.Width - 1) / (float)newWidth, (from.Height - 1) / (float)newHeight);
        return Make(newWidth, newHeight, (x, y, to) =>
        {
            var (left, top) = ((int)(stepX * x), (int)(stepY * y));
            var (right, low) = (Math.Min(left + 1, from.Width - 1), Math.Min(top + 1, from.Height - 1));
            var (shareX, shareY) = (stepX * x - left, stepY * y - top);
            for (var i = 0; i < 4; i++)
                to[i] = (byte)MathF.Round(float.Lerp(
                    float.Lerp(At(left, top, i), At(right, top, i), shareX),
                    float.Lerp(At(left, low, i), At(right, low, i), shareX), shareY));
        });

        float At(int x, int y, int channel) => from.Rgba[(y * from.Width + x) * 4 + channel];
    }

    private delegate void Sampler(int x, int y, Span<byte> to);

    private static Pixels Make(int width, int height, Sampler sample)
    {
        var rgba = new byte[width * height * 4];
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++) sample(x, y, rgba.AsSpan((y * width + x) * 4, 4));
        });
        return new Pixels(width, height, rgba);
    }
}
