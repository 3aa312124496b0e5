using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>A picture in memory: rows from top to bottom, with four bytes per pixel (red, green, blue, alpha).</summary>
public sealed class Pixels(int width, int height, byte[] rgba)
{
    private const int BytesPerPixel = 4;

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

    /// <summary>Reads a PNG or JPEG file. Needs no window and may be called on any thread.</summary>
    public static unsafe Pixels Read(string file)
    {
        var image = Load(file);
        // Many pictures have no alpha channel. Raylib would need four times their memory to add one, and the process would keep that memory. So
        // AddAlpha does it instead.
        var hasOnlyRgb = image.Format == PixelFormat.UncompressedR8G8B8;
        if (!hasOnlyRgb) Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var count = image.Width * image.Height;
        var rgba = hasOnlyRgb ? AddAlpha(new(image.Data, count * 3)) : new ReadOnlySpan<byte>(image.Data, count * BytesPerPixel).ToArray();
        var pixels = new Pixels(image.Width, image.Height, rgba);
        Raylib.UnloadImage(image);
        return pixels;
    }

    /// <summary>Returns the size of a PNG or JPEG file without decoding the picture.</summary>
    public static (int Width, int Height) ReadSize(string file)
    {
        // Every PNG file begins with an 8-byte signature and a chunk that holds the size.
        Span<byte> header = stackalloc byte[24];
        using var stream = File.OpenRead(file);
        var isComplete = stream.ReadAtLeast(header, header.Length, throwOnEndOfStream: false) == header.Length;
        if (isComplete && IsJpeg(header)) return ReadJpegSize(stream);
        if (!isComplete || !header[1..4].SequenceEqual("PNG"u8)) throw CreateInvalidFileException(file);
        return (BinaryPrimitives.ReadInt32BigEndian(header[16..]), BinaryPrimitives.ReadInt32BigEndian(header[20..]));
    }

    /// <summary>Reads a greyscale PNG file and returns one byte per pixel.</summary>
    internal static unsafe byte[] ReadGrey(string file)
    {
        var image = Load(file);
        if (image.Format != PixelFormat.UncompressedGrayscale) throw new InvalidDataException($"'{file}' isn't a greyscale picture");
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height).ToArray();
        Raylib.UnloadImage(image);
        return pixels;
    }

    private static unsafe Image Load(string file)
    {
        var bytes = File.ReadAllBytes(file);
        RaylibLog.Install();
        fixed (byte* data = bytes)
        fixed (byte* extension = IsJpeg(bytes) ? ".jpg\0"u8 : ".png\0"u8)
        {
            var image = Raylib.LoadImageFromMemory((sbyte*)extension, data, bytes.Length);
            return image.Data is null ? throw CreateInvalidFileException(file) : image;
        }
    }

    // This method processes millions of pixels in the first frame. By default, .NET would only optimise it later.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static byte[] AddAlpha(ReadOnlySpan<byte> rgb)
    {
        var result = new byte[rgb.Length / 3 * BytesPerPixel];
        for (int from = 0, to = 0; to < result.Length; from += 3, to += BytesPerPixel)
            (result[to], result[to + 1], result[to + 2], result[to + 3]) = (rgb[from], rgb[from + 1], rgb[from + 2], 255);
        return result;
    }

    /// <summary>Returns the size of a JPEG picture. A JPEG file consists of segments, and one of them, the frame header, contains the size.</summary>
    private static (int Width, int Height) ReadJpegSize(FileStream stream)
    {
        Span<byte> segment = stackalloc byte[9];
        var position = 2L;
        while (true)
        {
            stream.Position = position;
            stream.ReadExactly(segment);
            if (segment[0] != 0xFF) throw CreateInvalidFileException(stream.Name);
            var marker = segment[1];
            var isFrame = marker is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC);
            if (isFrame) return (BinaryPrimitives.ReadUInt16BigEndian(segment[7..]), BinaryPrimitives.ReadUInt16BigEndian(segment[5..]));
            // There may be any number of 0xFF bytes before a segment.
            var isFiller = marker == 0xFF;
            position += isFiller ? 1 : 2 + BinaryPrimitives.ReadUInt16BigEndian(segment[2..]);
        }
    }

    private static bool IsJpeg(ReadOnlySpan<byte> file) => file.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8]);

    private static InvalidDataException CreateInvalidFileException(string file) => new($"'{file}' isn't a PNG or JPEG picture");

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
            var source = rgba.AsSpan(2 * y * width * BytesPerPixel);
            var row = result.AsSpan(y * newWidth * BytesPerPixel, newWidth * BytesPerPixel);
            for (var i = 0; i < row.Length; i++)
            {
                // The index of the same colour channel in the source row, which has twice as many pixels.
                var from = (i & ~3) * 2 + (i & 3);
                row[i] = (byte)((source[from] + source[from + right] + source[from + down] + source[from + right + down] + 2) / 4);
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
