using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>A vertex in the layout that the shaders read.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    /// <summary>
    /// The <see cref="Sharpness"/> of a vertex that belongs to a shape. Shapes have no texture, so U and V hold the offset from the middle of the
    /// shape. The shape's edge is at a distance of 1.
    /// </summary>
    public const float ShapeSharpness = -1;

    /// <summary>The <see cref="Sharpness"/> of a vertex that belongs to a picture.</summary>
    public const float PictureSharpness = 0;

    public float X, Y, U, V;

    /// <summary>The colour. Red, green and blue are already multiplied by alpha.</summary>
    public uint Color;

    /// <summary>The colour channel of the texture that contains the letter. The byte of this channel is 255, the other bytes are 0.</summary>
    public uint Channel;

    /// <summary>The value of the distance field, from 0 to 1, at which the letter ends.</summary>
    public float Edge;

    /// <summary>
    /// How sharp a letter's edge is: the number of pixels over which the distance field goes from 0 to 1. Negative for shapes, and 0 for pictures.
    /// </summary>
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
