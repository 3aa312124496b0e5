using Raylib_cs;

namespace Quillet.Engine;

/// <summary>A model in the graphics card's memory, for as long as the window stands.</summary>
internal sealed unsafe class SolidBuffer
{
    private const int Float = 0x1406, SignedByte = 0x1400, Byte = 0x1401;

    private static readonly Dictionary<Model, SolidBuffer> Known = [];

    private readonly uint array = Rlgl.LoadVertexArray();
    private readonly uint corners;
    private readonly uint indexes;
    private readonly int count;

    private SolidBuffer(Model model)
    {
        Rlgl.EnableVertexArray(array);
        fixed (Model.Vertex* data = model.Vertices) corners = Rlgl.LoadVertexBuffer(data, model.Vertices.Length * sizeof(Model.Vertex), false);
        Attribute(0, 3, Float, false, 0);
        Attribute(1, 4, SignedByte, true, 12);
        Attribute(2, 4, Byte, true, 16);
        fixed (ushort* data = model.Triangles) indexes = Rlgl.LoadVertexBufferElement(data, model.Triangles.Length * sizeof(ushort), false);
        count = model.VisibleTriangleCount * 3;
    }

    public static SolidBuffer For(Model model)
    {
        if (!Known.TryGetValue(model, out var buffer)) Known[model] = buffer = new(model);
        return buffer;
    }

    public void Draw()
    {
        Rlgl.EnableVertexArray(array);
        Gl.DrawShortTriangles(count);
    }

    internal static void Close()
    {
        foreach (var buffer in Known.Values)
        {
            Rlgl.UnloadVertexArray(buffer.array);
            Rlgl.UnloadVertexBuffer(buffer.corners);
            Rlgl.UnloadVertexBuffer(buffer.indexes);
        }
        Known.Clear();
    }

    private static void Attribute(uint index, int parts, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, normalized, sizeof(Model.Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
