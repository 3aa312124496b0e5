using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Keeps the configuration of the player's segment up to date: what ships with the game holds at once, what the server has takes its
/// place when it comes. What was downloaded is kept, so that a later start or another segment needs no network.
/// </summary>
public sealed class BusinessConfigManager : Component
{
    private const string m_LogTag = "BusinessConfigManager", Shipped = "segments";
    private const float LongestWait = 10;

    private string requested = "";
    /// <summary>For which what ships was read last.</summary>
    private DateTime day;

    /// <summary>The events after which another configuration may hold.</summary>
    public static IReadOnlyList<string> ChangeEvents { get; } =
        [GlobalEvents.BusinessConfigDataLocalInit, GlobalEvents.BusinessConfigDataRequestSuccess, GlobalEvents.BusinessConfigDataRequestFail];

    private static BusinessData Business => Data.BusinessData;
    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;
    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    /// <summary>Reads what ships once beside the first frames, for nothing but that its reader is quick when it counts.</summary>
    public static void WarmUp() =>
        Read(File.ReadAllText(Path.Combine(Stage.Bundles.Root, Const.ConfigBundleFolder, Shipped + ".json")), Segments.DefaultTag, DateTime.UnixEpoch);

    public void Initilize()
    {
        Data.ShopData.ServerProductList = Assets.LoadSheet<IapProductList>(Const.ProductTextAsset)?.ConvertToDictionary()
            ?? throw new InvalidDataException("The list of products is missing");
        LoadDefaultTextAsset();
        // A new version of the game may not understand what the old one was sent to.
        var version = PlatformUtil.GetVersionCode();
        if (Business.VersionId >= version) return;
        DebugInfo($"清理缓存：{version}");
        Business.SetBussinessUrl(Business.PlayerTag, "");
        Business.VersionId = version;
    }

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener(GlobalEvents.NetDataLoadSuccess, OnLoadNetDataSuccess);
        EventDispatcher.AddEventListener(GlobalEvents.NetDataLoadFail, OnLoadNetDataFail);
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, OnPlayerTagChanged);
    }

    private static void Install(UserConfig config)
    {
        Business.ConfigData.SetUserConfigData(config, Business.HintProduct);
        config.ConfigStoreData?.UpdateItems(Data.ShopData);
    }

    private static UserConfig Read(string shipped, string tag, DateTime now) => Segments.CreateConfiguration(tag, Segments.Read(shipped, now)).ToObject<UserConfig>()!;

    private void LoadDefaultTextAsset()
    {
        day = Stage.Clock.Now.Date;
        var shipped = Assets.LoadSheet<string>(Shipped) ?? throw new InvalidDataException("The configuration of the segments is missing");
        Install(Read(shipped, Business.PlayerTag, Stage.Clock.Now));
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataLocalInit);
        DebugInfo("读取本地商业化文件成功.");
    }

    /// <summary>The server has said where the configurations lie.</summary>
    private void OnLoadNetDataSuccess()
    {
        var tag = Business.PlayerTag;
        DebugInfo($"开始请求线上当前用户分层配置[{tag}]");
        if (Business.GetBussinessUrl(tag) is { Length: > 0 } url) RequestBusinessData(url);
        else ReportDataManager.RequestBusinessFail("pos2");
        // For a player who changes to another segment
        foreach (var (other, address) in Business.ListBusinessUrl)
        {
            if (other == tag) continue;
            Loom.QueueOnMainThread(() =>
            {
                DebugInfo($"正在检查其他分层的缓存文件.[{other}]");
                if (address != "" && !(Downloads.GetLocalPath(address) is { } path && File.Exists(path)))
                    Downloads.GetBytes(address, _ => ForgetOlder(other, address), useCached: true);
            });
        }
    }

    private void OnLoadNetDataFail()
    {
        var tag = Business.PlayerTag;
        if (Business.GetBussinessUrl(tag) is not { Length: > 0 } url)
        {
            DebugInfo("用户分层的url数据请求失败，没有缓存");
            ReportDataManager.RequestBusinessFail("pos1");
            // Some of it follows the calendar, and the game may have been open for weeks.
            if (day != Stage.Clock.Now.Date) LoadDefaultTextAsset();
            Fail(RequestState.RequestFail);
            return;
        }
        DebugInfo($"用户分层的url数据请求失败，使用最后一次缓存的url[{url}],当前tag[{tag}]");
        RequestBusinessData(url);
        ReportDataManager.LoadBusinessCacheFile();
    }

    /// <summary>The new segment's configuration, without asking the network.</summary>
    private void OnPlayerTagChanged()
    {
        LoadDefaultTextAsset();
        var url = requested = Business.GetBussinessUrl(Business.PlayerTag);
        if (Downloads.GetLocalPath(url) is not { } path || !File.Exists(path))
        {
            // What is under way was for the former segment.
            if (Business.RequestTextState == RequestState.Requesting) Fail(RequestState.RequestFail);
            return;
        }
        DebugInfo($"用户分层发生变化，开始切换分层到[{Business.PlayerTag}]");
        Business.RequestTextState = RequestState.Requesting;
        Downloads.LoadFromLocal(bytes => OnRequestConfigResponse(url, bytes), path);
        ReportDataManager.RequestBusinessStart("pos2");
    }

    private void RequestBusinessData(string url)
    {
        TimersManager.SetTimer(this, LongestWait, OnTimeOut);
        Business.RequestTextState = RequestState.Requesting;
        requested = url;
        Downloads.GetBytes(url, bytes => OnRequestConfigResponse(url, bytes), useCached: true, error => OnRequestConfigError(url, error));
    }

    private void OnTimeOut()
    {
        if (Business.RequestTextState != RequestState.Requesting) return;
        DebugInfo("商业化请求超时.");
        Fail(RequestState.RequestTimeOut);
        ReportDataManager.RequestBusinessTimeOut("pos4");
    }

    private void OnRequestConfigResponse(string url, byte[] bytes)
    {
        // What the player's former segment asked for is kept, and that's all.
        if (url != requested) return;
        if (Business.RequestTextState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos3");
            return;
        }
        Loom.RunAsync(() =>
        {
            var config = Read(url, bytes);
            Loom.QueueOnMainThread(() => OnConfigRead(url, config, bytes.Length == 0));
        });
    }

    private void OnConfigRead(string url, UserConfig? config, bool isEmpty)
    {
        if (url != requested) return;
        if (config is not null)
        {
            Install(config);
            ForgetOlder(Business.PlayerTag, url);
            Business.RequestTextState = RequestState.RequestSuccess;
            ReportDataManager.RequestBusinessSuccess();
        }
        else
        {
            Business.RequestTextState = RequestState.RequestFail;
            ReportDataManager.RequestBusinessFail(isEmpty ? "pos5" : "pos3");
            DebugInfo("商业化配置加载失败");
        }
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestSuccess);
    }

    private void OnRequestConfigError(string url, string error)
    {
        if (url != requested) return;
        if (Business.RequestTextState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos4");
            return;
        }
        DebugInfo("business config request error : " + error);
        Fail(RequestState.RequestFail);
        ReportDataManager.RequestBusinessFail("pos4");
    }

    /// <summary>Why a game leaves such a configuration out; none if it can be played with.</summary>
    public static string? FindError(UserConfig config)
    {
        // Without goods the shop would break, at each later start too.
        if (config.ConfigStoreData?.listStore?.listItems is not { Count: > 0 } goods || goods.Exists(static item => item is null))
            return "its shop has no goods";
        return config.ConfigGiftReward is { LuckyWheelProbability: not "" } gifts && LuckyWheel.Parse(gifts) is null
            ? "nothing can be drawn from its lucky wheel"
            : null;
    }

    /// <summary>On a worker. What can't be read isn't kept, so that it is fetched again.</summary>
    private static UserConfig? Read(string url, byte[] bytes)
    {
        try
        {
            var config = JsonConvert.DeserializeObject<UserConfig>(DESEncrypt.DesDecryptECB(Encoding.UTF8.GetString(bytes)))
                ?? throw new JsonException("It is empty");
            return FindError(config) is { } fault ? throw new JsonException(fault) : config;
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            Loom.QueueOnMainThread(() =>
            {
                // The download may still be on its way to the disk.
                SafeFile.WaitForWrites();
                Downloads.DelLocalFile(url);
                DebugInfo($"解析失败，如果有本地文件，先删除本地文件: {error.Message}");
            });
            return null;
        }
    }

    /// <summary>A changed configuration comes in a file of its own, "user_free-71c0a2.txt", and the former ones would pile up.</summary>
    private static void ForgetOlder(string tag, string url)
    {
        if (Downloads.GetLocalPath(url) is not { } path || !SafeFile.IsSafeFileName(tag)) return;
        if (!Path.GetFileName(path).StartsWith(tag + "-", StringComparison.Ordinal)) return;
        // The new one may still be on its way there.
        if (Path.GetDirectoryName(path) is not { } folder || !Directory.Exists(folder)) return;
        foreach (var older in Directory.EnumerateFiles(folder, tag + "-*.txt"))
            if (Path.GetFileName(older) != Path.GetFileName(path)) File.Delete(older);
    }

    private static void Fail(RequestState state)
    {
        Business.RequestTextState = state;
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestFail);
    }

    private static void DebugInfo(string text) => KeelLog.Log.Info($"{m_LogTag}: {text}");
}
