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

    private readonly PreviousFrame previousFrame = new();

    /// <summary>How many batches at the start of the latest frame were the same as in the frame before it.</summary>
    private int unchangedBatches;

    /// <summary>For how many frames <see cref="unchangedBatches"/> has had its current value.</summary>
    private int stableFrames;

    /// <summary>How many batches the current copy of the background contains; 0 if there is no copy.</summary>
    private int copiedBatches;

    /// <summary>
    /// Compares a frame with the previous one. Returns how many batches are already in the copy and needn't be drawn, and after how many batches a
    /// new copy should be made (0 for no new copy).
    /// </summary>
    /// <param name="textureVersion">A number that changes whenever the content of any texture does.</param>
    public (int Copied, int CopyAfter) Update(
        ReadOnlySpan<Vertex> vertices, ReadOnlySpan<Painter.Batch> batches, ClipRegions regions, int textureVersion)
    {
        var unchanged = previousFrame.CompareAndReplace(vertices, batches, regions, textureVersion);
        stableFrames = unchanged == unchangedBatches ? stableFrames + 1 : 0;
        unchangedBatches = unchanged;

        var isCopyOutdated = unchangedBatches < copiedBatches;
        if (isCopyOutdated) copiedBatches = 0;
        var usableBatches = copiedBatches;
        if (!ShouldCopy(batches)) return (usableBatches, CopyAfter: 0);
        copiedBatches = unchangedBatches;
        return (usableBatches, CopyAfter: unchangedBatches);
    }

    /// <summary>Whether the unchanged part of the frame is stable, larger than the current copy, and large enough for a new one.</summary>
    private bool ShouldCopy(ReadOnlySpan<Painter.Batch> batches)
    {
        if (stableFrames < MinStableFrames || unchangedBatches <= copiedBatches) return false;
        ref readonly var lastUnchanged = ref batches[unchangedBatches - 1];
        var quadCount = lastUnchanged.FirstQuad + lastUnchanged.QuadCount;
        return quadCount >= MinQuads;
    }
}
