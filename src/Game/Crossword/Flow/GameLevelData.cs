using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The level being played, whatever its mode. Each load fills what its mode uses and leaves the rest as it was. A load
/// answers false when there is no such level or nothing to find in it.
/// </summary>
public sealed class GameLevelData
{
    private const int FirstPostcardFile = 1;
    private static readonly Color ButterflyPan = new(139 / 255f, 160 / 255f, 239 / 255f);

    /// <summary>The wheel's letters.</summary>
    public string word { get; private set; } = "";
    /// <summary>The words to find, in the order of the file.</summary>
    public List<string> answerList { get; private set; } = [];
    /// <summary>The grid's size and each word's place in it.</summary>
    public GameLevel GameLevel { get; private set; } = new();
    public List<string> extraWordList { get; } = [];

    /// <summary>How the cells and the wheel look.</summary>
    public int cellType { get; private set; }
    public Color PanColor { get; private set; } = Color.White;

    // The butterfly mode
    public int moves { get; private set; }
    public int target { get; private set; }
    public int ButterflyRate { get; set; }
    public int ButterflyLowestRate { get; set; }
    public int tempButterflyRate { get; set; }
    public int ButterflyInitCount { get; private set; }
    public int ButterflyMaxCount { get; private set; }
    public ItemLayout? itemLayout { get; private set; }

    /// <summary>Nothing of the level before stays: the colours are those of the player's land, unless the mode has its own.</summary>
    public bool Load(PlayMode mode)
    {
        var player = Data.LevelData;
        TakeLook(player.HasPassAllLevel() ? player.UnlockedWorld : player.CurrentWorld, player.CurrentSubWorld);
        return mode.LoadLevel(this);
    }

    public bool LoadClassicGameLevel(int world, int subWorld, int level)
    {
        var loaded = LoadData(Data.GetGameLevel(world, subWorld, level));
        TakeLook(world, subWorld);
        return loaded;
    }

    public bool LoadDailyGameLevel(int dailyLevel)
    {
        var name = string.Format(null, Const.DailyLevelText, dailyLevel);
        var layout = Read<LevelLayout>(Const.DailyLevelFolder, name);
        Data.WordData.DailyGamelevel = layout is null ? null : new GameLevel(layout);
        return LoadData(Data.WordData.DailyGamelevel);
    }

    /// <param name="level">Among the levels of all postcards.</param>
    public bool LoadGoldPigGameLevel(int level)
    {
        KeelLog.Log.Info("正在请求金猪关卡 " + level);
        if (Data.GoldpigData.Config?.GetLevel(level) is not { } place) return LoadData(default(GameLevel));
        if (Data.WordData.GoldPigSubWold is null || Data.GoldpigData.LibSubWorld != place.PostCardIndex)
        {
            SubWordLayout? layout = null;
            // A service can make the journey longer. Then the last postcard comes again.
            for (var card = place.PostCardIndex; layout is null && card >= 0; card--)
                layout = Read<SubWordLayout>(Const.GoldPigLevelFolder, string.Format(null, Const.LevelText, FirstPostcardFile, card + 1));
            Data.WordData.GoldPigSubWold = layout is null ? null : new SubWorld(layout);
            Data.GoldpigData.LibSubWorld = place.PostCardIndex;
        }
        if (Data.GoldpigData.Config.GetPostCard(place.PostCardIndex) is { } postcard) (cellType, PanColor) = (postcard.CellType, postcard.PanColor);
        return LoadData(Data.WordData.GoldPigSubWold?.GetGameLevel(place.LevelIndex));
    }

    public bool LoadButterFlyGameLevel(int currentSubWorld, int levelIndex) =>
        Data.WordData.GameButterflySubWorld?.GetGameLevel(levelIndex) is { } level && LoadButterFlyGameData(level);

    public bool LoadButterFlyGameData(ButterFlyGameLevel level, bool atNight = false)
    {
        moves = Given(level.moves, moves);
        target = Given(level.target, target);
        ButterflyInitCount = Given(level.butterflyInitCount, ButterflyInitCount);
        ButterflyMaxCount = Given(level.butterflyMaxCount, ButterflyMaxCount);
        if (level.butterflyRate != -1)
        {
            ButterflyRate = tempButterflyRate = level.butterflyRate;
            ButterflyLowestRate = level.butterflyLowestRate;
        }
        itemLayout = new ItemLayout { itemDataList = level.itemDataList };
        (cellType, PanColor) = (atNight ? 1 : 0, ButterflyPan);
        return LoadData(level);

        static int Given(int value, int before) => value == -1 ? before : value;
    }

    public bool LoadData(DailyGameLevel? level)
    {
        cellType = 0;
        return LoadData((GameLevel?)level);
    }

    public bool LoadData(GameLevel? level)
    {
        GameLevel = level ?? new();
        (word, answerList) = (GameLevel.letter, GameLevel.Answers);
        return answerList.Count > 0;
    }

    public void ResetButterflyRate() => ButterflyRate = tempButterflyRate;

    /// <summary>Past the last world it is the last one's.</summary>
    private void TakeLook(int world, int subWorld)
    {
        if (Data.MapData?.GetWorld(world) is not { } map) return;
        (cellType, PanColor) = (map.GetCellType(subWorld), map.GetPanColor(subWorld));
    }

    private static T? Read<T>(string folder, string name) where T : class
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
