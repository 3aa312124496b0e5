using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Finds the positions that the pointer passed between two frames. The window only reports the latest position, so quick strokes would lose their
/// corners. Windows and X11 record these positions; macOS doesn't.
/// </summary>
internal sealed unsafe partial class PointerHistory : IDisposable
{
    /// <summary>The largest number of points that Windows returns at once.</summary>
    private const int MaxWindowsPoints = 64;

    /// <summary>The value of GMMP_USE_DISPLAY_POINTS in the Windows API: positions are in pixels of the screen.</summary>
    private const int UseDisplayPoints = 1;

    /// <summary>The value that stands for the current time in requests to X11.</summary>
    private const uint CurrentTime = 0;

    /// <summary>How long it can take until the window receives a move that a busy X11 server has already recorded, in milliseconds.</summary>
    private const int MaxEventDelay = 250;

    /// <summary>
    /// Positions that are closer together than this count as the same, in pixels. Some devices measure in fractions of a pixel, but the history
    /// contains rounded positions.
    /// </summary>
    private const float SamePositionDistance = 2;

    /// <summary>The recorded positions on the desktop, newest first.</summary>
    private readonly List<Vec2> positions = [];

    /// <summary>A separate connection to the X11 server, because Raylib doesn't give access to its own one. 0 if there is no X11.</summary>
    private readonly nint x11Display = OperatingSystem.IsLinux() ? OpenDisplay(0) : 0;

    /// <summary>When the mouse button was last up, in milliseconds like <see cref="Environment.TickCount64"/>.</summary>
    private long lastButtonUpTime;

    /// <summary>
    /// Must be called in each frame in which the mouse button is up. Positions that X11 recorded before the last of these frames are ignored.
    /// </summary>
    public void MarkButtonUp() => lastButtonUpTime = Environment.TickCount64;

    /// <summary>
    /// Reports the positions that the pointer passed between two known ones. Reports nothing if the system's history doesn't contain the first one.
    /// </summary>
    public void ReportPath(Input input, Vec2 from, Vec2 to)
    {
        if (from == to) return;
        var windowPosition = (Vec2)Raylib.GetWindowPosition();
        var newest = windowPosition + (Vec2)Raylib.GetMousePosition();
        positions.Clear();
        if (x11Display != 0) ReadX11History(newest);
        else if (OperatingSystem.IsWindows()) ReadWindowsHistory(newest);

        var fromIndex = 0;
        while (fromIndex < positions.Count && !IsNear(fromIndex, from)) fromIndex++;
        if (fromIndex == positions.Count) return;
        // The history may already contain newer positions than the last known one. The loop stops before those. If the history doesn't contain the
        // last known position yet, the loop reports everything up to the newest entry.
        for (var i = fromIndex - 1; i >= 0 && !IsNear(i, to); i--) input.AddTrailPoint(GetScreenPosition(i));

        Vec2 GetScreenPosition(int index) => Mouse.ToScreen(positions[index] - windowPosition);
        bool IsNear(int index, Vec2 position) => Vec2.Distance(GetScreenPosition(index), position) < SamePositionDistance;
    }

    public void Dispose()
    {
        if (x11Display != 0) _ = CloseDisplay(x11Display);
    }

    /// <summary>
    /// Reads the X11 history, which has no button events. Each entry is the position before a move. A coordinate of 0 means that it is the same as in
    /// the next newer entry.
    /// </summary>
    private void ReadX11History(Vec2 newest)
    {
        var entries = GetMotionEvents(x11Display, DefaultRootWindow(x11Display), start: 1, stop: CurrentTime, out var count);
        // X11 returns nothing if the start time lies in the future. Its time wraps around after 50 days, so another start time is tried as well.
        if (entries is null) entries = GetMotionEvents(x11Display, DefaultRootWindow(x11Display), start: 1u << 31, stop: CurrentTime, out count);
        if (entries is null) return;
        // Ignores everything that happened before the button was pressed. In some virtual machines, one device moves the pointer and another one has
        // the button. X11 then doesn't record where the button was pressed, and an earlier stroke through the same position could be taken for this
        // one.
        var maxAge = Environment.TickCount64 - lastButtonUpTime + MaxEventDelay;
        var (x, y) = (newest.X, newest.Y);
        for (var i = count - 1; i >= 0; i--)
        {
            var age = (uint)entries[count - 1].Time - (uint)entries[i].Time;
            if (age > maxAge) break;
            if (entries[i].X > 0) x = entries[i].X;
            if (entries[i].Y > 0) y = entries[i].Y;
            positions.Add((x, y));
        }
        _ = Free(entries);
    }

    /// <summary>Reads the pointer history of Windows. Windows only returns the history if it is given the newest position.</summary>
    private void ReadWindowsHistory(Vec2 newest)
    {
        var points = stackalloc MouseMovePoint[MaxWindowsPoints];
        var newestPoint = new MouseMovePoint((ushort)(int)newest.X, (ushort)(int)newest.Y, 0, 0);
        var count = GetMouseMovePoints(sizeof(MouseMovePoint), newestPoint, points, MaxWindowsPoints, UseDisplayPoints);
        // Coordinates left of the main screen or above it are negative, but Windows returns them as unsigned 16-bit numbers.
        for (var i = 0; i < count; i++) positions.Add(((short)points[i].X, (short)points[i].Y));
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
    private static partial nint OpenDisplay(nint name);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nuint DefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetMotionEvents")]
    private static partial TimeCoord* GetMotionEvents(nint display, nuint window, nuint start, nuint stop, out int count);

    [LibraryImport("libX11.so.6", EntryPoint = "XFree")]
    private static partial int Free(void* data);

    [LibraryImport("user32", EntryPoint = "GetMouseMovePointsEx")]
    private static partial int GetMouseMovePoints(int size, in MouseMovePoint newest, MouseMovePoint* points, int capacity, int resolution);

    private readonly record struct TimeCoord(nuint Time, short X, short Y);
    private readonly record struct MouseMovePoint(int X, int Y, uint Time, nuint Extra);
}
