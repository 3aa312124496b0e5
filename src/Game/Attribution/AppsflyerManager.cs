using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>
/// Learns where the player came from, and what follows from it: the segment, and prices without the factor of old. Only the first
/// record of an installation counts.
/// </summary>
public sealed partial class AppsflyerManager : Component
{
    /// <summary>What a record without a campaign is called.</summary>
    private const string NoCampaign = Const.DefaultTag;
    private const float LongestWait = 40;
    private const int MostLooks = 31;

    private AFConversionEntity? conversionData;
    private bool waitedLong;

    public bool conversionError { get; private set; }
    /// <summary>Whether the server's main configuration has come in this run.</summary>
    public bool JsonLoaded { get; private set; }
    /// <summary>Whether a record has come in this run.</summary>
    public bool AfBack { get; private set; }

    private static AdvertisementData Channel => Data.AdData;
    private static BusinessData Business => Data.BusinessData;

    public void onReceiveConversionData(string conversion)
    {
        KeelLog.Log.Info("Appsflyer:" + conversion);
        KVDSdk.getInstance().sendAttributeData("appsflyer", conversion);
        ReportDeserializeConversionData(conversion);
        if (Channel.IsHasConversionData)
        {
            FixOldPlayer(conversion);
            if (!AfBack) Business.TaggingPlayer();
            TarnAnalyticsN.SendAFjson(conversion);
            AfBack = true;
            return;
        }
        AfBack = true;
        Channel.AppsflyerAllData = conversion;
        DeserializeConversionData(conversion);
        SetPlayerHintDouble();
        Business.FirstTag = Business.PlayerTag;
        if (JsonLoaded) ReportDataManager.PlayerAllotWordLogin();
        TarnAnalyticsN.SendAFjson(conversion);
    }

    public void onReceiveConversionError(string error) => conversionError = true;

    /// <summary>As if the service had sent a record, for somebody who has none.</summary>
    public void SetEditorData()
    {
        if (Channel.AppsflyerAllData != "") return;
        onReceiveConversionData(
            """{"install_time":"2017 - 09 - 17 05:16:30","media_source":"AppsFlyer_Test","af_status":"Non - organic","af_tranid":"test","campaign":"campaign"}""");
    }

    protected override void OnStart()
    {
        AppsFlyerTrackerCallbacks.ReceiveConversionDataEvent += onReceiveConversionData;
        AppsFlyerTrackerCallbacks.ReceiveConversionEventError += onReceiveConversionError;
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, OnJsonLoadSuccess);
        After(LongestWait, () => waitedLong = true);
        if (Business.HintDouble > 1) SetHintMutile(1);
        Init();
    }

    protected override void OnDestroy()
    {
        AppsFlyerTrackerCallbacks.ReceiveConversionDataEvent -= onReceiveConversionData;
        AppsFlyerTrackerCallbacks.ReceiveConversionEventError -= onReceiveConversionError;
    }

    private static void Init()
    {
        AppsFlyer.setIsDebug(ConsoleManager._instacne is { AppIsRelease: false });
        AppsFlyer.initSDK(Settings.AttributionKey, Settings.PackageId, AppsFlyerTrackerCallbacks.inst);
        AppsFlyer.startSDK();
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
        _ = ReportDataManager.ReportUACChannel(record.campaign_id) || ReportDataManager.ReportUACChannel(record.af_c_id);
        if (!Data.PlayerData.ReportedBaseData)
        {
            BQAnalyReport.PostUserBaseData(record);
            Data.PlayerData.ReportedBaseData = true;
        }
        AFConversionEntity.instance = record;
        BQAnalyReport.PostUserPool(record);
    }

    /// <summary>Older versions kept only the first letter.</summary>
    private void FixOldPlayer(string conversion)
    {
        if (Channel.ChannelGroupId.Length == 1) Keep(conversionData = AFConversionEntity.Parse(conversion));
    }

    private void DeserializeConversionData(string conversion) => Loom.RunAsync(() =>
    {
        var record = AFConversionEntity.Parse(conversion);
        Loom.QueueOnMainThread(() =>
        {
            Keep(conversionData = record);
            if (!AfBack) Business.TaggingPlayer();
        });
    });

    private static void Keep(AFConversionEntity? record)
    {
        if (record is null) return;
        Channel.ChannelConversion = record.campaign is { Length: > 0 } campaign ? campaign : NoCampaign;
        Channel.ChannelGroupId = record.af_status ?? "";
    }

    private void OnJsonLoadSuccess()
    {
        JsonLoaded = true;
        if (Channel.AppsflyerAllData != "") DeserializeConversionData(Channel.AppsflyerAllData);
        if (!AfBack) Business.TaggingPlayer();
    }

    // ---- prices ----

    /// <summary>A campaign could once ask for dearer hints. By now all cost the same, at the latest when the configuration has come.</summary>
    private void SetPlayerHintDouble()
    {
        if (Factor().IsMatch(Channel.ChannelConversion.ToLowerInvariant()) || JsonLoaded) SetHintMutile(1);
        else StartCoroutine(WaitForJsonLoad());
    }

    private IEnumerator<Wait> WaitForJsonLoad()
    {
        for (var i = 0; i < MostLooks; i++)
        {
            yield return Wait.Seconds(1);
            if (!JsonLoaded) continue;
            SetHintMutile(1);
            yield break;
        }
    }

    public void SetHintMutile(int mutile)
    {
        var before = Business.HintDouble;
        if (waitedLong) mutile = 1;
        // The full prices: those of a sale are rounded.
        foreach (var kind in (PropType[])[PropType.normalHint, PropType.multiHint, PropType.specificHint])
            Data.SkillData[kind].LegacyPrice = Data.SkillData[kind].FullPrice * mutile / before;
        Business.HintDouble = mutile;
        KeelLog.Log.Info("用户倍率:" + mutile);
        ReportDataManager.PlayerHintCostMutile();
    }

    [GeneratedRegex(@"double\d")]
    private static partial Regex Factor();
}
