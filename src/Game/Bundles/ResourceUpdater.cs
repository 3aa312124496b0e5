namespace Quillet.Game;

/// <summary>
/// Downloads new asset bundles and installs them when all of them are complete. The file with the version is installed last, so an interrupted update
/// is repeated at the next start.
/// </summary>
public static class ResourceUpdater
{
    private const int TimeoutSeconds = 30;
    private const string PlatformFolder = "Android/local/";

    /// <summary>The files that list all asset bundles. They are downloaded with each update, and installed last.</summary>
    private static readonly string[] DescriptionFiles = ["local", "local.manifest", AssetBundleInfo.FileName];

    /// <summary>The callbacks to call when the running update has ended. Empty if no update is running.</summary>
    private static readonly PerStage<List<Action>> CallbacksPerStage = new(static () => []);

    private static readonly PerStage<bool> HasUpdatedPerStage = new();

    /// <summary>Whether new asset bundles were installed and the player hasn't been informed yet.</summary>
    public static bool HasUpdated { get => HasUpdatedPerStage.Value; set => HasUpdatedPerStage.Value = value; }

    private static KFDownloadManager Downloads => KFDownloadManager.Instance;
    private static string BufferFolder => UPlayerPrefs.DownloadFolder + "Buffer/";

    /// <summary>Starts an update of the asset bundles. If an update is already running, no second one is started.</summary>
    /// <param name="onCompleted">Called once when the update has ended, successfully or not.</param>
    public static void CheckUpdate(Action onCompleted)
    {
        CallbacksPerStage.Value.Add(onCompleted);
        if (CallbacksPerStage.Value.Count > 1) return;
        var update = Stage.Persistent.StartCoroutine(Update());
        Stage.Persistent.StartCoroutine(NotifyWhenDone(update));
    }

    private static IEnumerator<Wait> NotifyWhenDone(Coroutine update)
    {
        yield return Wait.For(update);
        foreach (var callback in CallbacksPerStage.Value) Stage.Post(callback);
        CallbacksPerStage.Value.Clear();
    }

    /// <summary>Downloads the published asset bundles if they are newer than those on this computer.</summary>
    private static IEnumerator<Wait> Update()
    {
        ResourceUpdateLog.RequestingAddress();
        var location = new Download();
        Downloads.PostBytes(location, Const.BundleVersionCodeUrl, WWWFormUtils.GetBundleForm(), TimeoutSeconds, storesFile: false);
        yield return Wait.For(location);
        if (!TrySetServerRootUrl(location)) yield break;

        ResourceUpdateLog.RequestingPublishedList();
        var description = new Download();
        Downloads.GetBytes(description, Const.ServerRootUrl + AssetBundleInfo.FileName, TimeoutSeconds, storesFile: false);
        yield return Wait.For(description);
        if (description.ParseJson<AssetBundleInfo>() is not { } published)
        {
            ResourceUpdateLog.PublishedListRequestFailed();
            yield break;
        }
        ResourceUpdateLog.PublishedListReceived();

        if (AssetBundleInfo.Local is not { } local)
        {
            ResourceUpdateLog.LocalListUnreadable();
            yield break;
        }
        ResourceUpdateLog.LocalListRead(local.version, published.version);
        if (local.version < published.version) yield return Wait.For(DownloadBundles(published, description.Bytes, local));
    }

    /// <summary>Sets the address for downloading asset bundles. Returns false if the response doesn't contain one.</summary>
    private static bool TrySetServerRootUrl(Download location)
    {
        if (location.ParseJson<ServerBundleReturnData>()?.config?.url is not { Length: > 0 } url)
        {
            ResourceUpdateLog.AddressRequestFailed();
            return false;
        }
        ResourceUpdateLog.AddressReceived(url);
        Const.ServerRootUrl = url + PlatformFolder;
        return true;
    }

    /// <summary>Downloads and installs the asset bundles that have changed.</summary>
    /// <param name="publishedBytes">The content of the file from which <paramref name="published"/> was read.</param>
    private static IEnumerator<Wait> DownloadBundles(AssetBundleInfo published, byte[] publishedBytes, AssetBundleInfo local)
    {
        // Reject names that lead out of the folder for asset bundles.
        var unsafeName = published.metaData.Keys.FirstOrDefault(static name => !name.Split('/').All(SafeFile.IsSafeFileName));
        if (unsafeName is not null)
        {
            ResourceUpdateLog.UnsafeNameRejected(unsafeName);
            yield break;
        }

        var changedBundles = published.metaData.Where(bundle => HasChanged(bundle.Key, local, bundle.Value)).Select(static bundle => bundle.Key);
        string[] fileNames = [.. changedBundles.Except(DescriptionFiles), .. DescriptionFiles];
        ResourceUpdateLog.DownloadingBundles(fileNames.Length);
        // Delete files of an interrupted update. Otherwise, they would be used instead of a new download.
        if (Directory.Exists(BufferFolder)) Directory.Delete(BufferFolder, recursive: true);
        var bundles = new Download();
        var files = fileNames.Select(static name => new MultiDownloadMeta(Const.ServerRootUrl + name, name));
        Downloads.GetBytes(bundles, [.. files], TimeoutSeconds);
        yield return Wait.For(bundles);

        // Only install the bundles if the published list is still the same. Otherwise, the bundles may not fit together.
        if (bundles.Error is not null || !File.ReadAllBytes(BufferFolder + AssetBundleInfo.FileName).SequenceEqual(publishedBytes))
        {
            ResourceUpdateLog.DownloadFailed(bundles.Error);
            yield break;
        }
        ResourceUpdateLog.BundlesDownloaded();
        Install(fileNames);
        HasUpdated |= published.metaData.Keys.Except(local.metaData.Keys).Any();
    }

    /// <summary>Moves the downloaded files from the buffer folder to their final places, in the given order.</summary>
    private static void Install(IEnumerable<string> names)
    {
        foreach (var name in names)
        {
            var path = UPlayerPrefs.DownloadFolder + name;
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            ResourceUpdateLog.BundleDownloadedTo(path);
            File.Move(BufferFolder + name, path, overwrite: true);
            ResourceUpdateLog.BundleCopied();
        }
        Directory.Delete(BufferFolder, recursive: true);
        ResourceUpdateLog.BufferFolderEmptied();
    }

    private static bool HasChanged(string name, AssetBundleInfo local, AssetBundleProp published)
    {
        var localHash = local.metaData.GetValueOrDefault(name)?.hashCode;
        if (localHash == published.hashCode) return false;
        if (localHash is null) ResourceUpdateLog.NewBundleMustBeDownloaded(name, published.hashCode);
        else ResourceUpdateLog.ChangedBundleMustBeDownloaded(name, localHash, published.hashCode);
        return true;
    }
}
