/*
 * Checks how activities are joined, counted, ended and paid, against a server clock set by hand.
 * CreateOffer builds an offer and Join hands it to the player's data, where its id decides whether
 * it updates a stored activity. PlayerIncreaseActivityProgress then reports wins, combos or coins,
 * and the outcome is read as the text of GetSteps or as the steps that ClaimRewards returns.
 * Activities outlive RestartWithManagers, so some tests restart midway to check what was stored.
 * The theories about opening times and the progress bar need no activities and only check
 * calculations.
 */
using System.Globalization;

namespace Quillet.Tests.LiveOps;

/// <summary>Weekly activities with goals for won levels or combos: who takes part, what counts, and when they end.</summary>
public sealed class ActivityTests : DataTest
{
    /// <summary>
    /// Both are UTC because the clock takes a DateTimeOffset: a DateTime of unspecified kind would
    /// be converted with the computer's own offset.
    /// </summary>
    private static readonly DateTime Start = new(2026, 3, 1, 0, 0, 0, DateTimeKind.Utc), End = new(2026, 3, 8, 0, 0, 0, DateTimeKind.Utc);

    public ActivityTests() => AddManagers();

    /// <summary>
    /// Looked up on each use, so that tests don't hold on to an object from before a restart.
    /// </summary>
    private static CurrentActivityData Activities => Player.CurrentActivityData;

    [Fact]
    public void WonLevelsCountForAllSteps()
    {
        Join("a", CreateOffer(ActivityEnum.Level, (1, 5), (2, 10), (3, 20)));
        for (var i = 0; i < 12; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Player.LevelData.UnlockedLevel++; // the played level isn't the newest any more, so it doesn't count
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        // A step stops counting one past its target: after 12 wins the targets 5 and 10 stand at 6
        // and 11, while 20 has all 12.
        Assert.Equal("6! 11! 12", GetSteps("a"));
        // Levels of postcards always count.
        Player.LevelData.Mode = PlayMode.All.OfType<Quillet.Game.Postcards.GoldPigMode>().Single();
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Assert.Equal("6! 11! 13", GetSteps("a"));
    }

    [Fact]
    public void ComboCountsForTheLowestUnpaidStepOfItsLength()
    {
        Join("a", CreateOffer(ActivityEnum.Combo, (3, 2), (5, 2), (13, 2), (23, 2)));
        var steps = Activities.ActivityData.Activities["a"].SelfProgress.GearDictionary;
        // Keys 3, 13 and 23 all stand for combos of three, while the combo of 9 counts for key 5.
        // Three combos bring step 3 to one past its target of 2, and the fourth is lost because
        // that step is full but not yet claimed.
        foreach (var length in new[] { -1, 3, 3, 3, 3, 9 }) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Combo, length);
        Assert.Equal("3! 1 0 0", GetSteps("a"));
        // Only claiming a step passes later combos on to the next one of the same length. With 3
        // and 13 claimed, the combo goes to 23.
        steps[3].IsClaimed = steps[13].IsClaimed = true;
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Combo, 3);
        Assert.Equal("3! 1 0 1", GetSteps("a"));
    }

    [Fact]
    public void ChangedActivityKeepsItsProgress()
    {
        Join("a", CreateOffer(ActivityEnum.Level, (1, 5)));
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        // The same id replaces the steps but keeps the count, so the added step 2 starts with the
        // win made before it existed.
        Join("a", CreateOffer(ActivityEnum.Level, (1, 8), (2, 20)));
        RestartWithManagers();
        Assert.Equal("1 1", GetSteps("a"));
    }

    [Fact]
    public void EndedActivitiesAreNotJoinedAgain()
    {
        Join("a", CreateOffer(ActivityEnum.Level, (1, 5)));
        // The player fits neither this offer, which asks for level 2, nor the next, which asks for
        // version 2.
        Join("later", CreateOffer(ActivityEnum.Level, (1, 5)), level: 2);
        Join("newer", CreateOffer(ActivityEnum.Level, (1, 5)), version: 2);
        Assert.Equal(["a"], Activities.ActivityData.Activities.Keys);

        // Without a synchronized server time even a running activity isn't found.
        Activities.ServerTimeSynchroed = false;
        Assert.Null(Activities.Find(ActivityEnum.Level));
        // The moment of the end still belongs to the activity; one second later it is over.
        Stage.Clock.ServerNow = End;
        Activities.ServerTimeSynchroed = true;
        Assert.NotNull(Activities.Find(ActivityEnum.Level));

        Stage.Clock.ServerNow = End.AddSeconds(1);
        Activities.ServerTimeSynchroed = true;
        Assert.Null(Activities.Find(ActivityEnum.Level));
        // The activity continues if the clock was only ahead.
        Stage.Clock.ServerNow = Start;
        // The win is counted before the offer arrives again, so the "1" below also shows that
        // joining again doesn't reset the progress.
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Join("a", CreateOffer(ActivityEnum.Level, (1, 5)));
        Assert.Equal("1", GetSteps("a"));

        for (var week = 0; week < 9; week++)
        {
            Stage.Clock.ServerNow = Start.AddDays(7 * week);
            var offer = CreateOffer(ActivityEnum.Level, (1, 5));
            offer.StartText = $"{Start.AddDays(7 * week):yyyy-MM-dd}";
            offer.EndText = $"{End.AddDays(7 * week):yyyy-MM-dd}";
            Join($"{week}", offer);
        }
        // When week 8 starts on 26 April, week 3 is still stored, although it ended on 29 March.
        // Older ones are gone.
        Assert.Equal(["3", "4", "5", "6", "7", "8"], Activities.ActivityData.Activities.Keys);
    }

    [Theory]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-02-28 23:59:59", false, false)]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-03-01 00:00:00", true, false)]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-03-07 23:59:00", false, false)]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-03-08 00:00:01", false, true)]
    [InlineData("soon", "2026-03-08 00:00:00", "2026-03-05", false, true)]
    public void ActivityOpensOnlyWithEnoughTimeLeft(string start, string end, string now, bool isOpening, bool isOver)
    {
        // One minute before the end, the activity is neither opening nor over. An unreadable start
        // such as "soon" makes it over, even with the end still ahead.
        var time = new TimeComponent(start, end, 60);
        Assert.Equal(isOpening, time.IsInStartupTime(DateTime.Parse(now)));
        Assert.Equal(isOver, time.IsOver(DateTime.Parse(now)));
    }

    /// <summary>A week starts at the same moment in all time zones, also if summer time begins during it. Levels after its end count for the next.</summary>
    [Theory]
    [InlineData("2027-03-13T12:00", "old", 36)]
    [InlineData("2027-03-14T05:00", "old", 19)]
    [InlineData("2027-03-14T23:00", "old", 1)]
    [InlineData("2027-03-15T01:00", "new", 167)]
    [InlineData("2027-03-16T12:00", "new", 132)]
    public void WeekIsTheSameInAllTimeZones(string now, string runningId, int hoursLeft)
    {
        foreach (var city in new[] { "America/New_York", "Europe/London", "Pacific/Auckland" })
        {
            RestartWithManagers();
            AddManagers();
            Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById(city);
            // Both weeks are joined on 13 March, when only the old one runs, so the new one is
            // stored before its start.
            Stage.Clock.ServerNow = new(2027, 3, 13, 0, 0, 0, TimeSpan.Zero);
            Activities.ServerTimeSynchroed = true;
            foreach (var (id, from, to) in new[] { ("old", "08", "15"), ("new", "15", "22") })
            {
                var offer = CreateOffer(ActivityEnum.Level, (1, 5));
                offer.StartText = $"2027-03-{from} 00:00:00Z";
                offer.EndText = $"2027-03-{to} 00:00:00Z";
                // Progress survives the restart, so the city in the id keeps the previous city's
                // win out of this count.
                Join(city + id, offer);
            }
            Stage.Clock.ServerNow = DateTimeOffset.Parse(now + "Z", CultureInfo.InvariantCulture);
            // The win comes before the time is synchronized again, so counting itself has to pick
            // the week that is running now.
            Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
            Activities.ServerTimeSynchroed = true;
            Assert.Equal(hoursLeft * 3600, Activities.GetSecondsLeft(ActivityEnum.Level));
            Assert.Equal(1, Activities.ActivityData.Activities[city + runningId].SelfProgress.Progress);
        }
    }

    /// <summary>Each reached step is paid once, even after the end of the activity, or if the service has changed the steps.</summary>
    [Fact]
    public void EachStepIsPaidOnce()
    {
        Join("a", CreateOffer(ActivityEnum.Level, (1, 5), (2, 10), (3, 20)));
        for (var i = 0; i < 12; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Assert.Equal([1, 2], Collect());
        // Steps 1 and 2 are already paid and stay so with their new targets. Only step 4 is new,
        // and the 12 wins so far reach it at once.
        Join("a", CreateOffer(ActivityEnum.Level, (1, 8), (2, 11), (4, 12), (3, 20)));
        Assert.Equal([4], Collect());
        for (var i = 0; i < 8; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        // Wins now total 20, which completes step 3. An ended activity is still found while a
        // reached step is unpaid, and no longer after the claim.
        Stage.Clock.ServerNow = End.AddDays(20);
        Activities.ServerTimeSynchroed = true;
        Assert.Equal([3], Collect());
        Assert.Null(Activities.Find(ActivityEnum.Level));

        static IEnumerable<int> Collect() => Activities.ClaimRewards(Activities.Find(ActivityEnum.Level)!).Select(static gear => gear.gearType);
    }

    /// <summary>The player completes each step on the second day, and restarts the game after each day. The third day brings no more rewards.</summary>
    [Fact]
    public void EachActivityPaysBothRewardsOfItsStep()
    {
        (ActivityEnum Kind, int Amount, int Target)[] plan = [(ActivityEnum.Level, 1, 2), (ActivityEnum.Combo, 3, 2), (ActivityEnum.Coin, 5, 10)];
        // Amount is what one day reports: one win, one combo of length 3, or 5 coins. Each target
        // therefore takes two days, and the step key 3 below matches the combo's length.
        foreach (var (kind, _, target) in plan)
        {
            var offer = CreateOffer(kind, (3, target));
            (offer.gearItems[0].RewardId1, offer.gearItems[0].RewardCount1) = (0, 10);
            (offer.gearItems[0].RewardId2, offer.gearItems[0].RewardCount2) = (6, 1);
            Join($"{kind}", offer);
        }
        var coins = Player.CurrencyData.CurrentBalance;
        var hints = Player.SkillData.NormalHintRemainCount;
        for (var day = 1; day <= 3; day++)
        {
            foreach (var (kind, amount, _) in plan)
            {
                Activities.PlayerIncreaseActivityProgress(kind, amount);
                Activities.ClaimRewards(Activities.Find(kind)!);
            }
            RestartWithManagers();
            // This also sets the clock back to Start, so none of the three days falls after the
            // end.
            AddManagers();
            // All three steps are paid on day 2, which makes 30 coins and 3 hints. The same totals
            // on day 3 show that the restart hasn't forgotten the claims.
            var paidSteps = day == 1 ? 0 : plan.Length;
            Assert.Equal((coins + 10 * paidSteps, hints + paidSteps), (Player.CurrencyData.CurrentBalance, Player.SkillData.NormalHintRemainCount));
        }
    }

    /// <summary>The bar grows evenly between the marks of two steps.</summary>
    [Theory]
    [InlineData(4, 32)]
    [InlineData(5, 40)]
    [InlineData(12, 236)]
    [InlineData(30, 730)]
    [InlineData(99, 740)]
    public void ProgressBarMatchesTheWins(int wins, float height)
    {
        var path = new ClimbPath([5, 10, 15, 20, 25, 30]);
        Assert.Equal(height, path.GetHeight(wins), 0.01f);
        // The way back from height to steps: 12 wins give 236, and 236 gives 12 / 5 = 2.4 steps.
        // Dividing by 5 works because the marks are evenly spaced. Beyond the last mark the result
        // stays at 6.
        Assert.Equal(Math.Min(wins / 5f, 6), path.GetStepsBelow(height), 0.01f);
    }

    private static void AddManagers()
    {
        Stage.Persistent.Add(new Node()).AddComponent(new ConsoleManager { OpenActivity = true });
        AppFacade.Instance.AddManager<EventQuestManager>(ManagerName.EventQuestManager);
        // The clock is set before the flag, so that no activity is judged by an earlier time once
        // the time counts as synchronized.
        Stage.Clock.ServerNow = Start;
        Activities.ServerTimeSynchroed = true;
    }

    /// <summary>
    /// The dates are written without a time zone and in the current culture. Tests that depend on
    /// the zone overwrite them.
    /// </summary>
    private static ActivityItemData CreateOffer(ActivityEnum kind, params (int Key, int Target)[] steps) => new()
    {
        activityType = $"{kind}", StartText = $"{Start}", EndText = $"{End}", Tags = Const.DefaultTag,
        gearItems = [.. steps.Select(static step => new ActivityItemGearData { gearType = step.Key, TargetCount = step.Target })],
    };

    /// <summary>
    /// Changes the given offer and sends it alone. Activities joined earlier stay, although they
    /// are missing from the new data.
    /// </summary>
    private static void Join(string id, ActivityItemData offer, int level = 1, int version = 1)
    {
        offer.StartLevel = level;
        offer.SrartVersionCode = offer.EndVersionCode = version;
        Activities.ChangeActivityData(new() { Activities = { [id] = offer } });
    }

    /// <summary>Returns the progress of each step, with an exclamation mark if it is finished, for example "6! 12".</summary>
    private static string GetSteps(string id) => string.Join(' ', Activities.ActivityData.Activities[id].GetActivitysProgress().GearDictionary.Values
        .Select(static step => $"{step.Progress}{(step.IsFinished ? "!" : "")}"));
}
