namespace Quillet.Desktop.Robots;

/// <summary>Plays for some minutes as slowly as a new player, and takes a screenshot every twenty seconds.</summary>
internal sealed class NewPlayerRobot(float minutes) : TutorialsRobot
{
    /// <summary>The time between two screenshots, in seconds.</summary>
    private const float ScreenshotInterval = 20;

    /// <summary>After how many levels the robot visits the map.</summary>
    private const int LevelsBetweenMaps = 5;

    protected override float PauseBeforeWord => 4;
    protected override float ReadingDuration => 2.5f;

    /// <summary>Plays until the time is up, which closes the game.</summary>
    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(FilmAndQuit());
        for (var level = 1; ; level++)
        {
            yield return Wait.For(EnterNewestLevel());
            yield return Wait.For(PlayLevel(isLast: false));
            if (TestAdLibrary.IsShowing) yield return Wait.For(WatchAd());
            if (level % LevelsBetweenMaps == 0) yield return Wait.For(VisitMap());
        }
    }

    private IEnumerator<Wait> FilmAndQuit()
    {
        yield return Wait.For(FilmAtIntervals(ScreenshotInterval, minutes * 60));
        Stage.Quit();
    }

    private IEnumerator<Wait> WatchAd()
    {
        Print("  an ad");
        yield return Wait.For(TakeScreenshot("ad"));
        yield return Wait.Seconds(5);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep("Close")!));
    }

    private IEnumerator<Wait> VisitMap()
    {
        yield return Wait.For(EnterNewestLevel());
        // The first Escape may only close a dialog. Repeat it until the settings are open, which contain the button to the map.
        do
        {
            yield return Wait.For(Press(Key.Escape, pause: 1));
        }
        while (Stage.Persistent.FindDeep("BottomButton") is null);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep("BottomButton")!));
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null && !IsCurtainClosed));
        yield return Wait.Seconds(6);
    }

    /// <summary>Takes none, because the regular screenshots are enough.</summary>
    protected override IEnumerator<Wait> TakeTutorialScreenshot() => DoNothing();
}
