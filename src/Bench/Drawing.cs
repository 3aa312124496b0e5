/*
 * Opens a stage with a real window, fills a canvas with sprites and labels, and draws each frame
 * number twice: first with the engine, then through BareRaylib. The static arrays connect the
 * steps: CreateNodes fills them, DrawWithEngine moves their nodes, and BareRaylib reads the
 * pictures of the same panels. The medians of both times and their ratio are printed, along with
 * the memory allocated on the engine's side.
 */
using System.Diagnostics;
using Raylib_cs;

namespace Quillet.Bench;

/// <summary>
/// Compares the speed of the engine's renderer with direct calls of the library Raylib. Both draw the same moving sprites and labels in the same
/// order, from the same texture and with the same work in the shader. The measured time includes moving the sprites and submitting the draw calls.
/// </summary>
internal static class Drawing
{
    /// <summary>
    /// The first 60 frames are drawn by both sides but not recorded.
    /// </summary>
    private const int WarmUpFrames = 60, FrameCount = 60;
    private static readonly Panel[] Sprites = new Panel[MovingScene.SpriteCount];
    private static readonly Label[] Labels = new Label[MovingScene.LabelCount];

    public static void Measure()
    {
        using var dataFolder = new TemporaryFolder();
        Stage.Open(new StageOptions { DataFolder = dataFolder.Path, Seed = 1 });
        VirtualScreen.StartIfNeeded();
        // Opened after the virtual screen, which it may need. It is declared after the data folder
        // and therefore closes before the folder is disposed of.
        using var window = new Window("Quillet", Canvas.WordGameSize);
        CreateNodes();
        MeasureFrames();
        Stage.Close();
    }

    private static void CreateNodes()
    {
        var canvas = Stage.World.Add(new Canvas());
        string[] pictures = ["ui/icon-star", "ui/icon-gift", "ui/icon-coin", "ui/icon-gem"];
        var size = new Vec2(MovingScene.SpriteSize, MovingScene.SpriteSize);
        // Integer division splits the sprites into four consecutive groups. With 1000 sprites, 0
        // to 249 would show the star and 250 would be the first gift.
        for (var i = 0; i < Sprites.Length; i++)
            Sprites[i] = canvas.Add(new Panel { Picture = pictures[i * pictures.Length / Sprites.Length], Size = size });
        // Labels stay in place, so their position is set once. Only their numbers change in each
        // frame.
        for (var i = 0; i < Labels.Length; i++)
            Labels[i] = canvas.Add(new Label { TextSize = MovingScene.TextSize, Position = MovingScene.GetLabelPosition(i) });
    }

    private static void MeasureFrames()
    {
        var engineTimes = new double[FrameCount];
        var raylibTimes = new double[FrameCount];
        long allocatedBytes = 0;
        // Needs the open window and the filled panels. It is disposed of at the end of this
        // method, while the window still exists.
        using var raylib = new BareRaylib(Sprites);
        for (var frame = 0; frame < WarmUpFrames + FrameCount; frame++)
        {
            var (engineTime, bytes) = DrawWithEngine(frame);
            var raylibTime = DrawWithRaylib(raylib, frame);
            if (frame < WarmUpFrames) continue;
            engineTimes[frame - WarmUpFrames] = engineTime;
            raylibTimes[frame - WarmUpFrames] = raylibTime;
            allocatedBytes += bytes;
        }
        // A median keeps single slow frames from distorting the result. A ratio of 1.25 means that
        // the engine takes a quarter longer.
        var engineMedian = engineTimes.Median();
        var raylibMedian = raylibTimes.Median();
        Measurement.Print("drawing", $"{engineMedian:0.00} ms, bare calls {raylibMedian:0.00} ms, ratio {engineMedian / raylibMedian:0.00}");
        // A whole-number division: 90 bytes in 60 frames would be printed as 1.
        Measurement.Print("steady frame", $"{allocatedBytes / FrameCount} bytes");
    }

    private static (double Milliseconds, long Bytes) DrawWithEngine(int frame)
    {
        // Memory is counted over a wider span than time: it includes BeginDrawing and
        // Stage.EndFrame. EndDrawing is outside both, because it presents the frame and can wait
        // for the display.
        var bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        Raylib.BeginDrawing();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Sprites.Length; i++) Sprites[i].Position = MovingScene.GetSpritePosition(i, frame);
        for (var i = 0; i < Labels.Length; i++) Labels[i].SetNumber(MovingScene.GetLabelNumber(i, frame));
        Stage.Update(HeadlessGame.FrameDuration);
        Renderer.Draw();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Stage.EndFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        Raylib.EndDrawing();
        return (time, bytes);
    }

    private static double DrawWithRaylib(BareRaylib raylib, int frame)
    {
        Raylib.BeginDrawing();
        // BareRaylib computes the positions and numbers within Draw, so this time includes moving
        // the sprites, as on the engine's side.
        var start = Stopwatch.GetTimestamp();
        raylib.Draw(frame);
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Raylib.EndDrawing();
        return time;
    }
}
