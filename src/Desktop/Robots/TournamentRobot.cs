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
    private static bool IsResultShown => DialogController.Instance?.Current is WeekRankFinishDialog;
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
            yield return Wait.For(ToMap(Thursday));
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
        if (Tournament.ShowNewRankGuide.Value) yield return Wait.For(ToMap());
        yield return Wait.For(TakeTournamentScreenshot("map"));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Tournament")!));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(TakeTournamentScreenshot("start"));
        yield return Wait.For(Tap(DialogController.Instance!.Current!.Node.FindDeep("Play")!));
        yield return Wait.For(WinLevel(1));
        // As many stars as if the player had played all week. They are sent to the service with the next level.
        Tournament.Star.Value += 300;
        yield return Wait.For(WinLevel(2));
        yield return Wait.For(LookAtTable());
        yield return Wait.For(SeeResults());
    }

    private IEnumerator<Wait> WinLevel(int level)
    {
        yield return Wait.For(Expect("a level of it", static () => Stage.Scenes.Active == SceneNames.Tournament && HasLevelAppeared()));
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeTournamentScreenshot($"level-{level}"));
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
        yield return Wait.For(ExpectAfterDialogs("the party", static () => WinDialog is { ContentCanvasGroup.Alpha: > 0 }));
        if (Tournament.Star.Value != starsBefore + words) Fail($"{words} words brought {Tournament.Star.Value - starsBefore} stars");
        for (var moment = 1; moment <= 6; moment++)
        {
            yield return Wait.Seconds(0.4f);
            yield return Wait.For(TakeTournamentScreenshot($"party-{moment}"));
        }
        yield return Wait.For(FilmHolidayNotice());
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(TakeTournamentScreenshot("won"));
        if (level == 1) yield return Wait.For(Tap(NextButton!));
    }

    private IEnumerator<Wait> LookAtTable()
    {
        yield return Wait.For(Tap(WinDialog!.Node.FindDeep("Tournament")!));
        yield return Wait.Seconds(2.2f);
        yield return Wait.For(TakeTournamentScreenshot("table"));
        if (Stage.World.FindDeep(nameof(HalloweenGuid)) is not null) yield return Wait.For(Tap(Stage.World.FindDeep<WeekRankListView>()!.GetCurPlayer()!));
        if (DialogController.Instance!.Current is WeekRankChangeNameDialog names)
        {
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(TakeTournamentScreenshot("name"));
            yield return Wait.For(Tap(names.Node.FindDeep("Save")!));
            yield return Wait.Seconds(0.7f);
        }
        var list = GetScreenPosition(Stage.World.FindDeep<WeekRankListView>()!.FindDeep<Scroller>()!);
        yield return Wait.For(Swipe([list, list + (0, 600)]));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeTournamentScreenshot("table-below"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.6f);
    }

    private IEnumerator<Wait> SeeResults()
    {
        // Only one dialog opens on an arrival, so the results can need another one.
        for (DayOfWeek? day = Monday; !IsResultShown; day = null)
        {
            yield return Wait.For(ToMap(day));
            yield return Wait.For(Expect("the results", static () => HasPopup));
            yield return Wait.For(ClosePopups(static () => IsResultShown));
        }
        yield return Wait.Seconds(1.6f);
        yield return Wait.For(TakeTournamentScreenshot("end"));
        var coins = Player.CurrencyData.CurrentBalance;
        var reward = AppFacade.Instance.GetWeekendRankManager.GetRewardCoin();
        yield return Wait.For(Tap(DialogController.Instance!.Current!.Node.FindDeep("Continue")!));
        yield return Wait.Seconds(1);
        // A garden may have opened, because the robot has skipped levels.
        if (DialogController.Instance.Current is ButterflyUnlockDialog garden)
        {
            garden.Close();
            yield return Wait.Seconds(1.5f);
        }
        yield return Wait.For(TakeTournamentScreenshot("gift"));
        if (DialogController.Instance.Current is WeekRankGiftDialog gift)
        {
            yield return Wait.For(Tap(gift.Node.FindDeep("Collect")!));
            yield return Wait.Seconds(0.6f);
            yield return Wait.For(TakeTournamentScreenshot("coins-fly"));
            yield return Wait.Seconds(2);
        }
        var receivedCoins = Player.CurrencyData.CurrentBalance - coins;
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeTournamentScreenshot("next-one"));
        Print($"{kind}: {Tournament.Star.Value} stars, place {AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex()}, {receivedCoins} coins");
        if (receivedCoins != reward) Fail($"{reward} coins were promised");
    }

    /// <summary>Loads the map.</summary>
    /// <param name="day">Sets the clock to the next such day of the week before.</param>
    private IEnumerator<Wait> ToMap(DayOfWeek? day = null)
    {
        if (day is { } wanted) Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays((wanted - Stage.Clock.UtcNow.DayOfWeek + 6) % 7 + 1));
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map",
            static () => Stage.Scenes.Active == SceneNames.Map && !StaticUI.Instance.halloweenMapLoading.Inloading && !Stage.Web.HasPendingRequests));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> TakeTournamentScreenshot(string what) => TakeScreenshot($"{kind}-{what}");
}
