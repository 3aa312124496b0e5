namespace Quillet.Game.Tiles;

/// <summary>The grid of half tiles on which all boards lie.</summary>
public static class TileGameUtils
{
    private const int Row = 50, LeftOfZero = 10000, BelowZero = 20000, LastRow = 200;

    /// <summary>From the numbers of a file, which know no sign.</summary>
    public static (int X, int Y) B2ToV2(int x, int y) => (Signed(x), Signed(y));

    /// <summary>And back.</summary>
    public static (int X, int Y) V2ToB2(int x, int y) => (x < 0 ? Row - x : x, y < 0 ? Row - y : y);

    /// <summary>The one number by which a place is stored.</summary>
    public static int V2ToId(int x, int y) => Math.Abs(x) + Row * Math.Abs(y) + (x < 0 ? LeftOfZero : 0) + (y < 0 ? BelowZero : 0);

    public static (int X, int Y) IdToTable2(int id)
    {
        var (x, y) = (id % LeftOfZero % Row, id % LeftOfZero / Row);
        return (id / LeftOfZero % 2 == 1 ? -x : x, id >= BelowZero ? -y : y);
    }

    /// <summary>Whether a place has a number of its own.</summary>
    public static bool IsOnGrid((int X, int Y) place) => Math.Abs(place.X) < Row && Math.Abs(place.Y) < LastRow;

    /// <summary>Whether two tiles share more than an edge.</summary>
    public static bool Collide(Place a, Place b) => Math.Abs(a.X - b.X) < 2 && Math.Abs(a.Y - b.Y) < 2;

    private static int Signed(int value) => value > Row ? Row - value : value;
}
