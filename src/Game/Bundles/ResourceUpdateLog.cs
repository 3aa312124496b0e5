/*
 * Writes one line to the log for each step of an asset bundle update, in the order in which the
 * coroutines of ResourceUpdater reach them: address, published list, local list, downloads,
 * installation. The methods keep no state and decide nothing. After a line about a failure the
 * updater stops, so the last line shows how far an update got.
 */
namespace Quillet.Game;

/// <summary>Logs the steps of a <see cref="ResourceUpdater"/>. The name of each method is the meaning of its Chinese text in English.</summary>
internal static class ResourceUpdateLog
{
    public static void RequestingAddress() => Log.Info("资源更新:开始获取最新资源索引");
    public static void AddressReceived(string url) => Log.Info($"资源更新:获取最新资源索引成功 Url: {url}");
    public static void AddressRequestFailed() => Log.Info("资源更新:获取最新资源索引失败");

    public static void RequestingPublishedList() => Log.Info("资源更新:开始获取线上Bundle信息");
    public static void PublishedListReceived() => Log.Info("资源更新：获取线上bundle信息成功");
    public static void PublishedListRequestFailed() => Log.Info("资源更新：获取线上bundle信息失败");

    public static void LocalListRead(int localVersion, int publishedVersion) =>
        Log.Info($"资源更新:获取本地bundle信息成功 本地版本:{localVersion}线上版本{publishedVersion}");
    public static void LocalListUnreadable() => Log.Info("资源更新:获取本地bundle信息失败 ");

    public static void NewBundleMustBeDownloaded(string name, string publishedHash) => Log.Info($"资源更新:新资源需要下载：{name} server {publishedHash}");
    public static void ChangedBundleMustBeDownloaded(string name, string localHash, string publishedHash) =>
        Log.Info($"资源更新:哈希码不同需要下载：{name} local {localHash} server {publishedHash}");

    /// <summary>
    /// The count includes the three description files, so two changed bundles are logged as 5.
    /// </summary>
    public static void DownloadingBundles(int count) => Log.Info($"资源更新:开始下载bundle  个数：{count}");
    public static void BundlesDownloaded() => Log.Info("资源更新:下载bundle成功");
    /// <summary>
    /// The error is null if the downloads succeeded but the published list had changed meanwhile;
    /// the text then ends without a reason.
    /// </summary>
    public static void DownloadFailed(string? error) => Log.Info($"资源更新：下载Bundle失败{error}");

    /// <summary>Logs the same text as <see cref="DownloadFailed"/>, but as a warning.</summary>
    public static void UnsafeNameRejected(string name) => Log.Warn($"资源更新：下载Bundle失败{name}");

    /// <summary>
    /// Logged before the file is moved to this path.
    /// </summary>
    public static void BundleDownloadedTo(string path) => Log.Info($"资源更新:下载bundle成功 路径:{path}");
    public static void BundleCopied() => Log.Info("资源更新:资源Copy完成");
    public static void BufferFolderEmptied() => Log.Info("资源更新:清空Buffer资源");
}
