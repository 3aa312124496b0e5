using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Finds the positions that the pointer passed between two frames. The window only reports the latest position, so quick strokes would lose their
/// corners. Windows and X11 record these positions; macOS doesn't.
/// </summary>
internal sealed class PointerHistory : IDisposable
{
    /// <summary>How long it can take until the window receives a move that a busy X11 server has already recorded, in milliseconds.</summary>
    private const int MaxEventDelay = 250;

    /// <summary>
    /// Positions that are closer together than this count as the same, in pixels. Some devices measure in fractions of a pixel, but the history
    /// contains rounded positions.
    /// </summary>
    private const float SamePositionDistance = 2;

    /// <summary>The recorded positions, newest first.</summary>
    private readonly List<Vec2> positions = [];

    private readonly X11PointerLog? x11Log = OperatingSystem.IsLinux() ? X11PointerLog.Open() : null;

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
        ReadPositions();
        var start = 0;
        while (start < positions.Count && !IsSame(positions[start], from)) start++;
        if (start == positions.Count) return;
        // The newest position has index 0, so the path leads back to the start of the list. The history may already contain positions after the last
        // known one, or not contain that one yet. In the second case, everything up to the newest position is reported.
        for (var i = start - 1; i >= 0 && !IsSame(positions[i], to); i--) input.AddTrailPoint(positions[i]);
    }

    public void Dispose() => x11Log?.Dispose();

    private static bool IsSame(Vec2 a, Vec2 b) => Vec2.Distance(a, b) < SamePositionDistance;

    /// <summary>Updates <see cref="positions"/> from the system's history, which contains positions on the desktop.</summary>
    private void ReadPositions()
    {
        var windowPosition = (Vec2)Raylib.GetWindowPosition();
        var newest = windowPosition + (Vec2)Raylib.GetMousePosition();
        positions.Clear();
        // X11 records no button events, so positions from before the press are recognised by their age. In some virtual machines, one device moves the
        // pointer and another one has the button. The position of the press is then missing, and an earlier stroke through the same position could be
        // taken for this one.
        var maxAge = Environment.TickCount64 - lastButtonUpTime + MaxEventDelay;
        if (x11Log is not null) x11Log.Read(positions, newest, maxAge);
        else if (OperatingSystem.IsWindows()) WindowsPointerLog.Read(positions, newest);
        for (var i = 0; i < positions.Count; i++) positions[i] = Mouse.ToScreen(positions[i] - windowPosition);
    }
}
