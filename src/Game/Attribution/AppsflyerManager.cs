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
    private const int MaxJsonLoadChecks = 31;
    /// <summary>An example of an attribution.</summary>
    private const string EditorData =
        """{"install_time":"2017 - 09 - 17 05:16:30","media_source":"AppsFlyer_Test","af_status":"Non - organic","af_tranid":"test","campaign":"campaign"}""";

    private AFConversionEntity? conversionData;
    private bool hasPriceFactorExpired;

    public bool HasConversionError { get; private set; }
    /// <summary>Whether the server's main configuration was loaded in this run.</summary>
    public bool IsConfigLoaded { get; private set; }
    /// <summary>Whether the attribution was received in this run.</summary>
    public bool IsAttributionReceived { get; private set; }

    private static AdvertisementData Channel => Data.AdData;
    private static BusinessData Business => Data.BusinessData;

    public void OnConversionData(string conversion)
    {
        KeelLog.Log.Info("Appsflyer:" + conversion);
        KVDSdk.getInstance().sendAttributeData("appsflyer", conversion);
        ReportDeserializeConversionData(conversion);
        if (Channel.IsHasConversionData)
        {
            FixOldPlayer(conversion);
            if (!IsAttributionReceived) Business.TaggingPlayer();
            TarnAnalyticsN.SendAFjson(conversion);
            IsAttributionReceived = true;
            return;
        }
        IsAttributionReceived = true;
        Channel.AppsflyerAllData = conversion;
        DeserializeConversionData(conversion);
        SetPlayerHintDouble();
        Business.FirstTag = Business.PlayerTag;
        if (IsConfigLoaded) ReportDataManager.PlayerAllotWordLogin();
        TarnAnalyticsN.SendAFjson(conversion);
    }

    public void OnConversionError(string error) => HasConversionError = true;

    /// <summary>Simulates an attribution if none is stored.</summary>
    public void SimulateAttribution()
    {
        if (Channel.AppsflyerAllData == "") OnConversionData(EditorData);
    }

    protected override void OnStart()
    {
        AppsFlyerTrackerCallbacks.ReceiveConversionDataEvent += OnConversionData;
        AppsFlyerTrackerCallbacks.ReceiveConversionEventError += OnConversionError;
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OnJsonLoadSuccess);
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

    private void ReportDeserializeConversionData(string conversion)
    {
        conversionData = AFConversionEntity.Parse(conversion);
        if (conversionData is not { } record)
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
    private void FixOldPlayer(string conversion)
    {
        if (Channel.ChannelGroupId.Length != 1) return;
        conversionData = AFConversionEntity.Parse(conversion);
        StoreChannel(conversionData);
    }

    private void DeserializeConversionData(string conversion) => Loom.RunAsync(() =>
    {
        var record = AFConversionEntity.Parse(conversion);
        Loom.QueueOnMainThread(() =>
        {
            conversionData = record;
            StoreChannel(record);
            if (!IsAttributionReceived) Business.TaggingPlayer();
        });
    });

    private static void StoreChannel(AFConversionEntity? record)
    {
        if (record is null) return;
        Channel.ChannelConversion = record.campaign is { Length: > 0 } campaign ? campaign : NoCampaign;
        Channel.ChannelGroupId = record.af_status ?? "";
    }

    private void OnJsonLoadSuccess()
    {
        IsConfigLoaded = true;
        if (Channel.AppsflyerAllData != "") DeserializeConversionData(Channel.AppsflyerAllData);
        if (!IsAttributionReceived) Business.TaggingPlayer();
    }

    // ---- prices ----

    /// <summary>
    /// Resets the price factor of hints. Campaigns such as "double2" once raised it, but now it is always 1. For other campaigns, it is reset when
    /// the configuration is loaded.
    /// </summary>
    private void SetPlayerHintDouble()
    {
        if (PriceFactorCampaign().IsMatch(Channel.ChannelConversion.ToLowerInvariant()) || IsConfigLoaded) SetHintPriceFactor(1);
        else StartCoroutine(WaitForJsonLoad());
    }

    private IEnumerator<Wait> WaitForJsonLoad()
    {
        for (var i = 0; i < MaxJsonLoadChecks; i++)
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
