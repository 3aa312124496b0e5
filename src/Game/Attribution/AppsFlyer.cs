using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Replaces the SDK of the attribution service, which finds out which ad campaign has led to an installation. There are no campaigns for this game. So
/// every installation counts as organic, unless a tester has set a campaign.
/// </summary>
public static class AppsFlyer
{
    private static readonly PerStage<string> TestCampaignPerStage = new(static () => "");
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> CallbacksPerStage = new();

    /// <summary>The campaign that a tester simulates, or an empty string. It only has an effect at a player's first start.</summary>
    public static string TestCampaign { get => TestCampaignPerStage.Value; set => TestCampaignPerStage.Value = value; }

    /// <param name="devKey">Has no effect, like <paramref name="appId"/>.</param>
    public static void Initialize(string devKey, string appId, AppsFlyerTrackerCallbacks? callbacks) => CallbacksPerStage.Value = callbacks;

    public static void SetDebugMode(bool debug) { }

    /// <summary>Calls the callbacks with the attribution, or with an error if there is no network.</summary>
    public static void Start() => Stage.Post(static () =>
    {
        if (CallbacksPerStage.Value.OrNull() is not { } callbacks) return;
        if (PlatformUtil.GetNetReachAble()) callbacks.onConversionDataSuccess(GetConversionData());
        else callbacks.onConversionDataFail("There is no network");
    });

    /// <summary>Returns the stored attribution from the first start. Creates one if there is none.</summary>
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
