using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Tells the GPU where the fields of a vertex are, for the bound vertex array. Locations are those in the vertex shader. A group of fields is given by
/// the name of the first.
/// </summary>
internal static unsafe class VertexAttributes<TVertex> where TVertex : unmanaged
{
    // OpenGL's constants for types of data.
    private const int Float = 0x1406, SignedByte = 0x1400, UnsignedByte = 0x1401;

    public static void SetFloats(uint location, int count, string firstField) => Set(location, count, Float, isNormalized: false, firstField);

    /// <summary>Sets four bytes that the shader reads as numbers from 0 to 1.</summary>
    public static void SetBytes(uint location, string firstField) => Set(location, 4, UnsignedByte, isNormalized: true, firstField);

    /// <summary>Sets four bytes that the shader reads as numbers from -1 to 1.</summary>
    public static void SetSignedBytes(uint location, string firstField) => Set(location, 4, SignedByte, isNormalized: true, firstField);

    private static void Set(uint location, int count, int type, bool isNormalized, string firstField)
    {
        var offset = (int)Marshal.OffsetOf<TVertex>(firstField);
        Rlgl.SetVertexAttribute(location, count, type, isNormalized, sizeof(TVertex), offset);
        Rlgl.EnableVertexAttribute(location);
    }
}
