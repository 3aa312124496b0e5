namespace Quillet.Game.Tiles;

/// <summary>A board as it stands in its file.</summary>
public sealed class DataAsset
{
    public List<DataBlock>? blocks;
    /// <summary>How the free height is shared out, in percent: above the heap, between heap and piles, and below.</summary>
    public List<int>? spacePercent;
    public List<DataLevel>? levels;

    /// <summary>The faces, tile by tile.</summary>
    public IReadOnlyList<int> Faces => levels![0].cards ?? blocks!.ConvertAll(static block => block.card);

    /// <summary>Why nobody can play it; none if it can be read.</summary>
    public string? FindError()
    {
        if (blocks is not { Count: > 0 }) return "it has no tiles";
        if (levels is not { Count: > 0 }) return "it has no faces";
        if (spacePercent is { Count: 1 or 2 }) return "it shares out only a part of its height";
        if (levels[0].cards is { } cards && cards.Count < blocks.Count) return $"only {cards.Count} of {blocks.Count} tiles have a face";
        if (Faces.Any(static face => face is < 0 or >= CardDeal.FaceCount)) return "a face has no picture";
        if (blocks.Any(static block => !TileGameUtils.IsOnGrid(TileGameUtils.B2ToV2(block.x, block.y)))) return "a tile lies off the grid";
        if (blocks.DistinctBy(static block => (block.x, block.y, block.floor)).Count() < blocks.Count) return "two tiles lie at the same place";
        return null;
    }
}

/// <summary>A tile of it.</summary>
public sealed class DataBlock
{
    /// <summary>False in the piles below the heap.</summary>
    public bool isLook;
    // Half tiles; above 50 they count below zero.
    public int y;
    public int x;
    public int floor;
    public int card;
}

/// <summary>What a level changes about its board.</summary>
public sealed class DataLevel
{
    public int groupBelong;
    public int specialMode;
    /// <summary>The faces of all tiles, in place of their own.</summary>
    public List<int>? cards;
    public List<int>? special;
    public List<int>? coloringAgent;
    public List<int>? magic;
    public List<int>? goldApple;
}
