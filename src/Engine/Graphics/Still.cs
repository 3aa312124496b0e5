using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// Finds what a frame begins with and has in common with those before it, such as the land and all trees of a map that rests: where a
/// processor draws, that is copied from the screen once, and back from then on.
/// </summary>
internal sealed class Still
{
    /// <summary>In quads. A copy takes as much memory as the screen, and some milliseconds, so it is made of crowds only.</summary>
    private const int Least = 100;
    private const int Patience = 3;

    private readonly List<(uint Texture, int Count, Rect Seen)> before = [];
    private Vertex[] corners = [];
    private int textures, same, calm, copied;
    private Vec2 screen;

    /// <summary>Answers how many batches are in the copy already, and after how many a new one is to be made; 0 for none.</summary>
    /// <param name="version">Another one for textures that have changed.</param>
    public (int Copied, int Next) Look(ReadOnlySpan<Vertex> now, ReadOnlySpan<Painter.Batch> batches, Cuts cuts, int version)
    {
        var common = version == textures && screen == Stage.Screen.Size ? Compare(now, batches, cuts) : 0;
        (calm, same, textures, screen) = (common == same ? calm + 1 : 0, common, version, Stage.Screen.Size);
        Remember(now, batches, cuts);
        if (common < copied) copied = 0;
        var shown = copied;
        if (calm < Patience || common <= copied || batches[common - 1].First + batches[common - 1].Count < Least) return (shown, 0);
        copied = common;
        return (shown, common);
    }

    /// <summary>How many batches are as they were, from the first on.</summary>
    private int Compare(ReadOnlySpan<Vertex> now, ReadOnlySpan<Painter.Batch> batches, Cuts cuts)
    {
        for (var i = 0; i < batches.Length; i++)
        {
            var (first, count) = (batches[i].First * 4, batches[i].Count * 4);
            if (i == before.Count || before[i] != Describe(batches[i], cuts) || cuts[batches[i].Cut].Masks >= 0
                || !MemoryMarshal.AsBytes(now.Slice(first, count)).SequenceEqual(MemoryMarshal.AsBytes(corners.AsSpan(first, count)))) return i;
        }
        return batches.Length;
    }

    private void Remember(ReadOnlySpan<Vertex> now, ReadOnlySpan<Painter.Batch> batches, Cuts cuts)
    {
        if (corners.Length < now.Length) corners = new Vertex[now.Length * 2];
        now.CopyTo(corners);
        before.Clear();
        foreach (ref readonly var batch in batches) before.Add(Describe(batch, cuts));
    }

    private static (uint, int, Rect) Describe(in Painter.Batch batch, Cuts cuts) => (batch.Texture, batch.Count, cuts.Bounds(batch.Cut));
}
