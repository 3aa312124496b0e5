using Raylib_cs;

namespace Quillet.Engine;

/// <summary>A model in GPU memory. It stays there until the window closes.</summary>
internal sealed unsafe class SolidBuffer
{
    // OpenGL's constants for types of data.
    private const int Float = 0x1406, SignedByte = 0x1400, UnsignedByte = 0x1401;

    private static readonly Dictionary<Model, SolidBuffer> Buffers = [];

    private readonly uint vertexArray = Rlgl.LoadVertexArray();
    private readonly uint vertexBuffer;
    private readonly uint indexBuffer;
    private readonly int visibleIndexCount;

    private SolidBuffer(Model model)
    {
        Rlgl.EnableVertexArray(vertexArray);
        fixed (Model.Vertex* data = model.Vertices) vertexBuffer = Rlgl.LoadVertexBuffer(data, model.Vertices.Length * sizeof(Model.Vertex), false);
        // Tells the GPU where each field of a Model.Vertex begins. The first argument is the field's location in the vertex shader.
        SetAttribute(0, count: 3, Float, isNormalized: false, offset: 0);
        SetAttribute(1, count: 4, SignedByte, isNormalized: true, offset: 12);
        SetAttribute(2, count: 4, UnsignedByte, isNormalized: true, offset: 16);
        fixed (ushort* data = model.Triangles) indexBuffer = Rlgl.LoadVertexBufferElement(data, model.Triangles.Length * sizeof(ushort), false);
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
        Buffers.Clear();
    }

    private static void SetAttribute(uint index, int count, int type, bool isNormalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, count, type, isNormalized, sizeof(Model.Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
