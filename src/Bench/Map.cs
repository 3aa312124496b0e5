namespace Quillet.Bench;

/// <summary>Measures the time for an update of the maps, without drawing: in a frame without motion, and in the longest frame while scrolling fast.</summary>
internal static class Map
{
    /// <summary>The length of a drag, in pixels.</summary>
    private const float DragLength = 700;

    /// <summary>How many drags it takes to scroll over the whole map once. After that, its landscapes repeat.</summary>
    private const int DragsOverAllLands = 72;

    /// <summary>How many drags it takes to scroll over all islands of a puzzle game.</summary>
    private const int DragsOverAllIslands = 80;

    /// <summary>The direction in which the map is dragged.</summary>
    public const int Up = 1, Down = -1;

    /// <summary>The middle of the screen in pixels, where the drags take place.</summary>
    private static readonly Vec2 ScreenCenter = Canvas.WordGameSize / 2;

    private const int FrameCount = 600;

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // Mark the tutorial about quests as seen, because it would cover the map.
        Data.GuideData.Quests.Value = true;
        MeasureMap("the map", SceneNames.Map);
        OpenPostcards();
        MeasureMap("the postcards", SceneNames.GoldPigMap);
        MeasureIslands();
    });

    /// <summary>Sets the clock to a day on which the postcards are open, and unlocks half of their levels.</summary>
    private static void OpenPostcards()
    {
        var postcards = Data.GoldpigData;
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
        Measurement.Print(name, $"{time:0.000} ms a frame besides drawing, {bytes:0.0} bytes");

        // Scroll in both directions before the measurement, so that the runtime has compiled the code.
        MeasureScrolling(Down);
        MeasureScrolling(Up);
        Measurement.Print("scrolling it", $"{MeasureScrolling(Down):0.0} ms at most in a frame");
    }

    /// <summary>Measures the islands of a puzzle game with sixty levels.</summary>
    private static void MeasureIslands()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(0);
        var puzzleGames = AppFacade.Instance.AdditionalGameManager;
        puzzleGames.CanGuideActivityOpen = false;
        puzzleGames.EnterScene();
        HeadlessGame.PlayFrames(FrameCount);
        var (time, bytes) = Measurement.GetAverages(FrameCount, HeadlessGame.PlayFrame);
        Measurement.Print("the islands", $"{time:0.000} ms besides drawing, {bytes:0.0} bytes");
        // The islands are created when they are first scrolled into view. Measure this separately from later scrolling.
        var firstTime = MeasureScrolling(Up, DragsOverAllIslands);
        MeasureScrolling(Down, DragsOverAllIslands);
        var secondTime = MeasureScrolling(Up, DragsOverAllIslands);
        Measurement.Print("scrolling over them", $"{firstTime:0.0} ms at most in a frame, {secondTime:0.0} ms when all are there");
    }

    /// <summary>Drags the map many times, and returns the duration of the longest frame in milliseconds.</summary>
    /// <param name="direction"><see cref="Up"/> or <see cref="Down"/>.</param>
    public static double MeasureScrolling(int direction, int dragCount = DragsOverAllLands)
    {
        const int moveCount = 4, pauseFrames = 4;
        var drag = new Vec2(0, direction * DragLength);
        var start = ScreenCenter - drag / 2;
        var longestFrame = 0.0;
        for (var i = 0; i < dragCount; i++)
        {
            Stage.Input.Press(start);
            PlayMeasuredFrame();
            for (var move = 1; move <= moveCount; move++)
            {
                Stage.Input.Move(start + drag * (move / (float)moveCount));
                PlayMeasuredFrame();
            }
            Stage.Input.Release(Stage.Input.PointerPosition);
            for (var frame = 0; frame < pauseFrames; frame++) PlayMeasuredFrame();
        }
        return longestFrame;

        void PlayMeasuredFrame() => longestFrame = Math.Max(longestFrame, HeadlessGame.MeasureFrame());
    }
}
