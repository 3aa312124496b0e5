namespace Quillet.Game.Tiles;

/// <summary>Where a tile can lie: two units wide and two high, on a floor.</summary>
public sealed class Place(int index, int x, int y, int floor, bool isLook)
{
    /// <summary>Its number in the board's file.</summary>
    public int Index => index;
    public int X => x;
    public int Y => y;
    public int Floor => floor;
    /// <summary>False in the piles below the heap.</summary>
    public bool IsLook => isLook;
    public int PosId { get; } = TileGameUtils.V2ToId(x, y);

    /// <summary>What touches it from above and from below.</summary>
    public IReadOnlyList<Place> Above { get; internal set; } = [];
    public IReadOnlyList<Place> Below { get; internal set; } = [];
    /// <summary>What lies beside it on its floor.</summary>
    public IReadOnlyList<Place> Left { get; internal set; } = [];
    public IReadOnlyList<Place> Right { get; internal set; } = [];
}

/// <summary>All places of a board, and what lies on what. It never changes, so many games can share it.</summary>
public sealed class BoardLayout
{
    public BoardLayout(DataAsset layout)
    {
        Asset = layout;
        Places = [.. layout.blocks!.Select(static (block, index) =>
        {
            var (x, y) = TileGameUtils.B2ToV2(block.x, block.y);
            return new Place(index, x, y, block.floor, block.isLook);
        })];
        foreach (var place in Places)
        {
            place.Above = [.. Places.Where(other => LiesOn(other, place))];
            place.Below = [.. Places.Where(other => LiesOn(place, other))];
            // Those that are shifted by half a tile are neighbours too.
            place.Left = [.. Places.Where(other => IsBeside(other, place) && other.X < place.X)];
            place.Right = [.. Places.Where(other => IsBeside(other, place) && other.X > place.X)];
        }
    }

    public DataAsset Asset { get; }
    public IReadOnlyList<Place> Places { get; }

    /// <summary>Of two on the same floor the later one is on top.</summary>
    private static bool LiesOn(Place upper, Place lower) =>
        upper != lower && TileGameUtils.Collide(upper, lower) && (upper.Floor, upper.Index).CompareTo((lower.Floor, lower.Index)) > 0;

    private static bool IsBeside(Place a, Place b) => a != b && a.Floor == b.Floor && Math.Abs(a.Y - b.Y) <= 1 && Math.Abs(a.X - b.X) <= 2;
}
