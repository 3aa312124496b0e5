using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// The ways into the levels, and to what follows a win or a defeat.
internal sealed partial class CrawlRobot
{
    /// <summary>Opens the first level of a puzzle game, with its lesson.</summary>
    private static IEnumerator<Wait> OpenFirstLevel(string game)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(LoadScene(SceneNames.Map));
        TestLevel.Open($"{game}-1");
        yield return Wait.Seconds(4);
    }

    /// <summary>Opens a level without its lesson.</summary>
    private IEnumerator<Wait> OpenLevel(string level)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(LoadScene(SceneNames.Map));
        TestLevel.Open(level);
        yield return Wait.Seconds(3);
        while (Puzzle.FindByLevelName(level) is SideGame && Hub.CurrentRun?.IsPlaying != true)
        {
            // A page with a gift may open first.
            yield return Wait.For(WaitForService(level, static () => Hub.CurrentRun?.IsPlaying == true || PuzzleRobot.FindContinueButton() is not null));
            if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
            yield return Wait.For(WaitUntilIdle(null));
        }
        Master?.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }

    private IEnumerator<Wait> WinLevel(string level)
    {
        yield return Wait.For(OpenLevel(level));
        Hub.CurrentRun!.Win();
        yield return Wait.Seconds(2);
    }

    /// <summary>Wins the level at once.</summary>
    private static void FindRemainingWords()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish()) game.AnswerCheckQueue(word);
    }

    private IEnumerator<Wait> WinWordLevel()
    {
        yield return Wait.For(OpenLevel(Level));
        yield return Wait.For(Win());
    }

    /// <summary>Finds two bonus words, so that the list of bonus words isn't empty.</summary>
    private IEnumerator<Wait> FindBonusWords()
    {
        Player.PlayerData.Unlocked_ExtraWord = true;
        yield return Wait.For(OpenLevel(Level));
        foreach (var word in GetBonusWords(3).Take(2))
        {
            yield return Wait.For(Swipe(GetSwipePath(Master!.gamePtr.Wheel, word)));
            yield return Wait.Seconds(2);
        }
    }

    private IEnumerator<Wait> WinPostcard()
    {
        yield return Wait.For(OpenLevel("p1-4"));
        FindRemainingWords();
        yield return Wait.Seconds(6);
    }

    private IEnumerator<Wait> PlayDaily()
    {
        yield return Wait.For(OpenFromMap("Daily"));
        // If today's puzzle was played already, the button opens the calendar.
        if (Stage.Scenes.Active != SceneNames.Daily) yield return Wait.For(LoadScene(SceneNames.Daily));
    }

    private IEnumerator<Wait> WinDaily()
    {
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(LoadScene(SceneNames.Daily));
        yield return Wait.For(Expect("the puzzle", static () => Stage.Scenes.Active == SceneNames.Daily && HasLevelAppeared()));
        FindRemainingWords();
        yield return Wait.For(Expect("the win", static () => Stage.World.FindDeep<NewDailyWinDialog>() is not null));
        yield return Wait.Seconds(4);
    }

    /// <summary>Loses a level of the gardens, and minimises the dialog that offers more moves, so that the board is visible.</summary>
    private IEnumerator<Wait> LoseGarden()
    {
        yield return Wait.For(OpenLevel("b3-1"));
        yield return Wait.For(Expect("the garden", static () => Master?.gamePtr is ButterFlyGame { IsBusy: false } && CanSwipe()));
        var game = (ButterFlyGame)Master!.gamePtr;
        while (game.Moves > 1) game.OnRightAnswer();
        game.AnswerCheckQueue(game.GetUnFinishWord().MinBy(CountButterflies)!.Answer);
        yield return Wait.For(Expect("the offer of more moves", static () => CurrentDialog is ButterFlyFailDialog { isAnimPlaying: false }));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Minimum"));
    }

    private IEnumerator<Wait> GiveUpGarden()
    {
        yield return Wait.For(LoseGarden());
        ((ButterFlyGame)Master!.gamePtr).GiveUp();
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> GoToTournament()
    {
        yield return Wait.For(GoToMapOn(DayOfWeek.Thursday));
        yield return Wait.For(WaitForService("a tournament", static () => Player.WeekendRankData.IsDuringRank.Value));
        yield return Wait.For(TapByName("Tournament", pause: 1));
        // A player who has already joined the tournament sees its table, which doesn't have this button.
        if (CurrentDialog?.Node.FindDeep("Play") is { } play) yield return Wait.For(Tap(play));
        else yield return Wait.For(LoadScene(SceneNames.Tournament));
        yield return Wait.For(Expect("a level of the tournament", static () => Stage.Scenes.Active == SceneNames.Tournament && HasLevelAppeared()));
    }

    private IEnumerator<Wait> PlayEndless()
    {
        var blocks = SideGame.Shipped.First(static game => game.Name == "blocks");
        yield return Wait.For(GoToIslands(blocks));
        Hub.Play(blocks, new LevelRun(null));
        yield return Wait.Seconds(2);
    }
}
