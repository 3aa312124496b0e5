namespace Quillet.Game.SideGames;

/// <summary>What the pages of rewards are opened with. All of it is the player's already.</summary>
public sealed record TileGameRewardParam(IReadOnlyList<Prize> Prizes)
{
    /// <param name="rewards">"19002,1;10000,20;"</param>
    public TileGameRewardParam(string rewards) : this(TileRewardItemData.ParsePrizes(rewards)) { }
    public TileGameRewardParam(int rewardId, int rewardCount) : this($"{rewardId},{rewardCount};") { }

    /// <summary>The same by the ids of tables and reports.</summary>
    public IEnumerable<TileRewardItemData> rewardItemDatas =>
        Prizes.Select(static prize => new TileRewardItemData(TileRewardItemData.GetId(prize.Kind), prize.Count));
}
