using Raylib_cs;

namespace Quillet.Engine;

/// <summary>How the window comes up, and where.</summary>
internal static class WindowSetup
{
    /// <summary>The window's own, without its bars.</summary>
    // On a Mac the system counts in points here, elsewhere in pixels.
    private static Rect Area =>
        new((Vec2)Raylib.GetWindowPosition(), OperatingSystem.IsMacOS() ? Window.Size : (Raylib.GetRenderWidth(), Raylib.GetRenderHeight()));

    /// <param name="place">Where the one before stood; holds over the size.</param>
    public static void Open(string title, Vec2? size, WindowPlace? place)
    {
        var (width, height) = size ?? Canvas.WordGameSize;
        RaylibLog.Listen();
        Raylib.SetConfigFlags(
            ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow | ConfigFlags.AlwaysRunWindow);
        RaylibLog.IsWindowOpening = true;
        Raylib.InitWindow((int)width, (int)height, title);
        RaylibLog.IsWindowOpening = false;
        if (place is { } kept) Return(kept);
        else if (size is null) FitScreen();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    /// <summary>Where it stands now. One that fills its screen comes back there, and shrinks to what it was before.</summary>
    public static WindowPlace GetPlace(WindowPlace? before)
    {
        var (area, screen) = (Area, Screen(Raylib.GetCurrentMonitor()));
        return Raylib.IsWindowMaximized() || (screen.Height > 0 && area.Height >= screen.Height)
            ? new WindowPlace(before?.Area ?? area, true).FitTo(screen)
            : new(area, false);
    }

    private static Rect Screen(int number) => new((Vec2)Raylib.GetMonitorPosition(number), (Raylib.GetMonitorWidth(number), Raylib.GetMonitorHeight(number)));

    private static void Return(WindowPlace place)
    {
        place = place.FitTo([.. Enumerable.Range(0, Raylib.GetMonitorCount()).Select(Screen)]);
        // First, since a screen of another density changes the size.
        Raylib.SetWindowPosition((int)place.Area.X, (int)place.Area.Y);
        Raylib.SetWindowSize((int)place.Area.Width, (int)place.Area.Height);
        if (place.IsMaximized) Raylib.MaximizeWindow();
    }

    /// <summary>Shrinks a window that is higher than its screen, and puts it in the middle.</summary>
    private static void FitScreen()
    {
        var screen = Screen(Raylib.GetCurrentMonitor());
        var height = screen.Height * WindowPlace.UsableShare;
        if (Area.Height <= height || screen.Height <= 0) return;
        // Not from the size that it has: Windows itself makes it as low as the screen, but leaves its width.
        var size = Canvas.WordGameSize * (height / Canvas.WordGameSize.Y);
        var at = screen.Center - size / 2;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)at.X, (int)at.Y);
    }
}
