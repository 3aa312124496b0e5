using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests.LiveOps;

/// <summary>A week of the level race, with all that can go wrong with its service in the middle.</summary>
public sealed class WeekTests : GameTest
{
    private const int Level = 46;
    private const string Offer = "getActivityInit";

    private static readonly Dictionary<string, Fault> Ways = new()
    {
        ["late"] = Fault.Delay(30), ["silent"] = Fault.NoResponse, ["garbage"] = Fault.Garbage, ["cut off"] = Fault.ConnectionReset, ["out of order"] = Fault.Status(500),
        ["empty"] = Fault.RespondWith("""{"code":200,"data":{"activitys":{"Level-20270201":null}}}"""),
    };

    protected override StageOptions Options => base.Options with { ContentFolder = PatchedContent.WithRaces(DataFolder) };

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static CurrentActivityData Activities => Player.CurrentActivityData;
    private static ActivityItemData? Race => Activities.Find(ActivityEnum.Level);

    private static void Begin(int day, params (string Path, Fault Fault)[] faults)
    {
        Stage.Clock.SetNow(new(2027, 2, day, 12, 0, 0, TimeSpan.Zero));
        StartGame(prepare: () =>
        {
            Stage.Web.Offline = false;
            foreach (var (path, fault) in faults) ServiceConnection.LocalService!.Faults[$"/api/glyphFair/{path}"] = fault;
        });
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(Level);
        CUtils.SelectNewestLevel();
        // As after a win: the answer may have come to somebody who wasn't that far.
        if (Player.ProcessData.ActivityData is { } offered) Activities.ChangeActivityData(offered);
    }

    private static void Visit()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
    }

    private static void Win(int levels)
    {
        for (var i = 0; i < levels; i++) Activities.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
    }

    /// <summary>The wins and the purse once all is paid. The map may have been quicker, or not know the time yet.</summary>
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
    public void ItGoesOnWithoutAnAnswer(string fault)
    {
        Begin(day: 1);
        Visit();
        PlayUntil(static () => Race is not null);
        Win(4);
        Restart();

        Begin(day: 3, (Offer, Ways[fault]), ("taskInit", Ways[fault]), ("checkCurTime", Fault.ConnectionReset));
        Visit();
        var coins = Player.CurrencyData.CurrentBalance;
        Win(2);
        PlayUntil(static () => Race is not null);
        Assert.Equal((6, coins + 20), Collect());

        // It answers again, with steps that have moved and a new one below.
        var changed = JsonConvert.DeserializeObject<ActivityData>(JsonConvert.SerializeObject(Activities.ActivityData))!;
        foreach (var race in changed.activitys.Values)
        {
            foreach (var gear in race.gearItems) gear.gear += 2;
            race.gearItems.Add(new() { gearType = 9, gear = 6, gearReward1 = 0, gearReward1Num = 1, gearReward2 = -1 });
            race.SelfProgress = new();
        }
        Restart();
        // An answer that can't be read was reported.
        if (fault == "garbage") Errors.Clear();
        Begin(day: 4, (Offer, Fault.RespondWith(JsonConvert.SerializeObject(new { code = 200, data = changed }))));
        Visit();
        PlayUntil(static () => Race is { gearItems.Count: 3 });
        Assert.Equal((6, coins + 21), Collect());
    }
}
