namespace Quillet.Desktop.Robots;

/// <summary>Tests the two kinds of tournaments: wins two levels in each, returns when the tournament is over, and checks the reward.</summary>
internal sealed class TournamentRobot : LevelRobot
{
    private const int FirstLevel = 61;
    private const int MaxWeeks = 12;

    /// <summary>
    /// The kind of the tournament in which the robot has taken part last, "large" or "weekly". Used in messages and names of screenshots.
    /// </summary>
    private string kind = "";

    private static WeekendRankData Tournament => Player.WeekendRankData;
    private static string CurrentKind => Tournament.RankType.Value == WeekendRankData.SuperType ? "large" : "weekly";
    private static bool IsResultShown => CurrentDialog is WeekRankFinishDialog;
    private static NewWeekRankWinDialog? WinDialog => Stage.World.FindDeep<NewWeekRankWinDialog>();

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(StartAtLevel(FirstLevel));
        SkipMapTutorials();
        yield return Wait.For(TakePart());
        yield return Wait.For(TakePart());
    }

    /// <summary>Skips weeks until a new tournament has begun that is of another kind than the last one.</summary>
    private IEnumerator<Wait> SkipToNewTournament()
    {
        for (var week = 1; week <= MaxWeeks; week++)
        {
            SkipToNext(DayOfWeek.Thursday);
            yield return Wait.For(GoToMap());
            // Close the dialogs with rewards of earlier events first.
            yield return Wait.For(ClosePopups());
            var isNew = Tournament.IsDuringRank.Value && Tournament.Star.Value == 0;
            if (isNew && CurrentKind != kind) yield break;
        }
        Fail($"no tournament came within {MaxWeeks} weeks");
    }

    /// <summary>Takes part in the next tournament, from the first level to the reward.</summary>
    private IEnumerator<Wait> TakePart()
    {
        yield return Wait.For(SkipToNewTournament());
        kind = CurrentKind;
        // The game introduces the tournament when the map is opened for the next time.
        if (Tournament.ShowNewRankGuide.Value) yield return Wait.For(GoToMap());
        yield return Wait.For(TakeTournamentScreenshot("map"));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Tournament")!));
        yield return Wait.For(TakeTournamentScreenshot("start", delay: 0.8f));
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Play")!));
        yield return Wait.For(WinLevel(1));
        yield return Wait.For(Tap(NextButton!));
        // Add as many stars as a player wins in a whole week. The game sends them to the service after the next level.
        Tournament.Star.Value += 300;
        yield return Wait.For(WinLevel(2));
        yield return Wait.For(OpenTable());
        yield return Wait.For(OpenResults());
        yield return Wait.For(CheckReward());
    }

    private IEnumerator<Wait> WinLevel(int level)
    {
        yield return Wait.For(ExpectLevelIn(SceneNames.Tournament));
        yield return Wait.For(TakeTournamentScreenshot($"level-{level}", delay: 1.5f));
        var starsBefore = Tournament.Star.Value;
        var wordCount = CurrentGame!.wordList.Count;
        yield return Wait.For(SwipeAllWords(CurrentGame));
        yield return Wait.For(ExpectAfterDialogs("the win dialog", static () => WinDialog is { ContentCanvasGroup.Alpha: > 0 }));
        var wonStars = Tournament.Star.Value - starsBefore;
        if (wonStars != wordCount) Fail($"{wordCount} words brought {wonStars} stars");
        for (var moment = 1; moment <= 6; moment++) yield return Wait.For(TakeTournamentScreenshot($"party-{moment}", delay: 0.4f));
        yield return Wait.For(FilmHolidayNotice());
        yield return Wait.For(TakeTournamentScreenshot("won", delay: 2.5f));
    }

    private IEnumerator<Wait> SwipeAllWords(BaseGame game)
    {
        foreach (var word in game.wordList.ToArray())
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) continue;
            yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
            yield return Wait.Seconds(0.8f);
            if (game.FoundWordsCount() == 2) yield return Wait.For(TakeTournamentScreenshot("star-flies"));
        }
    }

    /// <summary>Opens the tournament's table, and scrolls through it.</summary>
    private IEnumerator<Wait> OpenTable()
    {
        yield return Wait.For(Tap(WinDialog!.Node.FindDeep("Tournament")!));
        yield return Wait.For(TakeTournamentScreenshot("table", delay: 2.2f));
        if (MapTutorial is not null) yield return Wait.For(Tap(Stage.World.FindDeep<WeekRankListView>()!.GetCurPlayer()!));
        if (CurrentDialog is WeekRankChangeNameDialog nameDialog)
        {
            yield return Wait.For(TakeTournamentScreenshot("name", delay: 0.7f));
            yield return Wait.For(Tap(nameDialog.Node.FindDeep("Save")!, pause: 0.7f));
        }
        var listPosition = GetScreenPosition(Stage.World.FindDeep<WeekRankListView>()!.FindDeep<Scroller>()!);
        yield return Wait.For(Swipe([listPosition, listPosition + (0, 600)]));
        yield return Wait.For(TakeTournamentScreenshot("table-below", delay: 1));
        yield return Wait.For(Press(Key.Escape, pause: 0.6f));
    }

    /// <summary>Skips to the end of the tournament, and opens the results on the map.</summary>
    private IEnumerator<Wait> OpenResults()
    {
        SkipToNext(DayOfWeek.Monday);
        // The map opens only one dialog per visit, so the results may only open after several visits.
        while (!IsResultShown)
        {
            yield return Wait.For(GoToMap());
            yield return Wait.For(Expect("the results", static () => HasPopup));
            yield return Wait.For(ClosePopups(static () => IsResultShown));
        }
        yield return Wait.For(TakeTournamentScreenshot("end", delay: 1.6f));
    }

    /// <summary>Collects the reward for the tournament, and checks how many coins the player receives.</summary>
    private IEnumerator<Wait> CheckReward()
    {
        var coinsBefore = CoinBalance;
        var reward = AppFacade.Instance.GetWeekendRankManager.GetRewardCoin();
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Continue")!, pause: 1));
        // The robot has skipped levels, so the message that a new garden is open may appear.
        if (CurrentDialog is ButterflyUnlockDialog garden)
        {
            garden.Close();
            yield return Wait.Seconds(1.5f);
        }
        yield return Wait.For(TakeTournamentScreenshot("gift"));
        if (CurrentDialog is WeekRankGiftDialog gift)
        {
            yield return Wait.For(Tap(gift.Node.FindDeep("Collect")!));
            yield return Wait.For(TakeTournamentScreenshot("coins-fly", delay: 0.6f));
            yield return Wait.Seconds(2);
        }
        var receivedCoins = CoinBalance - coinsBefore;
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.For(TakeTournamentScreenshot("next-one", delay: 1));
        Print($"{kind}: {Tournament.Star.Value} stars, place {AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex()}, {receivedCoins} coins");
        if (receivedCoins != reward) Fail($"the player received {receivedCoins} coins instead of {reward}");
    }

    private IEnumerator<Wait> GoToMap()
    {
        SceneLoader.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map",
            static () => Stage.Scenes.Active == SceneNames.Map && !IsCurtainClosed && !Stage.Web.HasPendingRequests));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> TakeTournamentScreenshot(string screenshotName, float delay = 0) => TakeScreenshot($"{kind}-{screenshotName}", delay);
}
