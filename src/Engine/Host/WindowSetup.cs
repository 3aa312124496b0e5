using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Opens the window at its place on the desktop.</summary>
internal static class WindowSetup
{
    /// <summary>Position and size of the window without its title bar and borders, in the units of <see cref="WindowPlace.Area"/>.</summary>
    private static Rect Area =>
        new((Vec2)Raylib.GetWindowPosition(), OperatingSystem.IsMacOS() ? Window.Size : (Raylib.GetRenderWidth(), Raylib.GetRenderHeight()));

    /// <param name="place">The stored place of the window; null if there is none. With a stored place, the size is ignored.</param>
    public static void Open(string title, Vec2? size, WindowPlace? place)
    {
        var (width, height) = size ?? Canvas.WordGameSize;
        RaylibLog.Install();
        Raylib.SetConfigFlags(
            ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow | ConfigFlags.AlwaysRunWindow);
        RaylibLog.IsWindowOpening = true;
        Raylib.InitWindow((int)width, (int)height, title);
        RaylibLog.IsWindowOpening = false;
        if (place is { } lastPlace) MoveTo(lastPlace);
        else if (size is null) FitScreen();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    /// <summary>Returns the window's current place. For a maximised window, this is the place to which it returns when it is restored.</summary>
    public static WindowPlace GetPlace(WindowPlace? lastPlace)
    {
        var area = Area;
        var screen = GetScreenArea(Raylib.GetCurrentMonitor());
        var fillsScreen = Raylib.IsWindowMaximized() || (screen.Height > 0 && area.Height >= screen.Height);
        if (!fillsScreen) return new(area, IsMaximized: false);
        return new WindowPlace(lastPlace?.Area ?? area, IsMaximized: true).FitTo(screen);
    }

    private static Rect GetScreenArea(int monitor) =>
        new((Vec2)Raylib.GetMonitorPosition(monitor), (Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));

    private static void MoveTo(WindowPlace place)
    {
        place = place.FitTo([.. Enumerable.Range(0, Raylib.GetMonitorCount()).Select(GetScreenArea)]);
        // Moving the window to a screen with another density would change its size. So the position is set first, and the size afterwards.
        Raylib.SetWindowPosition((int)place.Area.X, (int)place.Area.Y);
        Raylib.SetWindowSize((int)place.Area.Width, (int)place.Area.Height);
        if (place.IsMaximized) Raylib.MaximizeWindow();
    }

    /// <summary>Shrinks a window that is higher than its screen, and centres it.</summary>
    private static void FitScreen()
    {
        var screen = GetScreenArea(Raylib.GetCurrentMonitor());
        var maxHeight = screen.Height * WindowPlace.UsableShare;
        if (Area.Height <= maxHeight || screen.Height <= 0) return;
        // The window's current size has the wrong proportions: Windows has already reduced its height to that of the screen, but not its width.
        var size = Canvas.WordGameSize * (maxHeight / Canvas.WordGameSize.Y);
        var position = screen.Center - size / 2;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)position.X, (int)position.Y);
    }
}
