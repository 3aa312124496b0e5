namespace Quillet.Bench;

/// <summary>Measures the maps without drawing: a frame at rest, and the longest one while they scroll at full speed.</summary>
internal static class Map
{
    /// <summary>The length of a drag, in pixels.</summary>
    private const float DragLength = 700;

    /// <summary>The number of drags that scroll over all ten lands. After the tenth, the lands repeat.</summary>
    private const int DragsOverAllLands = 72;

    /// <summary>The number of drags that scroll over all islands of a puzzle game.</summary>
    private const int DragsOverAllIslands = 80;

    private const int FrameCount = 600;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // Otherwise the lesson about quests would cover the map.
        AppFacade.Instance.GetDataManager.GuideData.Quests.Value = true;
        MeasureMap("the map", SceneNames.Map);
        OpenPostcards();
        MeasureMap("the postcards", SceneNames.GoldPigMap);
        MeasureIslands();
    });

    /// <summary>Skips to a day on which the postcards are open, and unlocks half of their levels.</summary>
    private static void OpenPostcards()
    {
        var postcards = AppFacade.Instance.GetDataManager.GoldpigData;
        ExperiencedPlayer.SetNewestLevel(100);
        Stage.Clock.SetNow(new(2027, 1, 6, 12, 0, 0, TimeSpan.Zero));
        Stage.Web.IsOffline = false;
        postcards.LoadWebConfig();
        postcards.SetProgress(45);
        postcards.MarkGuidesShown();
        HeadlessGame.PlayUntil(() => postcards.IsStart, "The postcards didn't open");
    }

    private static void MeasureMap(string name, string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
        HeadlessGame.PlayFrames(FrameCount);
        var (time, bytes) = Measurement.GetAverages(FrameCount, HeadlessGame.PlayFrame);
        Console.WriteLine($"{name,-18} {time:0.000} ms a frame besides drawing, {bytes:0.0} bytes");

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
        HeadlessGame.PlayFrames(FrameCount);
        var (time, bytes) = Measurement.GetAverages(FrameCount, HeadlessGame.PlayFrame);
        Console.WriteLine($"the islands        {time:0.000} ms besides drawing, {bytes:0.0} bytes");
        // Scrolling up for the first time creates the islands. Later they only move.
        var firstTime = MeasureScrolling(1, DragsOverAllIslands);
        MeasureScrolling(-1, DragsOverAllIslands);
        var secondTime = MeasureScrolling(1, DragsOverAllIslands);
        Console.WriteLine($"scrolling over them {firstTime:0.0} ms at most in a frame, {secondTime:0.0} ms when all are there");
    }

    /// <summary>Drags the map up (1) or down (-1), and returns the milliseconds of the longest frame.</summary>
    public static double MeasureScrolling(int direction, int dragCount = DragsOverAllLands)
    {
        const int moveCount = 4, pauseFrames = 4;
        var longestFrame = 0.0;
        for (var i = 0; i < dragCount; i++)
        {
            Stage.Input.Press((360, 640 - direction * DragLength / 2));
            PlayMeasuredFrame();
            for (var move = 1; move <= moveCount; move++)
            {
                Stage.Input.Move((360, 640 + direction * DragLength * (move / (float)moveCount - 0.5f)));
                PlayMeasuredFrame();
            }
            Stage.Input.Release(Stage.Input.PointerPosition);
            for (var frame = 0; frame < pauseFrames; frame++) PlayMeasuredFrame();
        }
        return longestFrame;

        void PlayMeasuredFrame() => longestFrame = Math.Max(longestFrame, HeadlessGame.MeasureFrame());
    }
}
