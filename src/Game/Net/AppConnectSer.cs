using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The loads of the start, from the servers and from the game's own files. None waits for another, and the game for none of them. It
/// stands on an object that outlives the first scene.
/// </summary>
public sealed class AppConnectSer : Component
{
    private const int ShortestBonusWord = 3, LongestBonusWord = 7;
    private const float LongestWait = 10;

    private Action? loadServerFinfished;
    private bool DownloadconfigFinished;

    /// <summary>Whether the social service has answered.</summary>
    public bool FBFinished
    {
        get;
        set
        {
            field = value;
            GotoNestState();
        }
    }

    /// <summary>The service was asked in vain. A computer wakes before its network.</summary>
    public static bool IsConfigurationMissing => Business.RequestUrlState switch
    {
        RequestState.Requesting => false,
        RequestState.RequestSuccess => !Data.ProcessData.GetMainConfig,
        _ => true,
    };

    private static BusinessData Business => Data.BusinessData;
    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;

    public void StartLoad(Action loadServerFinfished, Action loadLocalConfigFinished)
    {
        this.loadServerFinfished = loadServerFinfished;
        if (!Business.IsHasHintDoubleKey && !Business.EconomicIsAready) SetDefaultEconomicData();
        LoadBusinessUrls();
        Data.RankData.StartCounting();
        Data.SourceData ??= Assets.LoadLocalAsset<IronSourceEntity>(Const.LocalMainConfigFileName, Const.LocalMainConfigFileName)?.data;
        Stage.Post(() =>
        {
            KeelLog.Log.Info("本地配置加载成功");
            loadLocalConfigFinished();
            EventDispatcher.TriggerEvent(GlobalEvents.LoadLocalJson);
            ServerConfigLoadUtils.GetServerConfig(LoadServerConfigFinished);
            ServerConfigLoadUtils.GetReportWordConfig();
        });
        AppFacade.levelLoopController = new();
        AppFacade.levelLoopController.Init();
        LoadLevels();
        LoadBonusWords();
        LoadBackgrounds();
    }

    /// <summary>
    /// What a start asks the service, for a game that is never closed. A month may have begun, and with it a world, and packs that come
    /// back.
    /// </summary>
    /// <param name="answered">The main configuration has come, or won't.</param>
    public void ReloadConfiguration(Action? answered = null)
    {
        ServerConfigLoadUtils.GetServerConfig(_ =>
        {
            answered?.Invoke();
            PurchaserManager.Refresh();
            AppFacade.levelLoopController?.GetServerTime();
        });
        ServerConfigLoadUtils.GetReportWordConfig();
        LoadBusinessUrls();
        Data.ButterflyData.LoadOnloneConfig();
        AppFacade.Instance.ConfigManager.RequestTables();
        AppFacade.Instance.GetTransferManager.RequestSection();
        IFixMgr.LoadFixCode();
    }

    /// <summary>The prices of a new player. Those that are set already stay.</summary>
    public static void SetDefaultEconomicData()
    {
        var prices = new EconomicData();
        var hints = Data.SkillData;
        SetOnce(PrefKeys.EconomicRewardVideoRatio, () => Business.EcnomicRewardVideoRatio = prices.RewardVideoRatio);
        SetOnce(PrefKeys.EconomicProductHintIndex, () => Business.EcnomicProductHintIndex = prices.ProductHintIndex);
        SetOnce(PrefKeys.EconomicNormalHint, () => hints.EcnomicNormlHint = prices.NormalHint);
        SetOnce(PrefKeys.EconomicSpecificHint, () => hints.EcnomicSpecificHint = prices.SpecificHint);
        SetOnce(PrefKeys.EconomicMultiHint, () => hints.EcnomicMultiHint = prices.MultiHint);
        SetOnce(PrefKeys.EconomicButterflyMoveCoin, () => Business.EconomicButterflyMoveCoin = prices.ButterflyMoveCoin);
        Business.EconomicIsAready = true;

        static void SetOnce(string key, Action set)
        {
            if (!UPlayerPrefs.HasKey(key)) set();
        }
    }

    // ---- where the segments' configurations lie ----

    private void LoadBusinessUrls()
    {
        Business.RequestUrlState = RequestState.Requesting;
        TimersManager.SetTimer(this, LongestWait, OnUrlTimeOut);
        ServiceClient.Send<DataResponse<NetConfigData>>(new Request(Const.NetSurperUrl) { Form = WWWFormUtils.GetBusinessForm(Data.ShopData.StoreId, Data.ShopData.RandId) },
            OnLoadNetSuperData, OnLoadNetError);
        ReportDataManager.RequestBusinessStart("pos1");
    }

    private static void OnUrlTimeOut()
    {
        if (Business.RequestUrlState != RequestState.Requesting) return;
        KeelLog.Log.Info("商业化url请求超时.");
        Business.RequestUrlState = RequestState.RequestTimeOut;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadFail);
        ReportDataManager.RequestBusinessTimeOut("pos1");
    }

    private static void OnLoadNetSuperData(DataResponse<NetConfigData> reply)
    {
        if (Business.RequestUrlState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos1");
            return;
        }
        Loom.RunAsync(() =>
        {
            var urls = Read(reply.data?.records);
            Loom.QueueOnMainThread(() =>
            {
                if (urls is null) OnLoadNetError("It can't be read");
                else OnUrlsRead(reply.data!, urls);
            });
        });
    }

    private static void OnUrlsRead(NetConfigData data, List<(string Tag, string Url)> urls)
    {
        foreach (var (tag, url) in urls) Business.SetBussinessUrl(tag, url);
        Business.RequestUrlState = RequestState.RequestSuccess;
        if (Data.ShopData.GroupId != data.groupId) BQAnalyReport.PlayerTagChange();
        Data.ShopData.GroupId = data.groupId;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadSuccess);
    }

    private static void OnLoadNetError(string error)
    {
        if (Business.RequestUrlState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos2");
            return;
        }
        KeelLog.Log.Info("加密配置加载error = " + error);
        Business.RequestUrlState = RequestState.RequestFail;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadFail);
    }

    /// <summary>None when there are no addresses, or they were enciphered with another key.</summary>
    private static List<(string Tag, string Url)>? Read(NetBusinessLevel[]? records)
    {
        try
        {
            var urls = records?.OfType<NetBusinessLevel>()
                .Select(static record => (DESEncrypt.DesDecryptECB(record.userLevel), Url: DESEncrypt.DesDecryptECB(record.initUrl)))
                .ToList();
            return urls?.TrueForAll(static segment => Uri.IsWellFormedUriString(segment.Url, UriKind.Absolute)) == true ? urls : null;
        }
        catch (FormatException) { return null; }
    }

    private void LoadServerConfigFinished(bool isFinished)
    {
        KeelLog.Log.Info(isFinished ? "线上配置加载成功" : "There is no configuration from the server");
        DownloadconfigFinished = true;
        GotoNestState();
        EventDispatcher.TriggerEvent(GlobalEvents.LoadServerJson);
        if (!isFinished) ReportDataManager.PlayerLoadMainURLFailed();
        Data.RankData.RequestRanking(static list =>
        {
            if (list is not null) Data.RankData.UpLoadInfos(true);
        });
    }

    private void GotoNestState()
    {
        if (DownloadconfigFinished && FBFinished) loadServerFinfished?.Invoke();
    }

    // ---- the game's own files ----

    private static void LoadLevels()
    {
        var level = Data.LevelData;
        Data.LoadLevel(level.HasPassAllLevel() ? Data.MapData!.WorldCount - 1 : level.UnlockedWorld, level.UnlockedSubWorld);
        Log.Info($"max length {Data.WordData.GameNormalSubWorld?.MaxLetterLength}");
    }

    /// <summary>The lists are long, so a worker makes them into trees.</summary>
    private static void LoadBonusWords()
    {
        var texts = new List<string>();
        for (var length = ShortestBonusWord; length <= LongestBonusWord; length++)
            texts.Add(Assets.LoadLocalAsset<string>($"{Const.BonusFolder}/{length}", $"{length}") ?? "");
        var words = Data.BonusData;
        Loom.RunAsync(() =>
        {
            for (var i = 0; i < texts.Count; i++) words.AddToWordList((byte)i, Tree(texts[i]));
        });
    }

    /// <exception cref="JsonException">The text is no list of words.</exception>
    private static TSTNode Tree(string json)
    {
        var tree = new TSTNode();
        foreach (var word in JsonConvert.DeserializeObject<string[]>(json) ?? throw new JsonException("A list of bonus words is missing")) tree.Put(word);
        return tree;
    }

    private static void LoadBackgrounds()
    {
        Data.ListBackgroundEffectData = Assets.LoadSheet<LocalBackgroundEffectList>(Const.LocalEffectTextAsset);
        Landscape.Register(Data.ListBackgroundEffectData);
        if (Assets.LoadSheet<List<OnlineBackgroundData>>("OnlineBGConfig") is not { } list) return;
        Data.ListBackgroundData = new OnlineBackgroundList { data = list };
        EventDispatcher.TriggerEvent(GlobalEvents.LoginBgChange);
        Assets.DownLoadbackGround();
    }
}
