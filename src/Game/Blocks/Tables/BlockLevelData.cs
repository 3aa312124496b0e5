using Newtonsoft.Json;

namespace Quillet.Game.Blocks;

/// <summary>
/// The levels of the journey and their boards, by number. The service changes or adds single ones. A target is made for its board, so
/// where it sends both, they come into force together or not at all.
/// </summary>
public sealed class BlockLevelData
{
    private const string Sheet = Const.LocalBlockJourneyLevelConfig;

    private readonly Part levels, boards;
    private bool awaitsBoth;

    public BlockLevelData() => (levels, boards) = (new(this, ReadLevels, GlobalEvents.E_BlockGameLoadOnlineBlockJourneyLevelConfig), new(this, ReadBoards));

    /// <summary>Take what the service has sent.</summary>
    public IConfigData Levels => levels;
    public IConfigData Boards => boards;

    public List<BlockJourneyLevel_Data> Rows { get => field ??= SheetData.Load<BlockJourneyLevel_Data>(Sheet); private set; }
    private Dictionary<int, string> BlockLevelDatas
    {
        get => field ??= AppFacade.Instance.GetResourceManager.LoadLocalAsset<Dictionary<int, string>>("config/tile/BlockLevels", "BlockLevels") ?? [];
        set;
    }

    /// <summary>An empty text where there is none.</summary>
    public string LoadBlockLevelById(int id) => BlockLevelDatas.GetValueOrDefault(id, "");

    /// <summary>To be told before either comes.</summary>
    public void SetWaitsForBoth(bool both) => awaitsBoth = both;

    private Action ReadLevels(string text)
    {
        var changes = SheetData.Read<List<BlockJourneyLevel_Data>>(text);
        var game = new GameManager(AppFacade.Instance.ConfigManager.Blocks, new Random());
        SheetData.ThrowOnError(changes.Where(row => GameMode_Journey.Create(game, row) is null).Select(static row => $"The target of level {row.ID} can't be read"));
        var rows = SheetData.Merge(Rows, changes, static row => row.ID);
        return () => Rows = rows;
    }

    private Action ReadBoards(string text)
    {
        var changes = SheetData.Read<Dictionary<int, string>>(text);
        SheetData.ThrowOnError(changes.Where(static board => !new ChessboardData().Deserialize(board.Value))
            .Select(static board => $"Board {board.Key} can't be read"));
        var merged = new Dictionary<int, string>(BlockLevelDatas);
        foreach (var (id, board) in changes) merged[id] = board;
        return () => BlockLevelDatas = merged;
    }

    private void Take()
    {
        if (awaitsBoth && !(levels.IsReady && boards.IsReady)) return;
        levels.Take();
        boards.Take();
    }

    /// <param name="read">Answers what to do when it comes into force.</param>
    /// <param name="loaded">The event that tells of it.</param>
    private sealed class Part(BlockLevelData owner, Func<string, Action> read, string? loaded = null) : IConfigData
    {
        private Action? ready;

        /// <summary>Whether it could be read, and waits.</summary>
        public bool IsReady => ready is not null;

        public void Take()
        {
            if (ready is null) return;
            ready();
            ready = null;
            Tell();
        }

        public bool OnLoadSuccess(string text)
        {
            KeelLog.Log.Info("Online BlockLevelDatas : " + text);
            try { ready = read(text); }
            catch (JsonException error)
            {
                OnLoadError(error.Message);
                return false;
            }
            owner.Take();
            return true;
        }

        public void OnLoadError(string error)
        {
            Log.Warn("BlockLevelDatas Load Error :" + error);
            Tell();
        }

        private void Tell()
        {
            if (loaded is not null) EventDispatcher.TriggerEvent(loaded);
        }
    }
}
