namespace Quillet.Game.Tiles;

/// <summary>
/// Converts positions on a board between their stored forms. Their unit is half a tile. In the names, V2 is an ordinary position, B2 a position in a
/// board's file, and Id a position as a single number.
/// </summary>
public static class TileGameUtils
{
    // X and Y must be smaller than these limits, so that each position gets a unique id.
    private const int LimitX = 50, LimitY = 200;

    // Added to the id of a position if its X or Y is negative.
    private const int NegativeX = 10000, NegativeY = 20000;

    /// <summary>Converts a position from a board's file. There, negative numbers are stored as values above 50.</summary>
    public static (int X, int Y) B2ToV2(int x, int y) => (FromFile(x), FromFile(y));

    /// <summary>Converts a position to the form in a board's file. There, negative numbers are stored as values above 50.</summary>
    public static (int X, int Y) V2ToB2(int x, int y) => (x < 0 ? LimitX - x : x, y < 0 ? LimitX - y : y);

    /// <summary>Combines X and Y into a single number, for saving.</summary>
    public static int V2ToId(int x, int y) =>
        Math.Abs(x) + LimitX * Math.Abs(y) + (x < 0 ? NegativeX : 0) + (y < 0 ? NegativeY : 0);

    /// <summary>Converts an id from <see cref="V2ToId"/> back to a position.</summary>
    public static (int X, int Y) IdToV2(int id)
    {
        var x = id % NegativeX % LimitX;
        var y = id % NegativeX / LimitX;
        return (id / NegativeX % 2 == 1 ? -x : x, id >= NegativeY ? -y : y);
    }

    /// <summary>Returns whether a position is small enough to be stored as an id.</summary>
    public static bool IsOnGrid((int X, int Y) position) => Math.Abs(position.X) < LimitX && Math.Abs(position.Y) < LimitY;

    /// <summary>Returns whether tiles at these places would overlap. Their layers are ignored.</summary>
    public static bool Collide(Place a, Place b) => Math.Abs(a.X - b.X) < 2 && Math.Abs(a.Y - b.Y) < 2;

    private static int FromFile(int value) => value > LimitX ? LimitX - value : value;
}
