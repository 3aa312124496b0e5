namespace Quillet.Game.SideGames;

/// <summary>The parameter of pages that show rewards. The rewards have already been credited.</summary>
public sealed record TileGameRewardParam(IReadOnlyList<Prize> Prizes)
{
    /// <param name="rewards">Pairs of id and count: "19002,1;10000,20;"</param>
    public TileGameRewardParam(string rewards) : this(TileRewardItemData.ParsePrizes(rewards)) { }

    public TileGameRewardParam(int rewardId, int rewardCount) : this($"{rewardId},{rewardCount};") { }

    /// <summary>The prizes with the ids that tables and reports use.</summary>
    public IEnumerable<TileRewardItemData> RewardItems =>
        Prizes.Select(static prize => new TileRewardItemData(TileRewardItemData.GetId(prize.Kind), prize.Count));
}
