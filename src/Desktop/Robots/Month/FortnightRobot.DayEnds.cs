namespace Quillet.Desktop.Robots;

// The places in the game where the robot stops playing at the end of each day.
internal sealed partial class FortnightRobot
{
    /// <summary>The place where the player stops playing on one day.</summary>
    /// <param name="Nights">How many nights pass before the player returns. 0 if the player stops after midnight and returns on the same day.</param>
    /// <param name="StaysUp">Whether the player doesn't stop at all, and plays past midnight.</param>
    private sealed record DayEnd(string Place, Func<FortnightRobot, IEnumerator<Wait>> GoThere, int Nights = 1, bool StaysUp = false);

    private static readonly DayEnd[] DayEnds =
    [
        new("at the end of a piece of road", static robot => robot.WinSubWorld()),
        new("in a level", static robot => robot.StartLevel()),
        new("on a win card", static robot => robot.WinLevel()),
        // At midnight of this day, one holiday event ends and the next one begins.
        new("awake, in a level", static robot => robot.StayUpUntilMidnight(), StaysUp: true),
        new("in the shop", static robot => robot.OpenPanel("RubyBalance"), Nights: 0),
        new("among the islands", static robot => robot.OpenPanel("Journey")),
        new("in a puzzle game", static robot => robot.StartPuzzleGame()),
        new("on the title", static _ => LoadScene(SceneNames.Login)),
        new("awake, in a level", static robot => robot.StayUpUntilMidnight(), StaysUp: true),
        new("in the settings", static robot => robot.Press(Key.Escape), Nights: 3),
        new("in a garden", static robot => robot.StartOtherGame(OtherGames.Gardens, SceneNames.Butterfly)),
        new("in a level of the postcards", static robot => robot.StartOtherGame(OtherGames.Postcards, SceneNames.GoldPig)),
        new("in a dialog", static robot => robot.OpenDialog()),
        new("among the gifts", static robot => robot.OpenPanel("Gifts")),
    ];

    private static IEnumerator<Wait> LoadScene(string scene)
    {
        SceneLoader.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> OpenPanel(string buttonName)
    {
        yield return Wait.For(TapByName(buttonName, pause: 3));
    }

    private IEnumerator<Wait> StartLevel()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(SwipeWord(CurrentGame!.wordList[0]));
    }

    private IEnumerator<Wait> WinLevel()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(Win());
    }

    private IEnumerator<Wait> WinSubWorld()
    {
        yield return Wait.For(WinLevel());
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(ExpectScene(SceneNames.Map));
    }

    private IEnumerator<Wait> StartPuzzleGame()
    {
        yield return Wait.For(OpenPanel("Journey"));
        while (PuzzleRobot.ActiveRun is null)
        {
            if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
            yield return Wait.Seconds(0.5f);
        }
    }

    /// <summary>Starts a level of a game other than the word game.</summary>
    private IEnumerator<Wait> StartOtherGame(string game, string scene)
    {
        day.SetOtherGame(game);
        while (Stage.Scenes.Active != scene || !CanSwipe())
        {
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
    }

    private IEnumerator<Wait> StayUpUntilMidnight()
    {
        yield return Wait.For(StartLevel());
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1) - Stage.Clock.Now.TimeOfDay - TimeSpan.FromSeconds(5));
        yield return Wait.Seconds(10);
    }

    private IEnumerator<Wait> OpenDialog()
    {
        DialogController.Instance!.ShowDialog(DialogType.DailySignHelp);
        yield return Wait.Seconds(1);
    }
}
