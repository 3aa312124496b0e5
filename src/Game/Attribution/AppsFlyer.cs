using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Replaces the SDK of the attribution service. As there are no ad campaigns, it reports every installation as organic, unless a tester has
/// set a campaign.
/// </summary>
public static class AppsFlyer
{
    private static readonly PerStage<string> TestCampaignPerStage = new(static () => "");
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> CallbacksPerStage = new();

    /// <summary>The campaign that a tester wants to simulate, or an empty string. It only has an effect at a player's first start.</summary>
    public static string TestCampaign { get => TestCampaignPerStage.Value; set => TestCampaignPerStage.Value = value; }

    /// <param name="devKey">Isn't checked.</param>
    public static void Initialize(string devKey, string appId, AppsFlyerTrackerCallbacks? callbacks) => CallbacksPerStage.Value = callbacks;
    public static void SetDebugMode(bool debug) { }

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
        return JsonConvert.SerializeObject(new AFConversionEntity
        {
            install_time = $"{Stage.Clock.UtcNow:yyyy-MM-dd HH:mm:ss}",
            af_status = TestCampaign == "" ? "Organic" : "Non-organic",
            media_source = TestCampaign == "" ? "" : "test",
            campaign = TestCampaign == "" ? null : TestCampaign,
        }, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });
    }
}
