namespace Quillet.Game.Tiles;

/// <summary>A place for a tile on a board. A tile is two units wide and two high. Floors are the layers of the board, numbered from below.</summary>
/// <param name="isInMainPart">False for the piles at the lower edge.</param>
public sealed class Place(int index, int x, int y, int floor, bool isInMainPart)
{
    /// <summary>The index in the board's file.</summary>
    public int Index => index;

    public int X => x;
    public int Y => y;
    public int Floor => floor;

    /// <summary>Whether the place belongs to the main part of the board, not to the piles at the lower edge.</summary>
    public bool IsInMainPart => isInMainPart;

    /// <summary>X and Y as a single number, for storing.</summary>
    public int PositionId { get; } = TileGameUtils.V2ToId(x, y);

    // Overlapping places on higher and on lower floors.
    public IReadOnlyList<Place> Above { get; internal set; } = [];
    public IReadOnlyList<Place> Below { get; internal set; } = [];
    // Adjacent places on the same floor.
    public IReadOnlyList<Place> Left { get; internal set; } = [];
    public IReadOnlyList<Place> Right { get; internal set; } = [];
}

/// <summary>All places of a board, and which of them cover each other. It is immutable, so several games can share it.</summary>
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
            // Tiles that are shifted by half their height are neighbours too.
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

    /// <summary>Returns whether a tile at the first place covers a tile at the second. On the same floor, the later place is on top.</summary>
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
