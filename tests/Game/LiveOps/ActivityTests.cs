namespace Quillet.Tests.LiveOps;

/// <summary>The timed goals of the map: who takes part, what counts, and when they go.</summary>
public sealed class ActivityTests : DataTest
{
    private static readonly DateTime Start = new(2026, 3, 1), End = new(2026, 3, 8);

    public ActivityTests()
    {
        Stage.Kept.Add(new Node()).AddComponent(new ConsoleManager { OpenActivity = true });
        AppFacade.Instance.AddManager<EventQuestManager>(ManagerName.EventQuestManager);
        Activities.ServerTime = Start;
        Activities.ServerTimeSynchroed = true;
    }

    private static CurrentActivityData Activities => Game.CurrentActivityData;

    [Fact]
    public void EachLevelCountsForAllSteps()
    {
        Join("a", Offer(ActivityEnum.Level, (1, 5), (2, 10), (3, 20)));
        for (var i = 0; i < 12; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Game.LevelData.UnlockedLevel++; // an older level counts no more
        Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        Assert.Equal("6! 11! 12", Steps("a"));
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
        StartAgain();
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
        Assert.Null(Activities.Of(ActivityEnum.Level));
        Activities.ServerTime = End;
        Activities.ServerTimeSynchroed = true;
        Assert.NotNull(Activities.Of(ActivityEnum.Level));

        Activities.ServerTime = End.AddSeconds(1);
        Activities.ServerTimeSynchroed = true;
        Activities.ServerTime = Start;
        Join("a", Offer(ActivityEnum.Level, (1, 5)));
        Assert.Empty(Activities.ActivityData.activitys);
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
