using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// Receives the attribution of the installation at each start: which ad campaign has led the player to the game. The first attribution is stored, and
/// determines the player's segment and the prices of hints.
/// </summary>
public sealed partial class AppsflyerManager : Component
{
    /// <summary>Stored as the campaign if the attribution names none.</summary>
    private const string NoCampaign = Const.DefaultTag;

    /// <summary>How many seconds after the start the price factor of hints can still be changed. Later it is always 1.</summary>
    private const float PriceFactorTimeout = 40;

    /// <summary>The game checks once per second whether the configuration has been loaded, and gives up after this many checks.</summary>
    private const int MaxConfigChecks = 31;

    private const string ExampleAttribution =
        """{"install_time":"2017 - 09 - 17 05:16:30","media_source":"AppsFlyer_Test","af_status":"Non - organic","af_tranid":"test","campaign":"campaign"}""";

    /// <summary>The kinds of hints whose prices depend on the price factor.</summary>
    private static readonly PropType[] HintKinds = [PropType.normalHint, PropType.multiHint, PropType.specificHint];

    /// <summary>Whether the <see cref="PriceFactorTimeout"/> is over.</summary>
    private bool hasPriceFactorExpired;

    public bool HasConversionError { get; private set; }

    /// <summary>Whether the server's main configuration was loaded in this run.</summary>
    public bool IsConfigLoaded { get; private set; }

    /// <summary>Whether the attribution was received in this run.</summary>
    public bool IsAttributionReceived { get; private set; }

    private static AdvertisementData AdData => Data.AdData;
    private static BusinessData Business => Data.BusinessData;

    /// <summary>Called with the attribution as JSON. Only the player's first attribution is stored.</summary>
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

    /// <summary>Simulates an attribution if none is stored.</summary>
    public void SimulateAttribution()
    {
        if (AdData.AppsflyerAllData == "") OnConversionData(ExampleAttribution);
    }

    /// <summary>Sets the price factor of hints, and changes their prices accordingly.</summary>
    /// <param name="factor">Replaced by 1 after the <see cref="PriceFactorTimeout"/>.</param>
    public void SetHintPriceFactor(int factor)
    {
        var oldFactor = Business.HintDouble;
        if (hasPriceFactorExpired) factor = 1;
        // Sale prices are rounded, so the new price is calculated from the full price.
        foreach (var kind in HintKinds)
            Data.SkillData[kind].LegacyPrice = Data.SkillData[kind].FullPrice * factor / oldFactor;
        Business.HintDouble = factor;
        // "The player's price factor: "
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

    /// <summary>Stores the player's first attribution, and resets the prices of hints.</summary>
    private void HandleFirstAttribution(string json)
    {
        IsAttributionReceived = true;
        AdData.AppsflyerAllData = json;
        StoreAttribution(json);
        ResetHintPriceFactor();
        Business.FirstTag = Business.PlayerTag;
        if (IsConfigLoaded) ReportDataManager.PlayerAllotWordLogin();
    }

    /// <summary>Called at each start after the first one. The stored attribution remains, except for an incomplete group id.</summary>
    private void HandleLaterAttribution(string json)
    {
        CompleteOldGroupId(json);
        if (!IsAttributionReceived) Business.TaggingPlayer();
        IsAttributionReceived = true;
    }

    /// <summary>Stores the whole group id for players of older versions, which stored only its first letter.</summary>
    private static void CompleteOldGroupId(string json)
    {
        if (AdData.ChannelGroupId.Length == 1) StoreCampaign(AFConversionEntity.Parse(json));
    }

    /// <summary>Parses the attribution on another thread, then stores the campaign and sets the player's segment.</summary>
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
    /// Resets the price factor of hints to 1. Campaigns such as "double2" once raised it. For other campaigns, it is reset as soon as the configuration
    /// is loaded.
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
