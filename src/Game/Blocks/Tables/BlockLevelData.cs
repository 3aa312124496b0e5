using Newtonsoft.Json;

namespace Quillet.Game.Blocks;

/// <summary>
/// The levels of the block puzzle and their boards. The service can change or add some of them. A level's target must match its board, so changes to
/// levels and boards are only applied together.
/// </summary>
public sealed class BlockLevelData
{
    private const string Sheet = Const.LocalBlockJourneyLevelConfig;

    private readonly TableUpdate<List<BlockJourneyLevel_Data>> levelUpdate;
    private readonly TableUpdate<Dictionary<int, string>> boardUpdate;
    private bool appliesTogether;

    public BlockLevelData()
    {
        levelUpdate = new(ParseLevels, ApplyUpdates, OnLevelsLoaded)
        {
            ReceivedLog = "Online BlockJourneyLevel : ", ErrorLog = "BlockJourneyLevelData Load Error :",
        };
        boardUpdate = new(ParseBoards, ApplyUpdates, onFailed: static () => { })
        {
            ReceivedLog = "Online BlockLevelDatas : ", ErrorLog = "BlockLevelDatas Load Error :",
        };
    }

    /// <summary>Receives changes to the levels from the service.</summary>
    public IConfigData LevelUpdates => levelUpdate;

    /// <summary>Receives changes to the boards from the service.</summary>
    public IConfigData BoardUpdates => boardUpdate;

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

    private List<BlockJourneyLevel_Data> ParseLevels(string text)
    {
        var changes = SheetData.Parse<List<BlockJourneyLevel_Data>>(text);
        var game = new GameManager(AppFacade.Instance.ConfigManager.Blocks, new Random());
        SheetData.ThrowFirstError(changes.Where(row => GameMode_Journey.Create(game, row) is null)
            .Select(static row => $"The target of level {row.ID} can't be read"));
        return SheetData.Merge(LevelRows, changes, static row => row.ID);
    }

    private Dictionary<int, string> ParseBoards(string text)
    {
        var changes = SheetData.Parse<Dictionary<int, string>>(text);
        SheetData.ThrowFirstError(changes.Where(static board => !new ChessboardData().Deserialize(board.Value))
            .Select(static board => $"Board {board.Key} can't be read"));
        var merged = new Dictionary<int, string>(BoardTexts);
        foreach (var (id, board) in changes) merged[id] = board;
        return merged;
    }

    private void ApplyUpdates()
    {
        if (appliesTogether && !(levelUpdate.HasArrived && boardUpdate.HasArrived)) return;
        if (levelUpdate.Take() is { } levels)
        {
            LevelRows = levels;
            OnLevelsLoaded();
        }
        if (boardUpdate.Take() is { } boards) BoardTexts = boards;
    }

    /// <summary>Receives changes to a table from the service, and keeps them until they are applied.</summary>
    /// <param name="parse">Returns the table with the changes. Throws a <see cref="JsonException"/> if they are invalid.</param>
    /// <param name="onReceived">Called when valid changes have arrived.</param>
    private sealed class TableUpdate<T>(Func<string, T> parse, Action onReceived, Action onFailed) : IConfigData where T : class
    {
        private T? changedTable;

        // The texts in the log before the received changes and before an error
        public required string ReceivedLog { get; init; }
        public required string ErrorLog { get; init; }

        public bool HasArrived => changedTable is not null;

        /// <summary>Returns the table with the changes, but only once. Returns null if there are no new changes.</summary>
        public T? Take()
        {
            var table = changedTable;
            changedTable = null;
            return table;
        }

        public bool OnLoadSuccess(string text)
        {
            KeelLog.Log.Info(ReceivedLog + text);
            try { changedTable = parse(text); }
            catch (JsonException error)
            {
                OnLoadError(error.Message);
                return false;
            }
            onReceived();
            return true;
        }

        public void OnLoadError(string error)
        {
            Log.Warn(ErrorLog + error);
            onFailed();
        }
    }
}
