using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>The map without its drawing: at rest, and through all lands at full speed.</summary>
internal static class Map
{
    private const float Stroke = 700;
    /// <summary>So many strokes lead over all there are; behind them they come again.</summary>
    private const int TenLands = 72;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // Its lesson would lie over the map all the time.
        AppFacade.Instance.GetDataManager.GuideData.Quests.Value = true;
        Measure("the map", SceneNames.Map);
        // On a day on which the journey runs, in the middle of it.
        var (player, trip) = (AppFacade.Instance.GetDataManager.LevelData, AppFacade.Instance.GetDataManager.GoldpigData);
        (player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel) = LevelData.FromAbsoluteLevel(100);
        Stage.Clock.SetNow(new(2027, 1, 6, 12, 0, 0, TimeSpan.Zero));
        Stage.Web.Offline = false;
        trip.LoadWebConfig();
        trip.SetProgress(45);
        trip.MarkGuidesShown();
        if (!SpinWait.SpinUntil(() => { HeadlessGame.PlayFrame(); return trip.IsStart; }, 10_000)) throw new InvalidOperationException("The journey is closed");
        Measure("the postcards", SceneNames.GoldPigMap);
        MeasureIslands();
    });

    private static void Measure(string name, string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
        for (var i = 0; i < 600; i++) MeasureFrame();

        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < 600; i++) MeasureFrame();
        Console.WriteLine($"{name,-18} {Stopwatch.GetElapsedTime(start).TotalMilliseconds / 600:0.000} ms a frame besides drawing, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - bytes) / 600.0:0.0} bytes");

        // There and back; the first way lets the runtime compile.
        MeasureScrolling(-1);
        MeasureScrolling(1);
        Console.WriteLine($"scrolling it       {MeasureScrolling(-1):0.0} ms at most in a frame");
    }

    /// <summary>Those of a puzzle game with sixty levels.</summary>
    private static void MeasureIslands()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(0);
        AppFacade.Instance.AdditionalGameManager.CanGuideActivityOpen = false;
        AppFacade.Instance.AdditionalGameManager.EnterScene();
        for (var i = 0; i < 600; i++) MeasureFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < 600; i++) MeasureFrame();
        Console.WriteLine($"the islands        {Stopwatch.GetElapsedTime(start).TotalMilliseconds / 600:0.000} ms besides drawing, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - bytes) / 600.0:0.0} bytes");
        // The first way up builds them all, the later ones only move them.
        var built = MeasureScrolling(1, 80);
        MeasureScrolling(-1, 80);
        Console.WriteLine($"scrolling over them {built:0.0} ms at most in a frame, {MeasureScrolling(1, 80):0.0} ms when all are there");
    }

    /// <summary>Over so much of it; the longest frame on the way.</summary>
    public static double MeasureScrolling(int way, int strokes = TenLands)
    {
        var longest = 0.0;
        for (var i = 0; i < strokes; i++)
        {
            Stage.Input.Press((360, 640 - way * Stroke / 2));
            longest = Math.Max(longest, MeasureFrame());
            for (var step = 1; step <= 4; step++)
            {
                Stage.Input.Move((360, 640 + way * Stroke * (step / 4f - 0.5f)));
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
