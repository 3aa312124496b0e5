using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Stands in for the service that knows where an installation came from. There are no campaigns here, so it answers as it does for
/// somebody who came by themselves; only a tester can name another one.
/// </summary>
public static class AppsFlyer
{
    private static readonly PerStage<string> campaign = new(static () => "");
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> receiver = new();

    /// <summary>Through which a tester seems to have come. It counts at the first start of a player only.</summary>
    public static string TestCampaign { get => campaign.Value; set => campaign.Value = value; }

    /// <param name="devKey">Nobody checks it here.</param>
    public static void initSDK(string devKey, string appId, AppsFlyerTrackerCallbacks? callbacks) => receiver.Value = callbacks;
    public static void setIsDebug(bool debug) { }

    public static void startSDK() => Stage.Post(static () =>
    {
        if (receiver.Value.OrNull() is not { } callbacks) return;
        if (PlatformUtil.GetNetReachAble()) callbacks.onConversionDataSuccess(Answer());
        else callbacks.onConversionDataFail("There is no network");
    });

    /// <summary>The same at each start.</summary>
    private static string Answer() => Data.AdData.AppsflyerAllData is { Length: > 0 } before ? before : JsonConvert.SerializeObject(new AFConversionEntity
    {
        install_time = $"{Stage.Clock.UtcNow:yyyy-MM-dd HH:mm:ss}",
        af_status = TestCampaign == "" ? "Organic" : "Non-organic",
        media_source = TestCampaign == "" ? "" : "test",
        campaign = TestCampaign == "" ? null : TestCampaign,
    }, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });
}
