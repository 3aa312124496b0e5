namespace Quillet.Game.SideGames;

// The gifts on the map, each for the first win of its level.
public sealed partial class AdditionalGameManager
{
    /// <summary>Whether a gift was earned and still waits.</summary>
    public bool HasGift(int level) => Tables.GetTileLevelConfigById(level) is { Checkpoint: 1 } row && row.Id == level
        && level < MaxReachLevel && !OpenedGifts.Contains(level);

    /// <summary>What lay in gifts of another week when the player left its map for this one, until it has been shown.</summary>
    public IReadOnlyList<Prize> LeftoverPrizes { get; set; } = [];

    /// <summary>The level of the next gift that isn't earned yet; 0 for none.</summary>
    public int NextGiftLevel
    {
        get
        {
            foreach (var row in Tables.TileLevelConfigs)
                if (row.Checkpoint == 1 && row.Id >= MaxReachLevel) return row.Id;
            return 0;
        }
    }

    /// <summary>Opens a gift. It is given and noted in this very frame; a second time there is nothing in it.</summary>
    public bool TryOpenGift(int level, out IReadOnlyList<Prize> prizes)
    {
        prizes = [];
        if (!HasGift(level)) return false;
        OpenedGifts = [.. OpenedGifts, level];
        var gift = Tables.GetTileLevelConfigById(level)!.CheckpointReward;
        prizes = TileRewardItemData.ParsePrizes(gift);
        TilePropManager.Instance.AddProp(prizes);
        KeelLog.Log.Info("getRewards " + gift);
        BQAnalyReport.PutTilePrizes(prizes, "Tile_LevelMap", $"TileCheckPoint_{level}", $"Tile-{EventId}-CheckPoint_{level}");
        return true;
    }

    private void TakeRest(int week)
    {
        if (Tables.GetTileOpenConfigs().FirstOrDefault(row => row.Id == week) is not { } open) return;
        var (opened, next) = (OpenedGifts, UPlayerPrefs.GetInt(PrefKeys.TileGameMaxLevel));
        var left = Tables.GetLevels(open.PlayMode).Rows.Where(row => row.Checkpoint == 1 && row.Id < next && !opened.Contains(row.Id));
        LeftoverPrizes = [.. left.SelectMany(static row => TileRewardItemData.ParsePrizes(row.CheckpointReward))
            .GroupBy(static prize => prize.Kind, static (what, prizes) => new Prize(what, prizes.Sum(static prize => prize.Count)))];
        if (LeftoverPrizes.Count == 0) return;
        TilePropManager.Instance.AddProp(LeftoverPrizes);
        BQAnalyReport.PutTilePrizes(LeftoverPrizes, "Tile_LevelMap", "TileCheckPoint_rest", $"Tile-{week}-CheckPoint_rest");
    }
}
