using Newtonsoft.Json;

namespace Quillet.Game.Blocks;

/// <summary>
/// The levels of the block puzzle and their boards. The service can change or add some of them. A level's target must match its board, so changes to
/// levels and boards are only applied together.
/// </summary>
public sealed class BlockLevelData
{
    private const string Sheet = Const.LocalBlockJourneyLevelConfig;

    private readonly PendingUpdate levels, boards;
    private bool appliesTogether;

    public BlockLevelData()
    {
        levels = new(this, ParseLevels, GlobalEvents.E_BlockGameLoadOnlineBlockJourneyLevelConfig);
        boards = new(this, ParseBoards);
    }

    /// <summary>Receives changes to the levels from the service.</summary>
    public IConfigData LevelUpdates => levels;

    /// <summary>Receives changes to the boards from the service.</summary>
    public IConfigData BoardUpdates => boards;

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

    private Action ParseLevels(string text)
    {
        var changes = SheetData.Parse<List<BlockJourneyLevel_Data>>(text);
        var game = new GameManager(AppFacade.Instance.ConfigManager.Blocks, new Random());
        SheetData.ThrowFirstError(changes.Where(row => GameMode_Journey.Create(game, row) is null)
            .Select(static row => $"The target of level {row.ID} can't be read"));
        var rows = SheetData.Merge(LevelRows, changes, static row => row.ID);
        return () => LevelRows = rows;
    }

    private Action ParseBoards(string text)
    {
        var changes = SheetData.Parse<Dictionary<int, string>>(text);
        SheetData.ThrowFirstError(changes.Where(static board => !new ChessboardData().Deserialize(board.Value))
            .Select(static board => $"Board {board.Key} can't be read"));
        var merged = new Dictionary<int, string>(BoardTexts);
        foreach (var (id, board) in changes) merged[id] = board;
        return () => BoardTexts = merged;
    }

    private void ApplyUpdates()
    {
        if (appliesTogether && !(levels.IsReady && boards.IsReady)) return;
        levels.Apply();
        boards.Apply();
    }

    /// <summary>Changes to levels or boards that the service has sent.</summary>
    /// <param name="parse">Parses the changes and returns an action that applies them. Throws a <see cref="JsonException"/> if they are invalid.</param>
    /// <param name="loadedEvent">The event to trigger after the changes were applied or have failed.</param>
    private sealed class PendingUpdate(BlockLevelData owner, Func<string, Action> parse, string? loadedEvent = null) : IConfigData
    {
        private Action? apply;

        /// <summary>Whether there are valid changes that haven't been applied yet.</summary>
        public bool IsReady => apply is not null;

        public void Apply()
        {
            if (apply is null) return;
            apply();
            apply = null;
            TriggerLoadedEvent();
        }

        public bool OnLoadSuccess(string text)
        {
            KeelLog.Log.Info("Online BlockLevelDatas : " + text);
            try { apply = parse(text); }
            catch (JsonException error)
            {
                OnLoadError(error.Message);
                return false;
            }
            owner.ApplyUpdates();
            return true;
        }

        public void OnLoadError(string error)
        {
            Log.Warn("BlockLevelDatas Load Error :" + error);
            TriggerLoadedEvent();
        }

        private void TriggerLoadedEvent()
        {
            if (loadedEvent is not null) EventDispatcher.TriggerEvent(loadedEvent);
        }
    }
}
