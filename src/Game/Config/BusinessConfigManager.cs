using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Downloads the configuration for the player's segment, a group of similar players. Until it is available, the game uses the configuration that it
/// ships with. Downloads are cached, so a later start or a change of the segment needs no network. In reports, texts such as "pos1" name a place in
/// this code.
/// </summary>
public sealed class BusinessConfigManager : Component
{
    private const string LogTag = "BusinessConfigManager", ShippedConfigName = "segments";
    private const float TimeoutSeconds = 10;

    /// <summary>The address from which a configuration was last requested. Responses from other addresses are ignored.</summary>
    private string requestedUrl = "";

    /// <summary>The day on which the shipped configuration was last read. It is read again on another day, because parts of it depend on the date.</summary>
    private DateTime shippedConfigDate;

    /// <summary>The names of the events after which the game's configuration may have changed.</summary>
    public static IReadOnlyList<string> ChangeEvents { get; } =
        [GlobalEvents.BusinessConfigDataLocalInit, GlobalEvents.BusinessConfigDataRequestSuccess, GlobalEvents.BusinessConfigDataRequestFail];

    private static BusinessData Business => Data.BusinessData;
    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;
    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    /// <summary>
    /// Reads the configuration once on a worker thread and discards the result. This loads the JSON library early, so that reading is fast later.
    /// </summary>
    public static void WarmUp()
    {
        var shipped = File.ReadAllText(Path.Combine(Stage.Bundles.Root, Const.ConfigBundleFolder, ShippedConfigName + ".json"));
        ReadShippedConfig(shipped, Segments.DefaultTag, DateTime.UnixEpoch);
    }

    public void Initilize()
    {
        Data.ShopData.ServerProductList = Assets.LoadSheet<IapProductList>(Const.ProductTextAsset)?.ConvertToDictionary()
            ?? throw new InvalidDataException("The list of products is missing");
        UseShippedConfig();
        // A configuration that was downloaded before an update may not work with the new version of the game.
        var version = PlatformUtil.GetVersionCode();
        if (Business.VersionId >= version) return;
        // "Clearing the cache"
        LogInfo($"清理缓存：{version}");
        Business.SetBussinessUrl(Business.PlayerTag, "");
        Business.VersionId = version;
    }

    /// <summary>Returns why the game can't use a configuration, or null if it can.</summary>
    public static string? FindError(UserConfig config)
    {
        // Without any items, the shop would fail. The configuration is cached, so it would fail after each start.
        if (config.ConfigStoreData?.listStore?.listItems is not { Count: > 0 } items || items.Exists(static item => item is null))
            return "its shop has no goods";
        return config.ConfigGiftReward is { LuckyWheelProbability: not "" } gifts && LuckyWheel.Parse(gifts) is null
            ? "nothing can be drawn from its lucky wheel"
            : null;
    }

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.NetDataLoadSuccess, OnUrlsReceived);
        EventDispatcher.AddEventListener(GlobalEvents.NetDataLoadFail, OnUrlRequestFailed);
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, OnSegmentChanged);
    }

    private static void UseConfig(UserConfig config)
    {
        Business.ConfigData.SetUserConfigData(config, Business.HintProduct);
        config.ConfigStoreData?.UpdateItems(Data.ShopData);
    }

    private static UserConfig ReadShippedConfig(string shipped, string tag, DateTime now) =>
        Segments.CreateConfiguration(tag, Segments.Parse(shipped, now)).ToObject<UserConfig>()!;

    private void UseShippedConfig()
    {
        shippedConfigDate = Stage.Clock.Now.Date;
        var shipped = Assets.LoadSheet<string>(ShippedConfigName) ?? throw new InvalidDataException("The configuration of the segments is missing");
        UseConfig(ReadShippedConfig(shipped, Business.PlayerTag, Stage.Clock.Now));
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataLocalInit);
        // "The local configuration has been read"
        LogInfo("读取本地商业化文件成功.");
    }

    /// <summary>Called when the server has sent the addresses of the configurations. Downloads the one for the player's segment.</summary>
    private void OnUrlsReceived()
    {
        var tag = Business.PlayerTag;
        // "Requesting the online configuration of the player's segment"
        LogInfo($"开始请求线上当前用户分层配置[{tag}]");
        if (Business.GetBussinessUrl(tag) is { Length: > 0 } url) RequestConfig(url);
        else ReportDataManager.RequestBusinessFail("pos2");
        // Downloads the configurations of the other segments too, so that they are available if the player's segment changes.
        foreach (var (other, address) in Business.ListBusinessUrl)
        {
            if (other == tag) continue;
            Loom.QueueOnMainThread(() =>
            {
                // "Checking the cached file of another segment"
                LogInfo($"正在检查其他分层的缓存文件.[{other}]");
                var isCached = Downloads.GetLocalPath(address) is { } path && File.Exists(path);
                if (address != "" && !isCached) Downloads.GetBytes(address, _ => DeleteOldConfigs(other, address), useCached: true);
            });
        }
    }

    private void OnUrlRequestFailed()
    {
        var tag = Business.PlayerTag;
        if (Business.GetBussinessUrl(tag) is not { Length: > 0 } url)
        {
            // "The request for the addresses of the segments has failed, and none is cached"
            LogInfo("用户分层的url数据请求失败，没有缓存");
            ReportDataManager.RequestBusinessFail("pos1");
            // Parts of the shipped configuration depend on the date. The game may have been open since an earlier day.
            if (shippedConfigDate != Stage.Clock.Now.Date) UseShippedConfig();
            SetFailed(RequestState.RequestFail);
            return;
        }
        // "The request for the addresses of the segments has failed. Using the last cached one"
        LogInfo($"用户分层的url数据请求失败，使用最后一次缓存的url[{url}],当前tag[{tag}]");
        RequestConfig(url);
        ReportDataManager.LoadBusinessCacheFile();
    }

    /// <summary>Called when the player's segment has changed. Loads the new segment's configuration from the cache, without a request.</summary>
    private void OnSegmentChanged()
    {
        UseShippedConfig();
        var url = Business.GetBussinessUrl(Business.PlayerTag);
        requestedUrl = url;
        if (Downloads.GetLocalPath(url) is not { } path || !File.Exists(path))
        {
            // The running request is for the previous segment's configuration, which isn't needed any more.
            if (Business.RequestTextState == RequestState.Requesting) SetFailed(RequestState.RequestFail);
            return;
        }
        // "The player's segment has changed. Switching to the new one"
        LogInfo($"用户分层发生变化，开始切换分层到[{Business.PlayerTag}]");
        Business.RequestTextState = RequestState.Requesting;
        Downloads.LoadFromLocal(bytes => OnConfigReceived(url, bytes), path);
        ReportDataManager.RequestBusinessStart("pos2");
    }

    private void RequestConfig(string url)
    {
        TimersManager.SetTimer(this, TimeoutSeconds, OnRequestTimedOut);
        Business.RequestTextState = RequestState.Requesting;
        requestedUrl = url;
        Downloads.GetBytes(url, bytes => OnConfigReceived(url, bytes), useCached: true, error => OnRequestFailed(url, error));
    }

    private void OnRequestTimedOut()
    {
        if (Business.RequestTextState != RequestState.Requesting) return;
        // "The request has timed out"
        LogInfo("商业化请求超时.");
        SetFailed(RequestState.RequestTimeOut);
        ReportDataManager.RequestBusinessTimeOut("pos4");
    }

    private void OnConfigReceived(string url, byte[] bytes)
    {
        // This response is for the player's previous segment. It stays in the cache, but isn't used now.
        if (url != requestedUrl) return;
        if (Business.RequestTextState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos3");
            return;
        }
        Loom.RunAsync(() =>
        {
            var config = ParseDownload(url, bytes);
            Loom.QueueOnMainThread(() => OnConfigParsed(url, config, bytes.Length == 0));
        });
    }

    private void OnConfigParsed(string url, UserConfig? config, bool isEmpty)
    {
        if (url != requestedUrl) return;
        if (config is not null)
        {
            UseConfig(config);
            DeleteOldConfigs(Business.PlayerTag, url);
            Business.RequestTextState = RequestState.RequestSuccess;
            ReportDataManager.RequestBusinessSuccess();
        }
        else
        {
            Business.RequestTextState = RequestState.RequestFail;
            ReportDataManager.RequestBusinessFail(isEmpty ? "pos5" : "pos3");
            // "The configuration couldn't be loaded"
            LogInfo("商业化配置加载失败");
        }
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestSuccess);
    }

    private void OnRequestFailed(string url, string error)
    {
        if (url != requestedUrl) return;
        if (Business.RequestTextState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos4");
            return;
        }
        LogInfo("The request for the configuration has failed: " + error);
        SetFailed(RequestState.RequestFail);
        ReportDataManager.RequestBusinessFail("pos4");
    }

    /// <summary>
    /// Reads a downloaded configuration on a worker thread. If it can't be used, returns null and deletes the cached file, so that it is downloaded
    /// again.
    /// </summary>
    private static UserConfig? ParseDownload(string url, byte[] bytes)
    {
        try
        {
            var config = JsonConvert.DeserializeObject<UserConfig>(DESEncrypt.DesDecryptECB(Encoding.UTF8.GetString(bytes)))
                ?? throw new JsonException("the file is empty");
            return FindError(config) is { } reason ? throw new JsonException(reason) : config;
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            Loom.QueueOnMainThread(() =>
            {
                // Downloads are written to the disk in the background. The file can only be deleted after that.
                SafeFile.WaitForWrites();
                Downloads.DelLocalFile(url);
                // "The configuration can't be parsed. Its local file is deleted"
                LogInfo($"解析失败，如果有本地文件，先删除本地文件: {error.Message}");
            });
            return null;
        }
    }

    /// <summary>
    /// Deletes a segment's older configurations from the cache. Each has a different file name, such as "user_free-71c0a2.txt", so they would pile up.
    /// </summary>
    private static void DeleteOldConfigs(string tag, string url)
    {
        if (Downloads.GetLocalPath(url) is not { } path || !SafeFile.IsSafeFileName(tag)) return;
        if (!Path.GetFileName(path).StartsWith(tag + "-", StringComparison.Ordinal)) return;
        // The downloaded file is written in the background, so its folder may not exist yet.
        if (Path.GetDirectoryName(path) is not { } folder || !Directory.Exists(folder)) return;
        foreach (var file in Directory.EnumerateFiles(folder, tag + "-*.txt"))
            if (Path.GetFileName(file) != Path.GetFileName(path)) File.Delete(file);
    }

    private static void SetFailed(RequestState state)
    {
        Business.RequestTextState = state;
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestFail);
    }

    private static void LogInfo(string text) => KeelLog.Log.Info($"{LogTag}: {text}");
}
