using System.Runtime.CompilerServices;

namespace Quillet.Engine;

/// <summary>A picture in memory: rows from top to bottom, with four bytes per pixel (red, green, blue, alpha).</summary>
public sealed class Pixels(int width, int height, byte[] rgba)
{
    internal const int BytesPerPixel = 4;

    public int Width => width;
    public int Height => height;
    public byte[] Rgba => rgba;

    public Color this[int x, int y]
    {
        get
        {
            var i = (y * width + x) * BytesPerPixel;
            return new(rgba[i] / 255f, rgba[i + 1] / 255f, rgba[i + 2] / 255f, rgba[i + 3] / 255f);
        }
    }

    /// <summary>
    /// Returns a copy whose colours are multiplied by alpha. Otherwise, the colours of transparent pixels would be visible in soft edges.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal Pixels Premultiplied()
    {
        var result = (byte[])rgba.Clone();
        for (var i = 0; i < result.Length; i += BytesPerPixel)
        {
            int alpha = result[i + 3];
            if (alpha == 255) continue;
            result[i] = (byte)((result[i] * alpha + 127) / 255);
            result[i + 1] = (byte)((result[i + 1] * alpha + 127) / 255);
            result[i + 2] = (byte)((result[i + 2] * alpha + 127) / 255);
        }
        return new(width, height, result);
    }

    /// <summary>Returns a copy of half the width and height. Each pixel is the average of four.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal Pixels Halved()
    {
        var (newWidth, newHeight) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        // The distance in bytes to the next pixel and to the next row. It is 0 if the picture is only one pixel wide or high.
        var right = width > 1 ? BytesPerPixel : 0;
        var down = height > 1 ? width * BytesPerPixel : 0;
        var result = new byte[newWidth * newHeight * BytesPerPixel];
        for (var y = 0; y < newHeight; y++)
        {
            for (var x = 0; x < newWidth; x++)
            {
                var from = rgba.AsSpan((2 * y * width + 2 * x) * BytesPerPixel);
                var to = result.AsSpan((y * newWidth + x) * BytesPerPixel, BytesPerPixel);
                for (var channel = 0; channel < BytesPerPixel; channel++)
                {
                    var sum = from[channel] + from[channel + right] + from[channel + down] + from[channel + right + down];
                    to[channel] = (byte)((sum + 2) / 4);
                }
            }
        }
        return new(newWidth, newHeight, result);
    }

    /// <summary>Returns a copy in which each pixel is the average of the square around it.</summary>
    internal Pixels Blurred(int radius)
    {
        var horizontal = new Pixels(width, height, new byte[rgba.Length]);
        var result = new Pixels(width, height, new byte[rgba.Length]);
        var bytesPerRow = width * BytesPerPixel;
        BlurLines(rgba, horizontal.Rgba, lines: height, bytesPerRow, length: width, BytesPerPixel, radius);
        BlurLines(horizontal.Rgba, result.Rgba, lines: width, BytesPerPixel, length: height, bytesPerRow, radius);
        return result;
    }

    /// <summary>Blurs all rows or all columns of a picture: each pixel becomes the average of its neighbours in the same line.</summary>
    /// <param name="lineStep">Distance in bytes from one line to the next.</param>
    /// <param name="length">Pixels in a line.</param>
    /// <param name="pixelStep">Distance in bytes from one pixel of a line to the next.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void BlurLines(byte[] from, byte[] to, int lines, int lineStep, int length, int pixelStep, int radius)
    {
        var neighbours = 2 * radius + 1;
        for (var line = 0; line < lines; line++)
        {
            for (var channel = 0; channel < BytesPerPixel; channel++)
            {
                var start = line * lineStep + channel;
                var sum = 0;
                for (var i = -radius; i <= radius; i++) sum += GetValue(i);
                for (var i = 0; i < length; i++)
                {
                    to[start + i * pixelStep] = (byte)(sum / neighbours);
                    sum += GetValue(i + radius + 1) - GetValue(i - radius);
                }
                int GetValue(int i) => from[start + Math.Clamp(i, 0, length - 1) * pixelStep];
            }
        }
    }

    /// <summary>
    /// Returns a larger copy, in which the outermost pixels are repeated to fill the margins. Neighbouring pictures in a texture then don't mix.
    /// </summary>
    /// <param name="margin">Pixels to add on the left and at the top. The rest is added on the other sides.</param>
    internal Pixels Padded(int margin, int newWidth, int newHeight)
    {
        var result = new byte[newWidth * newHeight * BytesPerPixel];
        for (var y = 0; y < newHeight; y++)
        {
            var source = rgba.AsSpan(Math.Clamp(y - margin, 0, height - 1) * width * BytesPerPixel, width * BytesPerPixel);
            var row = result.AsSpan(y * newWidth * BytesPerPixel, newWidth * BytesPerPixel);
            source.CopyTo(row[(margin * BytesPerPixel)..]);
            for (var x = 0; x < margin; x++) source[..BytesPerPixel].CopyTo(row[(x * BytesPerPixel)..]);
            for (var x = margin + width; x < newWidth; x++) source[^BytesPerPixel..].CopyTo(row[(x * BytesPerPixel)..]);
        }
        return new(newWidth, newHeight, result);
    }
}
