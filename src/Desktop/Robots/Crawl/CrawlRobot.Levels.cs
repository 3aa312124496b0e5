using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Opens levels, and wins or loses some of them to test the dialogs that follow.
internal sealed partial class CrawlRobot
{
    /// <summary>Opens the first level of a puzzle game together with its tutorial.</summary>
    private static IEnumerator<Wait> OpenFirstLevel(string game)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(LoadScene(SceneNames.Map));
        TestLevel.Open($"{game}-1");
        yield return Wait.Seconds(4);
    }

    /// <summary>Opens a level by its name, such as "b2-4" for one of the gardens, without its tutorial.</summary>
    private IEnumerator<Wait> OpenLevelByName(string level)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(LoadScene(SceneNames.Map));
        TestLevel.Open(level);
        yield return Wait.Seconds(3);
        while (Puzzle.FindByLevelName(level) is SideGame && !IsPlayingPuzzleGame())
        {
            // A page with a gift may open before the level.
            yield return Wait.For(WaitForService(level, static () => IsPlayingPuzzleGame() || PuzzleRobot.FindContinueButton() is not null));
            if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
            yield return Wait.For(WaitUntilIdle());
        }
        Master?.userGuide?.InitUserGuide(UserGuid.GuideType.None);

        static bool IsPlayingPuzzleGame() => PuzzleGames.CurrentRun?.IsPlaying == true;
    }

    private IEnumerator<Wait> WinLevel(string level)
    {
        yield return Wait.For(OpenLevelByName(level));
        PuzzleGames.CurrentRun!.Win();
        yield return Wait.Seconds(2);
    }

    /// <summary>Wins the level at once, by finding all remaining words.</summary>
    private static void FindRemainingWords()
    {
        var game = CurrentGame!;
        while (FindMissingWord(game) is { } word) game.AnswerCheckQueue(word);
    }

    private IEnumerator<Wait> WinWordLevel()
    {
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        yield return Wait.For(Win());
    }

    /// <summary>Finds two bonus words, so that the list of bonus words isn't empty.</summary>
    private IEnumerator<Wait> FindBonusWords()
    {
        Player.PlayerData.Unlocked_ExtraWord = true;
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        foreach (var word in GetBonusWords(3).Take(2))
        {
            yield return Wait.For(Swipe(GetSwipePath(CurrentGame!.Wheel, word)));
            yield return Wait.Seconds(2);
        }
    }

    private IEnumerator<Wait> WinPostcard()
    {
        yield return Wait.For(OpenLevelByName("p1-4"));
        FindRemainingWords();
        yield return Wait.Seconds(6);
    }

    private IEnumerator<Wait> PlayDaily()
    {
        yield return Wait.For(OpenFromMap("Daily"));
        // If the player has already solved today's puzzle, the button on the map leads to the calendar. Open the puzzle directly then.
        if (Stage.Scenes.Active != SceneNames.Daily) yield return Wait.For(LoadScene(SceneNames.Daily));
    }

    private IEnumerator<Wait> WinDaily()
    {
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(LoadScene(SceneNames.Daily));
        yield return Wait.For(ExpectLevelIn(SceneNames.Daily));
        FindRemainingWords();
        yield return Wait.For(Expect("the win", static () => Stage.World.FindDeep<NewDailyWinDialog>() is not null));
        yield return Wait.Seconds(4);
    }

    /// <summary>Loses a level of the gardens. Then minimises the dialog that offers more moves, so that the board is visible.</summary>
    private IEnumerator<Wait> LoseGarden()
    {
        yield return Wait.For(OpenLevelByName("b3-1"));
        yield return Wait.For(Expect("the garden", static () => CurrentGame is ButterFlyGame { IsBusy: false } && CanSwipe()));
        var game = (ButterFlyGame)CurrentGame!;
        while (game.Moves > 1) game.OnRightAnswer();
        game.AnswerCheckQueue(game.GetUnFinishWord().MinBy(CountButterflies)!.Answer);
        yield return Wait.For(Expect("the offer of more moves", static () => ShownDialog is ButterFlyFailDialog));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Minimum"));
    }

    private IEnumerator<Wait> GiveUpGarden()
    {
        yield return Wait.For(LoseGarden());
        ((ButterFlyGame)CurrentGame!).GiveUp();
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> GoToTournament()
    {
        yield return Wait.For(GoToMapOn(DayOfWeek.Thursday));
        yield return Wait.For(WaitForService("a tournament", static () => Player.WeekendRankData.IsDuringRank.Value));
        yield return Wait.For(TapByName("Tournament", pause: 1));
        // Players who have already joined the tournament see its ranking instead of the button "Play".
        if (CurrentDialog?.Node.FindDeep("Play") is { } play) yield return Wait.For(Tap(play));
        else yield return Wait.For(LoadScene(SceneNames.Tournament));
        yield return Wait.For(ExpectLevelIn(SceneNames.Tournament));
    }

    private IEnumerator<Wait> PlayEndless()
    {
        var blocks = SideGame.Shipped.First(static game => game.Name == "blocks");
        yield return Wait.For(GoToIslands(blocks));
        PuzzleGames.Play(blocks, new LevelRun(null));
        yield return Wait.Seconds(2);
    }
}
