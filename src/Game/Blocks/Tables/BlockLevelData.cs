using Newtonsoft.Json;

namespace Quillet.Game.Blocks;

/// <summary>
/// The levels of the block puzzle and their boards. The service can change or add some of them. A level's target must match its board, so changes to
/// levels and boards are only applied together.
/// </summary>
public sealed class BlockLevelData
{
    private const string Sheet = Const.LocalBlockJourneyLevelConfig;

    private bool appliesTogether;

    // Changes that the service has sent, already combined with the present levels and boards. Null if there are none, or if they were applied.
    private List<BlockJourneyLevel_Data>? newLevels;
    private Dictionary<int, string>? newBoards;

    public BlockLevelData()
    {
        LevelUpdates = new Receiver(ParseLevels, ApplyUpdates, OnLevelsLoaded);
        BoardUpdates = new Receiver(ParseBoards, ApplyUpdates, onFailed: static () => { });
    }

    /// <summary>Receives changes to the levels from the service.</summary>
    public IConfigData LevelUpdates { get; }

    /// <summary>Receives changes to the boards from the service.</summary>
    public IConfigData BoardUpdates { get; }

    public List<BlockJourneyLevel_Data> LevelRows { get => field ??= SheetData.Load<BlockJourneyLevel_Data>(Sheet); private set; }

    /// <summary>The boards by their numbers, as texts in the format of <see cref="ChessboardData.Serialize"/>.</summary>
    private Dictionary<int, string> BoardTexts
    {
        get => field ??= AppFacade.Instance.GetResourceManager.LoadLocalAsset<Dictionary<int, string>>("config/tile/BlockLevels", "BlockLevels") ?? [];
        set;
    }

    /// <summary>Returns the board with this number as a text, or an empty text if there is none.</summary>
    public string LoadBlockLevelById(int id) => BoardTexts.GetValueOrDefault(id, "");

    /// <summary>
    /// Sets whether the service will send changes to both the levels and the boards. If so, they are only applied together. Call this before the
    /// changes arrive.
    /// </summary>
    public void SetAppliesTogether(bool value) => appliesTogether = value;

    private static void OnLevelsLoaded() => EventDispatcher.TriggerEvent(GlobalEvents.E_BlockGameLoadOnlineBlockJourneyLevelConfig);

    private void ParseLevels(string text)
    {
        var changes = SheetData.Parse<List<BlockJourneyLevel_Data>>(text);
        var game = new GameManager(AppFacade.Instance.ConfigManager.Blocks, new Random());
        SheetData.ThrowFirstError(changes.Where(row => GameMode_Journey.Create(game, row) is null)
            .Select(static row => $"The target of level {row.ID} can't be read"));
        newLevels = SheetData.Merge(LevelRows, changes, static row => row.ID);
    }

    private void ParseBoards(string text)
    {
        var changes = SheetData.Parse<Dictionary<int, string>>(text);
        SheetData.ThrowFirstError(changes.Where(static board => !new ChessboardData().Deserialize(board.Value))
            .Select(static board => $"Board {board.Key} can't be read"));
        var merged = new Dictionary<int, string>(BoardTexts);
        foreach (var (id, board) in changes) merged[id] = board;
        newBoards = merged;
    }

    private void ApplyUpdates()
    {
        if (appliesTogether && (newLevels is null || newBoards is null)) return;
        if (newLevels is not null)
        {
            LevelRows = newLevels;
            newLevels = null;
            OnLevelsLoaded();
        }
        if (newBoards is not null)
        {
            BoardTexts = newBoards;
            newBoards = null;
        }
    }

    /// <summary>Receives changes to either the levels or the boards.</summary>
    /// <param name="parse">Parses and stores the changes. Throws a <see cref="JsonException"/> if they are invalid.</param>
    /// <param name="apply">Called when valid changes have arrived.</param>
    private sealed class Receiver(Action<string> parse, Action apply, Action onFailed) : IConfigData
    {
        public bool OnLoadSuccess(string text)
        {
            KeelLog.Log.Info("Online BlockLevelDatas : " + text);
            try { parse(text); }
            catch (JsonException error)
            {
                OnLoadError(error.Message);
                return false;
            }
            apply();
            return true;
        }

        public void OnLoadError(string error)
        {
            Log.Warn("BlockLevelDatas Load Error :" + error);
            onFailed();
        }
    }
}
