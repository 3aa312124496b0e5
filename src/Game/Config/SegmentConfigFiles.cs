using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Reads the configurations of the players' segments: from the file that ships with the game, and from downloads. <see cref="BusinessConfigManager"/>
/// decides which one is used.
/// </summary>
public static class SegmentConfigFiles
{
    private const string ShippedName = "segments";

    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    /// <summary>
    /// Reads the configuration once on a worker thread and discards the result. This loads the JSON library early, so that reading is fast later.
    /// </summary>
    public static void WarmUp()
    {
        var shipped = File.ReadAllText(Path.Combine(Stage.Bundles.Root, Const.ConfigBundleFolder, ShippedName + ".json"));
        ParseShipped(shipped, Segments.DefaultTag, DateTime.UnixEpoch);
    }

    /// <summary>Reads the configuration of a segment that ships with the game.</summary>
    /// <param name="now">Parts of the configuration depend on the date.</param>
    public static UserConfig ReadShipped(string tag, DateTime now)
    {
        var shipped = AppFacade.Instance.GetResourceManager.LoadSheet<string>(ShippedName)
            ?? throw new InvalidDataException("The configuration of the segments is missing");
        return ParseShipped(shipped, tag, now);
    }

    private static UserConfig ParseShipped(string shipped, string tag, DateTime now) =>
        Segments.CreateConfiguration(tag, Segments.Parse(shipped, now)).ToObject<UserConfig>()!;

    /// <summary>
    /// Reads a downloaded configuration on a worker thread. If it can't be used, returns null and deletes the cached file, so that it is downloaded
    /// again.
    /// </summary>
    public static UserConfig? ParseDownload(string url, byte[] bytes)
    {
        try
        {
            var json = DESEncrypt.DesDecryptECB(Encoding.UTF8.GetString(bytes));
            var config = JsonConvert.DeserializeObject<UserConfig>(json) ?? throw new JsonException("the file is empty");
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
                BusinessConfigManager.LogInfo($"解析失败，如果有本地文件，先删除本地文件: {error.Message}");
            });
            return null;
        }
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

    /// <summary>
    /// Deletes a segment's older configurations from the cache. Each has a different file name, such as "user_free-71c0a2.txt", so they would pile up.
    /// </summary>
    /// <param name="url">The address of the configuration that stays in the cache.</param>
    public static void DeleteOthers(string tag, string url)
    {
        if (Downloads.GetLocalPath(url) is not { } path || !SafeFile.IsSafeFileName(tag)) return;
        var name = Path.GetFileName(path);
        if (!name.StartsWith(tag + "-", StringComparison.Ordinal)) return;
        // The downloaded file is written in the background, so its folder may not exist yet.
        if (Path.GetDirectoryName(path) is not { } folder || !Directory.Exists(folder)) return;
        foreach (var file in Directory.EnumerateFiles(folder, tag + "-*.txt"))
            if (Path.GetFileName(file) != name) File.Delete(file);
    }
}
