namespace Quillet.Game.Tiles;

/// <summary>A position for a tile on a board. A tile is two units wide and two high. Floors are the layers of the board, numbered from below.</summary>
public sealed class Place(int index, int x, int y, int floor, bool isLook)
{
    /// <summary>The index in the board's file.</summary>
    public int Index => index;
    public int X => x;
    public int Y => y;
    public int Floor => floor;
    /// <summary>Whether the place belongs to the main part of the board. False for the piles at the lower edge.</summary>
    public bool IsInMainPart => isLook;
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
        Places = [.. asset.blocks!.Select(static (block, index) =>
        {
            var (x, y) = TileGameUtils.B2ToV2(block.x, block.y);
            return new Place(index, x, y, block.floor, block.isLook);
        })];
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

    /// <summary>Returns whether a tile at one place covers a tile at the other. If both are on the same floor, the later one is on top.</summary>
    private static bool LiesOn(Place upper, Place lower) =>
        upper != lower && TileGameUtils.Collide(upper, lower) && (upper.Floor, upper.Index).CompareTo((lower.Floor, lower.Index)) > 0;

    private static bool IsBeside(Place a, Place b) => a != b && a.Floor == b.Floor && Math.Abs(a.Y - b.Y) <= 1 && Math.Abs(a.X - b.X) <= 2;
}
