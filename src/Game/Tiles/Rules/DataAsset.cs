namespace Quillet.Game.Tiles;

/// <summary>A board as it is stored in its file.</summary>
public sealed class DataAsset
{
    public List<DataBlock>? blocks;

    /// <summary>How the unused height of the page is divided, in percent: above the board, between the board and its piles, and below.</summary>
    public List<int>? spacePercent;

    public List<DataLevel>? levels;

    /// <summary>The face of each tile, in the order of <see cref="blocks"/>.</summary>
    public IReadOnlyList<int> Faces => levels![0].cards ?? blocks!.ConvertAll(static block => block.card);

    /// <summary>Returns what is wrong with the file's data, or null if it is valid.</summary>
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

/// <summary>A tile in the file of a board.</summary>
public sealed class DataBlock
{
    /// <summary>Whether the tile belongs to the main part of the board. False for the piles at the lower edge.</summary>
    public bool isLook;

    // The position in half tiles. Negative numbers are stored as values above 50: 51 is -1.
    public int y;
    public int x;
    public int floor;

    /// <summary>The number of the tile's face.</summary>
    public int card;
}

/// <summary>Changes to the board of a level. Only the first entry of a file is used, and of that only the faces.</summary>
public sealed class DataLevel
{
    public int groupBelong;
    public int specialMode;

    /// <summary>Replaces the faces of all tiles.</summary>
    public List<int>? cards;

    public List<int>? special;
    public List<int>? coloringAgent;
    public List<int>? magic;
    public List<int>? goldApple;
}
