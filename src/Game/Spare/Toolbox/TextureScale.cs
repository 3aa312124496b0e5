namespace Quillet.Game;

/// <summary>Scales pictures, using all processors.</summary>
public static class TextureScale
{
    /// <summary>Scales a picture without interpolation.</summary>
    public static Pixels Point(Pixels from, int newWidth, int newHeight)
    {
        var (stepX, stepY) = (from.Width / (float)newWidth, from.Height / (float)newHeight);
        return CreatePixels(newWidth, newHeight, (x, y, pixel) =>
            from.Rgba.AsSpan(((int)(stepY * y) * from.Width + (int)(stepX * x)) * 4, 4).CopyTo(pixel));
    }

    /// <summary>Scales a picture with bilinear interpolation.</summary>
    public static Pixels Bilinear(Pixels from, int newWidth, int newHeight)
    {
        var (stepX, stepY) = ((from.Width - 1) / (float)newWidth, (from.Height - 1) / (float)newHeight);
        return CreatePixels(newWidth, newHeight, (x, y, pixel) =>
        {
            var (left, top) = ((int)(stepX * x), (int)(stepY * y));
            var (right, bottom) = (Math.Min(left + 1, from.Width - 1), Math.Min(top + 1, from.Height - 1));
            var (fractionX, fractionY) = (stepX * x - left, stepY * y - top);
            for (var i = 0; i < 4; i++)
                pixel[i] = (byte)MathF.Round(float.Lerp(
                    float.Lerp(GetChannel(left, top, i), GetChannel(right, top, i), fractionX),
                    float.Lerp(GetChannel(left, bottom, i), GetChannel(right, bottom, i), fractionX), fractionY));
        });

        float GetChannel(int x, int y, int channel) => from.Rgba[(y * from.Width + x) * 4 + channel];
    }

    private delegate void Sampler(int x, int y, Span<byte> pixel);

    private static Pixels CreatePixels(int width, int height, Sampler sample)
    {
        var rgba = new byte[width * height * 4];
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++) sample(x, y, rgba.AsSpan((y * width + x) * 4, 4));
        });
        return new Pixels(width, height, rgba);
    }
}
