using Quillet.Game.Blocks;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game;

/// <summary>Provides the configuration tables of the puzzle games, including updates from the service.</summary>
public sealed partial class ConfigManager : Component
{
    private TileTables tables = new();

    private static AdditionalGameManager SideGames => AppFacade.Instance.AdditionalGameManager;

    public void Init()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineOpenConfig, OnWeeksChanged);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineLevelConfig, OnLevelsChanged);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameOpen, OnGameOpened);
        RequestTables();
    }

    /// <summary>Requests newer versions of the tables from the service.</summary>
    public void RequestTables() => StartCoroutine(UpdateTables());

    /// <summary>The times at which the puzzle games can be played.</summary>
    public IReadOnlyList<TileOpenConfig_Data> GetTileOpenConfigs() => tables.Weeks.Rows;

    /// <summary>The current tables of the blocks game.</summary>
    public BlockTables Blocks => tables.Blocks;

    /// <summary>Returns the levels of a puzzle game.</summary>
    public TileLevelConfig GetLevels(int playMode) => tables.Levels.GetLevels(playMode);

    /// <summary>The configuration of each page of the puzzle games, by the page's name.</summary>
    public Dictionary<string, UISystemConfig_Data> Pages =>
        field ??= SheetData.Load<UISystemConfig_Data>(Const.LocalUISystemConfig).ToDictionary(static row => row.Name);

    public UISystemConfig_Data? GetUISystemConfigByName(string name) => Pages.GetValueOrDefault(name);

    // ---- the levels of the puzzle game that is open ----

    private TileLevelConfig CurrentLevels => GetLevels(SideGames.PlayMode);

    public IReadOnlyList<TileLevelConfig_Data> TileLevelConfigs => CurrentLevels.Rows;
    public int BeginLevelId => CurrentLevels.BeginLevelId;
    public int EndLevelId => CurrentLevels.EndLevelId;

    /// <summary>Returns the level with this id. If it doesn't exist, returns the first level; null only if the game has no levels.</summary>
    public TileLevelConfig_Data? GetTileLevelConfigById(int levelId) => CurrentLevels.FindOrFirst(levelId);

    /// <summary>Returns the board with this number, or null if it can't be played.</summary>
    /// <param name="findError">A function that returns why a board can't be won, or null if it can.</param>
    public DataAsset? LoadTileLevelDataByLevel(int level, Func<DataAsset, string?> findError) => tables.Boards.Find(level, findError);

    /// <summary>Returns the price in coins for playing on after a loss in the current level.</summary>
    /// <param name="replayCount">How often the player has already paid to play on in this level.</param>
    public int GetLevelReplayCoin(int replayCount)
    {
        if (GetTileLevelConfigById(SideGames.PlayingLevel) is not { } row) return 0;
        if (SideGames.NeedRollBack) return row.ReplayCoin;
        return replayCount switch
        {
            0 => row.PlayonCoin1,
            1 => row.PlayonCoin2,
            2 => row.PlayonCoin3,
            _ => row.PlayonCoin4,
        };
    }

    /// <summary>Returns the layout of a level of the bowl game. A layout from the service has priority over the one that ships with the game.</summary>
    public Tile3dLevelData? LoadTile3DLevelMapByLevel(int level) => tables.Layouts.Tile3dlevelMapDatas.GetValueOrDefault(level)
        ?? AppFacade.Instance.GetResourceManager.LoadLocalAsset<Tile3dLevelData>($"Tile3D/Levels/{level}", $"{level}");

    private static void OnWeeksChanged() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshOpenTime);
    private static void OnGameOpened() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);

    private static void OnLevelsChanged()
    {
        if (SideGames is { IsDuringOpenTime: true }) OnGameOpened();
    }
}
