using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The level in play, for all modes of the word game. Each Load method sets the properties that its mode uses and leaves the others unchanged.
/// It returns false if there is no such level, or if the level has no words.
/// </summary>
public sealed class GameLevelData
{
    /// <summary>The first number in the names of all postcard files. The second one is the number of the postcard.</summary>
    private const int PostcardFileNumber = 1;

    private static readonly Color ButterflyPanColor = new(139 / 255f, 160 / 255f, 239 / 255f);

    /// <summary>The wheel's letters.</summary>
    public string word { get; private set; } = "";

    /// <summary>The words to find, in the order of the level file.</summary>
    public List<string> answerList { get; private set; } = [];

    /// <summary>The size of the grid and each word's position in it.</summary>
    public GameLevel GameLevel { get; private set; } = new();

    public List<string> BonusWords { get; } = [];

    /// <summary>1 for dark cells and a dark wheel, 0 for light ones.</summary>
    public int cellType { get; private set; }

    public Color PanColor { get; private set; } = Color.White;

    // Only used by the gardens and the Halloween nights.
    public int moves { get; private set; }
    public int target { get; private set; }

    /// <summary>
    /// The chance in percent that a caught butterfly reveals another one. It falls with every catch, down to <see cref="ButterflyLowestRate"/>.
    /// <see cref="int.MaxValue"/> makes it certain.
    /// </summary>
    public int ButterflyRate { get; set; }

    public int ButterflyLowestRate { get; set; }

    /// <summary>The level's own rate, for <see cref="ResetButterflyRate"/>.</summary>
    public int tempButterflyRate { get; set; }

    public int ButterflyInitCount { get; private set; }
    public int ButterflyMaxCount { get; private set; }
    public ItemLayout? itemLayout { get; private set; }

    /// <summary>
    /// Loads the mode's present level. The colours of the player's sub-world are set first, so that none remain from the previous level; modes
    /// with their own colours replace them.
    /// </summary>
    public bool Load(PlayMode mode)
    {
        var player = Data.LevelData;
        SetColors(player.HasPassAllLevel() ? player.UnlockedWorld : player.CurrentWorld, player.CurrentSubWorld);
        return mode.LoadLevel(this);
    }

    public bool LoadClassicGameLevel(int world, int subWorld, int level)
    {
        var loaded = LoadData(Data.GetGameLevel(world, subWorld, level));
        SetColors(world, subWorld);
        return loaded;
    }

    public bool LoadDailyGameLevel(int dailyLevel)
    {
        var name = string.Format(null, Const.DailyLevelText, dailyLevel);
        var layout = ReadJson<LevelLayout>(Const.DailyLevelFolder, name);
        Data.WordData.DailyGamelevel = layout is null ? null : new GameLevel(layout);
        return LoadData(Data.WordData.DailyGamelevel);
    }

    /// <param name="level">Counted over all postcards, from 0.</param>
    public bool LoadGoldPigGameLevel(int level)
    {
        // "Loading postcard level"
        KeelLog.Log.Info("正在请求金猪关卡 " + level);
        if (Data.GoldpigData.Config?.GetLevel(level) is not { } position) return LoadData(default(GameLevel));
        if (Data.WordData.GoldPigSubWold is null || Data.GoldpigData.LibSubWorld != position.PostCardIndex)
        {
            SubWordLayout? layout = null;
            // The service can configure more postcards than there are files. The last file is then used again.
            for (var card = position.PostCardIndex; layout is null && card >= 0; card--)
                layout = ReadJson<SubWordLayout>(Const.GoldPigLevelFolder, string.Format(null, Const.LevelText, PostcardFileNumber, card + 1));
            Data.WordData.GoldPigSubWold = layout is null ? null : new SubWorld(layout);
            Data.GoldpigData.LibSubWorld = position.PostCardIndex;
        }
        if (Data.GoldpigData.Config.GetPostCard(position.PostCardIndex) is { } postcard)
        {
            cellType = postcard.CellType;
            PanColor = postcard.PanColor;
        }
        return LoadData(Data.WordData.GoldPigSubWold?.GetGameLevel(position.LevelIndex));
    }

    public bool LoadButterFlyGameLevel(int currentSubWorld, int levelIndex) =>
        Data.WordData.GameButterflySubWorld?.GetGameLevel(levelIndex) is { } level && LoadButterFlyGameData(level);

    public bool LoadButterFlyGameData(ButterFlyGameLevel level, bool atNight = false)
    {
        moves = GetOrKeep(level.moves, moves);
        target = GetOrKeep(level.target, target);
        ButterflyInitCount = GetOrKeep(level.butterflyInitCount, ButterflyInitCount);
        ButterflyMaxCount = GetOrKeep(level.butterflyMaxCount, ButterflyMaxCount);
        if (level.butterflyRate != -1)
        {
            ButterflyRate = tempButterflyRate = level.butterflyRate;
            ButterflyLowestRate = level.butterflyLowestRate;
        }
        itemLayout = new ItemLayout { itemDataList = level.itemDataList };
        cellType = atNight ? 1 : 0;
        PanColor = ButterflyPanColor;
        return LoadData(level);

        // A level file says -1 to keep the value of the previous level.
        static int GetOrKeep(int value, int previous) => value == -1 ? previous : value;
    }

    public bool LoadData(DailyGameLevel? level)
    {
        cellType = 0;
        return LoadData((GameLevel?)level);
    }

    public bool LoadData(GameLevel? level)
    {
        GameLevel = level ?? new();
        word = GameLevel.letter;
        answerList = GameLevel.Answers;
        return answerList.Count > 0;
    }

    public void ResetButterflyRate() => ButterflyRate = tempButterflyRate;

    /// <summary>Sets the colours of a sub-world. Levels beyond the last world get the colours of the last world.</summary>
    private void SetColors(int world, int subWorld)
    {
        if (Data.MapData?.GetWorld(world) is not { } map) return;
        cellType = map.GetCellType(subWorld);
        PanColor = map.GetPanColor(subWorld);
    }

    private static T? ReadJson<T>(string folder, string name) where T : class
    {
        if (AppFacade.Instance.GetResourceManager.LoadLocalAsset<string>($"{folder}/{name}", name) is not { } text) return null;
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException error)
        {
            KeelLog.Log.Exception(error);
            return null;
        }
    }
}
