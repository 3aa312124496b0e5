using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures the maps without drawing: a frame at rest, and the longest one while they scroll at full speed.</summary>
internal static class Map
{
    /// <summary>The length of a drag, in pixels.</summary>
    private const float DragLength = 700;

    /// <summary>So many drags scroll over all ten lands. Behind them, the lands repeat.</summary>
    private const int DragsOverAllLands = 72;

    private const int Frames = 600;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // Otherwise the lesson about quests would cover the map.
        AppFacade.Instance.GetDataManager.GuideData.Quests.Value = true;
        Measure("the map", SceneNames.Map);
        // Skips to a day on which the postcards are open, with half of their levels won.
        var player = AppFacade.Instance.GetDataManager.LevelData;
        var postcards = AppFacade.Instance.GetDataManager.GoldpigData;
        (player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel) = LevelData.FromAbsoluteLevel(100);
        Stage.Clock.SetNow(new(2027, 1, 6, 12, 0, 0, TimeSpan.Zero));
        Stage.Web.IsOffline = false;
        postcards.LoadWebConfig();
        postcards.SetProgress(45);
        postcards.MarkGuidesShown();
        if (!SpinWait.SpinUntil(() => { HeadlessGame.PlayFrame(); return postcards.IsStart; }, 10_000))
            throw new InvalidOperationException("The journey is closed");
        Measure("the postcards", SceneNames.GoldPigMap);
        MeasureIslands();
    });

    private static void Measure(string name, string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
        for (var i = 0; i < Frames; i++) MeasureFrame();

        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++) MeasureFrame();
        Console.WriteLine($"{name,-18} {Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames:0.000} ms a frame besides drawing, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames:0.0} bytes");

        // Scrolls there and back first, so that the runtime has compiled the code.
        MeasureScrolling(-1);
        MeasureScrolling(1);
        Console.WriteLine($"scrolling it       {MeasureScrolling(-1):0.0} ms at most in a frame");
    }

    /// <summary>Measures the islands of a puzzle game with sixty levels.</summary>
    private static void MeasureIslands()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(0);
        AppFacade.Instance.AdditionalGameManager.CanGuideActivityOpen = false;
        AppFacade.Instance.AdditionalGameManager.EnterScene();
        for (var i = 0; i < Frames; i++) MeasureFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++) MeasureFrame();
        Console.WriteLine($"the islands        {Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames:0.000} ms besides drawing, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames:0.0} bytes");
        // Scrolling up for the first time creates the islands. Later they only move.
        var firstTime = MeasureScrolling(1, 80);
        MeasureScrolling(-1, 80);
        Console.WriteLine($"scrolling over them {firstTime:0.0} ms at most in a frame, {MeasureScrolling(1, 80):0.0} ms when all are there");
    }

    /// <summary>Drags the map up (1) or down (-1), and returns the milliseconds of the longest frame.</summary>
    public static double MeasureScrolling(int direction, int drags = DragsOverAllLands)
    {
        var longest = 0.0;
        for (var i = 0; i < drags; i++)
        {
            Stage.Input.Press((360, 640 - direction * DragLength / 2));
            longest = Math.Max(longest, MeasureFrame());
            for (var step = 1; step <= 4; step++)
            {
                Stage.Input.Move((360, 640 + direction * DragLength * (step / 4f - 0.5f)));
                longest = Math.Max(longest, MeasureFrame());
            }
            Stage.Input.Release(Stage.Input.PointerPosition);
            for (var rest = 0; rest < 4; rest++) longest = Math.Max(longest, MeasureFrame());
        }
        return longest;
    }

    public static double MeasureFrame()
    {
        var start = Stopwatch.GetTimestamp();
        HeadlessGame.PlayFrame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
