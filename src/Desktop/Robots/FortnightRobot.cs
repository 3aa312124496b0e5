using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays for two weeks from Christmas Eve on without closing the game. Each day it plays a little of each game; then the computer sleeps, each
/// night in another place of the game. What the player must get on a day follows from the service's calendar. It has to come on that day, and
/// only once. A table at the end shows the sums.
/// </summary>
internal sealed class FortnightRobot() : MonthRobot("")
{
    /// <summary>The first level. The last one of the first day ends a sub-world.</summary>
    private const int Level = 80;

    private const int Morning = 9;

    /// <summary>A product that can be bought once a month.</summary>
    private const string Pack = "quillet.pack.start";

    private static readonly DateTimeOffset firstMorning = new(2026, 12, 24, Morning, 0, 0, TimeSpan.Zero);

    /// <summary>Where each day ends, and after how many midnights the player returns. Null means that the player is awake at midnight.</summary>
    private static readonly (string Where, Func<FortnightRobot, IEnumerator<Wait>> Go, int? Days)[] dayEnds =
    [
        ("at the end of a piece of road", static robot => robot.WinSubWorld(), 1),
        ("in a level", static robot => robot.StartLevel(), 1),
        ("on a win card", static robot => robot.WinLevel(), 1),
        // At this midnight, one holiday ends and the next one begins.
        ("awake, in a level", static robot => robot.StayUpUntilMidnight(), null),
        ("in the shop", static robot => robot.OpenPanel("RubyBalance"), 0),
        ("among the islands", static robot => robot.OpenPanel("Journey"), 1),
        ("in a puzzle game", static robot => robot.StartPuzzleGame(), 1),
        ("on the title", static _ => To(SceneNames.Login), 1),
        ("awake, in a level", static robot => robot.StayUpUntilMidnight(), null),
        ("in the settings", static robot => robot.Press(Key.Escape), 3),
        ("in a garden", static robot => robot.StartOtherGame(Gardens, SceneNames.Butterfly), 1),
        ("in a level of the postcards", static robot => robot.StartOtherGame(Postcards, SceneNames.GoldPig), 1),
        ("in a dialog", static robot => robot.OpenDialog(), 1),
        ("among the gifts", static robot => robot.OpenPanel("Gifts"), 1),

    ];

    private readonly OrderedDictionary<string, (int Owed, int Came)> totals = [];

    /// <summary>The counts of the last calls of <see cref="GetIncrease"/>, by name.</summary>
    private readonly Dictionary<string, int> lastCounts = [];

    /// <summary>When the player has last returned to the game.</summary>
    private DateTimeOffset wakeTime;

    public override bool PlaysNextDay => false;
    protected override int LevelsPerDay => 4;
    protected override bool PlaysAllGames => true;

    private static bool HasPack => Player.ShopData.IsPurchaserSucceed(Pack);

    protected override IEnumerator<Wait> Play()
    {
        // The days of the tournaments depend on the time zone, so it has to be the same on every computer.
        Stage.Clock.TimeZone = TimeZoneInfo.Utc;
        Stage.Clock.SetNow(firstMorning);
        yield return Wait.For(base.Play());
    }

    protected override IEnumerator<Wait> PlayUntilClosed()
    {
        yield return Wait.For(JumpToLevel(Level));
        day.StartLevel = Level;
        yield return Wait.For(Buy(Pack));
        wakeTime = firstMorning;
        // Stores the current counts, so that earlier rewards aren't expected again. Today's date has to count as new.
        foreach (var _ in GetRewards()) { }
        lastCounts["dates"]--;
        yield return Wait.For(SpendDay());
        foreach (var (where, go, days) in dayEnds)
        {
            yield return Wait.For(go(this));
            Print($"{Stage.Clock.Now:yyyy-MM-dd HH:mm} {where}");
            day.StopRecording();
            if (days is { } count) Stage.Clock.SkipAhead(Stage.Clock.Now.Date.AddDays(count).AddHours(Morning) - Stage.Clock.Now);
            day = DayStatistics.ResumeOrStart();
            if (days is not null) yield return Wait.For(WakeUp());
            yield return Wait.For(SpendDay());
        }
        foreach (var (what, (owed, came)) in totals) Print($"{what,-24} {owed,4} owed {came,4} came");
    }

    private IEnumerator<Wait> SpendDay()
    {
        // The game has to know today's events before the first win. Requests don't speed up with the game, so wait for them.
        var holiday = ActivityPlan.Read(ServiceConnection.LocalService!).FindHoliday(Segments.GetMonday(Stage.Clock.UtcNow.UtcDateTime))?.Holiday.Name;
        yield return Wait.For(Expect("the service's answers",
            () => !Stage.Web.HasPendingRequests && (holiday is null || Quests.HolidayQuestController!.Name == holiday)));
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        // Only one dialog opens on an arrival, so the reward for the last win can need another arrival.
        for (var more = 0; more < 3 && Player.CurrentActivityData.Find(ActivityEnum.Level)?.UnclaimedSteps.Any() == true; more++)
        {
            yield return Wait.For(To(SceneNames.Login));
            yield return Wait.For(PlayDay());
        }
        yield return Wait.For(CollectDailyGift());
        CheckRewards();
        if (!HasPack) yield return Wait.For(Buy(Pack));
    }

    /// <summary>Waits until the game has noticed the new day and returned to the title.</summary>
    private IEnumerator<Wait> WakeUp()
    {
        wakeTime = Stage.Clock.UtcNow;
        yield return Wait.For(Expect("a new day at the title",
            static () => Stage.Scenes.Active == SceneNames.Login && !StaticUI.Instance.halloweenMapLoading.Inloading));
        ExpectPopupsAgain();
        yield return Wait.For(CollectDailyGift());
    }

    /// <summary>
    /// Plays on until the daily gift has opened by itself and is collected. It must open before the player starts a level of the word game, unless
    /// the welcome after some days has opened first.
    /// </summary>
    private IEnumerator<Wait> CollectDailyGift()
    {
        while (DailySignController.isCanClaim())
        {
            if (Stage.Scenes.Active is SceneNames.Play or SceneNames.Tournament && !day.DialogCounts.ContainsKey("Back"))
                Fail($"{Stage.Clock.Now:yyyy-MM-dd}: no gift greeted the player");
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
    }

    /// <summary>Prints nothing, because the table at the end shows all days.</summary>
    protected override IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        yield break;
    }

    // ---- the expected rewards ----

    private void CheckRewards()
    {
        foreach (var (what, owed, came) in GetRewards())
        {
            var (owedBefore, cameBefore) = totals.GetValueOrDefault(what);
            totals[what] = (owedBefore + owed, cameBefore + came);
            if (owed != came) Fail($"{Stage.Clock.Now:yyyy-MM-dd}: {what}: {owed} owed, {came} came");
        }
    }

    /// <summary>
    /// Returns what the player must have got today by the service's files, and what has come. Must be called once a day, because it stores the
    /// counts for the next day.
    /// </summary>
    private IEnumerable<(string What, int Owed, int Came)> GetRewards()
    {
        var service = ServiceConnection.LocalService!;
        var now = Stage.Clock.UtcNow.UtcDateTime;
        var days = GetIncrease("dates", DateOnly.FromDateTime(Stage.Clock.Now).DayNumber);
        yield return ("gift of the day", Math.Min(days, 1), GetIncrease("gifts", Player.PlayerData.DailySignClaimCount));
        yield return ("puzzle of the day", Math.Min(days, 1), Paid("daily_game_win"));
        yield return ("welcome after three days", days / 3, day.DialogCounts.GetValueOrDefault("Back"));
        // If a month begins while the player is awake, the pack is only offered after the next return.
        yield return ("pack of the month", IsNew("months", wakeTime.Month), HasPack ? 0 : 1);
        yield return ("reward of the ranking", IsNew("weeks", RankingWeek.From(now).Number), Paid("activity_rankreward"));

        var tournaments = TournamentPlan.Read(service);
        var tournament = tournaments.GetLatest(now) is var latest && latest.End < now ? latest : tournaments.GetTournament(latest.Id - 1);
        var hasEnded = IsNew("tournaments", tournament.Id);
        yield return ("end of a tournament", hasEnded, day.DialogCounts.GetValueOrDefault("WeekRankFinish"));
        yield return ("its coins", hasEnded, Paid("tournament"));

        var islands = AppFacade.Instance.ConfigManager.GetTileOpenConfigs()
            .Last(week => new TimeComponent(week.OpenTime, week.EndTime, 0).IsInStartupTime(now));
        var hub = AppFacade.Instance.AdditionalGameManager;
        yield return ("puzzle game of the week", 1, hub.JoinedActivity && hub.EventId == islands.Id ? 1 : 0);
        var cards = Player.GoldpigData;
        yield return ("postcards", PostcardEndpoints.GetJourneyPeriod(service) is var (start, end) && start <= now && now < end ? 1 : 0, cards.IsStart ? 1 : 0);
        var boxes = Enumerable.Range(0, cards.UnlockedLevel).Count(level => cards.Config.GetLevel(level)?.Gift is not null);
        yield return ("their boxes", GetIncrease("boxes", boxes), Paid("vezeridoraze_box"));

        var wonLevels = GetIncrease("levels", Player.LevelData.CurrentAbsUnlockLevel + cards.UnlockedLevel);
        if (ActivityPlan.Read(service).FindHoliday(Segments.GetMonday(now)) is var (holiday, id))
        {
            var quests = Quests.HolidayQuestController!;
            var tasks = holiday.Tasks.Index().Where(static task => task.Item.What == (int)Const.EventQuestType.LEVEL).ToList();
            var counted = quests.Name != holiday.Name
                ? 0
                : quests.AvailableTasks.Where(static task => task.Condition == Const.EventQuestType.LEVEL)
                    .Select(static task => task.TaskCount).DefaultIfEmpty().Max();
            yield return ($"levels for {holiday.Name}", wonLevels, GetIncrease("counted", counted));
            yield return ("tasks done with them",
                GetIncrease("tasks", tasks.Count(task => task.Item.Aim <= counted)),
                GetIncrease("claims", tasks.Count(task => quests.CheckTaskItemClaim(id, id * 100 + task.Index + 1))));
        }
        else if (Player.CurrentActivityData.Find(ActivityEnum.Level) is { SelfProgress: var progress } race)
        {
            yield return ("levels for the race", wonLevels, GetIncrease("counted", progress.Progress));
            yield return ("steps done with them",
                GetIncrease("steps", race.gearItems.Count(step => step.TargetCount <= progress.Progress)),
                GetIncrease("rewards", progress.GearDictionary.Values.Count(static step => step.IsClaimed)));
        }
    }

    private int Paid(string from) => day.RewardCounts.GetValueOrDefault(from);

    private int IsNew(string what, int number) => Math.Min(Math.Abs(GetIncrease(what, number)), 1);

    /// <summary>Returns by how much a count has grown since the last call. A lower count means that it has restarted from 0.</summary>
    private int GetIncrease(string what, int count)
    {
        var before = lastCounts.GetValueOrDefault(what);
        lastCounts[what] = count;
        return count < before ? count : count - before;
    }

    // ---- the places where the days end ----

    private static IEnumerator<Wait> To(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> OpenPanel(string buttonName)
    {
        yield return Wait.For(TapByName(buttonName));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> StartLevel()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(SwipeWord(Master!.gamePtr.wordList[0]));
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
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map));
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

    /// <summary>Starts another level of one of the other games.</summary>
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
