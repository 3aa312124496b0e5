/*
 * Uploads each model's vertices and triangles to the GPU once and draws them from there. Get
 * returns the buffer cached for a model or creates it, so solids that share a model also share one
 * upload. SolidShader.Close calls Close, which releases all buffers.
 */
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>A model in GPU memory. It stays there until the window closes.</summary>
internal sealed unsafe class SolidBuffer
{
    private static readonly Dictionary<Model, SolidBuffer> Buffers = [];

    private readonly uint vertexArray = Rlgl.LoadVertexArray();
    private readonly uint vertexBuffer;
    private readonly uint indexBuffer;
    private readonly int visibleIndexCount;

    private SolidBuffer(Model model)
    {
        // The vertex array must be bound first, because it records the attribute layout and the
        // index buffer that are set below.
        Rlgl.EnableVertexArray(vertexArray);
        fixed (Model.Vertex* data = model.Vertices) vertexBuffer = Rlgl.LoadVertexBuffer(data, model.Vertices.Length * sizeof(Model.Vertex), false);
        // The locations 0 to 2 must match the layout in SolidShaderCode.Vertex.
        VertexAttributes<Model.Vertex>.SetFloats(0, count: 3, nameof(Model.Vertex.Position));
        VertexAttributes<Model.Vertex>.SetSignedBytes(1, nameof(Model.Vertex.NormalX));
        VertexAttributes<Model.Vertex>.SetBytes(2, nameof(Model.Vertex.Red));
        fixed (ushort* data = model.Triangles) indexBuffer = Rlgl.LoadVertexBufferElement(data, model.Triangles.Length * sizeof(ushort), false);
        // Each triangle has three indices, so 200 visible triangles give 600.
        visibleIndexCount = model.VisibleTriangleCount * 3;
    }

    public static SolidBuffer Get(Model model)
    {
        if (Buffers.TryGetValue(model, out var existing)) return existing;
        var buffer = new SolidBuffer(model);
        Buffers[model] = buffer;
        return buffer;
    }

    public void Draw()
    {
        Rlgl.EnableVertexArray(vertexArray);
        OpenGl.DrawShortTriangles(visibleIndexCount);
    }

    internal static void Close()
    {
        foreach (var buffer in Buffers.Values)
        {
            Rlgl.UnloadVertexArray(buffer.vertexArray);
            Rlgl.UnloadVertexBuffer(buffer.vertexBuffer);
            Rlgl.UnloadVertexBuffer(buffer.indexBuffer);
        }
        // Without this, Get would return buffers whose GPU objects are gone.
        Buffers.Clear();
    }
}
