using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game.Postcards;

// When the postcard event takes place, and how its configuration is loaded. Without a connection, the service's last response is used.
public sealed partial class GoldPigData
{
    /// <summary>The name under which the download manager stores the service's response.</summary>
    private const string AssetEvent = "GoldPigAssetEvent";

    /// <summary>Whether the last postcard event is over. Set to false when a new event is configured.</summary>
    private readonly BoolPrefData hasEnded = new(PrefKeys.GP_complete, false);

    /// <summary>A new configuration from the service that isn't used yet.</summary>
    private GoldPigConfig? pendingConfig;

    public GoldPigConfigData Config { get; } = new();

    /// <summary>The version of the last configuration that the service has sent.</summary>
    public PrefData<string?> ConfigVersion { get; } = new StringPrefData(PrefKeys.GP_CacheFileId, null);

    public bool IsOver => hasEnded.Value;

    /// <summary>Whether the postcard event takes place now, even if the player hasn't reached the required level yet.</summary>
    public bool IsRunning => Config.IsOpen && !IsOver && Now >= Config.StartTimeStamp && Now < Config.EndTimeStamp;

    /// <summary>Whether the player can take part in the postcard event now.</summary>
    public bool IsStart => IsRunning && Data.LevelData.CurrentAbsUnlockLevel >= Config.StartLevel;

    /// <summary>
    /// The seconds until the postcard event ends, or 0 if there is no event at present. If the time is over, also checks by the server's time whether the
    /// event has ended.
    /// </summary>
    public int RemainSeconds
    {
        get
        {
            var secondsLeft = Config.EndTimeStamp - Now;
            if (secondsLeft >= 0) return IsRunning ? (int)Math.Min(secondsLeft, int.MaxValue) : 0;
            CheckEndByServerTime();
            return 0;
        }
    }

    private static DownLoadManager? Downloads => AppFacade.Instance.GetDownloadManager;

    /// <summary>The server's time, as a Unix time in seconds.</summary>
    private static long Now => Stage.Clock.ServerNow.ToUnixTimeSeconds();

    /// <summary>Whether the player is on the event's map or in one of its levels. The configuration must not change during that time.</summary>
    private static bool IsPlayerInEvent => PlayMode.FindByScene(Stage.Scenes.Active) is GoldPigMode;

    /// <summary>Called at the start of the game. Loads the configuration that the game contains, then newer ones from the service.</summary>
    public void LoadConfig()
    {
        var file = Const.LocalGoldPigConfigFileName;
        Config.SetData(DataHepler.LoadLocalAsset<GoldPigConfig>($"{Const.ConfigBundleFolder}/{file}", file));
        // "Start time"
        KeelLog.Log.Info($"##GoldPig##开始时间 {Config.StartTime}");
        // Uses the service's last response until a new one arrives. Offline players then don't have to wait until the request times out.
        Downloads?.TryLoadCached(AssetEvent, Const.OFFICIALURL, ConfigVersion.Value ?? "", (_, text) => ReceiveConfig(text));
        CheckEndByServerTime();
        LoadWebConfig();
    }

    /// <summary>Requests a newer configuration of the postcard event from the service.</summary>
    public void LoadWebConfig()
    {
        var form = WWWFormUtils.GetGoldPigForm();
        Downloads?.WebRequestGetString(AssetEvent, Const.OFFICIALURL, form, ConfigVersion.Value ?? "",
            (_, text) => ReceiveConfig(text), (_, error) => LogLoadError(error));
    }

    /// <summary>
    /// Called when the main map opens. Applies a new configuration that has arrived. If there is no postcard event at present, requests one from the service.
    /// That also helps if a wrong clock has ended the last event too early.
    /// </summary>
    public void RefreshConfig()
    {
        ApplyPendingConfig();
        if (!IsRunning) LoadWebConfig();
    }

    /// <summary>Applies the last configuration from the service. Called when the postcard event's map opens.</summary>
    public void ApplyPendingConfig()
    {
        if (pendingConfig is null) return;
        Config.SetData(pendingConfig);
        pendingConfig = null;
        if (Now < Config.EndTimeStamp) hasEnded.Value = false;
        CheckEndByServerTime();
        EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
    }

    /// <summary>Called with the service's response. If the configuration is valid, it is used as soon as the player isn't in the event.</summary>
    public void ReceiveConfig(string text)
    {
        var response = CUtils.TryOrDefault(() => JObject.Parse(text), null);
        var config = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<GoldPigConfig>($"{response?["data"]}"), null);
        var error = config is null ? "data error" : config.FindError();
        if (error is not null)
        {
            LogLoadError(error);
            return;
        }
        // "The configuration was loaded."
        KeelLog.Log.Info("##GoldPig##金猪配置获取成功");
        ConfigVersion.Value = $"{response!["gid"]}";
        pendingConfig = config;
        if (!IsPlayerInEvent) ApplyPendingConfig();
    }

    /// <summary>Requests the server's time to check whether the postcard event has ended.</summary>
    public void CheckEndByServerTime()
    {
        if (!IsOver) XUtils.RequestServerTime(_ => CheckEnd(), null);
    }

    // "Loading the configuration failed."
    private static void LogLoadError(string error) => KeelLog.Log.Info("##GoldPig##金猪配置获取失败 " + error);

    private void CheckEnd()
    {
        if (IsOver || Config.EndTimeStamp == 0 || Now < Config.EndTimeStamp) return;
        // "The journey has ended. End time"
        KeelLog.Log.Info($"##GoldPig##已经结束，结束时间 {Config.EndTime}");
        hasEnded.Value = true;
        ReportDataManager.VeriDoveriOver($"{Config.EndTime}|{Config.EndTimeStamp}");
        EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
    }
}
