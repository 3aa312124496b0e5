using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Loads the files that ship with the game and are needed from the start.</summary>
internal static class GameFiles
{
    private const int ShortestBonusWord = 3, LongestBonusWord = 7;

    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;

    public static void LoadAll()
    {
        LoadCurrentLevels();
        LoadBonusWords();
        LoadBackgrounds();
    }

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
