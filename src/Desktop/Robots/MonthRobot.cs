using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays like somebody who returns every day for a month: wins some levels, plays one of the other games, collects rewards, exchanges gifts
/// with friends, and spends coins only on hints and on continuing lost games. For each day, it prints what the player has earned and spent.
/// </summary>
internal partial class MonthRobot(string days) : SocialRobot
{
    /// <summary>The robot is stuck if nothing has changed for this many real seconds.</summary>
    private const float MaxIdleDuration = 90;

    /// <summary>If a dialog opens later than this many seconds after the last input, it has opened by itself.</summary>
    private const float MaxInputDelay = 1;

    /// <summary>One in this many swipes is a bonus word, or a wrong word.</summary>
    private const int BonusWordRate = 12, WrongWordRate = 7;

    /// <summary>The only game to play, if the argument names one of <see cref="OtherGames"/>. Tests kill the game while the robot plays it.</summary>
    private readonly string onlyGame = OtherGames.Contains(days) ? days : "";

    private readonly int dayCount = GetDayCount(days);
    protected DayStatistics day = new();

    /// <summary>Whether the robot has waited for the dialogs that open on the map by themselves.</summary>
    private bool hasSeenPopups;

    /// <summary>Whether the robot has collected the gifts of friends.</summary>
    private bool hasVisitedInbox;

    /// <summary>What <see cref="FailIfStuck"/> has seen last, and since when that is unchanged.</summary>
    private string lastState = "";

    private double lastChangeTime;
    private double lastInputTime;

    public override bool PlaysNextDay => day.Number < dayCount;
    protected override bool SkipsDrawing => true;
    protected virtual int LevelsPerDay => onlyGame == "" || onlyGame == Tournament && TournamentData.IsDuringRank.Value ? 10 : 0;

    /// <summary>The pause after each move, in seconds.</summary>
    protected virtual float MoveDelay => 0.15f;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();
    private static WeekendRankData TournamentData => Player.WeekendRankData;
    protected static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    /// <summary>Whether the player uses a hint for one long word in five, as in every second month. Otherwise it is one in ten.</summary>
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
        // The statistics have to start with the player's data, because the game then credits what was left open,
        // such as the prize of a wheel that was still turning when the game was killed.
        var hasStarted = false;
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, () =>
        {
            day = DayStatistics.ResumeOrStart();
            hasStarted = true;
        });
        yield return Wait.For(Expect("the player's data", () => hasStarted));
        yield return Wait.For(PlayUntilClosed());
    }

    /// <summary>Plays until the game closes: one day, unless a derived robot overrides it.</summary>
    protected virtual IEnumerator<Wait> PlayUntilClosed()
    {
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        day.MarkOver();
    }

    /// <summary>Plays until there is nothing more to do today.</summary>
    protected IEnumerator<Wait> PlayDay()
    {
        hasSeenPopups = hasVisitedInbox = hasVisitedButterflyMap = false;
        lastState = "";
        lastChangeTime = 0;
        CheckCoins();
        // A button can be hidden for a moment, so the day only ends when nothing was left to do several times in a row.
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

    /// <summary>Makes the robot wait on the map again for dialogs that open by themselves.</summary>
    protected void ExpectPopupsAgain() => hasSeenPopups = false;

    private void CheckCoins()
    {
        if (day.FindError() is { } error) Fail($"day {day.Number}: {error}");
    }

    /// <summary>Whether the robot is on the map and has nothing more to do there.</summary>
    private bool HasFinishedDay() => Stage.Scenes.Active == SceneNames.Map && FindNextNode() is null && hasSeenPopups && hasVisitedInbox;

    /// <summary>Ends the script if nothing has changed for too long.</summary>
    protected void FailIfStuck()
    {
        var state = $"{Stage.Scenes.Active} {day.WonLevels} {day.OtherLevelCount} {CurrentDialog?.Node.Path} "
            + $"{Master?.gamePtr.FoundWordsCount()} {PageManager.Instance?.GetCurrentUIName()} {Hub.CurrentRun?.IsPlaying}";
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

    /// <summary>Counts the dialogs that open, and those among them that weren't opened by the player's input.</summary>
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
