using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Asks the server for the main configuration and installs it. Who asks is told once, on the main thread, whether it came.</summary>
public static class ServerConfigLoadUtils
{
    /// <summary>Answers without anything in them are shorter.</summary>
    private const int ShortestReply = 23;

    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    public static void GetServerConfig(Action<bool> callback)
    {
        Downloads.PostForm(Const.OFFICIALURL, WWWFormUtils.GetMainForm(), (text, _) => Read<IronSourceEntity>(text, entity => Install(entity?.data)), _ =>
        {
            TesterToast.ShowMessage("服务器配置加载失败");
            Install(null);
        });

        void Install(IronSourceData? config)
        {
            Data.SourceData = config ?? Data.SourceData;
            // Drawn now, as long as the player is new.
            if (Data.ProcessData.GetMainConfig = config is not null) _ = Data.PlayerData.NeedReport;
            callback(config is not null);
        }
    }

    /// <summary>Which of the words that players try are collected.</summary>
    public static void GetReportWordConfig()
    {
        Downloads.GetString(Const.OFFICIAL_REPORT_WORD_URL, static (text, _) => Read<ReportWordEntity>(text, static entity =>
        {
            if (entity?.data is { } words) Data.ReportWordData = words;
        }), static _ => { });
    }

    /// <summary>Away from the main thread; none when it can't be read.</summary>
    private static void Read<T>(string text, Action<T?> done) where T : class
    {
        KeelLog.Log.Info("服务器配置:" + text);
        Loom.RunAsync(() =>
        {
            var entity = text.Length < ShortestReply ? null : Parse<T>(text);
            Loom.QueueOnMainThread(() => done(entity));
        });
    }

    private static T? Parse<T>(string text) where T : class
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
