namespace Quillet.Game.SideGames;

// The gifts on the map, each for the first win of its level.
public sealed partial class AdditionalGameManager
{
    /// <summary>Whether a gift was earned and still waits.</summary>
    public bool HasGift(int level) => Tables.GetTileLevelConfigById(level) is { Checkpoint: 1 } row && row.Id == level && level < MaxReachLevel && !OpenedGifts.Contains(level);

    /// <summary>The level of the next gift that isn't earned yet; 0 for none.</summary>
    public int NextGift
    {
        get
        {
            foreach (var row in Tables.TileLevelConfigs)
                if (row.Checkpoint == 1 && row.Id >= MaxReachLevel) return row.Id;
            return 0;
        }
    }

    /// <summary>Opens a gift. It is given and noted in this very frame; a second time there is nothing in it.</summary>
    public bool TakeGift(int level, out IReadOnlyList<Prize> prizes)
    {
        prizes = [];
        if (!HasGift(level)) return false;
        OpenedGifts = [.. OpenedGifts, level];
        var gift = Tables.GetTileLevelConfigById(level)!.CheckpointReward;
        prizes = TileRewardItemData.Prizes(gift);
        TilePropManager.Instance.AddProp(prizes);
        KeelLog.Log.Info("getRewards " + gift);
        BQAnalyReport.PutTilePrizes(prizes, "Tile_LevelMap", $"TileCheckPoint_{level}", $"Tile-{EventId}-CheckPoint_{level}");
        return true;
    }
}
