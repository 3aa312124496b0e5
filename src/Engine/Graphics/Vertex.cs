using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>A vertex in the layout that the shaders read.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    /// <summary>
    /// Marks a vertex as part of a shape, which has no texture. U and V then hold the vertex's offset from the middle of the shape. The edge of the
    /// shape is where this offset has a length of 1.
    /// </summary>
    public const float ShapeSharpness = -1;

    /// <summary>Marks a vertex as part of a picture.</summary>
    public const float PictureSharpness = 0;

    public float X, Y, U, V;

    /// <summary>Red, green and blue are multiplied by alpha.</summary>
    public uint Color;

    /// <summary>The texture's colour channel that holds the letter: 255 in the byte of that channel, 0 in the others.</summary>
    public uint Channel;

    /// <summary>The value of the distance field, from 0 to 1, at which the letter ends.</summary>
    public float Edge;

    /// <summary>How many pixels a distance of 1 covers; negative for shapes, and 0 for pictures, which have no distance field.</summary>
    public float Sharpness;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vertex(float x, float y, float u, float v, uint color, float sharpness, float edge = 0, uint channel = 0)
    {
        (X, Y, U, V) = (x, y, u, v);
        Color = color;
        Channel = channel;
        Edge = edge;
        Sharpness = sharpness;
    }
}
