using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>The latest pointer positions that Windows has recorded.</summary>
internal static unsafe partial class WindowsPointerLog
{
    /// <summary>The largest number of points that Windows returns at once.</summary>
    private const int MaxPoints = 64;

    /// <summary>The value of GMMP_USE_DISPLAY_POINTS in the Windows API: positions are in pixels of the screen.</summary>
    private const int UseDisplayPoints = 1;

    /// <summary>Adds the recorded positions on the desktop to a list, newest first.</summary>
    /// <param name="newest">The pointer's current position. Windows only returns its records if it is given this position.</param>
    public static void Read(List<Vec2> positions, Vec2 newest)
    {
        var points = stackalloc MouseMovePoint[MaxPoints];
        var newestPoint = new MouseMovePoint((ushort)(int)newest.X, (ushort)(int)newest.Y, Time: 0, Extra: 0);
        var count = GetMouseMovePoints(sizeof(MouseMovePoint), newestPoint, points, MaxPoints, UseDisplayPoints);
        // Coordinates left of the main screen or above it are negative, but Windows returns them as unsigned 16-bit numbers.
        for (var i = 0; i < count; i++) positions.Add(((short)points[i].X, (short)points[i].Y));
    }

    [LibraryImport("user32", EntryPoint = "GetMouseMovePointsEx")]
    private static partial int GetMouseMovePoints(int size, in MouseMovePoint newest, MouseMovePoint* points, int capacity, int resolution);

    private readonly record struct MouseMovePoint(int X, int Y, uint Time, nuint Extra);
}
