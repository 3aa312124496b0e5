using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Loads the main configuration and that of the collected words from the service.</summary>
public static class ServerConfigLoadUtils
{
    /// <summary>The minimum length of a response with data, in characters.</summary>
    private const int MinResponseLength = 23;

    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    /// <param name="onCompleted">Called once on the main thread. Gets whether the configuration was loaded.</param>
    public static void GetServerConfig(Action<bool> onCompleted)
    {
        Downloads.PostForm(Const.OFFICIALURL, WWWFormUtils.GetMainForm(), (text, _) => Parse<IronSourceEntity>(text, entity => Apply(entity?.data)), _ =>
        {
            // "The server's configuration couldn't be loaded"
            TesterToast.ShowMessage("服务器配置加载失败");
            Apply(null);
        });

        void Apply(IronSourceData? config)
        {
            var isLoaded = config is not null;
            if (isLoaded) Data.SourceData = config;
            Data.ProcessData.GetMainConfig = isLoaded;
            // Reading the property decides for new players whether they send detailed reports.
            if (isLoaded) _ = Data.PlayerData.NeedReport;
            onCompleted(isLoaded);
        }
    }

    /// <summary>Loads which of the words that players try are collected.</summary>
    public static void GetReportWordConfig()
    {
        Downloads.GetString(Const.OFFICIAL_REPORT_WORD_URL, static (text, _) => Parse<ReportWordEntity>(text, static entity =>
        {
            if (entity?.data is { } words) Data.ReportWordData = words;
        }), static _ => { });
    }

    /// <summary>Parses a response on a worker thread. The callback runs on the main thread and gets null if the response is invalid.</summary>
    private static void Parse<T>(string text, Action<T?> onParsed) where T : class
    {
        // "The server's configuration"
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
