namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays two levels of the tournament that runs, looks at the table and takes a name, and comes back when it is over. Then the same
/// in a large one. At the end of each the coins have to be right.
/// </summary>
internal sealed class TournamentRobot : LevelRobot
{
    private const int FirstLevel = 61, MostWeeks = 12;
    private const DayOfWeek Monday = DayOfWeek.Monday, Thursday = DayOfWeek.Thursday;

    private string kind = "";

    private static WeekendRankData State => Player.WeekendRankData;
    private static string Kind => State.RankType.Value == 1 ? "large" : "weekly";
    private static bool Ended => DialogController.instance?.current is WeekRankFinishDialog;
    private static NewWeekRankWinDialog? Party => Stage.World.FindDeep<NewWeekRankWinDialog>();

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel(FirstLevel));
        SkipMapGuides();
        yield return Wait.For(TakePart());
        yield return Wait.For(TakePart());
    }

    /// <summary>To the next one that the player hasn't begun; the second time to one of the other kind, which comes in some weeks.</summary>
    private IEnumerator<Wait> ToNew()
    {
        for (var week = 1; week <= MostWeeks; week++)
        {
            yield return Wait.For(ToMap(Thursday));
            // What is owed from before comes first.
            yield return Wait.For(ClosePopups());
            if (State is not { IsDuringRank.Value: true, Star.Value: 0 } || Kind == kind) continue;
            kind = Kind;
            yield break;
        }
        Fail($"no tournament came within {MostWeeks} weeks");
    }

    private IEnumerator<Wait> TakePart()
    {
        yield return Wait.For(ToNew());
        // The next arrival tells of it.
        if (State.ShowNewRankGuide.Value) yield return Wait.For(ToMap());
        yield return Wait.For(Look("map"));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Tournament")!));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(Look("start"));
        yield return Wait.For(Tap(DialogController.instance!.current!.Node.FindDeep("Play")!));
        yield return Wait.For(Win(1));
        // The service hears of those with the next level: somebody who has played all the week.
        State.Star.Value += 300;
        yield return Wait.For(Win(2));
        yield return Wait.For(LookAtTable());
        yield return Wait.For(SeeResults());
    }

    private IEnumerator<Wait> Win(int level)
    {
        yield return Wait.For(Expect("a level of it", static () => Stage.Scenes.Active == SceneNames.Tournament && HasLevelAppeared()));
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(Look($"level-{level}"));
        var (before, words) = (State.Star.Value, Master!.gamePtr.wordList.Count);
        foreach (var word in Master.gamePtr.wordList.ToArray())
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) continue;
            yield return Wait.For(Swipe(GetSwipePath(Master.gamePtr._pan, word.answer)));
            yield return Wait.Seconds(0.8f);
            if (Master.gamePtr.FoundWordsCount() == 2) yield return Wait.For(Look("star-flies"));
        }
        yield return Wait.For(ExpectAfterDialogs("the party", static () => Party is { ContentCanvasGroup.Alpha: > 0 }));
        if (State.Star.Value != before + words) Fail($"{words} words brought {State.Star.Value - before} stars");
        for (var moment = 1; moment <= 6; moment++)
        {
            yield return Wait.Seconds(0.4f);
            yield return Wait.For(Look($"party-{moment}"));
        }
        yield return Wait.For(FilmHolidayNotice());
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(Look("won"));
        if (level == 1) yield return Wait.For(Tap(NextButton!));
    }

    private IEnumerator<Wait> LookAtTable()
    {
        yield return Wait.For(Tap(Party!.Node.FindDeep("Tournament")!));
        yield return Wait.Seconds(2.2f);
        yield return Wait.For(Look("table"));
        if (Stage.World.FindDeep(nameof(HalloweenGuid)) is not null) yield return Wait.For(Tap(Stage.World.FindDeep<WeekRankListView>()!.GetCurPlayer()!));
        if (DialogController.instance!.current is WeekRankChangeNameDialog names)
        {
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(Look("name"));
            yield return Wait.For(Tap(names.Node.FindDeep("Save")!));
            yield return Wait.Seconds(0.7f);
        }
        var list = GetScreenPosition(Stage.World.FindDeep<WeekRankListView>()!.FindDeep<Scroller>()!);
        yield return Wait.For(Swipe([list, list + (0, 600)]));
        yield return Wait.Seconds(1);
        yield return Wait.For(Look("table-below"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.6f);
    }

    private IEnumerator<Wait> SeeResults()
    {
        // What is owed from elsewhere can go first, on an arrival of its own.
        for (DayOfWeek? day = Monday; !Ended; day = null)
        {
            yield return Wait.For(ToMap(day));
            yield return Wait.For(Expect("the results", static () => HasPopup));
            yield return Wait.For(ClosePopups(static () => Ended));
        }
        yield return Wait.Seconds(1.6f);
        yield return Wait.For(Look("end"));
        var (coins, reward) = (Player.CurrencyData.CurrentBalance, AppFacade.Instance.GetWeekendRankManager.GetRewardCoin());
        yield return Wait.For(Tap(DialogController.instance!.current!.Node.FindDeep("Continue")!));
        yield return Wait.Seconds(1);
        // The levels that were leapt over may have opened a garden.
        if (DialogController.instance.current is ButterflyUnlockDialog garden)
        {
            garden.Close();
            yield return Wait.Seconds(1.5f);
        }
        yield return Wait.For(Look("gift"));
        if (DialogController.instance.current is WeekRankGiftDialog gift)
        {
            yield return Wait.For(Tap(gift.Node.FindDeep("Collect")!));
            yield return Wait.Seconds(0.6f);
            yield return Wait.For(Look("coins-fly"));
            yield return Wait.Seconds(2);
        }
        var got = Player.CurrencyData.CurrentBalance - coins;
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.Seconds(1);
        yield return Wait.For(Look("next-one"));
        Print($"{kind}: {State.Star.Value} stars, place {AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex()}, {got} coins");
        if (got != reward) Fail($"{reward} coins were promised");
    }

    /// <param name="day">Of the week, which has to come first.</param>
    private IEnumerator<Wait> ToMap(DayOfWeek? day = null)
    {
        if (day is { } wanted) Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays((wanted - Stage.Clock.UtcNow.DayOfWeek + 6) % 7 + 1));
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map",
            static () => Stage.Scenes.Active == SceneNames.Map && !StaticUI.Instance.halloweenMapLoading.Inloading && !Stage.Web.HasPendingRequests));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> Look(string what) => TakeScreenshot($"{kind}-{what}");
}
