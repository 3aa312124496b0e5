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

    /// <summary>On average, one swipe in 12 is a bonus word, and one in 7 is a wrong word.</summary>
    private const int BonusWordRate = 12, WrongWordRate = 7;

    /// <summary>
    /// Set if the robot should only play one of <see cref="OtherGames"/>. Tests use this to kill the program during a certain game.
    /// </summary>
    private readonly string onlyGame = OtherGames.Contains(days) ? days : "";

    private readonly int dayCount = GetDayCount(days);
    protected DayStatistics day = new();

    /// <summary>Whether the robot has already waited for dialogs that open by themselves on the map.</summary>
    private bool hasSeenPopups;

    /// <summary>Whether the robot has already collected today's gifts from friends.</summary>
    private bool hasVisitedInbox;

    /// <summary>The scene, the dialog and the player's progress when <see cref="FailIfStuck"/> was last called.</summary>
    private string lastState = "";

    /// <summary>The time at which <see cref="lastState"/> last changed, measured by <see cref="Robot.TimeoutClock"/>.</summary>
    private double lastChangeTime;

    private double lastInputTime;

    public override bool PlaysNextDay => day.Number < dayCount;
    protected override bool SkipsDrawing => true;
    protected virtual int LevelsPerDay => onlyGame == "" || onlyGame == Tournament && TournamentData.IsDuringRank.Value ? 10 : 0;

    /// <summary>How long the robot waits after each action, in seconds.</summary>
    protected virtual float MoveDelay => 0.15f;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();
    private static WeekendRankData TournamentData => Player.WeekendRankData;
    protected static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    /// <summary>Whether the player uses a hint for one in five long words, instead of one in ten. This is the case in every second month.</summary>
    private bool UsesManyHints => (day.Number - 1) / 30 % 2 == 1;

    private bool HasWonEnough => day.WonLevels >= LevelsPerDay;

    private static int GetDayCount(string days)
    {
        if (int.TryParse(days, CultureInfo.InvariantCulture, out var number)) return number;
        return OtherGames.Contains(days) ? int.MaxValue : 30;
    }

    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(CountDialogs());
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
        hasSeenPopups = hasVisitedInbox = hasVisitedButterflyMap = false;
        lastState = "";
        lastChangeTime = 0;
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
            if (TimeoutClock - lastChangeTime > MaxIdleDuration * 0.9f && lastState != "") yield return Wait.For(TakeScreenshot("stuck"));
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
        yield return Wait.For(TakeScreenshot($"day-{day.Number}"));
        CheckCoins();
        PrintTournament();
        yield return Wait.For(PrintDay(day));
    }

    /// <summary>Makes the robot wait again for dialogs that open by themselves on the map.</summary>
    protected void ExpectPopupsAgain() => hasSeenPopups = false;

    private void CheckCoins()
    {
        if (day.FindError() is { } error) Fail($"day {day.Number}: {error}");
    }

    /// <summary>Whether the robot is on the map and has done everything for today.</summary>
    private bool HasFinishedDay() => Stage.Scenes.Active == SceneNames.Map && FindNextNode() is null && hasSeenPopups && hasVisitedInbox;

    /// <summary>Fails if the scene, the dialog and the player's progress have stayed the same for too long.</summary>
    protected void FailIfStuck()
    {
        var state = $"{Stage.Scenes.Active} {day.WonLevels} {day.OtherLevelCount} {CurrentDialog?.Node.Path} "
            + $"{CurrentGame?.FoundWordsCount()} {PageManager.Instance?.GetCurrentUIName()} {Hub.CurrentRun?.IsPlaying}";
        if (state != lastState)
        {
            lastState = state;
            lastChangeTime = TimeoutClock;
        }
        else if (TimeoutClock - lastChangeTime > MaxIdleDuration)
        {
            var front = MapWorld.Main?.currentLevel is { } level ? Picking.FindFrontMost(GetScreenPosition(level.Node))?.Path : null;
            Fail($"day {day.Number}: nothing moves at {state}, "
                + $"panel {Stage.World.FindDeep<MapActivityCanvas>()?.isShowing}, tab {Sidebar?.OpenTab}, front {front}");
        }
    }

    /// <summary>Counts all dialogs that open, and separately those that open by themselves.</summary>
    private IEnumerator<Wait> CountDialogs()
    {
        Dialog? lastDialog = null;
        while (true)
        {
            yield return Wait.Frame;
            if (Stage.Input.WasAnythingPressed) lastInputTime = Stage.Clock.RealTime;
            if (CurrentDialog == lastDialog) continue;
            lastDialog = CurrentDialog;
            if (lastDialog is not { } current) continue;
            var isExpected = current is ButterFlyWinDialog or ButterFlyGameStartDialog or ButterFlyFailDialog;
            var name = current.GetType().Name.Replace("Dialog", "");
            day.CountDialog(name, !isExpected && Stage.Clock.RealTime - lastInputTime > MaxInputDelay);
        }
    }
}
