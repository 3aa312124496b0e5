using Raylib_cs;

namespace Quillet.Engine;

/// <summary>How the window comes up.</summary>
internal static class Opening
{
    /// <summary>The share of the screen's height that the bars of the window and of the desktop leave.</summary>
    private const float Room = 0.88f;

    public static void Open(string title, Vec2? size)
    {
        var (width, height) = size ?? Canvas.WordGame;
        RaylibLog.Listen();
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow);
        RaylibLog.WindowOpens = true;
        Raylib.InitWindow((int)width, (int)height, title);
        RaylibLog.WindowOpens = false;
        if (size is null) FitScreen();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    /// <summary>Shrinks a window that is higher than its screen, and puts it in the middle.</summary>
    private static void FitScreen()
    {
        var number = Raylib.GetCurrentMonitor();
        var screen = new Vec2(Raylib.GetMonitorWidth(number), Raylib.GetMonitorHeight(number));
        // On a Mac the system counts in points here, elsewhere in pixels.
        var size = OperatingSystem.IsMacOS() ? Canvas.WordGame : new Vec2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var share = screen.Y * Room / size.Y;
        if (share >= 1 || screen.Y <= 0) return;
        size *= share;
        var at = (Vec2)Raylib.GetMonitorPosition(number) + (screen - size) / 2;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)at.X, (int)at.Y);
    }
}
