namespace Quillet.Game;

/// <summary>
/// Downloads the configuration for the player's segment, a group of similar players. Until it is available, the game uses the configuration that it
/// ships with. Downloads are cached, so a later start or a change of the segment needs no network. In reports, texts such as "pos1" name a place in
/// this code.
/// </summary>
public sealed class BusinessConfigManager : Component
{
    private const float TimeoutSeconds = 10;

    /// <summary>The address from which a configuration was last requested. Responses from other addresses are ignored.</summary>
    private string requestedUrl = "";

    /// <summary>The day on which the shipped configuration was last read. It is read again on another day, because parts of it depend on the date.</summary>
    private DateTime shippedConfigDate;

    /// <summary>The names of the events after which the game's configuration may have changed.</summary>
    public static IReadOnlyList<string> ChangeEvents { get; } =
        [GlobalEvents.BusinessConfigDataLocalInit, GlobalEvents.BusinessConfigDataRequestSuccess, GlobalEvents.BusinessConfigDataRequestFail];

    private static BusinessData Business => Data.BusinessData;
    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    public void Initilize()
    {
        Data.ShopData.ServerProductList = AppFacade.Instance.GetResourceManager.LoadSheet<IapProductList>(Const.ProductTextAsset)?.ConvertToDictionary()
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

    private void UseShippedConfig()
    {
        shippedConfigDate = Stage.Clock.Now.Date;
        UseConfig(SegmentConfigFiles.ReadShipped(Business.PlayerTag, Stage.Clock.Now));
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
        DownloadOtherSegments(tag);
    }

    /// <summary>Downloads the configurations of the other segments too, so that they are available if the player's segment changes.</summary>
    private static void DownloadOtherSegments(string tag)
    {
        foreach (var (other, address) in Business.ListBusinessUrl)
        {
            if (other == tag) continue;
            Loom.QueueOnMainThread(() =>
            {
                // "Checking the cached file of another segment"
                LogInfo($"正在检查其他分层的缓存文件.[{other}]");
                var isCached = Downloads.GetLocalPath(address) is { } path && File.Exists(path);
                if (address != "" && !isCached) Downloads.GetBytes(address, _ => SegmentConfigFiles.DeleteOthers(other, address), useCached: true);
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
            var config = SegmentConfigFiles.ParseDownload(url, bytes);
            Loom.QueueOnMainThread(() => OnConfigParsed(url, config, bytes.Length == 0));
        });
    }

    private void OnConfigParsed(string url, UserConfig? config, bool isEmpty)
    {
        if (url != requestedUrl) return;
        if (config is not null)
        {
            UseConfig(config);
            SegmentConfigFiles.DeleteOthers(Business.PlayerTag, url);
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

    private static void SetFailed(RequestState state)
    {
        Business.RequestTextState = state;
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestFail);
    }

    internal static void LogInfo(string text) => KeelLog.Log.Info($"{nameof(BusinessConfigManager)}: {text}");
}
