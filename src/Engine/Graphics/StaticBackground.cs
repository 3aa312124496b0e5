using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// Finds the batches at the start of a frame that haven't changed for some frames, such as the land and trees of a map that isn't scrolled.
/// Without a GPU they are drawn once, copied from the screen, and pasted in the following frames.
/// </summary>
internal sealed class StaticBackground
{
    /// <summary>A background with fewer quads isn't copied, because a copy takes some milliseconds and as much memory as the screen.</summary>
    private const int MinQuads = 100;

    /// <summary>In how many frames in a row the background must be the same before it is copied.</summary>
    private const int MinStableFrames = 3;

    private readonly List<(uint Texture, int QuadCount, Rect Bounds)> previousBatches = [];
    private Vertex[] previousVertices = [];
    private int previousTextureVersion;
    private Vec2 previousScreenSize;

    /// <summary>How many batches at the start of the previous frame were the same as in the frame before.</summary>
    private int previousUnchangedCount;

    private int stableFrameCount;

    /// <summary>How many batches the current copy contains.</summary>
    private int copiedBatchCount;

    /// <summary>
    /// Compares a frame with the previous one. Returns how many batches needn't be drawn because the copy contains them, and after how many
    /// batches the screen should be copied again; 0 if it shouldn't.
    /// </summary>
    /// <param name="textureVersion">A number that changes whenever the content of any texture does.</param>
    public (int Copied, int CopyAfter) Update(
        ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Painter.Batch> batches, ClipRegions regions, int textureVersion)
    {
        var isComparable = textureVersion == previousTextureVersion && previousScreenSize == Stage.Screen.Size;
        var unchangedCount = isComparable ? CountUnchanged(vertices, batches, regions) : 0;
        stableFrameCount = unchangedCount == previousUnchangedCount ? stableFrameCount + 1 : 0;
        previousUnchangedCount = unchangedCount;
        previousTextureVersion = textureVersion;
        previousScreenSize = Stage.Screen.Size;
        Remember(vertices, batches, regions);

        if (unchangedCount < copiedBatchCount) copiedBatchCount = 0;
        var copied = copiedBatchCount;
        if (stableFrameCount < MinStableFrames || unchangedCount <= copied) return (copied, CopyAfter: 0);
        ref readonly var lastUnchanged = ref batches[unchangedCount - 1];
        if (lastUnchanged.FirstQuad + lastUnchanged.QuadCount < MinQuads) return (copied, CopyAfter: 0);
        copiedBatchCount = unchangedCount;
        return (copied, CopyAfter: unchangedCount);
    }

    /// <summary>Returns how many batches, counted from the first, are the same as in the previous frame.</summary>
    private int CountUnchanged(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Painter.Batch> batches, ClipRegions regions)
    {
        for (var i = 0; i < batches.Length; i++)
        {
            ref readonly var batch = ref batches[i];
            if (i == previousBatches.Count || previousBatches[i] != Describe(batch, regions)) return i;
            // The shapes of masks aren't remembered, so a masked batch counts as changed.
            if (regions[batch.ClipRegion].InnermostMask >= 0) return i;
            var first = batch.FirstQuad * Painter.VerticesPerQuad;
            var count = batch.QuadCount * Painter.VerticesPerQuad;
            var current = MemoryMarshal.AsBytes(vertices.Slice(first, count));
            var previous = MemoryMarshal.AsBytes(previousVertices.AsSpan(first, count));
            if (!current.SequenceEqual(previous)) return i;
        }
        return batches.Length;
    }

    private void Remember(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Painter.Batch> batches, ClipRegions regions)
    {
        if (previousVertices.Length < vertices.Length) previousVertices = new Vertex[vertices.Length * 2];
        vertices.CopyTo(previousVertices);
        previousBatches.Clear();
        foreach (ref readonly var batch in batches) previousBatches.Add(Describe(batch, regions));
    }

    private static (uint, int, Rect) Describe(in Painter.Batch batch, ClipRegions regions) =>
        (batch.Texture, batch.QuadCount, regions.GetBounds(batch.ClipRegion));
}
