using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game.Postcards;

// When a journey runs, and what it holds. The service says both; while it is away, its last answer holds.
public sealed partial class GoldPigData
{
    private const string AssetEvent = "GoldPigAssetEvent";

    private GoldPigConfig? arrived;

    public GoldPigConfigData Config { get; } = new();

    /// <summary>The version that came last.</summary>
    public PrefData<string?> CacheFileId { get; } = new StringPrefData(PrefKeys.GP_CacheFileId, null);
    /// <summary>The journey that is known of has ended. A later one opens again.</summary>
    public PrefData<bool> IsComplete { get; } = new BoolPrefData(PrefKeys.GP_complete, false);

    public bool IsOver => IsComplete.Value;
    /// <summary>A journey is on, whoever may travel.</summary>
    public bool IsRunning => Config.Open && !IsOver && Now >= Config.StartTimeStamp && Now < Config.EndTimeStamp;
    /// <summary>The player can set out, or go on.</summary>
    public bool IsStart => IsRunning && Data.LevelData.CurrentAbsUnlockLevel >= Config.StartLevel;

    /// <summary>Until the journey ends. None while the next one is still to come.</summary>
    public int RemainSeconds
    {
        get
        {
            var left = Config.EndTimeStamp - Now;
            if (left >= 0) return IsRunning ? (int)Math.Min(left, int.MaxValue) : 0;
            FixTime();
            return 0;
        }
    }

    private long Now => Stage.Clock.ServerNow.ToUnixTimeSeconds();

    /// <summary>On the journey nothing changes under the player's feet.</summary>
    private static bool IsTravelling => PlayMode.FindByScene(Stage.Scenes.Active) is GoldPigMode;

    public void LoadConfig()
    {
        var file = Const.LocalGoldPigConfigFileName;
        Config.SetData(DataHepler.LoadLocalAsset<GoldPigConfig>($"{Const.ConfigBundleFolder}/{file}", file));
        KeelLog.Log.Info($"##GoldPig##开始时间 {Config.StartTime}");
        // A journey that is on mustn't wait until the service has failed to answer.
        AppFacade.Instance.GetDownloadManager?.LoadCached(AssetEvent, Const.OFFICIALURL, CacheFileId.Value ?? "", (_, text) => OnLoadSuccess(text));
        FixTime();
        LoadWebConfig();
    }

    public void LoadWebConfig() => AppFacade.Instance.GetDownloadManager?.WebRequestGetString(AssetEvent, Const.OFFICIALURL, WWWFormUtils.GetGoldPigForm(),
        CacheFileId.Value ?? "", (_, text) => OnLoadSuccess(text), (_, error) => OnLoadError(error));

    /// <summary>On the road. What came on the journey holds now; while none runs, the service may know of one, also where a wrong clock has ended it.</summary>
    public void RefreshJourney()
    {
        ApplyLoadedConfig();
        if (!IsRunning) LoadWebConfig();
    }

    /// <summary>Takes what has come meanwhile. The map does so when it opens.</summary>
    public void ApplyLoadedConfig()
    {
        if (arrived is null) return;
        Config.SetData(arrived);
        arrived = null;
        if (Now < Config.EndTimeStamp) IsComplete.Value = false;
        FixTime();
        EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
    }

    public void OnLoadSuccess(string text)
    {
        var answer = CUtils.TryOrDefault(() => JObject.Parse(text), null);
        var record = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<GoldPigConfig>($"{answer?["data"]}"), null);
        if ((record is null ? "data error" : record.FindError()) is { } fault)
        {
            OnLoadError(fault);
            return;
        }
        KeelLog.Log.Info("##GoldPig##金猪配置获取成功");
        CacheFileId.Value = $"{answer!["gid"]}";
        arrived = record;
        if (!IsTravelling) ApplyLoadedConfig();
    }

    /// <summary>What holds goes on holding.</summary>
    public void OnLoadError(string error) => KeelLog.Log.Info("##GoldPig##金猪配置获取失败 " + error);

    public void FixTime()
    {
        if (!IsOver) XUtils.RequestServerTime(_ => CheckEnd(), null);
    }

    private void CheckEnd()
    {
        if (IsOver || Config.EndTimeStamp == 0 || Now < Config.EndTimeStamp) return;
        KeelLog.Log.Info($"##GoldPig##已经结束，结束时间 {Config.EndTime}");
        IsComplete.Value = true;
        ReportDataManager.VeriDoveriOver($"{Config.EndTime}|{Config.EndTimeStamp}");
        EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
    }
}
