using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Where the pointer was between two frames. The window tells its last place only, which loses the corners of quick strokes, but Windows and X11
/// remember more. A Mac doesn't.
/// </summary>
internal sealed unsafe partial class PointerHistory : IDisposable
{
    private const int MostOnWindows = 64, PointsOfScreen = 1;
    /// <summary>In milliseconds, how much later than the system the window may hear of a move. A busy X11 notes it at once and tells it afterwards.</summary>
    private const int Late = 250;

    /// <summary>On the whole desktop, the newest first.</summary>
    private readonly List<Vec2> places = [];
    /// <summary>A connection of its own, since the window's can't be had. The window needs the same library.</summary>
    private readonly nint x11 = OperatingSystem.IsLinux() ? OpenDisplay(0) : 0;
    private long rested;

    /// <summary>To be told at each look while the button is up. Older places of X11 don't count then.</summary>
    public void Rest() => rested = Environment.TickCount64;

    /// <summary>Tells the places between these two. There are none if the system doesn't know the first one.</summary>
    public void Tell(Input input, Vec2 from, Vec2 to)
    {
        if (from == to) return;
        var corner = (Vec2)Raylib.GetWindowPosition();
        var newest = corner + (Vec2)Raylib.GetMousePosition();
        places.Clear();
        if (x11 != 0) AskX11(newest);
        else if (OperatingSystem.IsWindows()) AskWindows(newest);

        var i = 0;
        while (i < places.Count && !Is(from)) i++;
        if (i == places.Count) return;
        // The system may know of newer places than the window, or not yet of the newest.
        while (--i >= 0 && !Is(to)) input.Pass(Place());

        Vec2 Place() => Mouse.OnScreen(places[i] - corner);
        // Some devices measure finer than the screen, and are rounded.
        bool Is(Vec2 place) => Vec2.Distance(Place(), place) < 2;
    }

    public void Dispose()
    {
        if (x11 != 0) _ = CloseDisplay(x11);
    }

    /// <summary>X11 notes where the pointer was before each move, and only what that changed; of a button nothing. The rest is as in the next place.</summary>
    private void AskX11(Vec2 next)
    {
        var known = GetMotionEvents(x11, DefaultRootWindow(x11), 1, 0, out var count);
        // Its clock goes round in 50 days, and for half of them the start lies ahead.
        if (known is null) known = GetMotionEvents(x11, DefaultRootWindow(x11), 1u << 31, 0, out count);
        if (known is null) return;
        // Where one device moves the pointer and another has the button, as in some virtual machines, X11 lacks the place of the press, and the
        // stroke before may have led past it.
        var oldest = Environment.TickCount64 - rested + Late;
        for (var i = count - 1; i >= 0 && (uint)known[count - 1].Time - (uint)known[i].Time <= oldest; i--)
            places.Add(next = (known[i].X > 0 ? known[i].X : next.X, known[i].Y > 0 ? known[i].Y : next.Y));
        _ = Free(known);
    }

    /// <summary>Windows wants to be told the newest place. Left of the main screen and above it they come without their sign.</summary>
    private void AskWindows(Vec2 newest)
    {
        var known = stackalloc MouseMovePoint[MostOnWindows];
        var last = new MouseMovePoint((ushort)(int)newest.X, (ushort)(int)newest.Y, 0, 0);
        var count = GetMouseMovePoints(sizeof(MouseMovePoint), last, known, MostOnWindows, PointsOfScreen);
        for (var i = 0; i < count; i++) places.Add(((short)known[i].X, (short)known[i].Y));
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
    private static partial int GetMouseMovePoints(int size, in MouseMovePoint last, MouseMovePoint* known, int most, int resolution);

    private readonly record struct TimeCoord(nuint Time, short X, short Y);
    private readonly record struct MouseMovePoint(int X, int Y, uint Time, nuint Extra);
}
