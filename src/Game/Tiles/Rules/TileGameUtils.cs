namespace Quillet.Game.Tiles;

/// <summary>
/// Conversions between the forms in which positions on a board are stored. Their unit is half a tile. In the names, V2 is a position, B2 the
/// two numbers in a board's file, and Id a single number.
/// </summary>
public static class TileGameUtils
{
    /// <summary>X and Y are below these limits, so that each position has a unique id.</summary>
    private const int LimitX = 50, LimitY = 200;

    /// <summary>Added to the id of a position if X or Y is negative.</summary>
    private const int NegativeX = 10000, NegativeY = 20000;

    /// <summary>Converts a position from a board's file, in which negative numbers are stored as values above 50.</summary>
    public static (int X, int Y) B2ToV2(int x, int y) => (FromFile(x), FromFile(y));

    /// <summary>Converts a position to the numbers in a board's file.</summary>
    public static (int X, int Y) V2ToB2(int x, int y) => (x < 0 ? LimitX - x : x, y < 0 ? LimitX - y : y);

    /// <summary>Combines a position into a single number, for storing.</summary>
    public static int V2ToId(int x, int y) => Math.Abs(x) + LimitX * Math.Abs(y) + (x < 0 ? NegativeX : 0) + (y < 0 ? NegativeY : 0);

    /// <summary>Converts the result of <see cref="V2ToId"/> back to a position.</summary>
    public static (int X, int Y) IdToV2(int id)
    {
        var x = id % NegativeX % LimitX;
        var y = id % NegativeX / LimitX;
        return (id / NegativeX % 2 == 1 ? -x : x, id >= NegativeY ? -y : y);
    }

    /// <summary>Returns whether a position is within the limits.</summary>
    public static bool IsOnGrid((int X, int Y) position) => Math.Abs(position.X) < LimitX && Math.Abs(position.Y) < LimitY;

    /// <summary>Returns whether tiles at these places overlap, regardless of their floors.</summary>
    public static bool Collide(Place a, Place b) => Math.Abs(a.X - b.X) < 2 && Math.Abs(a.Y - b.Y) < 2;

    private static int FromFile(int value) => value > LimitX ? LimitX - value : value;
}
