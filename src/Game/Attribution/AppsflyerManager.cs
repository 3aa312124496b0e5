using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// Receives the attribution of the installation, stores the first one, and sets the player's segment and the prices of hints accordingly.
/// </summary>
public sealed partial class AppsflyerManager : Component
{
    /// <summary>The stored campaign if the attribution contains none.</summary>
    private const string NoCampaign = Const.DefaultTag;
    /// <summary>Seconds after the start from which the price factor is always 1.</summary>
    private const float PriceFactorTimeout = 40;
    /// <summary>How often, once a second, it is checked whether the configuration is loaded.</summary>
    private const int MaxConfigChecks = 31;
    /// <summary>An example of an attribution.</summary>
    private const string ExampleAttribution =
        """{"install_time":"2017 - 09 - 17 05:16:30","media_source":"AppsFlyer_Test","af_status":"Non - organic","af_tranid":"test","campaign":"campaign"}""";

    private AFConversionEntity? attribution;
    private bool hasPriceFactorExpired;

    public bool HasConversionError { get; private set; }
    /// <summary>Whether the server's main configuration was loaded in this run.</summary>
    public bool IsConfigLoaded { get; private set; }
    /// <summary>Whether the attribution was received in this run.</summary>
    public bool IsAttributionReceived { get; private set; }

    private static AdvertisementData AdData => Data.AdData;
    private static BusinessData Business => Data.BusinessData;

    public void OnConversionData(string json)
    {
        KeelLog.Log.Info("Appsflyer:" + json);
        KVDSdk.getInstance().sendAttributeData("appsflyer", json);
        ReportAttribution(json);
        if (AdData.IsHasConversionData)
        {
            CompleteOldGroupId(json);
            if (!IsAttributionReceived) Business.TaggingPlayer();
            TarnAnalyticsN.SendAFjson(json);
            IsAttributionReceived = true;
            return;
        }
        IsAttributionReceived = true;
        AdData.AppsflyerAllData = json;
        StoreAttribution(json);
        ResetHintPriceFactor();
        Business.FirstTag = Business.PlayerTag;
        if (IsConfigLoaded) ReportDataManager.PlayerAllotWordLogin();
        TarnAnalyticsN.SendAFjson(json);
    }

    public void OnConversionError(string error) => HasConversionError = true;

    /// <summary>Simulates an attribution if none is stored.</summary>
    public void SimulateAttribution()
    {
        if (AdData.AppsflyerAllData == "") OnConversionData(ExampleAttribution);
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
        AppsFlyer.SetDebugMode(ConsoleManager._instacne is { AppIsRelease: false });
        AppsFlyer.Initialize(Settings.AttributionKey, Settings.PackageId, AppsFlyerTrackerCallbacks.inst);
        AppsFlyer.Start();
    }

    private void ReportAttribution(string json)
    {
        attribution = AFConversionEntity.Parse(json);
        if (attribution is not { } record)
        {
            KeelLog.Log.Info("Appsflyer info is null");
            return;
        }
        KeelLog.Log.Info($"AppsFlyer:campaignID:{record.campaign_id}af_c_id:{record.af_c_id}");
        if (!ReportDataManager.ReportUACChannel(record.campaign_id)) ReportDataManager.ReportUACChannel(record.af_c_id);
        if (!Data.PlayerData.ReportedBaseData)
        {
            BQAnalyReport.PostUserBaseData(record);
            Data.PlayerData.ReportedBaseData = true;
        }
        AFConversionEntity.instance = record;
        BQAnalyReport.PostUserPool(record);
    }

    /// <summary>Stores the whole group id for players of older versions, which stored only its first letter.</summary>
    private void CompleteOldGroupId(string json)
    {
        if (AdData.ChannelGroupId.Length != 1) return;
        attribution = AFConversionEntity.Parse(json);
        StoreCampaign(attribution);
    }

    private void StoreAttribution(string json) => Loom.RunAsync(() =>
    {
        var record = AFConversionEntity.Parse(json);
        Loom.QueueOnMainThread(() =>
        {
            attribution = record;
            StoreCampaign(record);
            if (!IsAttributionReceived) Business.TaggingPlayer();
        });
    });

    private static void StoreCampaign(AFConversionEntity? record)
    {
        if (record is null) return;
        AdData.ChannelConversion = record.campaign is { Length: > 0 } campaign ? campaign : NoCampaign;
        AdData.ChannelGroupId = record.af_status ?? "";
    }

    private void OnConfigLoaded()
    {
        IsConfigLoaded = true;
        if (AdData.AppsflyerAllData != "") StoreAttribution(AdData.AppsflyerAllData);
        if (!IsAttributionReceived) Business.TaggingPlayer();
    }

    // ---- prices ----

    /// <summary>
    /// Resets the price factor of hints. Campaigns such as "double2" once raised it, but now it is always 1. For other campaigns, it is reset when
    /// the configuration is loaded.
    /// </summary>
    private void ResetHintPriceFactor()
    {
        if (PriceFactorCampaign().IsMatch(AdData.ChannelConversion.ToLowerInvariant()) || IsConfigLoaded) SetHintPriceFactor(1);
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

    /// <summary>Sets the price factor of hints, and changes their prices accordingly.</summary>
    public void SetHintPriceFactor(int factor)
    {
        var oldFactor = Business.HintDouble;
        if (hasPriceFactorExpired) factor = 1;
        // Sale prices are rounded, so the new price is calculated from the full one.
        foreach (var kind in (PropType[])[PropType.normalHint, PropType.multiHint, PropType.specificHint])
            Data.SkillData[kind].LegacyPrice = Data.SkillData[kind].FullPrice * factor / oldFactor;
        Business.HintDouble = factor;
        KeelLog.Log.Info("用户倍率:" + factor);
        ReportDataManager.PlayerHintCostMutile();
    }

    [GeneratedRegex(@"double\d")]
    private static partial Regex PriceFactorCampaign();
}
