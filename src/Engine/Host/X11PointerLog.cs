using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>The latest pointer positions that the X11 server has recorded.</summary>
internal sealed unsafe partial class X11PointerLog : IDisposable
{
    /// <summary>The value that stands for the current time in requests to X11.</summary>
    private const uint CurrentTime = 0;

    /// <summary>A separate connection to the server, because Raylib doesn't give access to its own one.</summary>
    private readonly nint display;

    private X11PointerLog(nint display) => this.display = display;

    /// <summary>Connects to the X11 server. Returns null if there is none.</summary>
    public static X11PointerLog? Open()
    {
        var display = OpenDisplay(0);
        return display == 0 ? null : new(display);
    }

    /// <summary>Adds the recorded positions on the desktop to a list, newest first.</summary>
    /// <param name="newest">The pointer's current position.</param>
    /// <param name="maxAge">In milliseconds. Older positions are ignored.</param>
    public void Read(List<Vec2> positions, Vec2 newest, long maxAge)
    {
        var entries = ReadEntries(out var count);
        if (entries is null) return;
        // Each entry is the position before a move. A coordinate of 0 means that it is the same as in the next newer entry.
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

    public void Dispose() => _ = CloseDisplay(display);

    /// <summary>Returns the server's entries, oldest first. The caller must free them. Returns null if there are none.</summary>
    private Entry* ReadEntries(out int count)
    {
        var window = DefaultRootWindow(display);
        var entries = GetMotionEvents(display, window, start: 1, stop: CurrentTime, out count);
        if (entries is not null) return entries;
        // X11 returns nothing if the start time lies in the future. Its time wraps around after 50 days, so another start time is tried as well.
        return GetMotionEvents(display, window, start: 1u << 31, stop: CurrentTime, out count);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
    private static partial nint OpenDisplay(nint name);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nuint DefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetMotionEvents")]
    private static partial Entry* GetMotionEvents(nint display, nuint window, nuint start, nuint stop, out int count);

    [LibraryImport("libX11.so.6", EntryPoint = "XFree")]
    private static partial int Free(void* data);

    /// <summary>The structure XTimeCoord of X11. The time is in milliseconds.</summary>
    private readonly record struct Entry(nuint Time, short X, short Y);
}
