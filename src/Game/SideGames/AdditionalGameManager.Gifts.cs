namespace Quillet.Game.SideGames;

// The gifts on the map. The player earns each by winning its level for the first time, and opens it on the map.
public sealed partial class AdditionalGameManager
{
    /// <summary>
    /// The contents of gifts that the player earned in an earlier week, but didn't open. They were credited when the map was reset, and are
    /// kept here until the start page has shown them.
    /// </summary>
    public IReadOnlyList<Prize> LeftoverPrizes { get; set; } = [];

    /// <summary>The level of the next gift that the player hasn't earned yet; 0 if there is none.</summary>
    public int NextGiftLevel
    {
        get
        {
            foreach (var row in Tables.TileLevelConfigs)
                if (row.HasGift && row.Id >= MaxReachLevel) return row.Id;
            return 0;
        }
    }

    /// <summary>Returns whether the level has a gift that the player has earned but not opened yet.</summary>
    public bool HasGift(int level)
    {
        // For unknown levels, the table returns the first one.
        var isGiftLevel = Tables.GetTileLevelConfigById(level) is { HasGift: true } row && row.Id == level;
        return isGiftLevel && level < MaxReachLevel && !OpenedGifts.Contains(level);
    }

    /// <summary>Opens a gift and credits its contents at once. Returns false if the gift isn't earned yet or was already opened.</summary>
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

    /// <summary>Credits the contents of all gifts that the player earned in an earlier week, but didn't open.</summary>
    private void ClaimLeftoverGifts(int week)
    {
        if (Tables.GetTileOpenConfigs().FirstOrDefault(row => row.Id == week) is not { } weekConfig) return;
        var openedGifts = OpenedGifts;
        // Read from the store, because MaxReachLevel already returns the first level of the new map.
        var maxLevel = UPlayerPrefs.GetInt(PrefKeys.TileGameMaxLevel);
        var unopenedGifts = Tables.GetLevels(weekConfig.PlayMode).Rows
            .Where(row => row.HasGift && row.Id < maxLevel && !openedGifts.Contains(row.Id));
        LeftoverPrizes = [.. unopenedGifts.SelectMany(static row => TileRewardItemData.ParsePrizes(row.CheckpointReward))
            .GroupBy(static prize => prize.Kind, static (kind, prizes) => new Prize(kind, prizes.Sum(static prize => prize.Count)))];
        if (LeftoverPrizes.Count == 0) return;
        TilePropManager.Instance.AddProp(LeftoverPrizes);
        BQAnalyReport.PutTileRewards(LeftoverPrizes, "Tile_LevelMap", "TileCheckPoint_rest", $"Tile-{week}-CheckPoint_rest");
    }
}
