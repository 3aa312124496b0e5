namespace Quillet.Game;

/// <summary>Pictures of piles of coins. The more coins, the higher the pile.</summary>
public static class CoinPile
{
    /// <summary>The smallest number of coins for each picture.</summary>
    private static readonly int[] Steps = [0, 600, 1500, 3000, 8000];

    public static Picture GetPicture(int coins) => $"shop/coins-{Steps.Count(step => coins >= step)}";
}
