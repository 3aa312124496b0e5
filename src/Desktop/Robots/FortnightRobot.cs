using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Somebody who never closes the game: plays a little in every room from Christmas Eve on, and leaves the computer asleep wherever the
/// day ends. What each day owes follows from the service's calendar. It has to come on that day, once, and a table tells of it.
/// </summary>
internal sealed class FortnightRobot() : MonthRobot("")
{
    /// <summary>With the first evening a piece of road ends.</summary>
    private const int Level = 80;
    private const int Morning = 9;
    /// <summary>Sold once a month.</summary>
    private const string Pack = "quillet.pack.start";

    private static readonly DateTimeOffset begin = new(2026, 12, 24, Morning, 0, 0, TimeSpan.Zero);

    /// <summary>Where each day ends, and after how many midnights the player is back in the morning; null where they see midnight themselves.</summary>
    private static readonly (string Where, Func<FortnightRobot, IEnumerator<Wait>> Go, int? Days)[] nights =
    [
        ("at the end of a piece of road", static robot => robot.WinPiece(), 1),
        ("in a level", static robot => robot.BeginLevel(), 1),
        ("on a win card", static robot => robot.WinLevel(), 1),
        // From one holiday into the next
        ("awake, in a level", static robot => robot.SeeMidnight(), null),
        ("in the shop", static robot => robot.Go("RubyBalance"), 0),
        ("among the islands", static robot => robot.Go("Journey"), 1),
        ("in a puzzle game", static robot => robot.BeginPuzzle(), 1),
        ("on the title", static _ => To(SceneNames.Login), 1),
        ("awake, in a level", static robot => robot.SeeMidnight(), null),
        ("in the settings", static robot => robot.Press(Key.Escape), 3),
        ("in a garden", static robot => robot.Begin(Gardens, SceneNames.Butterfly), 1),
        ("in a level of the postcards", static robot => robot.Begin(Postcards, SceneNames.GoldPig), 1),
        ("in a dialog", static robot => robot.Ask(), 1),
        ("among the gifts", static robot => robot.Go("Gifts"), 1),
    ];

    private readonly OrderedDictionary<string, (int Owed, int Came)> sums = [];
    /// <summary>What was counted last.</summary>
    private readonly Dictionary<string, int> known = [];
    /// <summary>When the player came last.</summary>
    private DateTimeOffset woke;

    public override bool PlaysNextDay => false;
    protected override int LevelsADay => 4;
    protected override bool PlaysAllGames => true;

    private static bool HasPack => Player.ShopData.IsPurchaserSucceed(Pack);

    protected override IEnumerator<Wait> Play()
    {
        // Wherever it plays, the tournaments' days are the same.
        Stage.Clock.Zone = TimeZoneInfo.Utc;
        Stage.Clock.SetNow(begin);
        yield return Wait.For(base.Play());
    }

    protected override IEnumerator<Wait> PlayUntilClosed()
    {
        yield return Wait.For(EnterLevel(Level));
        day.Level = Level;
        yield return Wait.For(Buy(Pack));
        woke = begin;
        // What was there before isn't owed, but today is.
        foreach (var _ in Owed()) { }
        known["dates"]--;
        yield return Wait.For(SpendDay());
        foreach (var (where, go, days) in nights)
        {
            yield return Wait.For(go(this));
            Print($"{Stage.Clock.Now:yyyy-MM-dd HH:mm} {where}");
            day.StopRecording();
            if (days is { } count) Stage.Clock.SkipAhead(Stage.Clock.Now.Date.AddDays(count).AddHours(Morning) - Stage.Clock.Now);
            day = DayStatistics.ResumeOrStart();
            if (days is not null) yield return Wait.For(Wake());
            yield return Wait.For(SpendDay());
        }
        foreach (var (what, (owed, came)) in sums) Print($"{what,-24} {owed,4} owed {came,4} came");
    }

    private IEnumerator<Wait> SpendDay()
    {
        // What is new today has to be known by the first win, however fast the game runs.
        var holiday = ActivityPlan.Read(ServiceConnection.LocalService!).FindHoliday(Segments.GetMonday(Stage.Clock.UtcNow.UtcDateTime))?.Holiday.Name;
        yield return Wait.For(Expect("the service's answers",
            () => !Stage.Web.HasPendingRequests && (holiday is null || Quests.HolidayQuestController!.Name == holiday)));
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        // One thing speaks on an arrival, so the last win's reward can need another one.
        for (var more = 0; more < 3 && Player.CurrentActivityData.Find(ActivityEnum.Level)?.UnclaimedSteps.Any() == true; more++)
        {
            yield return Wait.For(To(SceneNames.Login));
            yield return Wait.For(PlayDay());
        }
        yield return Wait.For(TakeGift());
        Count();
        if (!HasPack) yield return Wait.For(Buy(Pack));
    }

    private IEnumerator<Wait> Wake()
    {
        woke = Stage.Clock.UtcNow;
        yield return Wait.For(Expect("a new day at the title",
            static () => Stage.Scenes.Active == SceneNames.Login && !StaticUI.Instance.halloweenMapLoading.Inloading));
        ExpectPopupsAgain();
        yield return Wait.For(TakeGift());
    }

    /// <summary>
    /// The gift of the day comes by itself, at the latest when the player is back from the other games.
    /// A welcome after some days goes before it.
    /// </summary>
    private IEnumerator<Wait> TakeGift()
    {
        while (DailySignController.isCanClaim())
        {
            if (Stage.Scenes.Active is SceneNames.Play or SceneNames.Tournament && !day.Dialogs.ContainsKey("Back"))
                Fail($"{Stage.Clock.Now:yyyy-MM-dd}: no gift greeted the player");
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
    }

    /// <summary>The table at the end says it all.</summary>
    protected override IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        yield break;
    }

    // ---- what is owed ----

    private void Count()
    {
        foreach (var (what, owed, came) in Owed())
        {
            var (owedBefore, cameBefore) = sums.GetValueOrDefault(what);
            sums[what] = (owedBefore + owed, cameBefore + came);
            if (owed != came) Fail($"{Stage.Clock.Now:yyyy-MM-dd}: {what}: {owed} owed, {came} came");
        }
    }

    /// <summary>On this day, by what the service's files say.</summary>
    private IEnumerable<(string What, int Owed, int Came)> Owed()
    {
        var (service, now) = (ServiceConnection.LocalService!, Stage.Clock.UtcNow.UtcDateTime);
        var days = Grown("dates", DateOnly.FromDateTime(Stage.Clock.Now).DayNumber);
        yield return ("gift of the day", Math.Min(days, 1), Grown("gifts", Player.PlayerData.DailySignClaimCount));
        yield return ("puzzle of the day", Math.Min(days, 1), Paid("daily_game_win"));
        yield return ("welcome after three days", days / 3, day.Dialogs.GetValueOrDefault("Back"));
        // Of a month that begins while the player is there the next visit tells.
        yield return ("pack of the month", IsNew("months", woke.Month), HasPack ? 0 : 1);
        yield return ("reward of the ranking", IsNew("weeks", RankingWeek.From(now).Number), Paid("activity_rankreward"));

        var tournaments = TournamentPlan.Read(service);
        var tournament = tournaments.GetLatest(now) is var last && last.End < now ? last : tournaments.GetTournament(last.Id - 1);
        var ended = IsNew("tournaments", tournament.Id);
        yield return ("end of a tournament", ended, day.Dialogs.GetValueOrDefault("WeekRankFinish"));
        yield return ("its coins", ended, Paid("tournament"));

        var islands = AppFacade.Instance.ConfigManager.GetTileOpenConfigs()
            .Last(week => new TimeComponent(week.OpenTime, week.EndTime, 0).IsInStartupTime(now));
        var hub = AppFacade.Instance.AdditionalGameManager;
        yield return ("puzzle game of the week", 1, hub.JoinedActivity && hub.EventId == islands.Id ? 1 : 0);
        var cards = Player.GoldpigData;
        yield return ("postcards", PostcardEndpoints.GetJourneyPeriod(service) is var (start, end) && start <= now && now < end ? 1 : 0, cards.IsStart ? 1 : 0);
        var boxes = Enumerable.Range(0, cards.UnlockedLevel).Count(level => cards.Config.GetLevel(level)?.gift is not null);
        yield return ("their boxes", Grown("boxes", boxes), Paid("vezeridoraze_box"));

        var won = Grown("levels", Player.LevelData.CurrentAbsUnlockLevel + cards.UnlockedLevel);
        if (ActivityPlan.Read(service).FindHoliday(Segments.GetMonday(now)) is var (holiday, id))
        {
            var quests = Quests.HolidayQuestController!;
            var tasks = holiday.Tasks.Index().Where(static task => task.Item.What == (int)Const.EventQuestType.LEVEL).ToList();
            var counted = quests.Name != holiday.Name
                ? 0
                : quests.AvailableTasks.Where(static task => task.Condition == Const.EventQuestType.LEVEL)
                    .Select(static task => task.TaskCount).DefaultIfEmpty().Max();
            yield return ($"levels for {holiday.Name}", won, Grown("counted", counted));
            yield return ("tasks done with them",
                Grown("tasks", tasks.Count(task => task.Item.Aim <= counted)),
                Grown("claims", tasks.Count(task => quests.CheckTaskItemClaim(id, id * 100 + task.Index + 1))));
        }
        else if (Player.CurrentActivityData.Find(ActivityEnum.Level) is { SelfProgress: var progress } race)
        {
            yield return ("levels for the race", won, Grown("counted", progress.Progress));
            yield return ("steps done with them",
                Grown("steps", race.gearItems.Count(step => step.gear <= progress.Progress)),
                Grown("rewards", progress.GearDictionary.Values.Count(static step => step.rewarded)));
        }
    }

    private int Paid(string from) => day.Paid.GetValueOrDefault(from);

    private int IsNew(string what, int number) => Math.Min(Math.Abs(Grown(what, number)), 1);

    /// <summary>By how much something has grown since it was asked for last. What begins anew begins at nothing.</summary>
    private int Grown(string what, int count)
    {
        var before = known.GetValueOrDefault(what);
        known[what] = count;
        return count < before ? count : count - before;
    }

    // ---- where the player falls asleep ----

    private static IEnumerator<Wait> To(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> Go(string door)
    {
        yield return Wait.For(TapByName(door));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> BeginLevel()
    {
        yield return Wait.For(EnterLevel());
        yield return Wait.For(SwipeWord(Master!.gamePtr.wordList[0]));
    }

    private IEnumerator<Wait> WinLevel()
    {
        yield return Wait.For(EnterLevel());
        yield return Wait.For(Win());
    }

    private IEnumerator<Wait> WinPiece()
    {
        yield return Wait.For(WinLevel());
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map));
    }

    private IEnumerator<Wait> BeginPuzzle()
    {
        yield return Wait.For(Go("Journey"));
        while (PuzzleRobot.ActiveRun is null)
        {
            if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
            yield return Wait.Seconds(0.5f);
        }
    }

    /// <summary>Once more today.</summary>
    private IEnumerator<Wait> Begin(string game, string scene)
    {
        day.SetOtherGame(game);
        while (Stage.Scenes.Active != scene || !CanSwipe())
        {
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
    }

    private IEnumerator<Wait> SeeMidnight()
    {
        yield return Wait.For(BeginLevel());
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1) - Stage.Clock.Now.TimeOfDay - TimeSpan.FromSeconds(5));
        yield return Wait.Seconds(10);
    }

    private IEnumerator<Wait> Ask()
    {
        DialogController.instance!.ShowDialog(DialogType.DailySignHelp);
        yield return Wait.Seconds(1);
    }
}
