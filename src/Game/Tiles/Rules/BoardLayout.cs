namespace Quillet.Game.Tiles;

/// <summary>A place for a tile on a board. X and Y count half tiles. The floor is the layer of tiles, numbered from below.</summary>
/// <param name="isInMainPart">False if the place belongs to a pile below the board.</param>
public sealed class Place(int index, int x, int y, int floor, bool isInMainPart)
{
    /// <summary>The index of the place in the board's file.</summary>
    public int Index => index;

    public int X => x;
    public int Y => y;
    public int Floor => floor;

    /// <summary>Whether the place belongs to the board itself, and not to one of the piles below it.</summary>
    public bool IsInMainPart => isInMainPart;

    /// <summary>X and Y, combined into one number for saving.</summary>
    public int PositionId { get; } = TileGameUtils.V2ToId(x, y);

    // The places that overlap this one, in higher and in lower layers.
    public IReadOnlyList<Place> Above { get; internal set; } = [];
    public IReadOnlyList<Place> Below { get; internal set; } = [];
    // The neighbouring places in the same layer.
    public IReadOnlyList<Place> Left { get; internal set; } = [];
    public IReadOnlyList<Place> Right { get; internal set; } = [];
}

/// <summary>All places of a board, and which of them cover each other. It never changes, so several games can share it.</summary>
public sealed class BoardLayout
{
    public BoardLayout(DataAsset asset)
    {
        Asset = asset;
        Places = [.. asset.blocks!.Select(CreatePlace)];
        foreach (var place in Places)
        {
            place.Above = [.. Places.Where(other => LiesOn(other, place))];
            place.Below = [.. Places.Where(other => LiesOn(place, other))];
            // Tiles count as neighbours even if one is shifted up or down by half its height.
            place.Left = [.. Places.Where(other => IsBeside(other, place) && other.X < place.X)];
            place.Right = [.. Places.Where(other => IsBeside(other, place) && other.X > place.X)];
        }
    }

    public DataAsset Asset { get; }
    public IReadOnlyList<Place> Places { get; }

    private static Place CreatePlace(DataBlock block, int index)
    {
        var (x, y) = TileGameUtils.B2ToV2(block.x, block.y);
        return new(index, x, y, block.floor, block.isLook);
    }

    /// <summary>Returns whether a tile at one place covers a tile at another. In the same layer, the tile with the higher index is on top.</summary>
    private static bool LiesOn(Place upper, Place lower)
    {
        if (upper == lower || !TileGameUtils.Collide(upper, lower)) return false;
        return upper.Floor == lower.Floor ? upper.Index > lower.Index : upper.Floor > lower.Floor;
    }

    private static bool IsBeside(Place a, Place b)
    {
        if (a == b || a.Floor != b.Floor) return false;
        return Math.Abs(a.Y - b.Y) <= 1 && Math.Abs(a.X - b.X) <= 2;
    }
}
