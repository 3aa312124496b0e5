using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>What was drawn in the previous frame. The next frame is compared with it, to find the part that hasn't changed.</summary>
internal sealed class PreviousFrame
{
    private readonly List<BatchDescription> batches = [];
    private Vertex[] vertices = [];
    private int textureVersion;
    private Vec2 screenSize;

    /// <summary>
    /// Returns how many batches of a new frame, counted from the first, are the same as in the previous one. The new frame then takes the place of the
    /// previous one.
    /// </summary>
    /// <param name="newTextureVersion">A number that changes whenever the content of any texture does.</param>
    public int CompareAndReplace(
        ReadOnlySpan<Vertex> newVertices, ReadOnlySpan<Painter.Batch> newBatches, ClipRegions regions, int newTextureVersion)
    {
        var isComparable = newTextureVersion == textureVersion && screenSize == Stage.Screen.Size;
        var unchangedCount = isComparable ? CountUnchanged(newVertices, newBatches, regions) : 0;
        textureVersion = newTextureVersion;
        screenSize = Stage.Screen.Size;
        if (vertices.Length < newVertices.Length) vertices = new Vertex[newVertices.Length * 2];
        newVertices.CopyTo(vertices);
        batches.Clear();
        foreach (ref readonly var batch in newBatches) batches.Add(Describe(batch, regions));
        return unchangedCount;
    }

    private int CountUnchanged(ReadOnlySpan<Vertex> newVertices, ReadOnlySpan<Painter.Batch> newBatches, ClipRegions regions)
    {
        for (var i = 0; i < newBatches.Length; i++)
        {
            ref readonly var batch = ref newBatches[i];
            if (i == batches.Count || batches[i] != Describe(batch, regions)) return i;
            // A batch with a mask always counts as changed, because the shapes of masks aren't stored for the comparison.
            if (regions[batch.ClipRegion].InnermostMask != ClipRegions.NoMask) return i;
            var firstVertex = batch.FirstQuad * Painter.VerticesPerQuad;
            var vertexCount = batch.QuadCount * Painter.VerticesPerQuad;
            var newBytes = MemoryMarshal.AsBytes(newVertices.Slice(firstVertex, vertexCount));
            var oldBytes = MemoryMarshal.AsBytes(vertices.AsSpan(firstVertex, vertexCount));
            if (!newBytes.SequenceEqual(oldBytes)) return i;
        }
        return newBatches.Length;
    }

    private static BatchDescription Describe(in Painter.Batch batch, ClipRegions regions) =>
        new(batch.Texture, batch.FirstQuad, batch.QuadCount, regions.GetBounds(batch.ClipRegion));

    /// <summary>A batch is unchanged if these values and its vertices are the same as in the previous frame.</summary>
    /// <param name="FirstQuad">
    /// Shows where the vertices are. They move if a node that comes earlier in the tree, but is drawn later, gets more quads.
    /// </param>
    private readonly record struct BatchDescription(uint Texture, int FirstQuad, int QuadCount, Rect Bounds);
}
