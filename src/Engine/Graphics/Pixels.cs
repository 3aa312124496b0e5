using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>A picture as plain memory: rows from the top, four bytes a pixel (red, green, blue, alpha).</summary>
public sealed class Pixels(int width, int height, byte[] rgba)
{
    // Some loops ask for AggressiveOptimization: they run over millions of pixels in the first frame, before .NET would speed them up by itself.

    public int Width => width;
    public int Height => height;
    public byte[] Rgba => rgba;

    public Color this[int x, int y]
    {
        get
        {
            var i = (y * width + x) * 4;
            return new(rgba[i] / 255f, rgba[i + 1] / 255f, rgba[i + 2] / 255f, rgba[i + 3] / 255f);
        }
    }

    /// <summary>Reads a PNG or JPEG file. Needs no window and may be called on any thread.</summary>
    public static unsafe Pixels Read(string file)
    {
        var image = Load(file);
        // For the many pictures without alpha: Raylib's way takes four times their size for a moment, and the system keeps it.
        if (image.Format != PixelFormat.UncompressedR8G8B8) Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var count = image.Width * image.Height;
        var pixels = new Pixels(image.Width, image.Height, image.Format == PixelFormat.UncompressedR8G8B8
            ? Opaque(new(image.Data, count * 3))
            : new ReadOnlySpan<byte>(image.Data, count * 4).ToArray());
        Raylib.UnloadImage(image);
        return pixels;
    }

    /// <summary>Reads a PNG file that has one byte a pixel.</summary>
    internal static unsafe byte[] ReadGrey(string file)
    {
        var image = Load(file);
        if (image.Format != PixelFormat.UncompressedGrayscale) throw new InvalidDataException($"'{file}' isn't grey");
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height).ToArray();
        Raylib.UnloadImage(image);
        return pixels;
    }

    private static unsafe Image Load(string file)
    {
        var bytes = File.ReadAllBytes(file);
        RaylibLog.Listen();
        fixed (byte* data = bytes)
        fixed (byte* type = IsJpeg(bytes) ? ".jpg\0"u8 : ".png\0"u8)
        {
            var image = Raylib.LoadImageFromMemory((sbyte*)type, data, bytes.Length);
            return image.Data is null ? throw new InvalidDataException($"'{file}' is no picture") : image;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static byte[] Opaque(ReadOnlySpan<byte> rgb)
    {
        var to = new byte[rgb.Length / 3 * 4];
        for (int from = 0, at = 0; at < to.Length; from += 3, at += 4)
            (to[at], to[at + 1], to[at + 2], to[at + 3]) = (rgb[from], rgb[from + 1], rgb[from + 2], 255);
        return to;
    }

    /// <summary>The size of a PNG or JPEG file, from its first bytes.</summary>
    public static (int Width, int Height) ReadSize(string file)
    {
        Span<byte> head = stackalloc byte[24];
        using var stream = File.OpenRead(file);
        var isWhole = stream.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length;
        if (isWhole && IsJpeg(head)) return ReadJpegSize(stream);
        if (!isWhole || !head[1..4].SequenceEqual("PNG"u8))
            throw new InvalidDataException($"'{file}' is no picture");
        return (BinaryPrimitives.ReadInt32BigEndian(head[16..]), BinaryPrimitives.ReadInt32BigEndian(head[20..]));
    }

    /// <summary>Each part says how long it is, and the frame's also how large. Before one, its first byte can stand several times.</summary>
    private static (int Width, int Height) ReadJpegSize(FileStream stream)
    {
        Span<byte> part = stackalloc byte[9];
        for (var at = 2L; ; at += part[1] == 0xFF ? 1 : 2 + BinaryPrimitives.ReadUInt16BigEndian(part[2..]))
        {
            stream.Position = at;
            stream.ReadExactly(part);
            if (part[0] != 0xFF) throw new InvalidDataException($"'{stream.Name}' is no picture");
            if (part[1] is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return (BinaryPrimitives.ReadUInt16BigEndian(part[7..]), BinaryPrimitives.ReadUInt16BigEndian(part[5..]));
        }
    }

    private static bool IsJpeg(ReadOnlySpan<byte> file) => file.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8]);

    /// <summary>With the colours multiplied by alpha, so that soft edges take no colour from what is clear.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal Pixels Premultiplied()
    {
        var to = (byte[])rgba.Clone();
        for (var i = 0; i < to.Length; i += 4)
        {
            int alpha = to[i + 3];
            if (alpha == 255) continue;
            to[i] = (byte)((to[i] * alpha + 127) / 255);
            to[i + 1] = (byte)((to[i + 1] * alpha + 127) / 255);
            to[i + 2] = (byte)((to[i + 2] * alpha + 127) / 255);
        }
        return new(width, height, to);
    }

    /// <summary>Half as wide and high, each pixel the mean of four.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal Pixels Halved()
    {
        var (w, h) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        var (right, down) = (width > 1 ? 4 : 0, height > 1 ? width * 4 : 0);
        var to = new byte[w * h * 4];
        for (var y = 0; y < h; y++)
        {
            var from = rgba.AsSpan(2 * y * width * 4);
            var row = to.AsSpan(y * w * 4, w * 4);
            for (var i = 0; i < row.Length; i++)
            {
                var at = (i & ~3) * 2 + (i & 3);
                row[i] = (byte)((from[at] + from[at + right] + from[at + down] + from[at + right + down] + 2) / 4);
            }
        }
        return new(w, h, to);
    }

    /// <summary>Each pixel the mean of those around it.</summary>
    internal Pixels Blurred(int radius)
    {
        var to = new Pixels(width, height, new byte[rgba.Length]);
        var back = new Pixels(width, height, new byte[rgba.Length]);
        Smear(rgba, to.Rgba, height, width * 4, width, 4, radius);
        Smear(to.Rgba, back.Rgba, width, 4, height, width * 4, radius);
        return back;
    }

    /// <summary>Means along rows of pixels, with a sum that moves along.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Smear(byte[] from, byte[] to, int rows, int rowStep, int length, int step, int radius)
    {
        var number = 2 * radius + 1;
        for (var row = 0; row < rows; row++)
        {
            for (var channel = 0; channel < 4; channel++)
            {
                var start = row * rowStep + channel;
                var sum = 0;
                for (var i = -radius; i <= radius; i++) sum += At(i);
                for (var i = 0; i < length; i++)
                {
                    to[start + i * step] = (byte)(sum / number);
                    sum += At(i + radius + 1) - At(i - radius);
                }
                int At(int i) => from[start + Math.Clamp(i, 0, length - 1) * step];
            }
        }
    }

    /// <summary>With its outermost pixels repeated around it, so that a filter finds no neighbours.</summary>
    internal Pixels Padded(int pad, int newWidth, int newHeight)
    {
        var to = new byte[newWidth * newHeight * 4];
        for (var y = 0; y < newHeight; y++)
        {
            var from = rgba.AsSpan(Math.Clamp(y - pad, 0, height - 1) * width * 4, width * 4);
            var row = to.AsSpan(y * newWidth * 4, newWidth * 4);
            from.CopyTo(row[(pad * 4)..]);
            for (var x = 0; x < pad; x++) from[..4].CopyTo(row[(x * 4)..]);
            for (var x = pad + width; x < newWidth; x++) from[^4..].CopyTo(row[(x * 4)..]);
        }
        return new(newWidth, newHeight, to);
    }
}
