using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

// The gifts on the map. The player earns a gift by winning its level, and then opens it on the map.
public sealed partial class AdditionalGameManager
{
    /// <summary>
    /// Prizes from gifts that the player earned on the previous map, but didn't open there. The player has already received them, and the start
    /// page still has to show them.
    /// </summary>
    public IReadOnlyList<Prize> LeftoverPrizes { get; set; } = [];

    /// <summary>The levels whose gifts the player has opened.</summary>
    public List<int> OpenedGifts
    {
        get => ReadObject<List<int>>(PrefKeys.TileGameOpenedGifts);
        set => UPlayerPrefs.SetString(PrefKeys.TileGameOpenedGifts, JsonConvert.SerializeObject(value));
    }

    /// <summary>The next level that has a gift which the player hasn't earned yet. 0 if there is none.</summary>
    public int NextGiftLevel
    {
        get
        {
            foreach (var row in Tables.TileLevelConfigs)
                if (row.HasGift && row.Id >= MaxReachLevel) return row.Id;
            return 0;
        }
    }

    /// <summary>Returns whether a gift waits at this level: the player has earned it, but not opened it yet.</summary>
    public bool HasGift(int level)
    {
        // If the level doesn't exist, the table returns the first level instead. So compare the ids.
        var isGiftLevel = Tables.GetTileLevelConfigById(level) is { HasGift: true } row && row.Id == level;
        return isGiftLevel && level < MaxReachLevel && !OpenedGifts.Contains(level);
    }

    /// <summary>Returns the levels with gifts that the player can open now, in ascending order.</summary>
    public List<int> CheckPointGifts()
    {
        var openedGifts = OpenedGifts;
        var currentLevel = CurLevel;
        var unopenedGifts = Tables.TileLevelConfigs.Where(row => row.HasGift && row.Id < currentLevel && !openedGifts.Contains(row.Id));
        return [.. unopenedGifts.Select(static row => row.Id).Order()];
    }

    /// <summary>Opens a gift and gives its contents to the player. Returns false if the player hasn't earned it, or has already opened it.</summary>
    public bool TryOpenGift(int level, out IReadOnlyList<Prize> prizes)
    {
        prizes = [];
        if (!HasGift(level)) return false;
        OpenedGifts = [.. OpenedGifts, level];
        var gift = Tables.GetTileLevelConfigById(level)!.CheckpointReward;
        prizes = TileRewardItemData.ParsePrizes(gift);
        TilePropManager.Instance.AddProp(prizes);
        KeelLog.Log.Info("getRewards " + gift);
        BQAnalyReport.PutTileRewards(prizes, "Tile_LevelMap", $"TileCheckPoint_{level}", $"Tile-{EventId}-CheckPoint_{level}");
        return true;
    }

    /// <summary>Gives the player the contents of all earned gifts that are still unopened when a new map replaces the old one.</summary>
    private void ClaimLeftoverGifts(int week)
    {
        if (Tables.GetTileOpenConfigs().FirstOrDefault(row => row.Id == week) is not { } weekConfig) return;
        var openedGifts = OpenedGifts;
        // MaxReachLevel already belongs to the new map, so read the stored level of the old one.
        var maxLevel = UPlayerPrefs.GetInt(PrefKeys.TileGameMaxLevel);
        var unopenedGifts = Tables.GetLevels(weekConfig.PlayMode).Rows
            .Where(row => row.HasGift && row.Id < maxLevel && !openedGifts.Contains(row.Id));
        LeftoverPrizes = TileRewardItemData.AddUp(unopenedGifts.SelectMany(static row => TileRewardItemData.ParsePrizes(row.CheckpointReward)));
        if (LeftoverPrizes.Count == 0) return;
        TilePropManager.Instance.AddProp(LeftoverPrizes);
        BQAnalyReport.PutTileRewards(LeftoverPrizes, "Tile_LevelMap", "TileCheckPoint_rest", $"Tile-{week}-CheckPoint_rest");
    }
}
