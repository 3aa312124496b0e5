using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Loads the game's main configuration from the service, and the settings for collecting the words that players try.</summary>
public static class ServerConfigLoadUtils
{
    /// <summary>The minimum length of a valid response, in characters. Shorter ones contain no data.</summary>
    private const int MinResponseLength = 23;

    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    /// <param name="onCompleted">Called on the main thread when the request has ended. The argument says whether it succeeded.</param>
    public static void GetServerConfig(Action<bool> onCompleted)
    {
        Downloads.PostForm(Const.OFFICIALURL, WWWFormUtils.GetMainForm(), (text, _) => Parse<IronSourceEntity>(text, entity => Apply(entity?.data)), _ =>
        {
            // In English: "The server's configuration couldn't be loaded"
            TesterToast.ShowMessage("服务器配置加载失败");
            Apply(null);
        });

        void Apply(IronSourceData? config)
        {
            var isLoaded = config is not null;
            if (isLoaded) Data.SourceData = config;
            Data.ProcessData.GetMainConfig = isLoaded;
            // For a new player, reading this property decides whether the game sends detailed telemetry.
            if (isLoaded) _ = Data.PlayerData.NeedReport;
            onCompleted(isLoaded);
        }
    }

    /// <summary>Loads the settings for collecting the words that players try.</summary>
    public static void GetReportWordConfig()
    {
        Downloads.GetString(Const.OFFICIAL_REPORT_WORD_URL, static (text, _) => Parse<ReportWordEntity>(text, static entity =>
        {
            if (entity?.data is { } words) Data.ReportWordData = words;
        }), static _ => { });
    }

    /// <summary>Parses a response on another thread. The callback runs on the main thread, and receives null if the response is invalid.</summary>
    private static void Parse<T>(string text, Action<T?> onParsed) where T : class
    {
        // In English: "The server's configuration"
        KeelLog.Log.Info("服务器配置:" + text);
        Loom.RunAsync(() =>
        {
            var entity = text.Length < MinResponseLength ? null : TryDeserialize<T>(text);
            Loom.QueueOnMainThread(() => onParsed(entity));
        });
    }

    private static T? TryDeserialize<T>(string text) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException error)
        {
            KeelLog.Log.Warning($"The server's configuration can't be read: {error.Message}");
            return null;
        }
    }

    private sealed record ReportWordEntity(ReportWordData? data);
}
