using System.Buffers.Binary;

namespace Quillet.Engine;

internal static class OggFile
{
    private const int LongestPage = 65307;

    /// <summary>In seconds; 0 for what is no readable OGG file. Reads only its two ends.</summary>
    public static float GetDuration(string path)
    {
        if (!File.Exists(path)) return 0;
        using var file = File.OpenRead(path);
        Span<byte> head = stackalloc byte[64];
        head = head[..file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false)];
        var format = head.IndexOf("\u0001vorbis"u8);
        if (format < 0 || format + 16 > head.Length) return 0;
        var rate = BinaryPrimitives.ReadUInt32LittleEndian(head[(format + 12)..]);

        // The last page tells how many samples there are up to its end.
        file.Seek(-Math.Min(file.Length, LongestPage), SeekOrigin.End);
        Span<byte> tail = new byte[LongestPage];
        tail = tail[..file.ReadAtLeast(tail, tail.Length, throwOnEndOfStream: false)];
        var page = tail.LastIndexOf("OggS"u8);
        if (rate == 0 || page < 0 || page + 14 > tail.Length) return 0;
        return BinaryPrimitives.ReadInt64LittleEndian(tail[(page + 6)..]) / (float)rate;
    }
}
