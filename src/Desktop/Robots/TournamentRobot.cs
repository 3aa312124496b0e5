namespace Quillet.Desktop.Robots;

/// <summary>
/// Takes part in a weekly and in a large tournament: wins two levels, chooses a name in the table, returns when the tournament is over, and
/// checks the coins of the reward.
/// </summary>
internal sealed class TournamentRobot : LevelRobot
{
    private const int FirstLevel = 61, MaxWeeks = 12;
    private const DayOfWeek Monday = DayOfWeek.Monday, Thursday = DayOfWeek.Thursday;

    /// <summary>The kind of the tournament in which the robot takes part, for the screenshots and messages.</summary>
    private string kind = "";

    private static WeekendRankData Tournament => Player.WeekendRankData;
    private static string CurrentKind => Tournament.RankType.Value == 1 ? "large" : "weekly";
    private static bool IsResultShown => CurrentDialog is WeekRankFinishDialog;
    private static NewWeekRankWinDialog? WinDialog => Stage.World.FindDeep<NewWeekRankWinDialog>();

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(JumpToLevel(FirstLevel));
        SkipMapGuides();
        yield return Wait.For(TakePart());
        yield return Wait.For(TakePart());
    }

    /// <summary>Skips weeks until there is a tournament that the player hasn't started, of another kind than the last one.</summary>
    private IEnumerator<Wait> SkipToNewTournament()
    {
        for (var week = 1; week <= MaxWeeks; week++)
        {
            SkipToNext(Thursday);
            yield return Wait.For(GoToMap());
            // Rewards of earlier events open first.
            yield return Wait.For(ClosePopups());
            if (Tournament is not { IsDuringRank.Value: true, Star.Value: 0 } || CurrentKind == kind) continue;
            kind = CurrentKind;
            yield break;
        }
        Fail($"no tournament came within {MaxWeeks} weeks");
    }

    private IEnumerator<Wait> TakePart()
    {
        yield return Wait.For(SkipToNewTournament());
        // The tournament is only introduced on the next arrival.
        if (Tournament.ShowNewRankGuide.Value) yield return Wait.For(GoToMap());
        yield return Wait.For(TakeTournamentScreenshot("map"));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Tournament")!));
        yield return Wait.For(TakeTournamentScreenshot("start", delay: 0.8f));
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Play")!));
        yield return Wait.For(WinLevel(1));
        // As many stars as if the player had played all week. They are sent to the service with the next level.
        Tournament.Star.Value += 300;
        yield return Wait.For(WinLevel(2));
        yield return Wait.For(OpenTable());
        yield return Wait.For(CheckReward());
    }

    private IEnumerator<Wait> WinLevel(int level)
    {
        yield return Wait.For(Expect("a level of the tournament", static () => Stage.Scenes.Active == SceneNames.Tournament && HasLevelAppeared()));
        yield return Wait.For(TakeTournamentScreenshot($"level-{level}", delay: 1.5f));
        var starsBefore = Tournament.Star.Value;
        var words = Master!.gamePtr.wordList.Count;
        foreach (var word in Master.gamePtr.wordList.ToArray())
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) continue;
            yield return Wait.For(Swipe(GetSwipePath(Master.gamePtr.Wheel, word.Answer)));
            yield return Wait.Seconds(0.8f);
            if (Master.gamePtr.FoundWordsCount() == 2) yield return Wait.For(TakeTournamentScreenshot("star-flies"));
        }
        yield return Wait.For(ExpectAfterDialogs("the win dialog", static () => WinDialog is { ContentCanvasGroup.Alpha: > 0 }));
        if (Tournament.Star.Value != starsBefore + words) Fail($"{words} words brought {Tournament.Star.Value - starsBefore} stars");
        for (var moment = 1; moment <= 6; moment++) yield return Wait.For(TakeTournamentScreenshot($"party-{moment}", delay: 0.4f));
        yield return Wait.For(FilmHolidayNotice());
        yield return Wait.For(TakeTournamentScreenshot("won", delay: 2.5f));
        if (level == 1) yield return Wait.For(Tap(NextButton!));
    }

    private IEnumerator<Wait> OpenTable()
    {
        yield return Wait.For(Tap(WinDialog!.Node.FindDeep("Tournament")!));
        yield return Wait.For(TakeTournamentScreenshot("table", delay: 2.2f));
        if (MapGuide is not null) yield return Wait.For(Tap(Stage.World.FindDeep<WeekRankListView>()!.GetCurPlayer()!));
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

    private IEnumerator<Wait> CheckReward()
    {
        SkipToNext(Monday);
        // Each visit to the map opens only one dialog by itself, so the results may need another visit.
        while (!IsResultShown)
        {
            yield return Wait.For(GoToMap());
            yield return Wait.For(Expect("the results", static () => HasPopup));
            yield return Wait.For(ClosePopups(static () => IsResultShown));
        }
        yield return Wait.For(TakeTournamentScreenshot("end", delay: 1.6f));
        var coins = Player.CurrencyData.CurrentBalance;
        var reward = AppFacade.Instance.GetWeekendRankManager.GetRewardCoin();
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Continue")!, pause: 1));
        // A garden may have opened, because the robot has skipped levels.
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
        var receivedCoins = Player.CurrencyData.CurrentBalance - coins;
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.For(TakeTournamentScreenshot("next-one", delay: 1));
        Print($"{kind}: {Tournament.Star.Value} stars, place {AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex()}, {receivedCoins} coins");
        if (receivedCoins != reward) Fail($"{reward} coins were promised");
    }

    /// <summary>Sets the clock to the next such day of the week, which isn't today.</summary>
    private static void SkipToNext(DayOfWeek day)
    {
        do Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        while (Stage.Clock.UtcNow.DayOfWeek != day);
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
