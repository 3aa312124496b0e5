using System.Diagnostics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Shows the stage in a native window: feeds it the pointer and the keys, moves it and draws it.</summary>
public sealed class Window : IDisposable
{
    /// <summary>A longer frame, after the computer slept or was busy, counts as this much.</summary>
    private const float LongestFrame = 0.25f;

    private readonly List<AutomationEvent> played = [];
    private readonly List<string> shots = [];
    private readonly Stopwatch watch = Stopwatch.StartNew();
    private readonly Mouse mouse;
    private readonly string? home;
    private WindowPlace? place;
    private double nextLook;
    /// <summary>Where a robot holds the pointer.</summary>
    private AutomationEvent? hand;
    private bool paused;
    private bool focused = true;

    /// <param name="size">In points of the screen; without one, a phone's shape as large as the screen has room for.</param>
    /// <param name="home">The file that keeps where it stands, so that the next one opens there, whatever the size.</param>
    public Window(string title, Vec2? size = null, string? home = null)
    {
        MallocSettings.Apply();
        this.home = home;
        if (home is not null) place = WindowPlace.Read(home);
        WindowSetup.Open(title, size, place);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize((int)WindowPlace.MinSize.X, (int)WindowPlace.MinSize.Y);
        Raylib.SetTargetFPS(60);
        Stage.Input.Clipboard = new WindowClipboard();
        Stage.Input.HasPreciseScrolling = OperatingSystem.IsMacOS();
        mouse = new Mouse();
        TellScreen();
    }

    /// <summary>What stands for the game in its title and among other programs. One that is missing leaves the system's own.</summary>
    public static unsafe void SetIcon(string path)
    {
        if (!File.Exists(path)) return;
        var icon = Pixels.Read(path);
        fixed (byte* data = icon.Rgba)
            Raylib.SetWindowIcon(new Image { Data = data, Width = icon.Width, Height = icon.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }

    /// <summary>In points of the screen.</summary>
    public static Vec2 Size => (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    /// <summary>How much faster than the clock on the wall the game runs.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether frames are drawn of which nobody wants a picture. A robot that nobody watches is much faster without them.</summary>
    public bool DrawsEveryFrame { get; set; } = true;

    /// <summary>Called at the start of each frame, before the input is read.</summary>
    public event Action? FrameStarting;

    /// <summary>Runs until the player or the game closes the window.</summary>
    public void Run()
    {
        if (Stage.Clock.IsDeterministic && Speed > 1) Raylib.SetTargetFPS(0);
        Raylib.PollInputEvents();
        while (!Stage.IsQuitting)
        {
            if (Raylib.WindowShouldClose()) Stage.Quit();
            TellState();
            if (paused)
            {
                Raylib.WaitTime(0.05);
                Raylib.PollInputEvents();
                watch.Restart();
                continue;
            }
            Frame();
        }
        KeepPlace();
    }

    /// <summary>Saves the next drawn frame as a PNG file, and beside it what it is made of.</summary>
    public void TakeScreenshot(string path) => shots.Add(path);

    // What a robot does arrives by the same road as what a hand does.

    public void SimulatePointer(Vec2 screen)
    {
        var at = new Vec2(screen.X, Stage.Screen.Size.Y - screen.Y) / Mouse.PixelsPerPoint;
        hand = AutomationEventKind.Pointer.Create((int)at.X, (int)at.Y);
        mouse.IsAutomated = true;
    }

    public void SimulateButton(bool down) => played.Add((down ? AutomationEventKind.ButtonDown : AutomationEventKind.ButtonUp).Create((int)MouseButton.Left));
    public void SimulateKey(Key key, bool down) => played.Add((down ? AutomationEventKind.KeyDown : AutomationEventKind.KeyUp).Create((int)Keyboard.ToRaylib(key)));

    public void Dispose()
    {
        mouse.Dispose();
        Raylib.CloseWindow();
    }

    private void Frame()
    {
        var seconds = Stage.Clock.IsDeterministic ? 1 / 60f : Math.Min((float)watch.Elapsed.TotalSeconds, LongestFrame);
        watch.Restart();
        FrameStarting?.Invoke();
        // Again in each frame, since the real pointer may move too.
        if (hand is { } place) Raylib.PlayAutomationEvent(place);
        foreach (var e in played) Raylib.PlayAutomationEvent(e);
        played.Clear();
        TellScreen();
        mouse.ReportTo(Stage.Input);
        Keyboard.ReportTo(Stage.Input);
        Stage.Update(seconds * Speed);
        if (DrawsEveryFrame || shots.Count > 0) Draw();
        else Raylib.PollInputEvents();
        Stage.EndFrame();
        // Not only at the end, which may come while it is minimized, or from the computer.
        if (Stage.Clock.RealTime >= nextLook) KeepPlace();
    }

    private void Draw()
    {
        Raylib.BeginDrawing();
        Renderer.Draw();
        foreach (var path in shots)
        {
            Renderer.Capture(path);
            File.WriteAllText(Path.ChangeExtension(path, ".txt"), NodeTree.Describe());
        }
        shots.Clear();
        Raylib.EndDrawing();
    }

    private static void TellScreen() =>
        Stage.Screen.Resize((Raylib.GetRenderWidth(), Raylib.GetRenderHeight()), Raylib.GetWindowScaleDPI().X);

    private void TellState()
    {
        if (paused != (bool)Raylib.IsWindowMinimized())
        {
            paused = !paused;
            Stage.SetPaused(paused);
        }
        // A robot plays on behind other windows.
        if (Stage.Clock.IsDeterministic || focused == (bool)Raylib.IsWindowFocused()) return;
        focused = !focused;
        Stage.SetFocused(focused);
    }

    private void KeepPlace()
    {
        nextLook = Stage.Clock.RealTime + 1;
        if (home is null || Raylib.IsWindowMinimized()) return;
        var now = WindowSetup.GetPlace(place);
        if (now == place) return;
        place = now;
        now.Write(home);
    }
}
