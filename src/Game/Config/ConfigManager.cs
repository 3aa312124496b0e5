using Quillet.Game.Blocks;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game;

/// <summary>Provides the tables of the puzzle games, including updates from the service.</summary>
public sealed partial class ConfigManager : Component
{
    // The kinds of products in the table of the shop
    private const string ShopPack = "TileShop", SingleProp = "TileSingleProp";

    private TileTables tables = new();
    private List<TileShopConfig_Data>? products;

    private static AdditionalGameManager SideGames => AppFacade.Instance.AdditionalGameManager;

    public void Init()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineOpenConfig, OnWeeksChanged);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineLevelConfig, OnLevelsChanged);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameOpen, OnGameOpened);
        RequestTables();
    }

    /// <summary>Requests updates of the tables from the service.</summary>
    public void RequestTables() => StartCoroutine(LoadOnlineTables());

    /// <summary>The times at which the games are open.</summary>
    public IReadOnlyList<TileOpenConfig_Data> GetTileOpenConfigs() => tables.Weeks.Rows;

    /// <summary>The current tables of the blocks game.</summary>
    public BlockTables Blocks => tables.Blocks;

    /// <summary>Returns the levels of a game.</summary>
    public TileLevelConfig GetLevels(int playMode) => tables.Levels.GetLevels(playMode);

    // ---- the levels of the puzzle game that is open ----

    public IReadOnlyList<TileLevelConfig_Data> TileLevelConfigs => GetLevels(SideGames.PlayMode).Rows;
    public int BeginLevelId => GetLevels(SideGames.PlayMode).BeginLevelId;
    public int EndLevelId => GetLevels(SideGames.PlayMode).EndLevelId;

    /// <summary>Returns the level with this id, or the first level if there is none. Null only if the game has no levels.</summary>
    public TileLevelConfig_Data? GetTileLevelConfigById(int levelId) => GetLevels(SideGames.PlayMode).FindOrFirst(levelId);

    /// <summary>Returns the board with this number, or null if it can't be played.</summary>
    /// <param name="findError">Returns why a board can't be won in the current game, or null if it can.</param>
    public DataAsset? LoadTileLevelDataByLevel(int level, Func<DataAsset, string?> findError) => tables.Boards.Find(level, findError);

    /// <summary>Returns the price for playing on in the current level.</summary>
    /// <param name="replayCount">How often the player has already paid for that in this level.</param>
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

    /// <summary>Returns the layout of a level of the bowl game: the service's version if there is one, or otherwise the shipped one.</summary>
    public Tile3dLevelData? LoadTile3DLevelMapByLevel(int level) => tables.Layouts.Tile3dlevelMapDatas.GetValueOrDefault(level)
        ?? AppFacade.Instance.GetResourceManager.LoadLocalAsset<Tile3dLevelData>($"Tile3D/Levels/{level}", $"{level}");

    // ---- the shop and the pages of the puzzle games ----

    /// <summary>Returns the products of all puzzle games.</summary>
    public IReadOnlyList<TileShopConfig_Data> GetTileShopConfig() => products ??= SheetData.Load<TileShopConfig_Data>(Const.LocalTileShopConfig);

    public TileShopConfig_Data? GetTileShopConfigByProductId(string productId) => GetTileShopConfig().FirstOrDefault(row => row.ProductID == productId);

    /// <summary>Returns the packs in the shop of the current game.</summary>
    public List<TileShopConfig_Data> GetTileShopConfigInShop() =>
        [.. GetTileShopConfig().Where(static row => row.GiftType == ShopPack && row.ShowLocation == SideGames.PlayMode)];

    /// <summary>Returns the product with which the player buys a single prop, such as a shuffle; null if it isn't for sale.</summary>
    public TileShopConfig_Data? GetTileShopConfigSinglePropByPropId(int propId) =>
        GetTileShopConfig().FirstOrDefault(row => row.GiftType == SingleProp && row.GiftContent == propId);

    /// <summary>The pages of the puzzle games by name.</summary>
    public Dictionary<string, UISystemConfig_Data> Pages =>
        field ??= SheetData.Load<UISystemConfig_Data>(Const.LocalUISystemConfig).ToDictionary(static row => row.Name);

    public UISystemConfig_Data? GetUISystemConfigByName(string name) => Pages.GetValueOrDefault(name);

    private static void OnWeeksChanged() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshOpenTime);
    private static void OnGameOpened() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);

    private static void OnLevelsChanged()
    {
        if (SideGames is { IsDuringOpenTime: true }) OnGameOpened();
    }
}
