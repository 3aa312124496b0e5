using System.Diagnostics;
using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Bench;

/// <summary>Measures the bowl game without drawing: the longest frame while a level opens, a frame with a heap at rest, and falling bodies.</summary>
internal static class Bowls
{
    private const int BodyCount = 120, FrameCount = 600;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        Console.WriteLine($"into a full bowl   {MeasureLevelStart():0} ms for the longest frame from Play to the first tap, besides drawing");
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < FrameCount; i++) HeadlessGame.PlayFrame();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / FrameCount;
        Console.WriteLine(
            $"a heap at rest     {time:0.000} ms a frame besides drawing, {(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)FrameCount:0.0} bytes");
        Console.WriteLine($"{BodyCount} falling bodies {MeasureFallingBodies().Median():0.00} ms a step");
    });

    private static double MeasureLevelStart()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.All.Find(static game => game is BowlGame)!.PlayMode);
        var hub = AppFacade.Instance.AdditionalGameManager;
        hub.CurLevel = hub.MaxReachLevel = 29;
        hub.EnterScene();
        // Waits two real seconds, as if the player looked at the islands first.
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < 2; Thread.Sleep(5)) HeadlessGame.PlayFrame();
        hub.EnterLevel();
        var longestFrame = 0.0;
        while (PageManager.Instance?.GetCurrentFullPage() is not UITile3DGameLevel { isOpened: true, Controller: { CanTakeTiles: true, Physics.IsAtRest: true } })
        {
            var frameStart = Stopwatch.GetTimestamp();
            HeadlessGame.PlayFrame();
            longestFrame = Math.Max(longestFrame, Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds);
            // Closes the lessons of the first levels.
            if (PageManager.Instance?.Guide is { } guide) guide.Destroy();
        }
        return longestFrame;
    }

    private static double[] MeasureFallingBodies()
    {
        string[] kinds = ["duck", "car", "banana", "dice", "mug", "star", "doughnut", "whale"];
        var layout = new Tile3dLevelAsset();
        for (var i = 0; i < BodyCount; i++) layout.AddItem(new(kinds[i % kinds.Length], new(i * 7 % 4 - 1.5f, 1 + i / 12 * 1.1f, i * 3 % 4 - 1.5f)));
        var physics = new BowlPhysics(Tile3dResLoader.LoadSceneModel("bowl"), Tile3dResLoader.LoadSceneModel("walls"));
        using var game = new Tile3dController(physics, Tile3dResLoader.LoadTileItem, new Random(1));
        game.Init(0, layout.ToLevel(), 1000);
        var times = new double[150];
        for (var i = 0; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            game.Update(PhysicsWorld.TickDuration);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return times;
    }
}
