/*
 * Keeps the vertices of a frame, and the indexes that join them into triangles, in GPU buffers
 * tied to one vertex array. Fill uploads a frame and leaves the vertex array bound; it calls
 * Allocate first if the quads don't fit. Allocate replaces the buffers through Dispose, so their
 * old content is lost.
 */
using System.Numerics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Holds the quads of a frame in GPU memory. The buffer grows when a frame has more quads.</summary>
internal sealed unsafe class QuadBuffer : IDisposable
{
    public const int IndexesPerQuad = 6;

    private uint vertexArray;
    private uint vertexBuffer;
    private uint indexBuffer;

    /// <summary>The number of quads for which the buffer has room.</summary>
    private int capacity;

    public void Fill(ReadOnlySpan<Vertex> vertices)
    {
        var quadCount = vertices.Length / Painter.VerticesPerQuad;
        // Rounding up, such as from 5 quads to 8, avoids a new allocation each time a frame grows
        // slightly.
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
        // Makes a second call do nothing, and the next Fill that has quads allocate again.
        capacity = 0;
    }

    private void Allocate(int quads)
    {
        Dispose();
        capacity = quads;
        vertexArray = Rlgl.LoadVertexArray();
        // Must be bound before the steps below, because it records the attribute layout and the
        // index buffer.
        Rlgl.EnableVertexArray(vertexArray);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, quads * Painter.VerticesPerQuad * sizeof(Vertex), dynamic: true);
        // The first arguments must match the layout locations in ShaderCode.Vertex.
        VertexAttributes<Vertex>.SetFloats(0, count: 2, nameof(Vertex.X));
        VertexAttributes<Vertex>.SetFloats(1, count: 2, nameof(Vertex.U));
        VertexAttributes<Vertex>.SetBytes(2, nameof(Vertex.Color));
        VertexAttributes<Vertex>.SetBytes(3, nameof(Vertex.Channel));
        VertexAttributes<Vertex>.SetFloats(4, count: 2, nameof(Vertex.Edge));
        var indexes = CreateIndexes(quads);
        fixed (uint* data = indexes) indexBuffer = Rlgl.LoadVertexBufferElement(data, indexes.Length * sizeof(uint), dynamic: false);
    }

    /// <summary>Returns the vertex indexes of two triangles per quad.</summary>
    private static uint[] CreateIndexes(int quads)
    {
        // Both triangles share the diagonal from 0 to 2. With four vertices per quad, quad 1 gets
        // 4, 5, 6, 4, 6, 7.
        ReadOnlySpan<uint> triangles = [0, 1, 2, 0, 2, 3];
        var indexes = new uint[quads * IndexesPerQuad];
        for (var quad = 0; quad < quads; quad++)
            for (var i = 0; i < IndexesPerQuad; i++)
                indexes[quad * IndexesPerQuad + i] = (uint)(quad * Painter.VerticesPerQuad) + triangles[i];
        return indexes;
    }
}
