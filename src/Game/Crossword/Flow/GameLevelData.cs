using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The data of the level that is being played, in any mode. Each Load method sets the properties that its mode uses, and leaves the others
/// unchanged. It returns false if the level doesn't exist or has no words.
/// </summary>
public sealed class GameLevelData
{
    /// <summary>The value of <see cref="ButterflyRate"/> with which every butterfly caught next reveals another one.</summary>
    public const int CertainButterflyRate = int.MaxValue;

    /// <summary>The names of all postcard files contain this number first, and then the number of the postcard.</summary>
    private const int PostcardFileNumber = 1;

    // The possible values of CellType.
    private const int LightCells = 0;
    private const int DarkCells = 1;

    private static readonly Color ButterflyPanColor = new(139 / 255f, 160 / 255f, 239 / 255f);

    /// <summary>The wheel's letters.</summary>
    public string Letters { get; private set; } = "";

    /// <summary>The words to find, in the order of the level file.</summary>
    public List<string> answerList { get; private set; } = [];

    /// <summary>The size of the grid and each word's position in it.</summary>
    public GameLevel GameLevel { get; private set; } = new();

    /// <summary>1 for a board with dark cells and a dark wheel, 0 for light ones.</summary>
    public int CellType { get; private set; }

    public bool HasDarkCells => CellType == DarkCells;

    /// <summary>The colour of the tiles behind found letters, and of the line between linked letters.</summary>
    public Color PanColor { get; private set; } = Color.White;

    // ---- only used by the gardens and the Halloween nights ----

    public int Moves { get; private set; }

    /// <summary>How many butterflies the player has to catch.</summary>
    public int ButterflyTarget { get; private set; }

    /// <summary>
    /// The chance in percent that a caught butterfly reveals another one. It falls with every catch, down to <see cref="ButterflyLowestRate"/>.
    /// </summary>
    public int ButterflyRate { get; set; }

    public int ButterflyLowestRate { get; set; }

    /// <summary>The initial value of <see cref="ButterflyRate"/> in this level.</summary>
    public int tempButterflyRate { get; set; }

    public int ButterflyInitCount { get; private set; }
    public int ButterflyMaxCount { get; private set; }
    public ItemLayout? itemLayout { get; private set; }

    /// <summary>
    /// Loads the mode's current level. First sets the colours of the player's sub-world, so that no colours of the previous level remain. Some modes
    /// then replace them with their own.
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

    /// <summary>Loads a postcard level.</summary>
    /// <param name="level">The level's index, counted over all postcards.</param>
    public bool LoadGoldPigGameLevel(int level)
    {
        // "Loading postcard level"
        KeelLog.Log.Info("正在请求金猪关卡 " + level);
        if (Data.GoldpigData.Config?.GetLevel(level) is not { } position) return LoadData(default(GameLevel));
        if (Data.WordData.GoldPigSubWold is null || Data.GoldpigData.LibSubWorld != position.PostCardIndex)
        {
            Data.WordData.GoldPigSubWold = LoadPostcard(position.PostCardIndex);
            Data.GoldpigData.LibSubWorld = position.PostCardIndex;
        }
        if (Data.GoldpigData.Config.GetPostCard(position.PostCardIndex) is { } postcard)
        {
            CellType = postcard.CellType;
            PanColor = postcard.PanColor;
        }
        return LoadData(Data.WordData.GoldPigSubWold?.GetGameLevel(position.LevelIndex));
    }

    /// <summary>
    /// Returns the levels of a postcard. The online service can offer more postcards than the game has files. For the additional ones, the last file is
    /// used again.
    /// </summary>
    private static SubWorld? LoadPostcard(int index)
    {
        for (var i = index; i >= 0; i--)
        {
            var name = string.Format(null, Const.LevelText, PostcardFileNumber, i + 1);
            if (ReadJson<SubWordLayout>(Const.GoldPigLevelFolder, name) is { } layout) return new SubWorld(layout);
        }
        return null;
    }

    /// <summary>Loads a butterfly level of the garden that is open.</summary>
    /// <param name="currentSubWorld">Not used.</param>
    public bool LoadButterFlyGameLevel(int currentSubWorld, int levelIndex) =>
        Data.WordData.GameButterflySubWorld?.GetGameLevel(levelIndex) is { } level && LoadButterFlyGameData(level);

    public bool LoadButterFlyGameData(ButterFlyGameLevel level, bool atNight = false)
    {
        // A value of -1 in the level file means that the value of the previous level stays.
        const int unchanged = -1;
        if (level.moves != unchanged) Moves = level.moves;
        if (level.target != unchanged) ButterflyTarget = level.target;
        if (level.butterflyInitCount != unchanged) ButterflyInitCount = level.butterflyInitCount;
        if (level.butterflyMaxCount != unchanged) ButterflyMaxCount = level.butterflyMaxCount;
        if (level.butterflyRate != unchanged)
        {
            tempButterflyRate = level.butterflyRate;
            ButterflyRate = level.butterflyRate;
            ButterflyLowestRate = level.butterflyLowestRate;
        }
        itemLayout = new ItemLayout { itemDataList = level.itemDataList };
        CellType = atNight ? DarkCells : LightCells;
        PanColor = ButterflyPanColor;
        return LoadData(level);
    }

    public bool LoadData(DailyGameLevel? level)
    {
        CellType = LightCells;
        return LoadData((GameLevel?)level);
    }

    public bool LoadData(GameLevel? level)
    {
        GameLevel = level ?? new();
        Letters = GameLevel.Letters;
        answerList = GameLevel.Answers;
        return answerList.Count > 0;
    }

    /// <summary>Resets <see cref="ButterflyRate"/> to its initial value in this level.</summary>
    public void ResetButterflyRate() => ButterflyRate = tempButterflyRate;

    /// <summary>Sets the level's colours to those of its sub-world. Levels beyond the last world get the colours of the last world.</summary>
    private void SetColors(int world, int subWorld)
    {
        if (Data.MapData?.GetWorld(world) is not { } map) return;
        CellType = map.GetCellType(subWorld);
        PanColor = map.GetPanColor(subWorld);
    }

    /// <summary>Reads a JSON asset. Returns null if it doesn't exist or is damaged.</summary>
    private static T? ReadJson<T>(string folder, string name) where T : class
    {
        if (AppFacade.Instance.GetResourceManager.LoadLocalAsset<string>($"{folder}/{name}", name) is not { } text)
            return null;
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException error)
        {
            KeelLog.Log.Exception(error);
            return null;
        }
    }
}
