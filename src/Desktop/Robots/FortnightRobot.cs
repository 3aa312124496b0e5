using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays for two weeks from Christmas Eve on without closing the game. Each day it plays a little of each game; then the computer sleeps, each
/// night in another place of the game. What the player must get on a day follows from the service's calendar. It has to come on that day, and
/// only once. A table at the end shows the sums.
/// </summary>
internal sealed partial class FortnightRobot() : MonthRobot("")
{
    /// <summary>The level on the first morning. The last level of the first day then ends a sub-world.</summary>
    private const int Level = 80;

    private const int MorningHour = 9;

    /// <summary>A product that can be bought once a month.</summary>
    private const string MonthlyPack = "quillet.pack.start";

    private static readonly DateTimeOffset FirstMorning = new(2026, 12, 24, MorningHour, 0, 0, TimeSpan.Zero);

    /// <summary>When the player has last returned to the game.</summary>
    private DateTimeOffset wakeTime;

    public override bool PlaysNextDay => false;
    protected override int LevelsPerDay => 4;
    protected override bool PlaysAllGames => true;

    private static bool HasMonthlyPack => Player.ShopData.IsPurchaserSucceed(MonthlyPack);

    protected override IEnumerator<Wait> Play()
    {
        // The days of the tournaments depend on the time zone, so it has to be the same on every computer.
        Stage.Clock.TimeZone = TimeZoneInfo.Utc;
        Stage.Clock.SetNow(FirstMorning);
        yield return Wait.For(base.Play());
    }

    protected override IEnumerator<Wait> PlayUntilClosed()
    {
        yield return Wait.For(JumpToLevel(Level));
        day.StartLevel = Level;
        // The shop's first configuration makes offers available again, including one that was bought before it arrived.
        yield return Wait.For(WaitForResponses());
        yield return Wait.For(Buy(MonthlyPack));
        wakeTime = FirstMorning;
        // Stores the current counts, so that earlier rewards aren't expected again. Today's date has to count as new.
        GetRewards();
        lastCounts["dates"]--;
        yield return Wait.For(PlayFullDay());
        foreach (var (place, goThere, midnights) in DayEnds)
        {
            yield return Wait.For(goThere(this));
            Print($"{Stage.Clock.Now:yyyy-MM-dd HH:mm} {place}");
            day.StopRecording();
            if (midnights is { } count) Stage.Clock.SkipAhead(Stage.Clock.Now.Date.AddDays(count).AddHours(MorningHour) - Stage.Clock.Now);
            day = DayStatistics.ResumeOrStart();
            if (midnights is not null) yield return Wait.For(WakeUp());
            yield return Wait.For(PlayFullDay());
        }
        foreach (var (reward, (expected, received)) in totals) Print($"{reward,-24} {expected,4} expected {received,4} received");
    }

    private IEnumerator<Wait> PlayFullDay()
    {
        yield return Wait.For(WaitForResponses());
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        // Each visit to the map opens only one dialog by itself, so the reward for the last win may need another visit.
        for (var arrivals = 0; arrivals < 3 && Player.CurrentActivityData.Find(ActivityEnum.Level)?.UnclaimedSteps.Any() == true; arrivals++)
        {
            yield return Wait.For(LoadScene(SceneNames.Login));
            yield return Wait.For(PlayDay());
        }
        yield return Wait.For(CollectDailyGift());
        CheckRewards();
        if (!HasMonthlyPack) yield return Wait.For(Buy(MonthlyPack));
    }

    /// <summary>Waits until the game knows today's events and offers. Requests don't speed up with the game.</summary>
    private IEnumerator<Wait> WaitForResponses()
    {
        var monday = Segments.GetMonday(Stage.Clock.UtcNow.UtcDateTime);
        var holiday = ActivityPlan.Read(ServiceConnection.LocalService!).FindHoliday(monday)?.Holiday.Name;
        return Expect("the service's responses",
            () => !Stage.Web.HasPendingRequests && (holiday is null || Quests.HolidayQuestController!.Name == holiday));
    }

    /// <summary>Waits until the game has noticed the new day and returned to the title.</summary>
    private IEnumerator<Wait> WakeUp()
    {
        wakeTime = Stage.Clock.UtcNow;
        yield return Wait.For(Expect("a new day at the title",
            static () => Stage.Scenes.Active == SceneNames.Login && !IsCurtainClosed));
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
}
