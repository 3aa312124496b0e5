using System.Diagnostics;

namespace Quillet.Bench;

/// <summary>Measures the word game without drawing: a frame without input, a press, a found word, and opening a level.</summary>
internal static class WordLevels
{
    private const int FrameCount = 2000, WarmUpFrames = 200, LevelCount = 40;

    private static DataManager Data => AppFacade.Instance.GetDataManager;
    private static Pan Wheel => LevelMaster.Instance.gamePtr.Wheel;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // Choose a level without a tutorial.
        OpenLevel(world: 0, subWorld: 0, level: 6);
        PlayFor(5);
        MeasureIdleFrame();
        MeasurePointerResponse();
        MeasureActivities();
        MeasureOpening();
        Reports.Measure();
    });

    private static void MeasureIdleFrame()
    {
        var (time, bytes) = Measurement.GetAverages(FrameCount, HeadlessGame.PlayFrame);
        Measurement.Print("a frame of play", $"{time:0.000} ms besides drawing, {bytes:0.0} bytes");
    }

    private static void MeasurePointerResponse()
    {
        const int maxFrames = 60;
        var letter = Wheel.panLettersList[0];
        var frames = 0;
        Stage.Input.Press(Picking.LocalToScreen(letter.Node, Vec2.Zero));
        while (frames < maxFrames && !letter.backImage.Active)
        {
            HeadlessGame.PlayFrame();
            frames++;
        }
        Measurement.Print("pointer to letter", $"{frames} frame{(frames == 1 ? "" : "s")}");
    }

    /// <summary>
    /// Measures how much longer a frame in which the player finds a word takes if an activity counts the word. The time to save the progress is
    /// included.
    /// </summary>
    private static void MeasureActivities()
    {
        var activities = Data.CurrentActivityData.ActivityData.Activities;
        CUtils.SelectNewestLevel();
        var timeWithoutActivity = MeasureWord();
        activities["bench"] = CreateComboActivity();
        Measurement.Print("a word's activity", $"{MeasureWord():0.000} ms, without one {timeWithoutActivity:0.000} ms");
        activities.Clear();
    }

    /// <summary>Creates an activity that is running now. Its rewards need so many words that the measurement doesn't reach them.</summary>
    private static ActivityItemData CreateComboActivity()
    {
        const int unreachableCount = 100_000;
        int[] rewardSteps = [0, 1, 2, 3, 4, 5, 15];
        var now = Stage.Clock.UtcNow;
        return new()
        {
            activityType = nameof(ActivityEnum.Combo),
            StartText = $"{now.AddDays(-1):yyyy-MM-dd HH:mm:ss}Z",
            EndText = $"{now.AddDays(6):yyyy-MM-dd HH:mm:ss}Z",
            EndVersionCode = int.MaxValue,
            gearItems = [.. rewardSteps.Select(static step => new ActivityItemGearData { gearType = step, TargetCount = unreachableCount })],
        };
    }

    /// <summary>Returns the average duration of a frame in which the activities count a found word, in milliseconds.</summary>
    private static double MeasureWord()
    {
        for (var i = 0; i < WarmUpFrames; i++) ReportWord();
        return Measurement.GetAverages(FrameCount, ReportWord).Milliseconds;

        void ReportWord()
        {
            Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Combo, 2);
            HeadlessGame.PlayFrame();
        }
    }

    private static void MeasureOpening()
    {
        var longestFrame = 0.0;
        for (var i = 0; i < LevelCount; i++)
        {
            var start = Stopwatch.GetTimestamp();
            // Open a level of another sub-world each time, because each sub-world is loaded from a file of its own.
            OpenLevel(world: i / Const.NUM_SUBWORLD, subWorld: i % Const.NUM_SUBWORLD, level: 10);
            HeadlessGame.PlayFrame();
            longestFrame = Math.Max(longestFrame, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            PlayFor(1);
        }
        Measurement.Print("a new level", $"{longestFrame:0.0} ms at most");
    }

    private static void OpenLevel(int world, int subWorld, int level)
    {
        Data.LoadLevel(world, subWorld);
        Data.LevelData.CurrentWorld = world;
        Data.LevelData.CurrentSubWorld = subWorld;
        Data.LevelData.CurrentLevel = level;
        if (!LevelMaster.Instance.StartPlayGame()) throw new InvalidOperationException($"There is no level {world}-{subWorld}-{level}");
    }

    private static void PlayFor(float seconds)
    {
        for (var secondsLeft = seconds; secondsLeft > 0; secondsLeft -= HeadlessGame.FrameDuration) HeadlessGame.PlayFrame();
    }
}
