namespace Quillet.Tests.LiveOps;

/// <summary>The timed goals of the map: who takes part, what counts, and when they go.</summary>
public sealed class ActivityTests : DataTest
{
    private static readonly DateTime Start = new(2026, 3, 1, 0, 0, 0, DateTimeKind.Utc), End = new(2026, 3, 8, 0, 0, 0, DateTimeKind.Utc);

    public ActivityTests()
    {
        Stage.Persistent.Add(new Node()).AddComponent(new ConsoleManager { OpenActivity = true });
        AppFacade.Instance.AddManager<EventQuestManager>(ManagerName.EventQuestManager);
        Stage.Clock.ServerNow = Start;
        Activities.ServerTimeSynchroed = true;
    }

    private static CurrentActivityData Activities => GameData.CurrentActivityData;

    [Fact]
    public void EachLevelCountsForAllSteps()
    {
        Join("a", Offer(ActivityEnum.Level, (1, 5), (2, 10), (3, 20)));
        for (var i = 0; i < 12; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        GameData.LevelData.UnlockedLevel++; // an older level counts no more
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Assert.Equal("6! 11! 12", Steps("a"));
        // Whatever was played last on the road, among postcards each level is new.
        GameData.LevelData.Mode = PlayMode.All.OfType<Quillet.Game.Postcards.GoldPigMode>().Single();
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Assert.Equal("6! 11! 13", Steps("a"));
    }

    [Fact]
    public void AComboCountsForTheLowestStepOfItsLengthThatIsNotPaid()
    {
        Join("a", Offer(ActivityEnum.Combo, (3, 2), (5, 2), (13, 2), (23, 2)));
        var steps = Activities.ActivityData.activitys["a"].SelfProgress.GearDictionary;
        foreach (var length in new[] { -1, 3, 3, 3, 3, 9 }) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Combo, length);
        Assert.Equal("3! 1 0 0", Steps("a"));
        steps[3].rewarded = steps[13].rewarded = true;
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Combo, 3);
        Assert.Equal("3! 1 0 1", Steps("a"));
    }

    [Fact]
    public void WhatChangesOnTheServerKeepsItsProgress()
    {
        Join("a", Offer(ActivityEnum.Level, (1, 5)));
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Join("a", Offer(ActivityEnum.Level, (1, 8), (2, 20)));
        RestartWithManagers();
        Assert.Equal("1 1", Steps("a"));
    }

    [Fact]
    public void AnActivityThatIsOverIsNotJoinedAgain()
    {
        Join("a", Offer(ActivityEnum.Level, (1, 5)));
        Join("later", Offer(ActivityEnum.Level, (1, 5)), level: 2);
        Join("newer", Offer(ActivityEnum.Level, (1, 5)), version: 2);
        Assert.Equal(["a"], Activities.ActivityData.activitys.Keys);

        Activities.ServerTimeSynchroed = false;
        Assert.Null(Activities.Find(ActivityEnum.Level));
        Stage.Clock.ServerNow = End;
        Activities.ServerTimeSynchroed = true;
        Assert.NotNull(Activities.Find(ActivityEnum.Level));

        Stage.Clock.ServerNow = End.AddSeconds(1);
        Activities.ServerTimeSynchroed = true;
        Assert.Null(Activities.Find(ActivityEnum.Level));
        // Only the clock had gone ahead.
        Stage.Clock.ServerNow = Start;
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Join("a", Offer(ActivityEnum.Level, (1, 5)));
        Assert.Equal("1", Steps("a"));

        for (var week = 0; week < 9; week++)
        {
            Stage.Clock.ServerNow = Start.AddDays(7 * week);
            var offer = Offer(ActivityEnum.Level, (1, 5));
            (offer.startTime, offer.endTime) = ($"{Start.AddDays(7 * week):yyyy-MM-dd}", $"{End.AddDays(7 * week):yyyy-MM-dd}");
            Join($"{week}", offer);
        }
        Assert.Equal(["3", "4", "5", "6", "7", "8"], Activities.ActivityData.activitys.Keys);
    }

    [Theory]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-02-28 23:59:59", false, false)]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-03-01 00:00:00", true, false)]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-03-07 23:59:00", false, false)]
    [InlineData("2026-03-01 00:00:00", "2026-03-08 00:00:00", "2026-03-08 00:00:01", false, true)]
    [InlineData("soon", "2026-03-08 00:00:00", "2026-03-05", false, true)]
    public void AnActivityOpensWhileEnoughOfItIsLeft(string start, string end, string now, bool opens, bool over)
    {
        var time = new TimeComponent(start, end, 60);
        Assert.Equal((opens, over), (time.IsInStartupTime(DateTime.Parse(now)), time.IsEnd(DateTime.Parse(now))));
    }

    /// <summary>A week begins everywhere at once, also where the clocks change in it. Who plays over its end goes on with the next.</summary>
    [Theory]
    [InlineData("2027-03-13T12:00", "old", 36)]
    [InlineData("2027-03-14T05:00", "old", 19)]
    [InlineData("2027-03-14T23:00", "old", 1)]
    [InlineData("2027-03-15T01:00", "new", 167)]
    [InlineData("2027-03-16T12:00", "new", 132)]
    public void AWeekIsTheSameInAllCities(string now, string running, int hours)
    {
        foreach (var city in new[] { "America/New_York", "Europe/London", "Pacific/Auckland" })
        {
            RestartWithManagers();
            Stage.Persistent.Add(new Node()).AddComponent(new ConsoleManager { OpenActivity = true });
            AppFacade.Instance.AddManager<EventQuestManager>(ManagerName.EventQuestManager);
            Stage.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(city);
            Stage.Clock.ServerNow = new(2027, 3, 13, 0, 0, 0, TimeSpan.Zero);
            Activities.ServerTimeSynchroed = true;
            foreach (var (id, from, to) in new[] { ("old", "08", "15"), ("new", "15", "22") })
            {
                var offer = Offer(ActivityEnum.Level, (1, 5));
                (offer.startTime, offer.endTime) = ($"2027-03-{from} 00:00:00Z", $"2027-03-{to} 00:00:00Z");
                Join(city + id, offer);
            }
            Stage.Clock.ServerNow = DateTimeOffset.Parse(now + "Z", System.Globalization.CultureInfo.InvariantCulture);
            Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
            Activities.ServerTimeSynchroed = true;
            Assert.Equal((hours * 3600, 1), (Activities.GetSecondsLeft(ActivityEnum.Level), Activities.ActivityData.activitys[city + running].SelfProgress.Progress));
        }
    }

    /// <summary>What was reached is paid once, also after the end, and when the service changes the steps in the middle.</summary>
    [Fact]
    public void EachStepIsPaidOnce()
    {
        Join("a", Offer(ActivityEnum.Level, (1, 5), (2, 10), (3, 20)));
        for (var i = 0; i < 12; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Assert.Equal([1, 2], Collect());
        Join("a", Offer(ActivityEnum.Level, (1, 8), (2, 11), (4, 12), (3, 20)));
        Assert.Equal([4], Collect());
        for (var i = 0; i < 8; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Stage.Clock.ServerNow = End.AddDays(20);
        Activities.ServerTimeSynchroed = true;
        Assert.Equal([3], Collect());
        Assert.Null(Activities.Find(ActivityEnum.Level));

        static IEnumerable<int> Collect() => Activities.ClaimRewards(Activities.Find(ActivityEnum.Level)!).Select(static gear => gear.gearType);
    }

    /// <summary>Between two marks the bar grows evenly.</summary>
    [Theory]
    [InlineData(4, 32)]
    [InlineData(5, 40)]
    [InlineData(12, 236)]
    [InlineData(30, 730)]
    [InlineData(99, 740)]
    public void TheBarStandsWhereTheWinsAre(int wins, float hight)
    {
        Assert.Equal(hight, ClimbPanel.GetProgressBarHight([5, 10, 15, 20, 25, 30], wins), 0.01f);
        Assert.Equal(Math.Min(wins / 5f, 6), ClimbPanel.GetStepsBelow(6, hight), 0.01f);
    }

    private static ActivityItemData Offer(ActivityEnum kind, params (int Key, int Aim)[] steps) => new()
    {
        activityType = $"{kind}", startTime = $"{Start}", endTime = $"{End}", Tags = Const.DefaultTag,
        gearItems = [.. steps.Select(static step => new ActivityItemGearData { gearType = step.Key, gear = step.Aim })],
    };

    private static void Join(string id, ActivityItemData offer, int level = 1, int version = 1)
    {
        (offer.StartLevel, offer.SrartVersionCode, offer.EndVersionCode) = (level, version, version);
        Activities.ChangeActivityData(new() { activitys = { [id] = offer } });
    }

    /// <summary>"6! 12": how far each step is, and which are done.</summary>
    private static string Steps(string id) => string.Join(' ', Activities.ActivityData.activitys[id].GetActivitysProgress().GearDictionary.Values
        .Select(static step => $"{step.progress}{(step.Finish ? "!" : "")}"));
}
