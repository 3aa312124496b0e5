using System.Diagnostics;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The game's window. It runs the main loop: each frame reads the input, updates the stage and draws it.</summary>
public sealed class Window : IDisposable
{
    private const int FramesPerSecond = 60;

    /// <summary>
    /// The largest number of seconds by which a single frame advances the game. A frame can take longer, for example because the computer slept.
    /// </summary>
    private const float MaxFrameDuration = 0.25f;

    private readonly List<string> screenshotPaths = [];
    private readonly Stopwatch frameWatch = Stopwatch.StartNew();
    private readonly Mouse mouse;
    private readonly string? placeFile;
    private WindowPlace? savedPlace;
    private double nextPlaceCheck;
    private bool isPaused;
    private bool isFocused = true;

    /// <param name="size">In points. By default, the window has the shape of a phone and is as large as the screen allows.</param>
    /// <param name="placeFile">
    /// File that stores the place of the window. If the file exists, the window opens at the stored place, and the size is ignored.
    /// </param>
    public Window(string title, Vec2? size = null, string? placeFile = null)
    {
        MallocSettings.Apply();
        this.placeFile = placeFile;
        if (placeFile is not null) savedPlace = WindowPlace.Read(placeFile);
        WindowSetup.Open(title, size, savedPlace);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize((int)WindowPlace.MinSize.X, (int)WindowPlace.MinSize.Y);
        Raylib.SetTargetFPS(FramesPerSecond);
        Stage.Input.Clipboard = new WindowClipboard();
        Stage.Input.HasPreciseScrolling = OperatingSystem.IsMacOS();
        mouse = new Mouse();
        UpdateScreenSize();
    }

    /// <summary>The size of the window in points.</summary>
    public static Vec2 Size => (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    /// <summary>The input of a robot (a scripted player).</summary>
    public SimulatedInput SimulatedInput { get; } = new();

    /// <summary>How fast the game runs, as a multiple of real time.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether every frame is drawn. If not, only frames for screenshots are drawn, which makes automated games much faster.</summary>
    public bool DrawsEveryFrame { get; set; } = true;

    /// <summary>Raised at the start of each frame, before the input is read.</summary>
    public event Action? FrameStarting;

    /// <summary>Sets the icon in the title bar and the task bar. If the file doesn't exist, the system's default icon stays.</summary>
    public static unsafe void SetIcon(string path)
    {
        if (!File.Exists(path)) return;
        var icon = PictureFile.Read(path);
        fixed (byte* data = icon.Rgba) Raylib.SetWindowIcon(PictureFile.CreateImage(data, icon.Width, icon.Height));
    }

    /// <summary>Runs until the player or the game closes the window.</summary>
    public void Run()
    {
        if (Stage.Clock.IsDeterministic && Speed > 1) Raylib.SetTargetFPS(0);
        Raylib.PollInputEvents();
        while (!Stage.IsQuitting)
        {
            if (Raylib.WindowShouldClose()) Stage.Quit();
            ReportWindowState();
            if (isPaused)
            {
                Raylib.WaitTime(0.05);
                Raylib.PollInputEvents();
                frameWatch.Restart();
                continue;
            }
            RunFrame();
        }
        SavePlace();
    }

    /// <summary>Saves the next frame that is drawn as a PNG file, and a description of its nodes as a text file with the same name.</summary>
    public void TakeScreenshot(string path) => screenshotPaths.Add(path);

    public void Dispose()
    {
        mouse.Dispose();
        Raylib.CloseWindow();
    }

    private void RunFrame()
    {
        var measuredSeconds = Math.Min((float)frameWatch.Elapsed.TotalSeconds, MaxFrameDuration);
        var seconds = Stage.Clock.IsDeterministic ? 1f / FramesPerSecond : measuredSeconds;
        frameWatch.Restart();
        FrameStarting?.Invoke();
        SimulatedInput.Play();
        UpdateScreenSize();
        mouse.IsAutomated = SimulatedInput.MovesPointer;
        mouse.ReportTo(Stage.Input);
        Keyboard.ReportTo(Stage.Input);
        Stage.Update(seconds * Speed);
        if (DrawsEveryFrame || screenshotPaths.Count > 0) Draw();
        else Raylib.PollInputEvents();
        Stage.EndFrame();
        // The window's place is saved regularly and not only at the end. When the game ends, the window may be minimised or the computer may be
        // shutting down.
        if (Stage.Clock.RealTime >= nextPlaceCheck) SavePlace();
    }

    private void Draw()
    {
        Raylib.BeginDrawing();
        Renderer.Draw();
        foreach (var path in screenshotPaths)
        {
            Snapshots.Save(path);
            File.WriteAllText(Path.ChangeExtension(path, ".txt"), NodeTree.Describe());
        }
        screenshotPaths.Clear();
        Raylib.EndDrawing();
    }

    private static void UpdateScreenSize() =>
        Stage.Screen.Resize((Raylib.GetRenderWidth(), Raylib.GetRenderHeight()), Raylib.GetWindowScaleDPI().X);

    /// <summary>Tells the stage when the window is minimised or restored, and when it gains or loses the focus.</summary>
    private void ReportWindowState()
    {
        if (isPaused != (bool)Raylib.IsWindowMinimized())
        {
            isPaused = !isPaused;
            Stage.SetPaused(isPaused);
        }
        // Robots (scripted players) must also play while another window has the focus.
        if (Stage.Clock.IsDeterministic || isFocused == (bool)Raylib.IsWindowFocused()) return;
        isFocused = !isFocused;
        Stage.SetFocused(isFocused);
    }

    /// <summary>Writes the place of the window to its file if it has changed.</summary>
    private void SavePlace()
    {
        nextPlaceCheck = Stage.Clock.RealTime + 1;
        if (placeFile is null || Raylib.IsWindowMinimized()) return;
        var place = WindowSetup.GetPlace(savedPlace);
        if (place == savedPlace) return;
        savedPlace = place;
        place.Write(placeFile);
    }
}
