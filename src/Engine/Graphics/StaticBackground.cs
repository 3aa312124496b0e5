using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// Finds the part of a frame that is drawn first and hasn't changed for some frames, such as the landscape of a map that isn't scrolled. Without a GPU,
/// this part is copied from the screen once, and the copy is used in the following frames.
/// </summary>
internal sealed class StaticBackground
{
    /// <summary>
    /// A background with fewer quads than this isn't copied, because a copy takes some milliseconds and as much memory as the screen.
    /// </summary>
    private const int MinQuads = 100;

    /// <summary>For how many frames the background must stay the same before it is copied.</summary>
    private const int MinStableFrames = 3;

    private readonly List<(uint Texture, int QuadCount, Rect Bounds)> previousBatches = [];
    private Vertex[] previousVertices = [];
    private int previousTextureVersion;
    private Vec2 previousScreenSize;

    /// <summary>How many batches at the start of the previous frame were the same as in the frame before it.</summary>
    private int previousUnchangedCount;

    private int stableFrameCount;

    /// <summary>How many batches the current copy of the background contains.</summary>
    private int copiedBatchCount;

    /// <summary>
    /// Compares a frame with the previous one. Returns how many batches are already in the copy and needn't be drawn, and after how many batches a
    /// new copy should be made (0 for no new copy).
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
        if (!ShouldCopy(unchangedCount, batches)) return (copied, CopyAfter: 0);
        copiedBatchCount = unchangedCount;
        return (copied, CopyAfter: unchangedCount);
    }

    /// <summary>Whether the unchanged part of the frame is stable, larger than the current copy, and large enough for a new one.</summary>
    private bool ShouldCopy(int unchangedCount, ReadOnlySpan<Painter.Batch> batches)
    {
        if (stableFrameCount < MinStableFrames || unchangedCount <= copiedBatchCount) return false;
        ref readonly var lastUnchanged = ref batches[unchangedCount - 1];
        var quadCount = lastUnchanged.FirstQuad + lastUnchanged.QuadCount;
        return quadCount >= MinQuads;
    }

    /// <summary>Returns how many batches, counted from the first, are the same as in the previous frame.</summary>
    private int CountUnchanged(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Painter.Batch> batches, ClipRegions regions)
    {
        for (var i = 0; i < batches.Length; i++)
        {
            ref readonly var batch = ref batches[i];
            if (i == previousBatches.Count || previousBatches[i] != Describe(batch, regions)) return i;
            // A batch with a mask always counts as changed, because the shapes of masks aren't stored for the comparison.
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
