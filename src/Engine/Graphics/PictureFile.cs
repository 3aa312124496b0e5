using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Reads PNG and JPEG files.</summary>
internal static unsafe class PictureFile
{
    /// <summary>Reads a PNG or JPEG file. Needs no window and may be called on any thread.</summary>
    public static Pixels Read(string file)
    {
        var image = Load(file);
        // Many pictures have no alpha channel. Raylib would need four times their memory to add one, and the process would keep that memory. So
        // AddAlpha does it instead.
        var hasOnlyRgb = image.Format == PixelFormat.UncompressedR8G8B8;
        if (!hasOnlyRgb) Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var count = image.Width * image.Height;
        var rgba = hasOnlyRgb
            ? AddAlpha(new(image.Data, count * 3))
            : new ReadOnlySpan<byte>(image.Data, count * Pixels.BytesPerPixel).ToArray();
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
    public static byte[] ReadGrey(string file)
    {
        var image = Load(file);
        if (image.Format != PixelFormat.UncompressedGrayscale) throw new InvalidDataException($"'{file}' isn't a greyscale picture");
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height).ToArray();
        Raylib.UnloadImage(image);
        return pixels;
    }

    /// <summary>Makes pixels in memory usable for Raylib, without copying them.</summary>
    /// <param name="rgba">Four bytes per pixel. The garbage collector must not move them while the image is used.</param>
    public static Image CreateImage(void* rgba, int width, int height) =>
        new() { Data = rgba, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };

    private static Image Load(string file)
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
        var result = new byte[rgb.Length / 3 * Pixels.BytesPerPixel];
        for (int from = 0, to = 0; to < result.Length; from += 3, to += Pixels.BytesPerPixel)
        {
            result[to] = rgb[from];
            result[to + 1] = rgb[from + 1];
            result[to + 2] = rgb[from + 2];
            result[to + 3] = 255;
        }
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
}
