/*
 * Plays one race over three starts of the game, on days 1, 3 and 4 of the same month, and checks
 * that its progress and paid rewards survive each restart. StartOnDay sets the clock and the
 * service's faults before the game starts, WinLevels adds progress, and Collect claims what is due
 * and returns the totals to compare. Race can be null until the activities are loaded, so the test
 * waits for it before it calls Collect.
 */
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests.LiveOps;

/// <summary>A week of the level race, during which requests to the service fail.</summary>
public sealed class LevelRaceTests : GameTest
{
    private const int Level = 46;
    private const string ActivitiesPath = "getActivityInit";

    /// <summary>
    /// InlineData accepts only constants, so the test cases pass these names and look up the fault
    /// here. "empty" is a readable response with code 200 whose race is null.
    /// </summary>
    private static readonly Dictionary<string, Fault> faultsByName = new()
    {
        ["late"] = Fault.Delay(30), ["silent"] = Fault.NoResponse, ["garbage"] = Fault.Garbage, ["cut off"] = Fault.ConnectionReset,
        ["out of order"] = Fault.Status(500),
        ["empty"] = Fault.RespondWith("""{"code":200,"data":{"activitys":{"Level-20270201":null}}}"""),
    };

    protected override StageOptions Options => base.Options with { ContentFolder = PatchedContent.WithRaces(DataFolder) };

    private static CurrentActivityData Activities => Player.CurrentActivityData;
    private static ActivityItemData? Race => Activities.Find(ActivityEnum.Level);

    private static void StartOnDay(int day, params (string Path, Fault Fault)[] faults)
    {
        Stage.Clock.SetNow(new(2027, 2, day, 12, 0, 0, TimeSpan.Zero));
        StartGame(prepare: () =>
        {
            Stage.Web.IsOffline = false;
            // An entry replaces an earlier fault of the same path. Faults of other paths are not
            // cleared here.
            foreach (var (path, fault) in faults) LocalService.Faults[$"/api/glyphFair/{path}"] = fault;
        });
        SetNewestLevel(Level);
        CUtils.SelectNewestLevel();
        // The activities may have been loaded before the level was set, and are checked again, as after a win.
        if (Player.ProcessData.ActivityData is { } activities) Activities.ChangeActivityData(activities);
    }

    private static void WinLevels(int levels)
    {
        for (var i = 0; i < levels; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
    }

    /// <summary>Claims all rewards that the map hasn't claimed yet, and returns the wins and the player's coins.</summary>
    private static (int Wins, int Coins) Collect()
    {
        var race = Race!;
        Activities.ClaimRewards(race);
        return (race.SelfProgress.Progress, Player.CurrencyData.CurrentBalance);
    }

    [Theory]
    [InlineData("late")]
    [InlineData("silent")]
    [InlineData("garbage")]
    [InlineData("cut off")]
    [InlineData("out of order")]
    [InlineData("empty")]
    public void RaceContinuesWhenRequestsFail(string fault)
    {
        StartOnDay(day: 1);
        OpenMap();
        PlayUntil(static () => Race is not null);
        WinLevels(4);

        Restart();

        StartOnDay(day: 3, (ActivitiesPath, faultsByName[fault]), ("taskInit", faultsByName[fault]), ("checkCurTime", Fault.ConnectionReset));
        OpenMap();
        // Read before the two wins, so that a reward the map claims by itself is still part of the
        // difference.
        var coins = Player.CurrencyData.CurrentBalance;
        // These wins come before the wait for the race, and must be added to the 4 saved ones: 4 +
        // 2 = 6.
        WinLevels(2);
        PlayUntil(static () => Race is not null);
        Assert.Equal((6, coins + 20), Collect());

        // The service responds again, with changed steps and a new lower one.
        var changed = JsonConvert.DeserializeObject<ActivityData>(JsonConvert.SerializeObject(Activities.ActivityData))!;
        foreach (var race in changed.Activities.Values)
        {
            foreach (var gear in race.gearItems) gear.TargetCount += 2;
            race.gearItems.Add(new() { gearType = 9, TargetCount = 6, RewardId1 = 0, RewardCount1 = 1, RewardId2 = -1 });
            // The response brings fresh progress, yet the player's 6 wins must remain.
            race.SelfProgress = new();
        }

        Restart();
        // Unreadable responses are logged as errors.
        if (fault == "garbage") Errors.Clear();
        StartOnDay(day: 4, (ActivitiesPath, Fault.RespondWith(JsonConvert.SerializeObject(new { code = 200, data = changed }))));
        OpenMap();
        // Three steps show that the changed response has arrived, as only it has the added one.
        PlayUntil(static () => Race is { gearItems.Count: 3 });
        // Only the added step pays, as 6 wins reach its target of 6: 20 + 1 = 21. The steps with
        // raised targets must not pay again.
        Assert.Equal((6, coins + 21), Collect());
    }
}
