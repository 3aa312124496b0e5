using System.Buffers.Binary;

namespace Quillet.Engine;

/// <summary>Reads the headers of OGG Vorbis files.</summary>
internal static class OggFile
{
    /// <summary>The largest size of a page in bytes. An OGG file consists of pages.</summary>
    private const int MaxPageSize = 65307;

    // The positions of these values in bytes, counted from the signature at the start of their header.
    private const int SampleRateOffset = 12, SampleCountOffset = 6;

    /// <summary>
    /// Returns the duration of a sound in seconds; 0 if the file is missing or invalid. Only reads the start and the end of the file.
    /// </summary>
    public static float GetDuration(string path)
    {
        if (!File.Exists(path)) return 0;
        using var file = File.OpenRead(path);
        Span<byte> start = stackalloc byte[64];
        start = start[..file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false)];
        var header = start.IndexOf("\u0001vorbis"u8);
        if (header < 0 || header + SampleRateOffset + sizeof(uint) > start.Length) return 0;
        var sampleRate = BinaryPrimitives.ReadUInt32LittleEndian(start[(header + SampleRateOffset)..]);

        // The last page of the file contains the total number of samples.
        file.Seek(-Math.Min(file.Length, MaxPageSize), SeekOrigin.End);
        Span<byte> end = new byte[MaxPageSize];
        end = end[..file.ReadAtLeast(end, end.Length, throwOnEndOfStream: false)];
        var lastPage = end.LastIndexOf("OggS"u8);
        if (sampleRate == 0 || lastPage < 0 || lastPage + SampleCountOffset + sizeof(long) > end.Length) return 0;
        return BinaryPrimitives.ReadInt64LittleEndian(end[(lastPage + SampleCountOffset)..]) / (float)sampleRate;
    }
}
