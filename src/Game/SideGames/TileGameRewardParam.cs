namespace Quillet.Game.SideGames;

/// <summary>The rewards that a page shows. The player already owns them.</summary>
public sealed record TileGameRewardParam(IReadOnlyList<Prize> Prizes)
{
    /// <param name="rewards">The id and the number of each reward, such as "19002,1;10000,20;".</param>
    public TileGameRewardParam(string rewards) : this(TileRewardItemData.ParsePrizes(rewards)) { }

    public TileGameRewardParam(int rewardId, int rewardCount) : this($"{rewardId},{rewardCount};") { }
}
