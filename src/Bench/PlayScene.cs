using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures the play scene without drawing: an idle frame, the response to a press, a found word, and opening a level.</summary>
internal static class PlayScene
{
    private const int Frames = 2000, Levels = 40;

    private static Pan Wheel => LevelMaster.Instance.gamePtr.Wheel;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // A level without a lesson.
        OpenLevel(0, 0, 6);
        Play(5);
        MeasureFrames();
        MeasurePointerResponse();
        MeasureActivities();
        MeasureLevels();
        Reports.Measure();
    });

    private static void MeasureLevels()
    {
        var longest = 0.0;
        for (var i = 0; i < Levels; i++)
        {
            var start = Stopwatch.GetTimestamp();
            // Takes a level of another sub-world each time, because each sub-world is loaded from its own file.
            OpenLevel(i / Const.NUM_SUBWORLD, i % Const.NUM_SUBWORLD, 10);
            HeadlessGame.PlayFrame();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Play(1);
        }
        Console.WriteLine($"a new level        {longest:0.0} ms at most");
    }

    private static void OpenLevel(int world, int subWorld, int number)
    {
        var data = AppFacade.Instance.GetDataManager;
        data.LoadLevel(world, subWorld);
        data.LevelData.CurrentWorld = world;
        data.LevelData.CurrentSubWorld = subWorld;
        data.LevelData.CurrentLevel = number;
        if (!LevelMaster.Instance.StartPlayGame()) throw new InvalidOperationException($"There is no level {world}-{subWorld}-{number}");
    }

    private static void MeasureFrames()
    {
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
        Console.WriteLine($"a frame of play    {time:0.000} ms besides drawing, {(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames:0.0} bytes");
    }

    /// <summary>Measures by how much the activity of the week lengthens the frame of a found word, including what is saved.</summary>
    private static void MeasureActivities()
    {
        var data = AppFacade.Instance.GetDataManager;
        CUtils.SelectNewestLevel();
        var without = MeasureWord();
        var now = Stage.Clock.UtcNow;
        data.CurrentActivityData.ActivityData.Activities["bench"] = new()
        {
            activityType = nameof(ActivityEnum.Combo), StartText = $"{now.AddDays(-1):yyyy-MM-dd HH:mm:ss}Z",
            EndText = $"{now.AddDays(6):yyyy-MM-dd HH:mm:ss}Z", EndVersionCode = int.MaxValue,
            gearItems = [.. Enumerable.Range(0, 7).Select(static size => new ActivityItemGearData { gearType = size == 6 ? 15 : size, TargetCount = 100_000 })],
        };
        Console.WriteLine($"a word's activity  {MeasureWord():0.000} ms, without one {without:0.000} ms");
        data.CurrentActivityData.ActivityData.Activities.Clear();
    }

    /// <summary>Returns the average milliseconds of a frame in which a word is reported to the activities.</summary>
    private static double MeasureWord()
    {
        var activities = AppFacade.Instance.GetDataManager.CurrentActivityData;
        long time = 0;
        // The frames before 0 only warm up.
        for (var i = -200; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            activities.PlayerIncreaseActivityProgress(ActivityEnum.Combo, 2);
            HeadlessGame.PlayFrame();
            if (i >= 0) time += Stopwatch.GetElapsedTime(start).Ticks;
        }
        return time / (double)TimeSpan.TicksPerMillisecond / Frames;
    }

    private static void MeasurePointerResponse()
    {
        var frames = 0;
        Stage.Input.Press(Picking.LocalToScreen(Wheel.panLettersList[0].Node, Vec2.Zero));
        for (; frames < 60 && !Wheel.panLettersList[0].backImage.Active; frames++) HeadlessGame.PlayFrame();
        Console.WriteLine($"pointer to letter  {frames} frame{(frames == 1 ? "" : "s")}");
    }

    private static void Play(float seconds)
    {
        for (var left = seconds; left > 0; left -= HeadlessGame.FrameDuration) HeadlessGame.PlayFrame();
    }
}
