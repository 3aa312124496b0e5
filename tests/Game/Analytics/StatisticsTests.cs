/*
 * Checks the statistics by reading back the report file, in which each line is a JSON object. A
 * test starts the game, triggers a record, waits with PlayUntil for the expected line or saved
 * flag, then compares the values. The helpers read the file anew at each call, so a polled
 * condition sees new lines.
 */
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Records for the studio's own statistics: installations and taps on advertisements.</summary>
public class StatisticsTests : GameTest
{
    private const string IsRegisteredKey = "regist_sendOK";

    private static IEnumerable<JObject> ReadReports() => ReportFile.ReadLines().Select(JObject.Parse);

    /// <summary>
    /// Throws if no row has this action, so wait for the row first.
    /// </summary>
    private static JObject GetLastRow(string action) => (JObject)ReadReports().Last(report => $"{report["row"]}" == action)["with"]!;

    /// <summary>
    /// The type is read only when the name matches, so other events may lack "with".
    /// </summary>
    private static int CountEvents(string name, string type) =>
        ReadReports().Count(report => $"{report["event"]}" == name && $"{report["with"]!["type"]}" == type);

    [Fact]
    public void InstallationIsReportedUntilTheServiceAcceptsIt()
    {
        StartGame();
        // The request at the start fails without a network.
        PlayUntil(static () => CountEvents("PostBIError", "userregist") == 1);
        GoOnline();
        // The service now answers, but with an error, which must leave the flag at 0.
        LocalService.Faults["/"] = Fault.Status(500);
        TarnAnalyticsN.SendUserRegist();
        PlayUntil(static () => CountEvents("PostBIError", "userregist") == 2);
        Assert.Equal(0, UPlayerPrefs.GetInt(IsRegisteredKey));

        LocalService.Faults.Clear();
        TarnAnalyticsN.SendUserRegist();
        PlayUntil(static () => UPlayerPrefs.GetInt(IsRegisteredKey) == 1);
        Assert.Equal(["action", "device"], GetLastRow("regist").Properties().Select(static value => value.Name));
        TarnAnalyticsN.SendUserRegist();
        // The start and the first two calls make three; the call after acceptance must add none.
        Assert.Equal(3, CountEvents("PostBIOk", "regist_before"));
    }

    [Fact]
    public void TapOnAnAdReportsThePlayersHintsAndCoins()
    {
        StartGame();
        GoOnline();
        // The report must show this negative count as 0, and DateTime.MinValue as timestamp 0.
        Game.Shortcuts.Data.SkillData.NormalHintRemainCount = -3;
        TarnAnalyticsN.ClickAdimpression("WordQuillet_IOS_win", "icon1", DateTime.MinValue);
        PlayUntil(static () => ReadReports().Any(static report => $"{report["row"]}" == "adclick"));
        var click = GetLastRow("adclick");
        Assert.Equal(["ad_app", "ad_media_source", "ad_campaign", "ad_channel", "impression_timestamp", "ad", "action", "device", "params"],
            click.Properties().Select(static value => value.Name));
        Assert.Equal(0, (int)click["impression_timestamp"]!);
        Assert.Equal(0, (int)click["params"]!["lefthint1"]!);
        Assert.Equal(200, (int)click["params"]!["leftcoin"]!);
    }
}
