using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Desktop.Robots;
using Quillet.Service;

namespace Quillet.Tests.Desktop;

/// <summary>
/// Robots play as new players, and what these players own afterwards is compared with the files in tests/Desktop/RecordedPlays. This finds rewards,
/// purchases and progress that get lost on the way.
/// </summary>
public sealed class RecordedPlayTests : GameTest
{
    /// <summary>Parts of the saved game that are different each time: an id, and times that depend on the speed of the computer.</summary>
    private static readonly string[] varyingParts =
        [nameof(SyncData.FbUserId), nameof(SyncData.SyncDateTime), nameof(SyncData.LastDailySignClaimDate), "LastGift", "Heard"];

    /// <summary>The keys, or parts of the keys, of stored values that belong to the player but aren't in the saved game.</summary>
    private static readonly string[] ownedKeys =
    [
        PrefKeys.PlayerSubscription, PrefKeys.SubscriptionMultiHintCount, PrefKeys.Remove_Ads, PrefKeys.OncePurchasedItem, PrefKeys.BoughtOffers,
        PrefKeys.PiggyBankCurrencyBalance, PrefKeys.LifeCount, PrefKeys.TileUserHeartCount, PrefKeys.TileGameMaxLevel, "propcount",
        PrefKeys.finishedDailyQuestNormals, PrefKeys.DailyBoxWins, PrefKeys.HolidayTaskCounts, PrefKeys.ClaimedHolidayTasks,
        PrefKeys.BigActivity, PrefKeys.GP_cur_c, "weekrank_star", "weekrank_is_claim",
    ];

    public static TheoryData<string> Robots =>
    [
        "3d:2", "activities", "blocks:3", "butterfly:5", "flip:3", "halloween:3", "hints", "inbox", "jar", "journey:2", "lists", "offers",
        "postcards:6", "ranking", "shop", "tiles:3", "tournament",
    ];

    [Theory, MemberData(nameof(Robots))]
    public void PlayerOwnsWhatIsRecorded(string robot)
    {
        var newPlayer = Play("start");
        Stage.Close();
        Directory.Delete(DataFolder, recursive: true);
        OpenStage();
        var owned = Play(robot).Except(newPlayer).ToArray();

        var file = Path.Combine(Content.ContentTests.Root, "tests", "Desktop", "RecordedPlays", $"{robot.Split(':')[0]}.txt");
        if (Environment.GetEnvironmentVariable("RECORD") == "1") File.WriteAllLines(file, owned);
        var recorded = File.ReadAllLines(file);
        string[] changes = [.. recorded.Except(owned).Select(static line => $"- {line}"), .. owned.Except(recorded).Select(static line => $"+ {line}")];
        Assert.True(changes.Length == 0, $"""
            After the robot "{robot}" has played, the player owns something else than before:
            {string.Join('\n', changes)}
            If you wanted this, run RECORD=1 ./test -class "*RecordedPlayTests" and commit the changed files.
            """);
    }

    /// <summary>Lets a robot play, and returns what the player owns afterwards: a line for each value, sorted by name.</summary>
    private static string[] Play(string robot)
    {
        Boot.Start();
        Stage.Web.IsOffline = false;
        Assert.Null(RobotFactory.Create(robot).PlayHeadless());
        var save = JObject.FromObject(DataSyncManager.GetLocalSyncData()).Properties().Where(static part => !varyingParts.Contains(part.Name))
            .Select(static part => $"{part.Name} = {part.Value.ToString(Formatting.None)}");
        var others = Stage.Store.Keys.Where(static key => ownedKeys.Any(key.Contains))
            .Select(static key => $"{key} = {Stage.Store.GetText(key, $"{Stage.Store.GetInt(key)}")}");
        return [.. save.Concat(others).Order(StringComparer.Ordinal)];
    }
}
