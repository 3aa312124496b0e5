using Quillet.Game.SideGames;
using static Quillet.Game.SideGames.TileGamePropId;

namespace Quillet.Tools.Puzzles;

/// <summary>
/// Rewards, gifts, packs and prices of the puzzle games. All amounts are derived from the price of a heart and from the value of each prop.
/// </summary>
internal static class PuzzleEconomy
{
    public const int HeartPrice = HeartManager.Price;

    // Rewards and prices, as shares of the price of a heart
    private const double LevelShare = 0.075, HardLevelShare = 0.4, GiftShare = 0.9, ReplayShare = 0.25;
    private static readonly double[] PlayOnShares = [0.5, 0.75, 1, 1.25];

    private const double CoinsPerDollar = 400;

    /// <summary>The packs of each shop: their price in dollars, and by how much their value exceeds <see cref="CoinsPerDollar"/>.</summary>
    private static readonly (double Price, double ValueFactor)[] ShopPacks = [(1.99, 1.2), (4.99, 1.5), (9.99, 2)];

    private const double OfferPrice = 0.99, OfferValueFactor = 1.2;

    /// <summary>The props of each game by play mode, the cheapest first.</summary>
    private static readonly Dictionary<int, (int Id, int Coins)[]> PropsByGame = new Dictionary<int, int[]>
    {
        [0] = [TILE_REVOCATION_ID, TILE_SHUFFLE_ID, TILE_MAGNETITE_ID],
        [1] = [TILE_FLIPHINT_ID, TILE_TIMEFREEZE_ID, TILE_FLIPSHOWBLOCK_ID],
        [2] = [TILE_HINTNEW_ID, TILE_RESTORE_ID, TILE_MAGNETNEW_ID],
        [3] = [TILE3D_REVERT, TILE3D_SHUFFLE, TILE3D_FROZEN, TILE3D_MAGNET],
        [4] = [BLOCK_ROTATE, BLOCK_SHUFFLE, BLOCK_BOMB],
        [5] = [JAM3D_REVERT, JAM3D_SHUFFLE, JAM3D_REPLACE],
    }.ToDictionary(static game => game.Key, static game => Array.ConvertAll(game.Value, static id => (id, TileProp.GetCoinValue(id))));

    public static IEnumerable<int> PlayModes => PropsByGame.Keys;
    public static IEnumerable<int> GetProps(int playMode) => PropsByGame[playMode].Select(static prop => prop.Id);

    public static int ReplayPrice => RoundToFive(HeartPrice * ReplayShare);

    /// <summary>The prices for playing on after a loss: for the first time, the second, the third, and all further ones.</summary>
    public static int[] PlayOnPrices => [.. PlayOnShares.Select(static share => RoundToFive(HeartPrice * share))];

    /// <summary>Returns a few coins, and for a hard level the cheapest prop as well.</summary>
    public static string GetLevelReward(int playMode, int level) => LevelPlan.IsHard(level)
        ? FormatReward(HeartPrice * HardLevelShare, PropsByGame[playMode][..1], 1)
        : FormatReward(HeartPrice * LevelShare, [], 0);

    /// <summary>
    /// Returns two props, and coins if the props are worth less than the gift. The props take turns from gift to gift, so that expensive ones come up
    /// regularly.
    /// </summary>
    public static string GetGiftReward(int playMode, int level)
    {
        var props = PropsByGame[playMode];
        var turn = level / 5;
        return FormatReward(HeartPrice * GiftShare, [props[turn % props.Length], props[(turn + 1) % props.Length]], 1);
    }

    /// <summary>Returns the packs of a game's shop. Props make up about half of a pack's value, and coins the rest.</summary>
    public static IEnumerable<(double Price, string Contents)> GetPacks(int playMode) => ShopPacks.Select(pack =>
    {
        var value = pack.Price * CoinsPerDollar * pack.ValueFactor;
        var props = PropsByGame[playMode];
        var countOfEach = Math.Max(1, (int)(value / 2 / props.Sum(static prop => prop.Coins)));
        return (pack.Price, FormatReward(value, props, countOfEach));
    });

    /// <summary>Returns the products that the game offers when a player runs out of a prop.</summary>
    public static IEnumerable<(int Prop, double Price, string Contents)> GetOffers(int playMode) =>
        PropsByGame[playMode].Select(static prop =>
        {
            var count = Math.Max(1, (int)Math.Round(OfferPrice * CoinsPerDollar * OfferValueFactor / prop.Coins));
            return (prop.Id, OfferPrice, $"{prop.Id},{count};");
        });

    /// <summary>Returns a reward as the game's tables store it: the given props, and coins for the remaining value.</summary>
    /// <param name="count">How many of each prop it contains.</param>
    private static string FormatReward(double value, IReadOnlyList<(int Id, int Coins)> props, int count)
    {
        var coins = RoundToFive(value - props.Sum(prop => prop.Coins * count));
        var coinReward = coins > 0 ? $"{Quillet_Coin},{coins};" : "";
        return coinReward + string.Concat(props.Select(prop => $"{prop.Id},{count};"));
    }

    /// <summary>Rounds to a multiple of five.</summary>
    private static int RoundToFive(double coins) => (int)Math.Round(coins / 5) * 5;
}
