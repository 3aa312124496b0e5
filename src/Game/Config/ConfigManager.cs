using Quillet.Game.Blocks;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game;

/// <summary>The tables of the puzzle games, as the service has them now.</summary>
public sealed partial class ConfigManager : Component
{
    private const int LastPrice = 3;

    private TileTables tables = new();
    private List<TileShopConfig_Data>? products;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public void Init()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineOpenConfig, OnWeeksChanged);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineLevelConfig, OnLevelsChanged);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameOpen, OnGameOpened);
        RequestTables();
    }

    /// <summary>The service may have newer ones.</summary>
    public void RequestTables() => StartCoroutine(TryToLoadOnlineConfig());

    /// <summary>When each of the games is open.</summary>
    public IReadOnlyList<TileOpenConfig_Data> GetTileOpenConfigs() => tables.Weeks.Rows;

    /// <summary>What a game of blocks is played with, as it stands now.</summary>
    public BlockTables Blocks => tables.Blocks;

    /// <summary>Those of the game with that number.</summary>
    public TileLevelConfig GetLevels(int playMode) => tables.Levels.GetLevels(playMode);

    // ---- the levels of the open game ----

    public IReadOnlyList<TileLevelConfig_Data> TileLevelConfigs => GetLevels(Hub.PlayMode).Rows;
    public int BeginLevelId => GetLevels(Hub.PlayMode).BeginLevelId;
    public int EndLevelId => GetLevels(Hub.PlayMode).EndLevelId;
    public int GetTileLevelConfigCount() => TileLevelConfigs.Count;

    /// <summary>The first one for an id that there isn't; none only where the game has no levels.</summary>
    public TileLevelConfig_Data? GetTileLevelConfigById(int levelId) => GetLevels(Hub.PlayMode).FindOrFirst(levelId);

    public string GetTileLevelRewardById(int levelId) => GetTileLevelConfigById(levelId)?.LevelReward ?? "";
    public int GetSelectedLevelReplayCoin(int levelId) => GetTileLevelConfigById(levelId)?.ReplayCoin ?? 0;
    /// <summary>The board with that number; none when it can't be played.</summary>
    /// <param name="fault">Why it can't be won in the game that asks.</param>
    public DataAsset? LoadTileLevelDataByLevel(int level, Func<DataAsset, string?> fault) => tables.Boards.Find(level, fault);
    public int GetTileLevelScale(int levelId) => GetTileLevelConfigById(levelId)?.Scale ?? 0;

    /// <summary>What it costs to go on with the level in play.</summary>
    /// <param name="replayCount">How often that was paid for in this level.</param>
    public int GetLevelReplayCoin(int replayCount)
    {
        if (GetTileLevelConfigById(Hub.PlayingLevel) is not { } row) return 0;
        if (Hub.NeedRollBack) return row.ReplayCoin;
        return Math.Min(replayCount, LastPrice) switch { 0 => row.PlayonCoin1, 1 => row.PlayonCoin2, 2 => row.PlayonCoin3, _ => row.PlayonCoin4 };
    }

    /// <summary>What lies in the bowl of a 3D level: as the service has it, or as it is shipped.</summary>
    public Tile3dLevelData? LoadTile3DLevelMapByLevel(int level) => tables.Layouts.Tile3dlevelMapDatas.GetValueOrDefault(level)
        ?? AppFacade.Instance.GetResourceManager.LoadLocalAsset<Tile3dLevelData>($"Tile3D/Levels/{level}", $"{level}");

    // ---- their shop and their pages ----

    public IReadOnlyList<TileShopConfig_Data> GetTileShopConfig() => products ??= SheetData.Load<TileShopConfig_Data>(Const.LocalTileShopConfig);
    public TileShopConfig_Data? GetTileShopConfigByProductId(string productId) => GetTileShopConfig().FirstOrDefault(row => row.ProductID == productId);
    /// <summary>The packs of the open game.</summary>
    public List<TileShopConfig_Data> GetTileShopConfigInShop() =>
        [.. GetTileShopConfig().Where(static row => row.GiftType == "TileShop" && row.ShowLocation == Hub.PlayMode)];
    public TileShopConfig_Data? GetTileShopConfigSinglePropByPropId(int propId) =>
        GetTileShopConfig().FirstOrDefault(row => row.GiftType == "TileSingleProp" && row.GiftContent == propId);

    /// <summary>By their names.</summary>
    public Dictionary<string, UISystemConfig_Data> Pages =>
        field ??= SheetData.Load<UISystemConfig_Data>(Const.LocalUISystemConfig).ToDictionary(static row => row.Name);
    public UISystemConfig_Data? GetUISystemConfigByName(string name) => Pages.GetValueOrDefault(name);

    private static void OnWeeksChanged() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshOpenTime);
    private static void OnGameOpened() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);

    private static void OnLevelsChanged()
    {
        if (Hub is { IsDuringOpenTime: true }) OnGameOpened();
    }
}
