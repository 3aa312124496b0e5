using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays for two weeks from Christmas Eve without closing the game, and stops at a different place in the game each night. It checks that the player
/// receives every daily reward exactly once. The expected rewards follow from the service's calendar. A table at the end shows the totals.
/// </summary>
internal sealed partial class FortnightRobot() : MonthRobot(days: "")
{
    /// <summary>
    /// The player's level on the first morning. It is chosen so that the first day ends with the last level of a section of the map.
    /// </summary>
    private const int Level = 80;

    private const int MorningHour = 9;

    /// <summary>The id of a product that can be bought once a month.</summary>
    private const string MonthlyPack = "quillet.pack.start";

    private static readonly DateTimeOffset FirstMorning = new(2026, 12, 24, MorningHour, 0, 0, TimeSpan.Zero);

    private readonly RewardCheck rewardCheck = new();

    /// <summary>When the player last returned to the game after a break.</summary>
    private DateTimeOffset wakeTime;

    public override bool PlaysNextDay => false;
    protected override int LevelsPerDay => 4;
    protected override bool PlaysAllGames => true;

    public static bool HasMonthlyPack => Player.ShopData.IsPurchaserSucceed(MonthlyPack);

    protected override IEnumerator<Wait> Play()
    {
        // Use the same time zone on every computer, because the days of the tournaments depend on it.
        Stage.Clock.TimeZone = TimeZoneInfo.Utc;
        Stage.Clock.SetNow(FirstMorning);
        yield return Wait.For(base.Play());
    }

    protected override IEnumerator<Wait> PlayUntilClosed()
    {
        yield return Wait.For(StartAtLevel(Level));
        day.StartLevel = Level;
        // Wait for the shop's configuration before buying the pack. When it arrives, it makes all offers available again, even those already bought.
        yield return Wait.For(WaitForResponses());
        yield return Wait.For(Buy(MonthlyPack));
        wakeTime = FirstMorning;
        rewardCheck.SkipEarlierRewards(day, wakeTime);
        yield return Wait.For(PlayFullDay());
        foreach (var dayEnd in DayEnds)
        {
            yield return Wait.For(dayEnd.GoThere(this));
            Print($"{Stage.Clock.Now:yyyy-MM-dd HH:mm} {dayEnd.Place}");
            day.StopRecording();
            if (!dayEnd.StaysUp) SkipToMorning(dayEnd.Nights);
            day = DayStatistics.ResumeOrStart();
            if (!dayEnd.StaysUp) yield return Wait.For(WakeUp());
            yield return Wait.For(PlayFullDay());
        }
        foreach (var total in rewardCheck.Totals) Print($"{total.Name,-24} {total.Expected,4} expected {total.Received,4} received");
    }

    /// <summary>Lets some nights pass. Zero nights if it is already after midnight, and the player returns on the same day.</summary>
    private static void SkipToMorning(int nights) =>
        Stage.Clock.SkipAhead(Stage.Clock.Now.Date.AddDays(nights).AddHours(MorningHour) - Stage.Clock.Now);

    private IEnumerator<Wait> PlayFullDay()
    {
        yield return Wait.For(WaitForResponses());
        playedToday.Clear();
        yield return Wait.For(PlayDay());
        // The map opens only one dialog per visit, so collecting the reward for the last win may need several visits.
        for (var visit = 0; visit < 3 && HasUnclaimedSteps(); visit++)
        {
            yield return Wait.For(LoadScene(SceneNames.Login));
            yield return Wait.For(PlayDay());
        }
        yield return Wait.For(CollectDailyGift());
        foreach (var rewardError in rewardCheck.FindErrors(day, wakeTime)) Fail(rewardError);
        if (!HasMonthlyPack) yield return Wait.For(Buy(MonthlyPack));

        static bool HasUnclaimedSteps() => Player.CurrentActivityData.Find(ActivityEnum.Level)?.UnclaimedSteps.Any() == true;
    }

    /// <summary>
    /// Waits until the game has received today's events and offers from the service. This takes real time, because the service doesn't speed up with
    /// the game.
    /// </summary>
    private IEnumerator<Wait> WaitForResponses()
    {
        var monday = Segments.GetMonday(Stage.Clock.UtcNow.UtcDateTime);
        var holiday = ActivityPlan.Read(ServiceConnection.LocalService!).FindHoliday(monday)?.Holiday.Name;
        return Expect("the service's responses",
            () => !Stage.Web.HasPendingRequests && (holiday is null || Quests.HolidayQuestController!.Name == holiday));
    }

    /// <summary>Waits until the game has noticed the new day and returned to the title screen.</summary>
    private IEnumerator<Wait> WakeUp()
    {
        wakeTime = Stage.Clock.UtcNow;
        yield return Wait.For(ExpectVisibleScene(SceneNames.Login));
        ExpectPopupsAgain();
        yield return Wait.For(CollectDailyGift());
    }

    /// <summary>
    /// Plays until the daily gift has opened by itself and is collected. Fails if a level opens before the gift, unless the game has first welcomed
    /// the player back.
    /// </summary>
    private IEnumerator<Wait> CollectDailyGift()
    {
        while (DailySignController.isCanClaim())
        {
            var isInLevel = Stage.Scenes.Active is SceneNames.Play or SceneNames.Tournament;
            var wasWelcomedBack = day.DialogCounts.ContainsKey("Back");
            if (isInLevel && !wasWelcomedBack) Fail($"{Stage.Clock.Now:yyyy-MM-dd}: the daily gift didn't open before the first level");
            FailIfStuck();
            yield return Wait.For(MakeMove());
            yield return Wait.Seconds(MoveDelay);
        }
    }

    /// <summary>Prints nothing, because this robot prints a table of all days at the end.</summary>
    protected override IEnumerator<Wait> PrintDay(DayStatistics day) => DoNothing();
}
