using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The studio's own statistics.</summary>
public class StatisticsTests : GameTest
{
    private const string Done = "regist_sendOK";

    private static IEnumerable<JObject> Records() => ReportFile.Read().Select(JObject.Parse);

    private static JObject Record(string action) => (JObject)Records().Last(line => $"{line["row"]}" == action)["with"]!;

    private static int Told(string name, string type) => Records().Count(line => $"{line["event"]}" == name && $"{line["with"]!["type"]}" == type);

    [Fact]
    public void AnInstallationIsToldUntilTheServiceHasTakenIt()
    {
        StartGame();
        // Nobody answered the start.
        PlayUntil(static () => Told("PostBIError", "userregist") == 1);
        GoOnline();
        ServiceConnection.LocalService!.Faults["/"] = Fault.Status(500);
        TarnAnalyticsN.SendUserRegist();
        PlayUntil(static () => Told("PostBIError", "userregist") == 2);
        Assert.Equal(0, UPlayerPrefs.GetInt(Done));

        ServiceConnection.LocalService.Faults.Clear();
        TarnAnalyticsN.SendUserRegist();
        PlayUntil(static () => UPlayerPrefs.GetInt(Done) == 1);
        Assert.Equal(["action", "device"], Record("regist").Properties().Select(static value => value.Name));
        TarnAnalyticsN.SendUserRegist();
        Assert.Equal(3, Told("PostBIOk", "regist_before"));
    }

    [Fact]
    public void ATouchTellsWhatThePlayerHas()
    {
        StartGame();
        GoOnline();
        Game.Shortcuts.Data.SkillData.NormalHintRemainCount = -3;
        TarnAnalyticsN.ClickAdimpression("WordQuillet_IOS_win", "icon1", DateTime.MinValue);
        PlayUntil(static () => Records().Any(static line => $"{line["row"]}" == "adclick"));
        var click = Record("adclick");
        Assert.Equal(["ad_app", "ad_media_source", "ad_campaign", "ad_channel", "impression_timestamp", "ad", "action", "device", "params"],
            click.Properties().Select(static value => value.Name));
        Assert.Equal((0, 0, 200), ((int)click["impression_timestamp"]!, (int)click["params"]!["lefthint1"]!, (int)click["params"]!["leftcoin"]!));
    }
}
