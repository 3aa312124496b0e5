using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Replaces the SDK of the attribution service, which tells from which ad campaign an installation comes. As there are no campaigns, this class reports
/// every installation as organic, unless a tester has set a campaign.
/// </summary>
public static class AppsFlyer
{
    private static readonly PerStage<string> TestCampaignPerStage = new(static () => "");
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> CallbacksPerStage = new();

    /// <summary>The campaign that a tester simulates, or an empty string. It only has an effect at a player's first start.</summary>
    public static string TestCampaign { get => TestCampaignPerStage.Value; set => TestCampaignPerStage.Value = value; }

    /// <param name="devKey">Isn't used, and neither is <paramref name="appId"/>.</param>
    public static void Initialize(string devKey, string appId, AppsFlyerTrackerCallbacks? callbacks) => CallbacksPerStage.Value = callbacks;

    public static void SetDebugMode(bool debug) { }

    /// <summary>Calls the callbacks with the attribution, or with an error if there is no network.</summary>
    public static void Start() => Stage.Post(static () =>
    {
        if (CallbacksPerStage.Value.OrNull() is not { } callbacks) return;
        if (PlatformUtil.GetNetReachAble()) callbacks.onConversionDataSuccess(GetConversionData());
        else callbacks.onConversionDataFail("There is no network");
    });

    /// <summary>Returns the attribution from the first start, or creates it.</summary>
    private static string GetConversionData()
    {
        if (Data.AdData.AppsflyerAllData is { Length: > 0 } storedData) return storedData;
        var attribution = new AFConversionEntity { install_time = $"{Stage.Clock.UtcNow:yyyy-MM-dd HH:mm:ss}", af_status = "Organic" };
        if (TestCampaign != "")
        {
            attribution.af_status = "Non-organic";
            attribution.media_source = "test";
            attribution.campaign = TestCampaign;
        }
        return JsonConvert.SerializeObject(attribution, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });
    }
}
