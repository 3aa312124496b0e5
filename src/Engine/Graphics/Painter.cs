using System.Numerics;
using System.Runtime.CompilerServices;

namespace Quillet.Engine;

/// <summary>
/// Collects everything that is drawn in a frame, and then draws it in as few draw calls as possible. Nodes use this class to draw themselves, in
/// coordinates relative to their pivot.
/// </summary>
public sealed partial class Painter : IDisposable
{
    internal const int VerticesPerQuad = 4;

    /// <summary>Used instead of a texture for plain shapes, which don't need one.</summary>
    internal const uint NoTexture = 0;

    private Vertex[] vertices = GC.AllocateUninitializedArray<Vertex>(VerticesPerQuad * 4096, pinned: true);
    private Batch[] batches = new Batch[64];
    private int quadCount;
    private int batchCount;

    /// <summary>The <see cref="Node.DrawOrder"/> of the current node. It may be inherited from a node above it.</summary>
    private int drawOrder;

    /// <summary>The clip region of the current node; see <see cref="ClipRegions"/>.</summary>
    private int clipRegion;

    /// <summary>Whether further quads may be added to the last batch.</summary>
    private bool isBatchOpen;

    /// <summary>Whether the batches of the current camera are already in the order in which they must be drawn.</summary>
    private bool isSorted = true;

    private BatchRenderer? renderer;

    internal ClipRegions ClipRegions { get; } = new();

    /// <summary>The rectangle in pixels to which the current node is clipped.</summary>
    internal Rect ClipBounds => ClipRegions.GetBounds(clipRegion);

    internal ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quadCount * VerticesPerQuad);
    internal ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);

    /// <summary>Converts the current node's coordinates to pixels.</summary>
    public Matrix3x2 Matrix { get; private set; }

    /// <summary>Converts world coordinates to pixels.</summary>
    public Matrix3x2 ViewMatrix { get => ClipRegions.ViewMatrix; internal set => ClipRegions.ViewMatrix = value; }

    /// <summary>How many pixels a unit of the current node covers.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <summary>The current node's opacity, multiplied by that of all its ancestors.</summary>
    public float Alpha { get; private set; }

    /// <summary>Whether colours brighten what is behind them, like light, instead of covering it.</summary>
    internal bool IsAdditive { get; set; }

    // ---- Called by nodes ----

    /// <summary>Draws a filled rectangle.</summary>
    public void DrawRectangle(Rect target, Color color)
    {
        var isRotated = Matrix.M12 != 0 || Matrix.M21 != 0;
        if (isRotated) DrawRotatedRectangle(target, PackColor(color));
        else DrawQuad(NoTexture, target, uvStart: default, uvEnd: default, PackColor(color), Vertex.ShapeSharpness);
    }

    /// <summary>Draws a part of a picture. The part is given in units, counted from the picture's upper left corner.</summary>
    public void DrawPart(Picture picture, Rect source, Rect target, Color color)
    {
        if (!picture.TryPrepare()) return;
        var uvStart = picture.UvStart + source.Min * picture.UvPerUnit;
        DrawQuad(picture.Texture, target, uvStart, uvStart + source.Size * picture.UvPerUnit, PackColor(color), Vertex.PictureSharpness);
    }

    /// <summary>Draws a whole picture, stretched over a rectangle.</summary>
    public void DrawPicture(Picture picture, Rect target, Color color) => DrawPart(picture, new(Vec2.Zero, picture.Size), target, color);

    /// <summary>Draws a line through points, with round joins and ends.</summary>
    public void DrawStroke(ReadOnlySpan<Vec2> points, float width, Color color)
    {
        if (points.IsEmpty || width <= 0 || PixelsPerUnit <= 0) return;
        new Pen(this, width / 2, PackColor(color)).DrawLine(points);
    }

    // ---- Called by the engine's own nodes ----

    /// <summary>
    /// Draws a part of a texture that is as large as the screen. The part appears at its own place on the screen. The texture's rows must begin at
    /// the bottom.
    /// </summary>
    internal void DrawScreenTexture(uint texture, Rect target)
    {
        var min = target.Min / Stage.Screen.Size;
        var max = target.Max / Stage.Screen.Size;
        DrawQuad(texture, target, uvStart: (min.X, max.Y), uvEnd: (max.X, min.Y), color: uint.MaxValue, Vertex.PictureSharpness);
    }

    /// <summary>
    /// Adds quads and returns their vertices: the four corners of each quad, in the order around it. The caller must set all of them, because they
    /// contain arbitrary data.
    /// </summary>
    internal Span<Vertex> AddQuads(uint texture, int count)
    {
        ref var batch = ref batches[Math.Max(batchCount - 1, 0)];
        var fitsLastBatch = isBatchOpen && batch.DrawOrder == drawOrder && batch.ClipRegion == clipRegion && CanShareBatch(texture, batch.Texture);
        if (!fitsLastBatch)
        {
            if (batchCount == batches.Length) Array.Resize(ref batches, batchCount * 2);
            batch = ref batches[batchCount];
            batch = new Batch { DrawOrder = drawOrder, ClipRegion = clipRegion, FirstQuad = quadCount };
            batchCount++;
            if (drawOrder != 0) isSorted = false;
            isBatchOpen = true;
        }
        if (texture != NoTexture) batch.Texture = texture;
        batch.QuadCount += count;
        var firstVertex = quadCount * VerticesPerQuad;
        quadCount += count;
        if (quadCount * VerticesPerQuad > vertices.Length) Grow();
        return vertices.AsSpan(firstVertex, count * VerticesPerQuad);
    }

    /// <summary>Adds a quad with the given corners, in the order around it.</summary>
    internal void AddQuad(uint texture, in Vertex a, in Vertex b, in Vertex c, in Vertex d)
    {
        var corners = AddQuads(texture, 1);
        corners[3] = d;
        corners[2] = c;
        corners[1] = b;
        corners[0] = a;
    }

    /// <summary>Multiplies a colour by its own alpha and by that of the node, and converts it to the format of <see cref="Vertex.Color"/>.</summary>
    internal uint PackColor(in Color color)
    {
        var alpha = Math.Clamp(color.A * Alpha, 0, 1) * 255;
        return ToByte(color.R * alpha) | ToByte(color.G * alpha) << 8 | ToByte(color.B * alpha) << 16 | ToByte(IsAdditive ? 0 : alpha) << 24;
    }

    /// <summary>Whether any part of a rectangle lies inside the clip region.</summary>
    internal bool IsVisible(in Rect rect)
    {
        var clip = ClipBounds;
        var center = Vector2.Transform(rect.Center, Matrix);
        var halfWidth = (MathF.Abs(Matrix.M11) * rect.Width + MathF.Abs(Matrix.M21) * rect.Height) / 2;
        var halfHeight = (MathF.Abs(Matrix.M12) * rect.Width + MathF.Abs(Matrix.M22) * rect.Height) / 2;
        return center.X + halfWidth > clip.X && center.X - halfWidth < clip.X + clip.Width
            && center.Y + halfHeight > clip.Y && center.Y - halfHeight < clip.Y + clip.Height;
    }

    private static uint ToByte(float value) => (uint)(int)(Math.Clamp(value, 0, 255) + 0.5f);

    /// <summary>Whether quads with these two textures can be drawn in one call.</summary>
    private bool CanShareBatch(uint texture, uint batchTexture)
    {
        if (texture == batchTexture) return true;
        if (texture != NoTexture && batchTexture != NoTexture) return false;
        // Without a GPU, reading textures is slow. So shapes get their own batches, which are drawn without a texture.
        var separatesShapes = renderer is not null && OpenGl.IsSoftware;
        return !separatesShapes;
    }

    private void DrawQuad(uint texture, in Rect target, Vec2 uvStart, Vec2 uvEnd, uint color, float sharpness)
    {
        if (color == 0 || !IsVisible(target)) return;
        var corners = AddQuads(texture, 1);
        var (lowerLeft, right, up) = ToPixels(target.X, target.Y, target.Width, target.Height);
        var upperLeft = lowerLeft + up;
        var lowerRight = lowerLeft + right;
        var upperRight = lowerRight + up;
        corners[3] = new(lowerRight.X, lowerRight.Y, uvEnd.X, uvEnd.Y, color, sharpness);
        corners[2] = new(upperRight.X, upperRight.Y, uvEnd.X, uvStart.Y, color, sharpness);
        corners[1] = new(upperLeft.X, upperLeft.Y, uvStart.X, uvStart.Y, color, sharpness);
        corners[0] = new(lowerLeft.X, lowerLeft.Y, uvStart.X, uvEnd.Y, color, sharpness);
    }

    /// <summary>Converts a rectangle of the current node to pixels. Returns the given corner, and the vectors along the two sides that begin there.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private (Vec2 Corner, Vec2 Right, Vec2 Up) ToPixels(float x, float y, float width, float height)
    {
        var m = Matrix;
        var corner = new Vec2(x * m.M11 + y * m.M21 + m.M31, x * m.M12 + y * m.M22 + m.M32);
        return (corner, new(width * m.M11, width * m.M12), new(height * m.M21, height * m.M22));
    }

    // ---- Called by the renderer ----

    /// <summary>Begins a new frame.</summary>
    internal void Clear()
    {
        quadCount = 0;
        batchCount = 0;
        isBatchOpen = false;
        isSorted = true;
        ClipRegions.Clear();
    }

    /// <summary>Sets the state of the node that is drawn next.</summary>
    internal void BeginNode(in Matrix3x2 matrix, float alpha, int drawOrder, int clipRegion)
    {
        Matrix = matrix;
        Alpha = alpha;
        IsAdditive = false;
        this.drawOrder = drawOrder;
        this.clipRegion = clipRegion;
        PixelsPerUnit = matrix.M12 == 0 ? MathF.Abs(matrix.M22) : MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));
    }

    /// <summary>Sorts the batches of a camera by the order of their nodes. Returns the index of the next camera's first batch.</summary>
    internal int EndCamera(int firstBatch)
    {
        // The sort may swap batches of equal draw order. Comparing their first quads too keeps those in the order of the tree.
        if (!isSorted)
        {
            batches.AsSpan(firstBatch, batchCount - firstBatch)
                .Sort(static (a, b) => a.DrawOrder != b.DrawOrder ? a.DrawOrder.CompareTo(b.DrawOrder) : a.FirstQuad.CompareTo(b.FirstQuad));
        }
        isSorted = true;
        isBatchOpen = false;
        return batchCount;
    }

    /// <summary>Draws everything that has been collected.</summary>
    internal void Flush()
    {
        renderer ??= new BatchRenderer();
        renderer.Draw(Vertices, Batches, ClipRegions);
    }

    public void Dispose() => renderer?.Dispose();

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
        /// <summary>The texture of the batch; <see cref="NoTexture"/> if the batch only has shapes.</summary>
        public uint Texture;

        public int DrawOrder;
        public int ClipRegion;
        public int FirstQuad;
        public int QuadCount;
    }
}
