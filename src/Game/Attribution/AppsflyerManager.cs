using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// Finds out through which advertising campaign the player found the game. The result of the first start is stored. It determines the player's group
/// and the prices of hints.
/// </summary>
public sealed partial class AppsflyerManager : Component
{
    /// <summary>The name that is stored if the player didn't find the game through a campaign.</summary>
    private const string NoCampaign = Const.DefaultTag;

    /// <summary>For how many seconds after the start the factor for the prices of hints can change. After that, the factor is always set to 1.</summary>
    private const float PriceFactorTimeout = 40;

    /// <summary>How often the game checks whether the configuration is loaded before it gives up. There is one check per second.</summary>
    private const int MaxConfigChecks = 31;

    private const string ExampleAttribution =
        """{"install_time":"2017 - 09 - 17 05:16:30","media_source":"AppsFlyer_Test","af_status":"Non - organic","af_tranid":"test","campaign":"campaign"}""";

    /// <summary>The kinds of hints whose prices are multiplied by the price factor.</summary>
    private static readonly PropType[] HintKinds = [PropType.normalHint, PropType.multiHint, PropType.specificHint];

    /// <summary>Whether it is too late to change the price factor of hints: see <see cref="PriceFactorTimeout"/>.</summary>
    private bool hasPriceFactorExpired;

    public bool HasConversionError { get; private set; }

    /// <summary>Whether the main configuration has been loaded from the server since the game was started.</summary>
    public bool IsConfigLoaded { get; private set; }

    /// <summary>Whether the attribution service has responded since the game was started.</summary>
    public bool IsAttributionReceived { get; private set; }

    private static AdvertisementData AdData => Data.AdData;
    private static BusinessData Business => Data.BusinessData;

    /// <summary>Called when the attribution service has responded. Only the player's first response is stored.</summary>
    public void OnConversionData(string json)
    {
        KeelLog.Log.Info("Appsflyer:" + json);
        KVDSdk.getInstance().sendAttributeData("appsflyer", json);
        ReportAttribution(json);
        if (AdData.IsHasConversionData) HandleLaterAttribution(json);
        else HandleFirstAttribution(json);
        TarnAnalyticsN.SendAFjson(json);
    }

    public void OnConversionError(string error) => HasConversionError = true;

    /// <summary>Simulates a response of the attribution service, if none is stored yet.</summary>
    public void SimulateAttribution()
    {
        if (AdData.AppsflyerAllData == "") OnConversionData(ExampleAttribution);
    }

    /// <summary>Sets the factor by which the prices of hints are multiplied, and updates the prices.</summary>
    /// <param name="factor">The new factor. After the <see cref="PriceFactorTimeout"/>, 1 is used instead.</param>
    public void SetHintPriceFactor(int factor)
    {
        var oldFactor = Business.HintDouble;
        if (hasPriceFactorExpired) factor = 1;
        // Calculate the new price from the full price, because the reduced price of a sale is rounded.
        foreach (var kind in HintKinds)
            Data.SkillData[kind].LegacyPrice = Data.SkillData[kind].FullPrice * factor / oldFactor;
        Business.HintDouble = factor;
        // In English: "The player's price factor: "
        KeelLog.Log.Info("用户倍率:" + factor);
        ReportDataManager.PlayerHintCostMutile();
    }

    protected override void OnStart()
    {
        AppsFlyerTrackerCallbacks.ReceiveConversionDataEvent += OnConversionData;
        AppsFlyerTrackerCallbacks.ReceiveConversionEventError += OnConversionError;
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OnConfigLoaded);
        After(PriceFactorTimeout, () => hasPriceFactorExpired = true);
        if (Business.HintDouble > 1) SetHintPriceFactor(1);
        Init();
    }

    protected override void OnDestroy()
    {
        AppsFlyerTrackerCallbacks.ReceiveConversionDataEvent -= OnConversionData;
        AppsFlyerTrackerCallbacks.ReceiveConversionEventError -= OnConversionError;
    }

    private static void Init()
    {
        AppsFlyer.SetDebugMode(ConsoleManager.Instance is { AppIsRelease: false });
        AppsFlyer.Initialize(Settings.AttributionKey, Settings.PackageId, AppsFlyerTrackerCallbacks.Instance);
        AppsFlyer.Start();
    }

    private static void ReportAttribution(string json)
    {
        if (AFConversionEntity.Parse(json) is not { } attribution)
        {
            KeelLog.Log.Info("Appsflyer info is null");
            return;
        }
        KeelLog.Log.Info($"AppsFlyer:campaignID:{attribution.campaign_id}af_c_id:{attribution.af_c_id}");
        var isCampaignReported = ReportDataManager.ReportUACChannel(attribution.campaign_id);
        if (!isCampaignReported) ReportDataManager.ReportUACChannel(attribution.af_c_id);
        if (!Data.PlayerData.ReportedBaseData)
        {
            BQAnalyReport.PostUserBaseData(attribution);
            Data.PlayerData.ReportedBaseData = true;
        }
        AFConversionEntity.Instance = attribution;
        BQAnalyReport.PostUserPool(attribution);
    }

    /// <summary>Called at a player's first start. Stores through which campaign the player found the game, and resets the prices of hints.</summary>
    private void HandleFirstAttribution(string json)
    {
        IsAttributionReceived = true;
        AdData.AppsflyerAllData = json;
        StoreAttribution(json);
        ResetHintPriceFactor();
        Business.FirstTag = Business.PlayerTag;
        if (IsConfigLoaded) ReportDataManager.PlayerAllotWordLogin();
    }

    /// <summary>Called at each later start. The stored campaign stays the same, unless an older version of the game has stored it incompletely.</summary>
    private void HandleLaterAttribution(string json)
    {
        CompleteOldGroupId(json);
        if (!IsAttributionReceived) Business.TaggingPlayer();
        IsAttributionReceived = true;
    }

    /// <summary>Stores the complete group id. Older versions of the game only stored its first letter.</summary>
    private static void CompleteOldGroupId(string json)
    {
        if (AdData.ChannelGroupId.Length == 1) StoreCampaign(AFConversionEntity.Parse(json));
    }

    /// <summary>Parses the attribution service's response on another thread, then stores the campaign and the player's group.</summary>
    private void StoreAttribution(string json) => Loom.RunAsync(() =>
    {
        var attribution = AFConversionEntity.Parse(json);
        Loom.QueueOnMainThread(() =>
        {
            StoreCampaign(attribution);
            if (!IsAttributionReceived) Business.TaggingPlayer();
        });
    });

    private static void StoreCampaign(AFConversionEntity? attribution)
    {
        if (attribution is null) return;
        AdData.ChannelConversion = attribution.campaign is { Length: > 0 } campaign ? campaign : NoCampaign;
        AdData.ChannelGroupId = attribution.af_status ?? "";
    }

    private void OnConfigLoaded()
    {
        IsConfigLoaded = true;
        if (AdData.AppsflyerAllData != "") StoreAttribution(AdData.AppsflyerAllData);
        if (!IsAttributionReceived) Business.TaggingPlayer();
    }

    // ---- prices ----

    /// <summary>
    /// Resets the factor for the prices of hints to 1. If necessary, waits until the configuration is loaded. Campaigns such as "double2" once raised
    /// the factor.
    /// </summary>
    private void ResetHintPriceFactor()
    {
        var isPriceFactorCampaign = PriceFactorCampaign().IsMatch(AdData.ChannelConversion.ToLowerInvariant());
        if (isPriceFactorCampaign || IsConfigLoaded) SetHintPriceFactor(1);
        else StartCoroutine(ResetPriceFactorWhenLoaded());
    }

    private IEnumerator<Wait> ResetPriceFactorWhenLoaded()
    {
        for (var i = 0; i < MaxConfigChecks; i++)
        {
            yield return Wait.Seconds(1);
            if (!IsConfigLoaded) continue;
            SetHintPriceFactor(1);
            yield break;
        }
    }

    [GeneratedRegex(@"double\d")]
    private static partial Regex PriceFactorCampaign();
}
