namespace Quillet.Game;

/// <summary>
/// Loads the configuration and other data when the game starts, from the server and from the game's own files. The game doesn't wait for
/// everything, so this component must stay alive after the first scene.
/// </summary>
public sealed class AppConnectSer : Component
{
    private Action? onServerLoadCompleted;
    private bool hasConfigRequestEnded;

    /// <summary>Whether the social features are ready. The game starts when these and the configuration are loaded.</summary>
    public bool FBFinished
    {
        get;
        set
        {
            field = value;
            NotifyIfLoadCompleted();
        }
    }

    /// <summary>Whether the configuration couldn't be loaded from the server, for example because the computer is offline.</summary>
    public static bool IsConfigurationMissing => Business.RequestUrlState switch
    {
        RequestState.Requesting => false,
        RequestState.RequestSuccess => !Data.ProcessData.GetMainConfig,
        _ => true,
    };

    private static BusinessData Business => Data.BusinessData;
    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;

    public void StartLoad(Action onServerLoadCompleted, Action onLocalConfigLoaded)
    {
        this.onServerLoadCompleted = onServerLoadCompleted;
        if (!Business.IsHasHintDoubleKey && !Business.EconomicIsAready) PlayerPrices.SetDefaults();
        SegmentUrls.Load(timerOwner: this);
        Data.RankData.StartCounting();
        Data.SourceData ??= Assets.LoadLocalAsset<IronSourceEntity>(Const.LocalMainConfigFileName, Const.LocalMainConfigFileName)?.data;
        Stage.Post(() =>
        {
            // In English: "The local configuration has been loaded"
            KeelLog.Log.Info("本地配置加载成功");
            onLocalConfigLoaded();
            EventDispatcher.TriggerEvent(GlobalEvents.LoadLocalJson);
            ServerConfigLoadUtils.GetServerConfig(OnConfigRequestEnded);
            ServerConfigLoadUtils.GetReportWordConfig();
        });
        AppFacade.levelLoopController = new();
        AppFacade.levelLoopController.Init();
        GameFiles.LoadAll();
    }

    /// <summary>
    /// Loads the configuration again, because the game can keep running for days. In a new month, for example, a new world can open, and the shop can
    /// have new packs.
    /// </summary>
    /// <param name="onCompleted">Called when the request for the main configuration has succeeded or failed.</param>
    public void ReloadConfiguration(Action? onCompleted = null)
    {
        ServerConfigLoadUtils.GetServerConfig(_ =>
        {
            onCompleted?.Invoke();
            OfferRefresh.Update();
            AppFacade.levelLoopController?.GetServerTime();
        });
        ServerConfigLoadUtils.GetReportWordConfig();
        SegmentUrls.Load(timerOwner: this);
        Data.ButterflyData.LoadOnloneConfig();
        AppFacade.Instance.ConfigManager.RequestTables();
        AppFacade.Instance.GetTransferManager.RequestSection();
        IFixMgr.LoadFixCode();
    }

    private void OnConfigRequestEnded(bool isLoaded)
    {
        // In English: "The online configuration has been loaded"
        KeelLog.Log.Info(isLoaded ? "线上配置加载成功" : "There is no configuration from the server");
        hasConfigRequestEnded = true;
        NotifyIfLoadCompleted();
        EventDispatcher.TriggerEvent(GlobalEvents.LoadServerJson);
        if (!isLoaded) ReportDataManager.PlayerLoadMainURLFailed();
        Data.RankData.RequestRanking(static list =>
        {
            if (list is not null) Data.RankData.UpLoadInfos(forceUpload: true);
        });
    }

    /// <summary>Continues with the start of the game if both the configuration and the social features are ready.</summary>
    private void NotifyIfLoadCompleted()
    {
        if (hasConfigRequestEnded && FBFinished) onServerLoadCompleted?.Invoke();
    }
}
