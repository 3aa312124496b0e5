using System.Numerics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Holds the quads of a frame in GPU memory. The buffer grows when a frame has more quads.</summary>
internal sealed unsafe class QuadBuffer : IDisposable
{
    public const int IndexesPerQuad = 6;

    // OpenGL's constants for types of data.
    private const int Float = 0x1406, UnsignedByte = 0x1401;

    private uint vertexArray;
    private uint vertexBuffer;
    private uint indexBuffer;

    /// <summary>The number of quads for which the buffer has room.</summary>
    private int capacity;

    public void Fill(ReadOnlySpan<Vertex> vertices)
    {
        var quadCount = vertices.Length / Painter.VerticesPerQuad;
        if (quadCount > capacity) Allocate((int)BitOperations.RoundUpToPowerOf2((uint)quadCount));
        Rlgl.EnableVertexArray(vertexArray);
        if (vertices.IsEmpty) return;
        fixed (Vertex* data = vertices) Rlgl.UpdateVertexBuffer(vertexBuffer, data, vertices.Length * sizeof(Vertex), 0);
    }

    public void Dispose()
    {
        if (capacity == 0) return;
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
        capacity = 0;
    }

    private void Allocate(int quads)
    {
        Dispose();
        capacity = quads;
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, quads * Painter.VerticesPerQuad * sizeof(Vertex), dynamic: true);
        // Tells the GPU where each field of a Vertex begins. The first argument is the field's location in the vertex shader.
        SetAttribute(0, count: 2, Float, isNormalized: false, offset: 0);
        SetAttribute(1, count: 2, Float, isNormalized: false, offset: 8);
        SetAttribute(2, count: 4, UnsignedByte, isNormalized: true, offset: 16);
        SetAttribute(3, count: 4, UnsignedByte, isNormalized: true, offset: 20);
        SetAttribute(4, count: 2, Float, isNormalized: false, offset: 24);
        var indexes = CreateIndexes(quads);
        fixed (uint* data = indexes) indexBuffer = Rlgl.LoadVertexBufferElement(data, indexes.Length * sizeof(uint), dynamic: false);
    }

    /// <summary>Returns the vertex indexes of two triangles per quad.</summary>
    private static uint[] CreateIndexes(int quads)
    {
        ReadOnlySpan<uint> triangles = [0, 1, 2, 0, 2, 3];
        var indexes = new uint[quads * IndexesPerQuad];
        for (var quad = 0; quad < quads; quad++)
            for (var i = 0; i < IndexesPerQuad; i++)
                indexes[quad * IndexesPerQuad + i] = (uint)(quad * Painter.VerticesPerQuad) + triangles[i];
        return indexes;
    }

    private static void SetAttribute(uint index, int count, int type, bool isNormalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, count, type, isNormalized, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
