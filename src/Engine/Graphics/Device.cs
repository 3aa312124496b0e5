/*
 * Draws a frame's batches of quads through OpenGL. Draw uploads all corners into one of three
 * Buffers, whose vertex array stays bound, then walks the batches in order and changes shader and
 * scissor rectangle only where a batch needs other ones. Where the CPU renders, Still and
 * ScreenCopy can replace the leading batches, and DrawAround keeps the mask shader to the area
 * near a hole. All of this goes through OpenGL's global state, so the order of calls matters.
 */
using System.Numerics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The graphics card's side of the painter: buffers, shaders and the calls that draw.</summary>
internal sealed unsafe class Device : IDisposable
{
    /// <summary>Written in turn, so that no frame waits for the card to finish with the one before.</summary>
    private readonly Buffer[] buffers = [new(), new(), new()];
    private readonly Shader plain = new();
    private readonly Still still = new();
    private readonly ScreenCopy copy = new();
    /// <summary>
    /// Made by the first batch that needs them, and null until then.
    /// </summary>
    private Shader? masked, shapes;
    private int turn;

    public void Draw(ReadOnlySpan<Vertex> corners, ReadOnlySpan<Painter.Batch> batches, Cuts cuts)
    {
        // Draws what Raylib has queued so far, which would otherwise come out later, over these
        // batches or with the state set below.
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableScissorTest();

        turn = (turn + 1) % buffers.Length;
        buffers[turn].Fill(corners);
        // No cut has index -1, so the first batch drawn sets both scissor rectangle and shader.
        var (cut, shader) = (-1, default(Shader));
        // The first copied batches are skipped, as copy.Show stands in for them. With a GPU both
        // numbers are 0, and copy.Take is never reached because i + 1 is at least 1.
        var (copied, next) = Gl.IsSoftware ? still.Look(corners, batches, cuts, Gl.Changes) : default;
        if (copied > 0) copy.Show();
        for (var i = copied; i < batches.Length; i++)
        {
            ref readonly var batch = ref batches[i];
            var masks = cuts[batch.Cut].Masks;
            var wanted = masks >= 0 ? masked ??= new(Shader.MostMasks) : Unmasked(batch);
            if (wanted != shader) (shader = wanted).Enable(Stage.Screen.Size);
            if (batch.Cut != cut)
            {
                cut = batch.Cut;
                Cut(cuts.Bounds(cut));
                if (masks >= 0) wanted.SetMasks(cuts, masks);
            }
            Rlgl.EnableTexture(batch.Texture);
            // Applies only to a hole with no further mask around it, as an outer mask would also
            // affect the strips drawn without masks.
            if (Gl.IsSoftware && masks >= 0 && cuts[masks] is { Outer: < 0, Shape: { Hole: true } hole })
            {
                // Leaves its own scissor rectangle and shader set, so both are forgotten
                // afterwards and the next batch sets them anew, even in the same cut.
                DrawAround(hole.Bounds, cuts.Bounds(cut), batch);
                (cut, shader) = (-1, null);
            }
            else Gl.DrawTriangles(batch.First * 6, batch.Count * 6);
            if (i + 1 == next) copy.Take();
        }

        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.DisableScissorTest();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    public void Dispose()
    {
        foreach (var buffer in buffers) buffer.Dispose();
        copy.Dispose();
        Rlgl.UnloadShaderProgram(plain.Id);
        if (masked is not null) Rlgl.UnloadShaderProgram(masked.Id);
        if (shapes is not null) Rlgl.UnloadShaderProgram(shapes.Id);
    }

    /// <summary>A processor takes long over masks, and around a hole there is nothing that they cut off.</summary>
    private void DrawAround(Rect hole, Rect seen, in Painter.Batch batch)
    {
        // One pixel of margin keeps the hole's edge inside the masked middle. In a cut of 100 by
        // 100 pixels, a hole from (40, 30) to (60, 50) gives a middle from (39, 29) to (61, 51).
        // The four strips fill the rest without overlap, so nothing transparent is blended twice.
        // Clamping leaves the middle empty if the hole lies outside the cut.
        var (from, to) = (hole.Min - Vec2.One, hole.Max + Vec2.One);
        var (left, right) = (MathF.Floor(Math.Clamp(from.X, seen.X, seen.Max.X)), MathF.Ceiling(Math.Clamp(to.X, seen.X, seen.Max.X)));
        var (below, above) = (MathF.Floor(Math.Clamp(from.Y, seen.Y, seen.Max.Y)), MathF.Ceiling(Math.Clamp(to.Y, seen.Y, seen.Max.Y)));
        // Must come first, while the mask shader is still enabled.
        Draw(batch, new(left, below, right - left, above - below));
        Unmasked(batch).Enable(Stage.Screen.Size);
        Draw(batch, new(seen.X, seen.Y, seen.Width, below - seen.Y));
        Draw(batch, new(seen.X, above, seen.Width, seen.Max.Y - above));
        Draw(batch, new(seen.X, below, left - seen.X, above - below));
        Draw(batch, new(right, below, seen.Max.X - right, above - below));
    }

    private static void Draw(in Painter.Batch batch, Rect seen)
    {
        Cut(seen);
        Gl.DrawTriangles(batch.First * 6, batch.Count * 6);
    }

    private static void Cut(in Rect seen) => Rlgl.Scissor((int)seen.X, (int)seen.Y, (int)seen.Width, (int)seen.Height);

    private Shader Unmasked(in Painter.Batch batch) => batch.Texture == 0 && Gl.IsSoftware ? shapes ??= new(pictures: false) : plain;

    /// <summary>Corners and their indexes in the card's memory.</summary>
    private sealed class Buffer : IDisposable
    {
        private const int Float = 0x1406, Byte = 0x1401;

        private uint array;
        private uint corners;
        private uint indexes;
        /// <summary>
        /// Capacity in quads; 0 means that there are no OpenGL objects to unload.
        /// </summary>
        private int room;

        public void Fill(ReadOnlySpan<Vertex> vertices)
        {
            // Corners come in fours. 400 of them need 100 quads, which makes room for 128, so a
            // slowly growing frame seldom reallocates.
            if (vertices.Length > room * 4) Make((int)BitOperations.RoundUpToPowerOf2((uint)vertices.Length / 4));
            Rlgl.EnableVertexArray(array);
            if (vertices.IsEmpty) return;
            fixed (Vertex* data = vertices) Rlgl.UpdateVertexBuffer(corners, data, vertices.Length * sizeof(Vertex), 0);
        }

        public void Dispose()
        {
            if (room == 0) return;
            Rlgl.UnloadVertexArray(array);
            Rlgl.UnloadVertexBuffer(corners);
            Rlgl.UnloadVertexBuffer(indexes);
            room = 0;
        }

        private void Make(int quads)
        {
            Dispose();
            room = quads;
            array = Rlgl.LoadVertexArray();
            // The vertex array records the attributes and the index buffer set while it is bound,
            // so Fill only has to bind the array again.
            Rlgl.EnableVertexArray(array);
            corners = Rlgl.LoadVertexBuffer(null, quads * 4 * sizeof(Vertex), true);
            Attribute(0, 2, Float, false, 0);
            Attribute(1, 2, Float, false, 8);
            Attribute(2, 4, Byte, true, 16);
            Attribute(3, 4, Byte, true, 20);
            Attribute(4, 2, Float, false, 24);
            var order = new uint[quads * 6];
            // Two triangles per quad share its first and third corners: 0, 1, 2 and 0, 2, 3, then
            // 4, 5, 6 and 4, 6, 7. Hence the factor 6 wherever a batch is drawn.
            for (uint i = 0, corner = 0; i < order.Length; i += 6, corner += 4)
                (order[i], order[i + 1], order[i + 2], order[i + 3], order[i + 4], order[i + 5]) =
                    (corner, corner + 1, corner + 2, corner, corner + 2, corner + 3);
            fixed (uint* data = order) indexes = Rlgl.LoadVertexBufferElement(data, order.Length * sizeof(uint), false);
        }

        private static void Attribute(uint index, int parts, int type, bool normalized, int offset)
        {
            Rlgl.SetVertexAttribute(index, parts, type, normalized, sizeof(Vertex), offset);
            Rlgl.EnableVertexAttribute(index);
        }
    }
}
