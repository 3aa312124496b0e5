using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// What nodes draw with. Everything of a frame, pictures, letters and plain shapes alike, goes into one list of
/// corners and is handed to the graphics card at once, in as few calls as the textures allow.
/// Places are in units around the own pivot of the node that draws.
/// </summary>
public sealed partial class Painter : IDisposable
{
    private Vertex[] vertices = GC.AllocateUninitializedArray<Vertex>(4 * 4096, pinned: true);
    private Batch[] batches = new Batch[64];
    private int quads;
    private int count;
    private int order;
    private int clipRegion;
    private bool open;
    private bool sorted = true;
    private Device? device;

    internal ClipRegions ClipRegions { get; } = new();
    internal ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quads * 4);
    internal ReadOnlySpan<Batch> Batches => batches.AsSpan(0, count);

    /// <summary>Whether shapes aren't drawn together with pictures: to look up a texture takes a processor most of its time, and they need none.</summary>
    private bool PartsShapes => device is not null && Gl.IsSoftware;

    /// <summary>From the node's units to pixels.</summary>
    public Matrix3x2 Matrix { get; private set; }
    /// <summary>From the world to pixels.</summary>
    public Matrix3x2 ViewMatrix { get => ClipRegions.View; internal set => ClipRegions.View = value; }
    /// <summary>How many pixels a unit takes.</summary>
    public float PixelsPerUnit { get; private set; }
    /// <summary>How much is seen of the node, with all above it counted in.</summary>
    public float Alpha { get; private set; }
    /// <summary>Whether what the node draws covers nothing, and only makes brighter what lies below.</summary>
    internal bool IsAdditive { get; set; }

    // ---- what nodes call ----

    /// <summary>A plain rectangle.</summary>
    public void Box(Rect to, Color color)
    {
        if (Matrix.M12 == 0 && Matrix.M21 == 0) Quad(0, to, default, default, Pack(color), Vertex.ShapeSharpness);
        else TurnedBox(to, Pack(color));
    }

    /// <summary>A part of a picture, given in the picture's own units from its upper left corner.</summary>
    public void Part(Picture picture, Rect from, Rect to, Color color)
    {
        if (!picture.TryUse()) return;
        var start = picture.UvStart + from.Min * picture.UvPerUnit;
        Quad(picture.Texture, to, start, start + from.Size * picture.UvPerUnit, Pack(color), 0);
    }

    /// <summary>A whole picture, stretched.</summary>
    public void Picture(Picture picture, Rect to, Color color) => Part(picture, new(Vec2.Zero, picture.Size), to, color);

    // ---- what the engine's own widgets call ----

    /// <summary>A part of a texture that was drawn on this card for the whole screen, its rows beginning at the bottom.</summary>
    internal void Texture(uint texture, Rect to)
    {
        var (from, till) = (to.Min / Stage.Screen.Size, to.Max / Stage.Screen.Size);
        Quad(texture, to, (from.X, till.Y), (till.X, from.Y), uint.MaxValue, 0);
    }

    /// <summary>Makes room for so many quads, four corners each, to be filled by the caller: all of them.</summary>
    internal Span<Vertex> Reserve(uint texture, int number)
    {
        ref var batch = ref batches[Math.Max(count - 1, 0)];
        if (!open || batch.Order != order || batch.ClipRegion != clipRegion
            || (texture != batch.Texture && (PartsShapes || (texture != 0 && batch.Texture != 0))))
        {
            if (count == batches.Length) Array.Resize(ref batches, count * 2);
            batch = ref batches[count++];
            batch = new Batch { Order = order, ClipRegion = clipRegion, First = quads };
            if (order != 0) sorted = false;
            open = true;
        }
        if (texture != 0) batch.Texture = texture;
        batch.Count += number;
        var first = quads * 4;
        quads += number;
        if (quads * 4 > vertices.Length) Grow();
        return vertices.AsSpan(first, number * 4);
    }

    /// <summary>A colour as the corners hold it: multiplied by its alpha and that of the node.</summary>
    internal uint Pack(in Color color)
    {
        var alpha = Math.Clamp(color.A * Alpha, 0, 1) * 255;
        return Byte(color.R * alpha) | Byte(color.G * alpha) << 8 | Byte(color.B * alpha) << 16 | Byte(IsAdditive ? 0 : alpha) << 24;
    }

    private static uint Byte(float value) => (uint)(int)(Math.Clamp(value, 0, 255) + 0.5f);

    /// <summary>Whether any of a rectangle around the own pivot can be seen.</summary>
    internal bool IsVisible(in Rect rect)
    {
        var seen = ClipRegions.Bounds(clipRegion);
        var center = Vector2.Transform(rect.Center, Matrix);
        var x = (MathF.Abs(Matrix.M11) * rect.Width + MathF.Abs(Matrix.M21) * rect.Height) / 2;
        var y = (MathF.Abs(Matrix.M12) * rect.Width + MathF.Abs(Matrix.M22) * rect.Height) / 2;
        return center.X + x > seen.X && center.X - x < seen.X + seen.Width && center.Y + y > seen.Y && center.Y - y < seen.Y + seen.Height;
    }

    private void Quad(uint texture, in Rect to, Vec2 uv0, Vec2 uv1, uint color, float sharp)
    {
        if (color == 0 || !IsVisible(to)) return;
        var corners = Reserve(texture, 1);
        var m = Matrix;
        var (x, y) = (to.X * m.M11 + to.Y * m.M21 + m.M31, to.X * m.M12 + to.Y * m.M22 + m.M32);
        var (rightX, rightY) = (to.Width * m.M11, to.Width * m.M12);
        var (upX, upY) = (to.Height * m.M21, to.Height * m.M22);
        corners[3] = new(x + rightX, y + rightY, uv1.X, uv1.Y, color, sharp);
        corners[2] = new(x + rightX + upX, y + rightY + upY, uv1.X, uv0.Y, color, sharp);
        corners[1] = new(x + upX, y + upY, uv0.X, uv0.Y, color, sharp);
        corners[0] = new(x, y, uv0.X, uv1.Y, color, sharp);
    }

    // ---- what the renderer calls ----

    internal void Begin()
    {
        quads = count = 0;
        open = false;
        sorted = true;
        ClipRegions.Clear();
    }

    /// <summary>Everything from here on is drawn for this node.</summary>
    internal void BeginNode(in Matrix3x2 matrix, float alpha, int newOrder, int newClipRegion)
    {
        Matrix = matrix;
        Alpha = alpha;
        IsAdditive = false;
        order = newOrder;
        clipRegion = newClipRegion;
        PixelsPerUnit = matrix.M12 == 0 ? MathF.Abs(matrix.M22) : MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));
    }

    /// <summary>Ends one camera's picture: what was lifted comes after the rest, what was lowered before it.</summary>
    internal int EndCamera(int firstBatch)
    {
        // Stable, because batches that follow each other in the tree also begin later in the list of corners.
        if (!sorted)
        {
            batches.AsSpan(firstBatch, count - firstBatch)
                .Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.First.CompareTo(b.First));
        }
        sorted = true;
        open = false;
        return count;
    }

    /// <summary>Hands all to the graphics card.</summary>
    internal void End()
    {
        device ??= new Device();
        device.Draw(Vertices, Batches, ClipRegions);
    }

    public void Dispose() => device?.Dispose();

    private void Grow()
    {
        var grown = GC.AllocateUninitializedArray<Vertex>(Math.Max(vertices.Length * 2, quads * 4), pinned: true);
        vertices.CopyTo(grown, 0);
        vertices = grown;
    }

    /// <summary>Quads that follow each other and need the same state.</summary>
    internal struct Batch
    {
        public uint Texture;
        public int Order;
        public int ClipRegion;
        public int First;
        public int Count;
    }
}

/// <summary>A corner as the shader reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    /// <summary>The sharpness that stands for a shape: u and v tell how far from its middle a point is, 1 being its edge.</summary>
    public const float ShapeSharpness = -1;

    public float X, Y, U, V;
    /// <summary>Multiplied by alpha.</summary>
    public uint Color;
    /// <summary>Which of the texture's channels holds the letter.</summary>
    public uint Channel;
    /// <summary>Where in the field of distances the letter ends.</summary>
    public float Edge;
    /// <summary>0 for a picture, above for a letter, below for a shape: how many pixels one unit of distance takes.</summary>
    public float Sharpness;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vertex(float x, float y, float u, float v, uint color, float sharp, float edge = 0, uint channel = 0) =>
        (X, Y, U, V, Color, Channel, Edge, Sharpness) = (x, y, u, v, color, channel, edge, sharp);
}
