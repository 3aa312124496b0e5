using System.Globalization;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Somebody who never closes the game: plays a little in every room from Christmas Eve on, and leaves the computer asleep wherever the
/// day ends. What each day owes follows from the service's calendar. It has to come on that day, once, and a table tells of it.
/// </summary>
internal sealed class FortnightRobot(string days) : MonthRobot("")
{
    private const int Level = 70, Days = 16, Morning = 9;
    /// <summary>Sold once a month.</summary>
    private const string Pack = "quillet.pack.start";

    private static readonly DateTimeOffset begin = new(2026, 12, 24, Morning, 0, 0, TimeSpan.Zero);

    /// <summary>Where each day ends, and how many days later the player is back.</summary>
    private static readonly (string Where, Func<FortnightRobot, IEnumerator<Wait>> Go, int Days)[] nights =
    [
        ("on the map", static _ => Wait0(), 1),
        ("in a level", static robot => robot.BeginLevel(), 1),
        ("on a win card", static robot => robot.WinLevel(), 1),
        ("in the shop", static robot => robot.Go("RubyBalance"), 1),
        ("among the islands", static robot => robot.Go("Journey"), 1),
        ("in a puzzle game", static robot => robot.BeginPuzzle(), 1),
        ("on the title", static _ => To(SceneNames.Login), 1),
        ("awake, in a level", static robot => robot.SeeMidnight(), 0),
        ("in the settings", static robot => robot.Press(Key.Escape), 3),
        ("in the gardens", static _ => To(SceneNames.ButterflyMap), 1),
        ("among the postcards", static _ => To(SceneNames.TravelMap), 1),
        ("in a dialog", static robot => robot.Ask(), 1),
        ("among the gifts", static robot => robot.Go("Gifts"), 1),
    ];

    private readonly int last = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : Days;
    private readonly OrderedDictionary<string, (int Owed, int Came)> sums = [];
    private readonly Dictionary<string, int> known = [];
    /// <summary>When the player came last.</summary>
    private DateTime woke;

    public override bool ComesBack => false;
    protected override int LevelsADay => 4;
    protected override bool PlaysAll => true;

    private static DateTime Now => Stage.Clock.UtcNow.UtcDateTime;
    private static bool HasPack => Player.ShopData.IsPurchaserSucceed(Pack);

    protected override IEnumerator<Wait> Play()
    {
        Stage.Clock.SetNow(begin);
        yield return Wait.For(base.Play());
    }

    protected override IEnumerator<Wait> Stay()
    {
        day = MonthDay.Begin();
        yield return Wait.For(GoIn(Level));
        day.Level = Level;
        woke = Now;
        Grown("levels", Levels);
        Grown("months", Months);
        Grown("weeks", RankingWeek.Of(Now).Number);
        Grown("tournaments", LastTournament.Id);
        yield return Wait.For(Buy(Pack));
        for (var night = 0; ; night++)
        {
            yield return Wait.For(PlayDay());
            Count();
            if ((Now - begin).Days >= last - 1) break;
            if (!HasPack) yield return Wait.For(Buy(Pack));
            var (where, go, nights) = FortnightRobot.nights[night % FortnightRobot.nights.Length];
            yield return Wait.For(go(this));
            Say($"{Stage.Clock.Now:yyyy-MM-dd HH:mm} {where}");
            day.End();
            if (nights > 0) Stage.Clock.Sleep(Stage.Clock.Now.Date.AddDays(nights).AddHours(Morning) - Stage.Clock.Now);
            day = MonthDay.Begin();
            if (nights == 0) continue;
            woke = Now;
            yield return Wait.For(Expect("a new day at the title", static () => Stage.Scenes.Active == SceneNames.Login && !StaticUI.Instance.halloweenMapLoading.Inloading));
        }
        foreach (var (what, (owed, came)) in sums) Say($"{what,-30} {owed,4} owed {came,4} came");
    }

    protected override IEnumerator<Wait> Tell(MonthDay day) => Wait0();

    // ---- what is owed ----

    private void Count()
    {
        foreach (var (what, owed, came) in Today())
        {
            var (owedBefore, cameBefore) = sums.GetValueOrDefault(what);
            sums[what] = (owedBefore + owed, cameBefore + came);
            if (owed != came) Fail($"{Stage.Clock.Now:yyyy-MM-dd}: {what}: {owed} owed, {came} came");
        }
    }

    private IEnumerable<(string What, int Owed, int Came)> Today()
    {
        var service = OwnService.Here!;
        yield return ("gift of the day", 1, Grown("gifts", Player.PlayerData.DailySignClaimCount));
        yield return ("puzzle of the day", 1, day.Paid.GetValueOrDefault("daily_game_win"));
        // The shop hears of a new month when the player comes.
        yield return ("pack of the month", Grown("months", Months), HasPack ? 0 : 1);
        yield return ("reward of the ranking", Grown("weeks", RankingWeek.Of(Now).Number), day.Paid.GetValueOrDefault("activity_rankreward"));

        var tournament = LastTournament;
        var ended = Grown("tournaments", tournament.Id);
        yield return ("end of a tournament", ended, day.Dialogs.GetValueOrDefault("WeekRankFinish"));
        yield return ("coins of a tournament", ended * tournament.Rewards.ElementAtOrDefault(AppFacade.Instance.GetWeekendRankManager.GetLocalRankIndex() - 1), day.Earned.GetValueOrDefault("tournament"));

        var islands = AppFacade.Instance.ConfigManager.GetTileOpenConfigs().Last(static week => new TimeComponent(week.OpenTime, week.EndTime, 0).IsInStartupTime(Now));
        yield return ("puzzle game of the week", 1, AppFacade.Instance.AdditionalGameManager is { JoinedActivity: true } hub && hub.EventId == islands.Id ? 1 : 0);
        yield return ("postcards", PostcardEndpoints.Journey(service) is var (start, end) && start <= Now && Now < end ? 1 : 0, Player.GoldpigData.IsStart ? 1 : 0);

        var (won, tasks) = (Grown("levels", Levels), Quests.HolidayQuestController!);
        if (ActivityPlan.Read(service).HolidayIn(Segments.Monday(Now)) is not var (holiday, _)) yield return ("levels for a race", won, Grown("race", Player.CurrentActivityData.Of(ActivityEnum.Level)?.SelfProgress.Progress ?? 0));
        else yield return ($"levels for {holiday.Name}", won, Grown("holiday", tasks.Name != holiday.Name ? 0 : tasks.Shown.Where(static task => task.Condition == Const.EventQuestType.LEVEL).Max(static task => task.TaskCount)));
    }

    private int Months => woke.Year * 12 + woke.Month;

    /// <summary>The last one that is over.</summary>
    private static Tournament LastTournament => TournamentPlan.Read(OwnService.Here!) is var plan && plan.Last(Now) is var last && last.End > Now ? plan.Of(last.Id - 1) : plan.Last(Now);

    private static int Levels => Player.LevelData.CurrentAbsUnlockLevel + Player.GoldpigData.UnlockedLevel;

    /// <summary>By how much something has grown since it was asked for last. What begins anew begins at nothing.</summary>
    private int Grown(string what, int count)
    {
        var before = known.GetValueOrDefault(what);
        known[what] = count;
        return count < before ? count : count - before;
    }

    // ---- where it falls asleep ----

    private static IEnumerator<Wait> Wait0()
    {
        yield break;
    }

    private static IEnumerator<Wait> To(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> Go(string door)
    {
        yield return Wait.For(TapOn(door));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> BeginLevel()
    {
        yield return Wait.For(GoIn());
        yield return Wait.For(Find(Master!.gamePtr.wordList[0]));
    }

    private IEnumerator<Wait> WinLevel()
    {
        yield return Wait.For(GoIn());
        yield return Wait.For(Win());
    }

    private IEnumerator<Wait> BeginPuzzle()
    {
        yield return Wait.For(Go("Journey"));
        while (PuzzleRobot.Playing is null)
        {
            if (PuzzleRobot.NextButton() is { } next) yield return Wait.For(Tap(next));
            yield return Wait.Seconds(0.5f);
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
