using System.Diagnostics;
using System.Numerics;
using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Bench;

/// <summary>
/// Measures the bowl game without drawing: the longest frame while a level opens, a frame in which nothing moves, and the physics of falling objects.
/// </summary>
internal static class Bowls
{
    private const int Level = 29, BodyCount = 120, FrameCount = 600, StepCount = 150;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        Measurement.Print("into a full bowl", $"{MeasureLevelStart():0} ms for the longest frame from Play to the first tap, besides drawing");
        var (time, bytes) = Measurement.GetAverages(FrameCount, HeadlessGame.PlayFrame);
        Measurement.Print("a heap at rest", $"{time:0.000} ms a frame besides drawing, {bytes:0.0} bytes");
        Measurement.Print($"{BodyCount} falling bodies", $"{MeasureFallingBodies().Median():0.00} ms a step");
    });

    private static double MeasureLevelStart()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.All.Find(static game => game is BowlGame)!.PlayMode);
        var hub = AppFacade.Instance.AdditionalGameManager;
        hub.CurLevel = hub.MaxReachLevel = Level;
        hub.EnterScene();
        // Players usually look at the map for some seconds before they open a level, so wait for two seconds of real time.
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < 2)
        {
            HeadlessGame.PlayFrame();
            Thread.Sleep(5);
        }
        hub.EnterLevel();
        var longestFrame = 0.0;
        while (!IsReadyForTaps())
        {
            longestFrame = Math.Max(longestFrame, HeadlessGame.MeasureFrame());
            // Close the tutorials of the first levels.
            if (PageManager.Instance?.Guide is { } guide) guide.Destroy();
        }
        return longestFrame;
    }

    private static bool IsReadyForTaps() =>
        PageManager.Instance?.GetCurrentFullPage() is UITile3DGameLevel { isOpened: true, Controller: { CanTakeTiles: true, Physics.IsAtRest: true } };

    /// <summary>Returns how long each step of the physics takes, in milliseconds.</summary>
    private static double[] MeasureFallingBodies()
    {
        string[] kinds = ["duck", "car", "banana", "dice", "mug", "star", "doughnut", "whale"];
        var layout = new Tile3dLevelAsset();
        for (var i = 0; i < BodyCount; i++)
        {
            // Layers of twelve bodies, one above the other.
            var position = new Vector3(i * 7 % 4 - 1.5f, 1 + i / 12 * 1.1f, i * 3 % 4 - 1.5f);
            layout.AddItem(new(kinds[i % kinds.Length], position));
        }
        var physics = new BowlPhysics(Tile3dResLoader.LoadSceneModel("bowl"), Tile3dResLoader.LoadSceneModel("walls"));
        using var game = new Tile3dController(physics, Tile3dResLoader.LoadTileItem, new Random(1));
        game.Init(0, layout.ToLevel(), 1000);
        var times = new double[StepCount];
        for (var i = 0; i < StepCount; i++) times[i] = Measurement.GetDuration(() => game.Update(PhysicsWorld.TickDuration));
        return times;
    }
}
