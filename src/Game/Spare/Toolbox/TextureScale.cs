/*
 * Resizes four-byte pixels into a new buffer and only reads the source. Point and Bilinear each
 * hand CreatePixels a lambda that computes one target pixel, and CreatePixels runs it for many
 * rows in parallel. This needs no lock because each call writes only to its own span of the
 * result.
 */
namespace Quillet.Game;

/// <summary>Scales pictures, using all processors.</summary>
public static class TextureScale
{
    private const int BytesPerPixel = 4;

    /// <summary>Scales a picture without interpolation.</summary>
    public static Pixels Point(Pixels from, int newWidth, int newHeight)
    {
        // Source pixels per target pixel. From width 4 to 2 the step is 2, so the target columns 0
        // and 1 copy the source columns 0 and 2.
        var (stepX, stepY) = (from.Width / (float)newWidth, from.Height / (float)newHeight);
        return CreatePixels(newWidth, newHeight, (x, y, pixel) =>
        {
            var (sourceX, sourceY) = ((int)(stepX * x), (int)(stepY * y));
            from.Rgba.AsSpan((sourceY * from.Width + sourceX) * BytesPerPixel, BytesPerPixel).CopyTo(pixel);
        });
    }

    /// <summary>Scales a picture with bilinear interpolation.</summary>
    public static Pixels Bilinear(Pixels from, int newWidth, int newHeight)
    {
        // Steps span the gaps between source pixels, hence the - 1. From width 4 to 2 the step is
        // 1.5, so target column 1 blends source columns 1 and 2 equally.
        var (stepX, stepY) = ((from.Width - 1) / (float)newWidth, (from.Height - 1) / (float)newHeight);
        return CreatePixels(newWidth, newHeight, (x, y, pixel) =>
        {
            var (left, top) = ((int)(stepX * x), (int)(stepY * y));
            // Without the limit, a source one pixel wide or high would be read past its edge.
            var (right, bottom) = (Math.Min(left + 1, from.Width - 1), Math.Min(top + 1, from.Height - 1));
            var (fractionX, fractionY) = (stepX * x - left, stepY * y - top);
            for (var channel = 0; channel < BytesPerPixel; channel++)
            {
                var upperValue = float.Lerp(GetValue(left, top, channel), GetValue(right, top, channel), fractionX);
                var lowerValue = float.Lerp(GetValue(left, bottom, channel), GetValue(right, bottom, channel), fractionX);
                pixel[channel] = (byte)MathF.Round(float.Lerp(upperValue, lowerValue, fractionY));
            }
        });

        float GetValue(int x, int y, int channel) => from.Rgba[(y * from.Width + x) * BytesPerPixel + channel];
    }

    /// <summary>Calculates a pixel of the new picture.</summary>
    private delegate void Sampler(int x, int y, Span<byte> pixel);

    private static Pixels CreatePixels(int width, int height, Sampler sample)
    {
        var rgba = new byte[width * height * BytesPerPixel];
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++) sample(x, y, rgba.AsSpan((y * width + x) * BytesPerPixel, BytesPerPixel));
        });
        return new Pixels(width, height, rgba);
    }
}
