using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Stands in for the SDK that finds out through which advertising campaign a player found the game. This game has no campaigns, so the result is
/// always "organic", unless a tester simulates a campaign.
/// </summary>
public static class AppsFlyer
{
    private static readonly PerStage<string> TestCampaignPerStage = new(static () => "");
    private static readonly PerStage<AppsFlyerTrackerCallbacks?> CallbacksPerStage = new();

    /// <summary>The name of a campaign that a tester simulates; empty if there is none. Only used at a player's first start of the game.</summary>
    public static string TestCampaign { get => TestCampaignPerStage.Value; set => TestCampaignPerStage.Value = value; }

    /// <param name="devKey">Not used, and neither is <paramref name="appId"/>.</param>
    public static void Initialize(string devKey, string appId, AppsFlyerTrackerCallbacks? callbacks) => CallbacksPerStage.Value = callbacks;

    public static void SetDebugMode(bool debug) { }

    /// <summary>Sends the result to the callbacks: through which campaign the player found the game, or an error if there is no network.</summary>
    public static void Start() => Stage.Post(static () =>
    {
        if (CallbacksPerStage.Value.OrNull() is not { } callbacks) return;
        if (PlatformUtil.GetNetReachAble()) callbacks.onConversionDataSuccess(GetConversionData());
        else callbacks.onConversionDataFail("There is no network");
    });

    /// <summary>Returns through which campaign the player found the game, as JSON. The result of the first start is stored and used again.</summary>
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
