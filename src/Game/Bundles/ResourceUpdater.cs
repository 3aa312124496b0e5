namespace Quillet.Game;

/// <summary>
/// Brings the bundles on this computer up to the set that the service has published. They come into a folder of their own and
/// move to their places when all have arrived, last of all the file that tells their version: whenever the game ends, the next
/// update puts right what is left to do.
/// </summary>
public static class ResourceUpdater
{
    private const int TimeOut = 30;
    private const string Platform = "Android/local/";

    /// <summary>They belong to the set as a whole.</summary>
    private static readonly string[] last = ["local", "local.manifest", AssetBundleInfo.FileName];

    private static readonly PerStage<List<Action>> waiting = new(static () => []);
    private static readonly PerStage<bool> _updated = new();

    /// <summary>Whether an update has brought bundles that weren't there before, until the player has been told.</summary>
    public static bool updated { get => _updated.Value; set => _updated.Value = value; }

    private static string Buffer => UPlayerPrefs.savepath + "Buffer/";

    /// <param name="finishcallback">Called once, whatever comes of it. Who asks while an update runs is told of the end of that one.</param>
    public static void CheckUpdate(Action finishcallback)
    {
        waiting.Value.Add(finishcallback);
        if (waiting.Value.Count == 1) Stage.Persistent.StartCoroutine(Tell(Stage.Persistent.StartCoroutine(Update())));
    }

    private static IEnumerator<Wait> Tell(Coroutine update)
    {
        yield return Wait.For(update);
        foreach (var finishcallback in waiting.Value) Stage.Post(finishcallback);
        waiting.Value.Clear();
    }

    private static IEnumerator<Wait> Update()
    {
        Log.Info("资源更新:开始获取最新资源索引");
        var set = new Download();
        KFDownloadManager.Instance.PostBytes(set, Const.BundleVersionCodeUrl, WWWFormUtils.GetBundleForm(), TimeOut, isBuffer: false);
        yield return Wait.For(set);
        if (set.Read<ServerBundleReturnData>()?.config?.url is not { Length: > 0 } url)
        {
            Log.Info("资源更新:获取最新资源索引失败");
            yield break;
        }
        Log.Info($"资源更新:获取最新资源索引成功 Url: {url}");
        Const.ServerRootUrl = url + Platform;

        Log.Info("资源更新:开始获取线上Bundle信息");
        var info = new Download();
        KFDownloadManager.Instance.GetBytes(info, Const.ServerRootUrl + AssetBundleInfo.FileName, TimeOut, isBuffer: false);
        yield return Wait.For(info);
        if (info.Read<AssetBundleInfo>() is not { } server)
        {
            Log.Info("资源更新：获取线上bundle信息失败");
            yield break;
        }
        Log.Info("资源更新：获取线上bundle信息成功");
        if (AssetBundleInfo.Local is not { } local)
        {
            Log.Info("资源更新:获取本地bundle信息失败 ");
            yield break;
        }
        Log.Info($"资源更新:获取本地bundle信息成功 本地版本:{local.version}线上版本{server.version}");
        if (local.version < server.version) yield return Wait.For(Fetch(server, info.Bytes, local));
    }

    /// <param name="info">The server's set as it came.</param>
    private static IEnumerator<Wait> Fetch(AssetBundleInfo server, byte[] info, AssetBundleInfo local)
    {
        if (server.metaData.Keys.FirstOrDefault(static name => !name.Split('/').All(SafeFile.IsSafeFileName)) is { } astray)
        {
            Log.Warn($"资源更新：下载Bundle失败{astray}");
            yield break;
        }
        var changed = server.metaData.Where(bundle => Differs(bundle.Key, local, bundle.Value)).Select(static bundle => bundle.Key);
        string[] needUpdate = [.. changed.Except(last), .. last];
        Log.Info($"资源更新:开始下载bundle  个数：{needUpdate.Length}");
        // What lies there would count as fetched.
        if (Directory.Exists(Buffer)) Directory.Delete(Buffer, recursive: true);
        var bundles = new Download();
        KFDownloadManager.Instance.GetBytes(bundles, [.. needUpdate.Select(static name => new MultiDownloadMeta(Const.ServerRootUrl + name, name))], TimeOut);
        yield return Wait.For(bundles);
        // Another set may have been published meanwhile.
        if (bundles.Error is not null || !File.ReadAllBytes(Buffer + AssetBundleInfo.FileName).SequenceEqual(info))
        {
            Log.Info($"资源更新：下载Bundle失败{bundles.Error}");
            yield break;
        }
        Log.Info("资源更新:下载bundle成功");
        Install(needUpdate);
        updated |= server.metaData.Keys.Except(local.metaData.Keys).Any();
    }

    private static void Install(IEnumerable<string> names)
    {
        foreach (var name in names)
        {
            var path = UPlayerPrefs.savepath + name;
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            Log.Info($"资源更新:下载bundle成功 路径:{path}");
            File.Move(Buffer + name, path, overwrite: true);
            Log.Info("资源更新:资源Copy完成");
        }
        Directory.Delete(Buffer, recursive: true);
        Log.Info("资源更新:清空Buffer资源");
    }

    private static bool Differs(string name, AssetBundleInfo local, AssetBundleProp server)
    {
        var known = local.metaData.GetValueOrDefault(name)?.hashCode;
        if (known == server.hashCode) return false;
        Log.Info(known is null ? $"资源更新:新资源需要下载：{name} server {server.hashCode}" : $"资源更新:哈希码不同需要下载：{name} local {known} server {server.hashCode}");
        return true;
    }
}
