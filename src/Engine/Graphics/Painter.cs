using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// Collects all pictures, letters and shapes of a frame in one list of vertices, and draws them at the end in as few draw calls as the textures
/// allow. Nodes call this to draw themselves. Coordinates are in units, relative to the pivot of the node.
/// </summary>
public sealed partial class Painter : IDisposable
{
    private const int VerticesPerQuad = 4;

    private Vertex[] vertices = GC.AllocateUninitializedArray<Vertex>(VerticesPerQuad * 4096, pinned: true);
    private Batch[] batches = new Batch[64];
    private int quadCount;
    private int batchCount;
    /// <summary>Drawing order and clip region of the current node.</summary>
    private int order, clipRegion;
    /// <summary>Whether further quads may be added to the last batch.</summary>
    private bool isBatchOpen;
    /// <summary>Whether the current camera's batches are already in their drawing order.</summary>
    private bool isSorted = true;
    private Device? device;

    internal ClipRegions ClipRegions { get; } = new();
    internal ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quadCount * VerticesPerQuad);
    internal ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);

    /// <summary>Converts the node's coordinates to pixels.</summary>
    public Matrix3x2 Matrix { get; private set; }
    /// <summary>Converts world coordinates to pixels.</summary>
    public Matrix3x2 ViewMatrix { get => ClipRegions.ViewMatrix; internal set => ClipRegions.ViewMatrix = value; }
    /// <summary>The scale of the current node.</summary>
    public float PixelsPerUnit { get; private set; }
    /// <summary>The current node's opacity, multiplied by that of all its ancestors.</summary>
    public float Alpha { get; private set; }
    /// <summary>Whether the colours are added to what is below instead of covering it.</summary>
    internal bool IsAdditive { get; set; }

    // ---- Called by nodes ----

    /// <summary>Draws a filled rectangle.</summary>
    public void DrawRectangle(Rect target, Color color)
    {
        if (Matrix.M12 == 0 && Matrix.M21 == 0) DrawQuad(0, target, default, default, Pack(color), Vertex.ShapeSharpness);
        else DrawRotatedRectangle(target, Pack(color));
    }

    /// <summary>Draws a part of a picture, given in the picture's own units from its upper left corner.</summary>
    public void DrawPart(Picture picture, Rect source, Rect target, Color color)
    {
        if (!picture.TryPrepare()) return;
        var uvStart = picture.UvStart + source.Min * picture.UvPerUnit;
        DrawQuad(picture.Texture, target, uvStart, uvStart + source.Size * picture.UvPerUnit, Pack(color), 0);
    }

    /// <summary>Draws a whole picture, stretched over a rectangle.</summary>
    public void DrawPicture(Picture picture, Rect target, Color color) => DrawPart(picture, new(Vec2.Zero, picture.Size), target, color);

    // ---- Called by the engine's own nodes ----

    /// <summary>Draws the part of a screen-sized texture that belongs to a rectangle of the screen. The texture's rows must begin at the bottom.</summary>
    internal void DrawScreenTexture(uint texture, Rect target)
    {
        var min = target.Min / Stage.Screen.Size;
        var max = target.Max / Stage.Screen.Size;
        DrawQuad(texture, target, (min.X, max.Y), (max.X, min.Y), uint.MaxValue, 0);
    }

    /// <summary>Adds quads and returns their vertices, four for each. The vertices are uninitialised, so the caller must set all of them.</summary>
    /// <param name="texture">0 for shapes, which have no texture.</param>
    internal Span<Vertex> AddQuads(uint texture, int addedQuads)
    {
        ref var batch = ref batches[Math.Max(batchCount - 1, 0)];
        var fitsLastBatch = isBatchOpen && batch.Order == order && batch.ClipRegion == clipRegion && CanShareBatch(texture, batch.Texture);
        if (!fitsLastBatch)
        {
            if (batchCount == batches.Length) Array.Resize(ref batches, batchCount * 2);
            batch = ref batches[batchCount++];
            batch = new Batch { Order = order, ClipRegion = clipRegion, FirstQuad = quadCount };
            if (order != 0) isSorted = false;
            isBatchOpen = true;
        }
        if (texture != 0) batch.Texture = texture;
        batch.Count += addedQuads;
        var firstVertex = quadCount * VerticesPerQuad;
        quadCount += addedQuads;
        if (quadCount * VerticesPerQuad > vertices.Length) Grow();
        return vertices.AsSpan(firstVertex, addedQuads * VerticesPerQuad);
    }

    /// <summary>Converts a colour to the format of <see cref="Vertex.Color"/>: multiplied by its own alpha and that of the node.</summary>
    internal uint Pack(in Color color)
    {
        var alpha = Math.Clamp(color.A * Alpha, 0, 1) * 255;
        return ToByte(color.R * alpha) | ToByte(color.G * alpha) << 8 | ToByte(color.B * alpha) << 16 | ToByte(IsAdditive ? 0 : alpha) << 24;
    }

    /// <summary>Whether any part of a rectangle lies inside the clip region.</summary>
    internal bool IsVisible(in Rect rect)
    {
        var clip = ClipRegions.GetBounds(clipRegion);
        var center = Vector2.Transform(rect.Center, Matrix);
        var halfWidth = (MathF.Abs(Matrix.M11) * rect.Width + MathF.Abs(Matrix.M21) * rect.Height) / 2;
        var halfHeight = (MathF.Abs(Matrix.M12) * rect.Width + MathF.Abs(Matrix.M22) * rect.Height) / 2;
        return center.X + halfWidth > clip.X && center.X - halfWidth < clip.X + clip.Width
            && center.Y + halfHeight > clip.Y && center.Y - halfHeight < clip.Y + clip.Height;
    }

    private static uint ToByte(float value) => (uint)(int)(Math.Clamp(value, 0, 255) + 0.5f);

    /// <summary>Whether quads with these textures can be drawn in one call. 0 stands for shapes, which have no texture.</summary>
    private bool CanShareBatch(uint texture, uint batchTexture)
    {
        if (texture == batchTexture) return true;
        if (texture != 0 && batchTexture != 0) return false;
        // Without a GPU, looking up textures takes most of the time. Shapes then get batches of their own, which are drawn without textures.
        var separatesShapes = device is not null && Gl.IsSoftware;
        return !separatesShapes;
    }

    private void DrawQuad(uint texture, in Rect target, Vec2 uvStart, Vec2 uvEnd, uint color, float sharpness)
    {
        if (color == 0 || !IsVisible(target)) return;
        var corners = AddQuads(texture, 1);
        var m = Matrix;
        var (x, y) = (target.X * m.M11 + target.Y * m.M21 + m.M31, target.X * m.M12 + target.Y * m.M22 + m.M32);
        var (rightX, rightY) = (target.Width * m.M11, target.Width * m.M12);
        var (upX, upY) = (target.Height * m.M21, target.Height * m.M22);
        corners[3] = new(x + rightX, y + rightY, uvEnd.X, uvEnd.Y, color, sharpness);
        corners[2] = new(x + rightX + upX, y + rightY + upY, uvEnd.X, uvStart.Y, color, sharpness);
        corners[1] = new(x + upX, y + upY, uvStart.X, uvStart.Y, color, sharpness);
        corners[0] = new(x, y, uvStart.X, uvEnd.Y, color, sharpness);
    }

    // ---- Called by the renderer ----

    internal void Clear()
    {
        quadCount = 0;
        batchCount = 0;
        isBatchOpen = false;
        isSorted = true;
        ClipRegions.Clear();
    }

    /// <summary>Sets the state of the node that is drawn next.</summary>
    internal void BeginNode(in Matrix3x2 matrix, float alpha, int newOrder, int newClipRegion)
    {
        Matrix = matrix;
        Alpha = alpha;
        IsAdditive = false;
        order = newOrder;
        clipRegion = newClipRegion;
        PixelsPerUnit = matrix.M12 == 0 ? MathF.Abs(matrix.M22) : MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));
    }

    /// <summary>Sorts the batches of a camera by the order of their nodes. Returns the index of the next camera's first batch.</summary>
    internal int EndCamera(int firstBatch)
    {
        // The sort isn't stable. Comparing the index of the first quad too keeps nodes of the same order in the sequence of the tree.
        if (!isSorted)
        {
            batches.AsSpan(firstBatch, batchCount - firstBatch)
                .Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.FirstQuad.CompareTo(b.FirstQuad));
        }
        isSorted = true;
        isBatchOpen = false;
        return batchCount;
    }

    /// <summary>Draws everything that has been collected.</summary>
    internal void Flush()
    {
        device ??= new Device();
        device.Draw(Vertices, Batches, ClipRegions);
    }

    public void Dispose() => device?.Dispose();

    private void Grow()
    {
        var newLength = Math.Max(vertices.Length * 2, quadCount * VerticesPerQuad);
        var grown = GC.AllocateUninitializedArray<Vertex>(newLength, pinned: true);
        vertices.CopyTo(grown, 0);
        vertices = grown;
    }

    /// <summary>Consecutive quads that can be drawn in one call.</summary>
    internal struct Batch
    {
        /// <summary>0 if the batch only has shapes.</summary>
        public uint Texture;
        public int Order;
        public int ClipRegion;
        /// <summary>Index of the first quad.</summary>
        public int FirstQuad;
        /// <summary>Number of quads.</summary>
        public int Count;
    }
}

/// <summary>A vertex in the layout that the shaders read.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    /// <summary>
    /// Marks a vertex as part of a shape, which has no texture. U and V then hold the vertex's offset from the middle of the shape. The edge of the
    /// shape is where this offset has a length of 1.
    /// </summary>
    public const float ShapeSharpness = -1;

    public float X, Y, U, V;
    /// <summary>Red, green and blue are multiplied by alpha.</summary>
    public uint Color;
    /// <summary>The texture's colour channel that holds the letter: 255 in the byte of that channel, 0 in the others.</summary>
    public uint Channel;
    /// <summary>The value of the distance field, from 0 to 1, at which the letter ends.</summary>
    public float Edge;
    /// <summary>How many pixels a distance of 1 covers; negative for shapes, 0 for pictures.</summary>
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
