using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The GPU side of <see cref="Painter"/>: uploads a frame's vertices and draws its batches.</summary>
internal sealed class BatchRenderer : IDisposable
{
    /// <summary>Each frame uses another of these buffers, because the GPU may still read the buffer of the previous frame.</summary>
    private readonly QuadBuffer[] buffers = [new(), new(), new()];

    private readonly Shader plainShader = new(ShaderVariant.Plain);
    private readonly StaticBackground background = new();
    private readonly ScreenCopy backgroundCopy = new();

    /// <summary>These shaders are null until they are used for the first time.</summary>
    private Shader? maskShader, shapeShader;

    private int currentBuffer;

    /// <summary>The shader that is enabled; null if the next batch must enable one.</summary>
    private Shader? activeShader;

    /// <summary>The clip region that is applied; -1 if the next batch must apply its own.</summary>
    private int activeRegion;

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Painter.Batch> batches, ClipRegions regions)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableScissorTest();

        currentBuffer = (currentBuffer + 1) % buffers.Length;
        buffers[currentBuffer].Fill(vertices);
        DrawBatches(vertices, batches, regions);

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
        backgroundCopy.Dispose();
        Rlgl.UnloadShaderProgram(plainShader.Id);
        if (maskShader is not null) Rlgl.UnloadShaderProgram(maskShader.Id);
        if (shapeShader is not null) Rlgl.UnloadShaderProgram(shapeShader.Id);
    }

    private void DrawBatches(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Painter.Batch> batches, ClipRegions regions)
    {
        // Without a GPU, drawing is slow. So the part of the frame that hasn't changed is copied from an earlier frame.
        var (copiedBatches, copyAfter) = OpenGl.IsSoftware ? background.Update(vertices, batches, regions, OpenGl.TextureChangeCount) : default;
        if (copiedBatches > 0) backgroundCopy.Restore();

        ForgetState();
        for (var i = copiedBatches; i < batches.Length; i++)
        {
            DrawBatch(batches[i], regions);
            if (i + 1 == copyAfter) backgroundCopy.Capture();
        }
    }

    private void DrawBatch(in Painter.Batch batch, ClipRegions regions)
    {
        var mask = regions[batch.ClipRegion].InnermostMask;
        var isMasked = mask != ClipRegions.NoMask;
        var shader = GetShader(batch, isMasked);
        if (shader != activeShader)
        {
            shader.Enable(Stage.Screen.Size);
            activeShader = shader;
        }
        if (batch.ClipRegion != activeRegion)
        {
            SetScissor(regions.GetBounds(batch.ClipRegion));
            if (isMasked) shader.SetMasks(regions, mask);
            activeRegion = batch.ClipRegion;
        }
        Rlgl.EnableTexture(batch.Texture);
        if (OpenGl.IsSoftware && isMasked && regions[mask] is { OuterMask: ClipRegions.NoMask, Shape: { IsHole: true } hole })
            DrawAroundHole(hole.Bounds, regions.GetBounds(batch.ClipRegion), batch);
        else DrawTriangles(batch);
    }

    /// <summary>Makes the next batch enable its shader and apply its clip region, because other code has changed them.</summary>
    private void ForgetState()
    {
        activeShader = null;
        activeRegion = -1;
    }

    /// <summary>
    /// Draws a batch whose only mask is a hole. Masks are slow without a GPU, so the mask shader only draws the rectangle around the hole.
    /// The four strips around that rectangle need no mask.
    /// </summary>
    private void DrawAroundHole(Rect hole, Rect bounds, in Painter.Batch batch)
    {
        // One more pixel on each side for the hole's soft edge.
        var (min, max) = (hole.Min - Vec2.One, hole.Max + Vec2.One);
        var left = MathF.Floor(Math.Clamp(min.X, bounds.X, bounds.Max.X));
        var right = MathF.Ceiling(Math.Clamp(max.X, bounds.X, bounds.Max.X));
        var bottom = MathF.Floor(Math.Clamp(min.Y, bounds.Y, bounds.Max.Y));
        var top = MathF.Ceiling(Math.Clamp(max.Y, bounds.Y, bounds.Max.Y));
        DrawInside(new(left, bottom, right - left, top - bottom), batch);

        GetShader(batch, isMasked: false).Enable(Stage.Screen.Size);
        DrawInside(new(bounds.X, bounds.Y, bounds.Width, bottom - bounds.Y), batch);
        DrawInside(new(bounds.X, top, bounds.Width, bounds.Max.Y - top), batch);
        DrawInside(new(bounds.X, bottom, left - bounds.X, top - bottom), batch);
        DrawInside(new(right, bottom, bounds.Max.X - right, top - bottom), batch);
        ForgetState();
    }

    private static void DrawInside(Rect bounds, in Painter.Batch batch)
    {
        SetScissor(bounds);
        DrawTriangles(batch);
    }

    private static void DrawTriangles(in Painter.Batch batch) =>
        OpenGl.DrawTriangles(batch.FirstQuad * QuadBuffer.IndexesPerQuad, batch.QuadCount * QuadBuffer.IndexesPerQuad);

    private static void SetScissor(in Rect rect) => Rlgl.Scissor((int)rect.X, (int)rect.Y, (int)rect.Width, (int)rect.Height);

    private Shader GetShader(in Painter.Batch batch, bool isMasked)
    {
        if (isMasked) return maskShader ??= new(ShaderVariant.Masked);
        // Plain shapes need no texture. Without a GPU, a shader that reads no texture is faster.
        if (OpenGl.IsSoftware && batch.Texture == 0) return shapeShader ??= new(ShaderVariant.ShapesOnly);
        return plainShader;
    }
}
