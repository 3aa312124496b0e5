namespace Quillet.Game.SideGames;

/// <summary>The rewards that a page shows. The player already owns them.</summary>
public sealed record TileGameRewardParam(IReadOnlyList<Prize> Prizes)
{
    /// <param name="rewards">The id and the number of each reward, such as "19002,1;10000,20;".</param>
    public TileGameRewardParam(string rewards) : this(TileRewardItemData.ParsePrizes(rewards)) { }

    public TileGameRewardParam(int rewardId, int rewardCount) : this($"{rewardId},{rewardCount};") { }

    /// <summary>The rewards, with the ids that tables and reports use.</summary>
    public IEnumerable<TileRewardItemData> RewardItems =>
        Prizes.Select(static prize => new TileRewardItemData(TileRewardItemData.GetId(prize.Kind), prize.Count));
}
