using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The loads of the start, from the servers and from the game's own files. It stands on an object that outlives the first scene.</summary>
public sealed class AppConnectSer : Component
{
    private const int ShortestBonusWord = 3, LongestBonusWord = 7;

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

    private static DataManager Data => AppFacade.Instance.GetDataManager;
    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;

    public void StartLoad(Action loadServerFinfished, Action loadLocalConfigFinished)
    {
        this.loadServerFinfished = loadServerFinfished;
        Data.SourceData ??= Assets.LoadLocalAsset<IronSourceConfig>(Const.LocalMainConfigFileName, Const.LocalMainConfigFileName)?.data;
        Stage.Post(() =>
        {
            loadLocalConfigFinished();
            EventDispatcher.TriggerEvent(GlobalEvents.LoadLocalJson);
            DownloadconfigFinished = true;
            GotoNestState();
            EventDispatcher.TriggerEvent(GlobalEvents.LoadServerJson);
        });
        AppFacade.levelLoopController = new();
        AppFacade.levelLoopController.Init();
        LoadLevels();
        LoadBonusWords();
        LoadBackgrounds();
    }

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
        Data.ListBackgroundEffectData = LoadSheet<LocalBackgroundEffectList>(Const.LocalEffectTextAsset);
        Landscape.Register(Data.ListBackgroundEffectData);
        if (LoadSheet<List<OnlineBackgroundData>>("OnlineBGConfig") is not { } list) return;
        Data.ListBackgroundData = new OnlineBackgroundList { data = list };
        EventDispatcher.TriggerEvent(GlobalEvents.LoginBgChange);
    }

    private static T? LoadSheet<T>(string name) where T : class => Assets.LoadLocalAsset<T>($"{Const.ConfigBundleFolder}/{name}", name);

    private void GotoNestState()
    {
        if (DownloadconfigFinished && FBFinished) loadServerFinfished?.Invoke();
    }
}
