using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Loads the configuration and other data when the game starts, from the server and from the game's own files. The game doesn't wait for
/// everything, so this component must stay alive after the first scene.
/// </summary>
public sealed class AppConnectSer : Component
{
    private const int ShortestBonusWord = 3, LongestBonusWord = 7;

    /// <summary>How long the game waits for the list of configurations, in seconds.</summary>
    private const float SegmentUrlTimeoutSeconds = 10;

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
        if (!Business.IsHasHintDoubleKey && !Business.EconomicIsAready) SetDefaultPrices();
        RequestSegmentUrls();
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
        LoadCurrentLevels();
        LoadBonusWords();
        LoadBackgrounds();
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
        RequestSegmentUrls();
        Data.ButterflyData.LoadOnloneConfig();
        AppFacade.Instance.ConfigManager.RequestTables();
        AppFacade.Instance.GetTransferManager.RequestSection();
        IFixMgr.LoadFixCode();
    }

    /// <summary>Sets the default prices for a new player. Prices that are already set stay the same.</summary>
    private static void SetDefaultPrices()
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

    // ---- the addresses of the segments' configurations ("pos1" and the like identify a place in the code in reports) ----

    private void RequestSegmentUrls()
    {
        Business.RequestUrlState = RequestState.Requesting;
        TimersManager.SetTimer(this, SegmentUrlTimeoutSeconds, OnUrlRequestTimedOut);
        var request = new Request(Const.NetSurperUrl) { Form = WWWFormUtils.GetBusinessForm(Data.ShopData.StoreId, Data.ShopData.RandId) };
        ServiceClient.Send<DataResponse<NetConfigData>>(request, OnUrlsReceived, OnUrlRequestFailed);
        ReportDataManager.RequestBusinessStart("pos1");
    }

    private static void OnUrlRequestTimedOut()
    {
        if (Business.RequestUrlState != RequestState.Requesting) return;
        // In English: "The request for the addresses has timed out"
        KeelLog.Log.Info("商业化url请求超时.");
        Business.RequestUrlState = RequestState.RequestTimeOut;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadFail);
        ReportDataManager.RequestBusinessTimeOut("pos1");
    }

    private static void OnUrlsReceived(DataResponse<NetConfigData> response)
    {
        if (Business.RequestUrlState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos1");
            return;
        }
        Loom.RunAsync(() =>
        {
            var urls = DecryptUrls(response.data?.records);
            Loom.QueueOnMainThread(() =>
            {
                if (urls is null) OnUrlRequestFailed("The addresses can't be decrypted");
                else OnUrlsDecrypted(response.data!, urls);
            });
        });
    }

    private static void OnUrlsDecrypted(NetConfigData data, List<(string Tag, string Url)> urls)
    {
        foreach (var (tag, url) in urls) Business.SetBussinessUrl(tag, url);
        Business.RequestUrlState = RequestState.RequestSuccess;
        if (Data.ShopData.GroupId != data.groupId) BQAnalyReport.PlayerTagChange();
        Data.ShopData.GroupId = data.groupId;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadSuccess);
    }

    private static void OnUrlRequestFailed(string error)
    {
        if (Business.RequestUrlState == RequestState.RequestTimeOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos2");
            return;
        }
        // In English: "The encrypted configuration couldn't be loaded"
        KeelLog.Log.Info("加密配置加载error = " + error);
        Business.RequestUrlState = RequestState.RequestFail;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadFail);
    }

    /// <summary>Decrypts the list of configurations. Returns null if the list is missing or can't be decrypted.</summary>
    private static List<(string Tag, string Url)>? DecryptUrls(NetBusinessLevel[]? records)
    {
        try
        {
            var urls = records?.OfType<NetBusinessLevel>()
                .Select(static record => (Tag: DESEncrypt.DesDecryptECB(record.userLevel), Url: DESEncrypt.DesDecryptECB(record.initUrl)))
                .ToList();
            return urls?.TrueForAll(static segment => Uri.IsWellFormedUriString(segment.Url, UriKind.Absolute)) == true ? urls : null;
        }
        catch (FormatException) { return null; }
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

    // ---- the game's own files ----

    /// <summary>Loads the levels of the part of the map that the player has reached.</summary>
    private static void LoadCurrentLevels()
    {
        var level = Data.LevelData;
        var world = level.HasPassAllLevel() ? Data.MapData!.WorldCount - 1 : level.UnlockedWorld;
        Data.LoadLevel(world, level.UnlockedSubWorld);
        Log.Info($"max length {Data.WordData.GameNormalSubWorld?.MaxLetterLength}");
    }

    /// <summary>Loads the lists of bonus words. They are long, so their search trees are built on another thread.</summary>
    private static void LoadBonusWords()
    {
        var lists = new List<string>();
        for (var length = ShortestBonusWord; length <= LongestBonusWord; length++)
            lists.Add(Assets.LoadLocalAsset<string>($"{Const.BonusFolder}/{length}", $"{length}") ?? "");
        var words = Data.BonusData;
        Loom.RunAsync(() =>
        {
            for (var i = 0; i < lists.Count; i++) words.AddToWordList((byte)i, CreateTree(lists[i]));
        });
    }

    /// <summary>Builds the search tree for a JSON list of bonus words.</summary>
    /// <exception cref="JsonException">The text isn't a list of words.</exception>
    private static TSTNode CreateTree(string json)
    {
        var words = JsonConvert.DeserializeObject<string[]>(json) ?? throw new JsonException("A list of bonus words is missing");
        var tree = new TSTNode();
        foreach (var word in words) tree.Put(word);
        return tree;
    }

    private static void LoadBackgrounds()
    {
        Data.ListBackgroundEffectData = Assets.LoadSheet<LocalBackgroundEffectList>(Const.LocalEffectTextAsset);
        Landscape.Register(Data.ListBackgroundEffectData);
        if (Assets.LoadSheet<List<OnlineBackgroundData>>("OnlineBGConfig") is not { } list) return;
        Data.ListBackgroundData = new OnlineBackgroundList { Backgrounds = list };
        EventDispatcher.TriggerEvent(GlobalEvents.LoginBgChange);
        Assets.DownloadOfflineBackgrounds();
    }
}
