namespace Quillet.Game.Tiles;

/// <summary>A board as it is stored in its file.</summary>
public sealed class DataAsset
{
    public List<DataBlock>? blocks;

    /// <summary>How unused height is distributed, in percent: above the board, between the board and its piles, and below the piles.</summary>
    public List<int>? spacePercent;

    public List<DataLevel>? levels;

    /// <summary>The face of each tile, in the same order as <see cref="blocks"/>.</summary>
    public IReadOnlyList<int> Faces => levels![0].cards ?? blocks!.ConvertAll(static block => block.card);

    /// <summary>Returns what is wrong with the board, or null if it is valid.</summary>
    public string? FindError()
    {
        if (blocks is not { Count: > 0 }) return "it has no tiles";
        if (levels is not { Count: > 0 }) return "it has no faces";
        if (spacePercent is { Count: 1 or 2 }) return "spacePercent must have three values";
        if (levels[0].cards is { } cards && cards.Count < blocks.Count) return $"only {cards.Count} of {blocks.Count} tiles have a face";
        if (Faces.Any(static face => face is < 0 or >= FaceDealer.FaceCount)) return "a tile has an unknown face";
        if (blocks.Any(static block => !TileGameUtils.IsOnGrid(TileGameUtils.B2ToV2(block.x, block.y)))) return "a tile is outside the grid";
        if (blocks.DistinctBy(static block => (block.x, block.y, block.floor)).Count() < blocks.Count) return "two tiles are at the same position";
        return null;
    }
}

/// <summary>A tile in a board's file.</summary>
public sealed class DataBlock
{
    /// <summary>Whether the tile belongs to the board itself, and not to one of the piles below it.</summary>
    public bool isLook;

    // The position, counted in half tiles. Negative numbers are stored as values above 50: 51 means -1.
    public int y;
    public int x;
    public int floor;

    /// <summary>The number of the picture on the tile.</summary>
    public int card;
}

/// <summary>New faces for the tiles of a board. Only the first entry in a file is used, and only its <see cref="cards"/>.</summary>
public sealed class DataLevel
{
    public int groupBelong;
    public int specialMode;

    /// <summary>The new face of each tile.</summary>
    public List<int>? cards;

    public List<int>? special;
    public List<int>? coloringAgent;
    public List<int>? magic;
    public List<int>? goldApple;
}
