using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays like somebody who returns every day for a month. It spends coins only on hints and on continuing lost games. For each day, it prints what
/// the player has earned and spent.
/// </summary>
internal partial class MonthRobot(string days) : SocialRobot
{
    /// <summary>The robot fails if nothing has changed for this long, in seconds of real time.</summary>
    private const float MaxIdleDuration = 90;

    /// <summary>If a dialog opens more than this many seconds after the last input, it counts as opened by the game, not by the player.</summary>
    private const float MaxInputDelay = 1;

    /// <summary>
    /// Set if the robot should only play one of <see cref="OtherGames"/>. Tests use this to kill the program during a certain game.
    /// </summary>
    private readonly string onlyGame = OtherGames.All.Contains(days) ? days : "";

    private readonly int dayCount = GetDayCount(days);
    private IdleTimer idleTimer = new();
    private DayProgress progress = new();

    /// <summary>The statistics of the current day.</summary>
    protected DayStatistics day = new();

    public override bool PlaysNextDay => day.Number < dayCount;
    protected override bool SkipsDrawing => true;

    /// <summary>How many levels of the word game the robot wins each day.</summary>
    protected virtual int LevelsPerDay
    {
        get
        {
            var canPlayWordGame = onlyGame == "" || (onlyGame == OtherGames.Tournament && TournamentData.IsDuringRank.Value);
            return canPlayWordGame ? 10 : 0;
        }
    }

    /// <summary>How long the robot waits after each action, in seconds.</summary>
    protected virtual float MoveDelay => 0.15f;

    protected static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;
    private static WeekendRankData TournamentData => Player.WeekendRankData;

    private bool HasWonEnough => day.WonLevels >= LevelsPerDay;

    private static int GetDayCount(string days)
    {
        if (int.TryParse(days, CultureInfo.InvariantCulture, out var number)) return number;
        return OtherGames.All.Contains(days) ? int.MaxValue : 30;
    }

    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(new DialogWatcher(static () => Stage.Clock.RealTime, MaxInputDelay, CountDialog).Watch());
        // Start counting as soon as the player's data is loaded. Directly after that, the game credits rewards that the player hadn't collected when
        // the game was closed.
        var hasStarted = false;
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, () =>
        {
            day = DayStatistics.ResumeOrStart();
            hasStarted = true;
        });
        yield return Wait.For(Expect("the player's data", () => hasStarted));
        yield return Wait.For(PlayUntilClosed());
    }

    private void CountDialog(Dialog dialog, bool opensByItself)
    {
        var isExpected = dialog is ButterFlyWinDialog or ButterFlyGameStartDialog or ButterFlyFailDialog;
        day.CountDialog(dialog.GetType().Name.Replace("Dialog", ""), opensByItself && !isExpected);
    }

    /// <summary>Plays one day. Derived robots can play longer before the game closes.</summary>
    protected virtual IEnumerator<Wait> PlayUntilClosed()
    {
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        day.MarkOver();
    }

    /// <summary>Plays until the robot has done everything for today.</summary>
    protected IEnumerator<Wait> PlayDay()
    {
        progress = new();
        idleTimer = new();
        CheckCoins();
        // A button can be hidden for a moment. So only end the day if there was nothing to do several times in a row.
        var idleChecks = 0;
        while (idleChecks < 4)
        {
            if (HasWonEnough && HasFinishedDay())
            {
                idleChecks++;
                yield return Wait.Seconds(0.4f);
                continue;
            }
            idleChecks = 0;
            if (idleTimer.GetIdleDuration(TimeoutClock) > MaxIdleDuration * 0.9f) yield return Wait.For(TakeScreenshot("stuck"));
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
        yield return Wait.For(TakeScreenshot($"day-{day.Number}"));
        CheckCoins();
        PrintTournament();
        yield return Wait.For(PrintDay(day));
    }

    /// <summary>Fails if the player's coins or rewards don't match the statistics.</summary>
    private void CheckCoins()
    {
        if (day.FindError() is { } error) Fail($"day {day.Number}: {error}");
    }

    /// <summary>Whether the robot is on the map and has done everything for today.</summary>
    private bool HasFinishedDay() =>
        Stage.Scenes.Active == SceneNames.Map && ChooseNextStep() is null && progress is { HasSeenPopups: true, HasVisitedInbox: true };

    /// <summary>Makes the robot wait again for dialogs that open by themselves on the map.</summary>
    protected void ExpectPopupsAgain() => progress.HasSeenPopups = false;

    /// <summary>Fails if the scene, the dialog and the player's progress have stayed the same for too long.</summary>
    protected void FailIfStuck()
    {
        var state = $"{Stage.Scenes.Active} {day.WonLevels} {day.OtherLevelCount} {CurrentDialog?.Node.Path} "
            + $"{CurrentGame?.FoundWordsCount()} {PageManager.Instance?.GetCurrentUIName()} {PuzzleGames.CurrentRun?.IsPlaying}";
        idleTimer.Update(state, TimeoutClock);
        if (idleTimer.GetIdleDuration(TimeoutClock) <= MaxIdleDuration) return;
        var isActivityShown = Stage.World.FindDeep<MapActivityCanvas>()?.isShowing;
        var nodeOverLevel = MapWorld.Main?.currentLevel is { } level ? Picking.FindFrontMost(GetScreenPosition(level.Node))?.Path : null;
        Fail($"day {day.Number}: nothing moves at {state}, panel {isActivityShown}, tab {Sidebar?.OpenTab}, front {nodeOverLevel}");
    }

    /// <summary>What the robot has already done since it began to play today.</summary>
    private sealed class DayProgress
    {
        /// <summary>Whether the robot has waited for dialogs that open by themselves on the map.</summary>
        public bool HasSeenPopups { get; set; }

        /// <summary>Whether the robot has collected the gifts from friends.</summary>
        public bool HasVisitedInbox { get; set; }

        /// <summary>Whether the robot has opened the map of the gardens or of the Halloween event.</summary>
        public bool HasVisitedButterflyMap { get; set; }
    }
}
