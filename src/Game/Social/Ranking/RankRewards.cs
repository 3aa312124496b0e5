namespace Quillet.Game;

/// <summary>The rewards of the weekly ranking, each as a text in the form "kind:amount".</summary>
public static class RankRewards
{
    /// <summary>The rewards for rank 1, 2 and 3, for ranks up to 10, 100, 500 and 1,000, and for all other players.</summary>
    public static string[] All => (Data.SourceData ?? new()).RankRewardCoins.Split('|');

    /// <summary>Returns the reward for a rank, or an empty text if none is configured.</summary>
    /// <param name="rank">The player's rank, counted from 1. 0 if the player has no rank.</param>
    public static string Get(int rank) => All.ElementAtOrDefault(GetIndex(rank)) ?? "";

    private static int GetIndex(int rank) => rank switch
    {
        < 1 or > 1000 => 7,
        <= 3 => rank - 1,
        <= 10 => 3,
        <= 100 => 4,
        <= 500 => 5,
        _ => 6,
    };
}
