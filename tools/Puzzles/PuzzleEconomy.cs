using Quillet.Game.SideGames;
using static Quillet.Game.SideGames.TileGamePropId;

namespace Quillet.Tools.Puzzles;

/// <summary>How much players win and pay. The rewards, gifts, packs and prices of all puzzle games follow from it, and from what each prop is worth.</summary>
internal static class PuzzleEconomy
{
    public const int Heart = HeartManager.Price;

    // What a player wins or pays, of that
    private const double Level = 0.075, HardLevel = 0.4, Gift = 0.9, Replay = 0.25;
    private static readonly double[] playOns = [0.5, 0.75, 1, 1.25];

    /// <summary>Coins for a dollar, and how much more a larger pack holds.</summary>
    private const double Dollar = 400;
    private static readonly (double Price, double More)[] packs = [(1.99, 1.2), (4.99, 1.5), (9.99, 2)];
    private const double OfferPrice = 0.99, OfferMore = 1.2;

    /// <summary>The cheapest of each game first.</summary>
    private static readonly Dictionary<int, (int Id, int Coins)[]> props = new Dictionary<int, int[]>
    {
        [0] = [TILE_REVOCATION_ID, TILE_SHUFFLE_ID, TILE_MAGNETITE_ID],
        [1] = [TILE_FLIPHINT_ID, TILE_TIMEFREEZE_ID, TILE_FLIPSHOWBLOCK_ID],
        [2] = [TILE_HINTNEW_ID, TILE_RESTORE_ID, TILE_MAGNETNEW_ID],
        [3] = [TILE3D_REVERT, TILE3D_SHUFFLE, TILE3D_FROZEN, TILE3D_MAGNET],
        [4] = [BLOCK_ROTATE, BLOCK_SHUFFLE, BLOCK_BOMB],
        [5] = [JAM3D_REVERT, JAM3D_SHUFFLE, JAM3D_REPLACE],
    }.ToDictionary(static game => game.Key, static game => Array.ConvertAll(game.Value, static id => (id, TileProp.GetCoinValue(id))));

    public static IEnumerable<int> Games => props.Keys;
    public static IEnumerable<int> PropsOf(int playMode) => props[playMode].Select(static prop => prop.Id);

    public static int ReplayPrice => Round(Heart * Replay);
    /// <summary>The first time, the second, the third, and each one after that.</summary>
    public static int[] PlayOnPrices => [.. playOns.Select(static share => Round(Heart * share))];

    /// <summary>A few coins, and for a hard level the cheapest prop.</summary>
    public static string LevelReward(int playMode, int level) => LevelPlan.IsHard(level)
        ? Text(Heart * HardLevel, props[playMode][..1], 1)
        : Text(Heart * Level, [], 0);

    /// <summary>One prop after the other, so that every second gift brings a dear one.</summary>
    public static string GiftReward(int playMode, int level)
    {
        var all = props[playMode];
        var turn = level / 5;
        return Text(Heart * Gift, [all[turn % all.Length], all[(turn + 1) % all.Length]], 1);
    }

    /// <summary>The packs of a game's shop: their price, and as many of each prop as half of it pays. The rest is coins.</summary>
    public static IEnumerable<(double Price, string Contents)> Packs(int playMode) => packs.Select(pack =>
    {
        var (coins, all) = (pack.Price * Dollar * pack.More, props[playMode]);
        return (pack.Price, Text(coins, all, Math.Max(1, (int)(coins / 2 / all.Sum(static prop => prop.Coins)))));
    });

    /// <summary>What is offered for a prop that is used up.</summary>
    public static IEnumerable<(int Prop, double Price, string Contents)> Offers(int playMode) =>
        props[playMode].Select(static prop =>
            (prop.Id, OfferPrice, $"{prop.Id},{Math.Max(1, (int)Math.Round(OfferPrice * Dollar * OfferMore / prop.Coins))};"));

    /// <summary>So many of each prop, and coins for what is left of the sum.</summary>
    private static string Text(double worth, IReadOnlyList<(int Id, int Coins)> given, int each)
    {
        var coins = Round(worth - given.Sum(prop => prop.Coins * each));
        return string.Concat(given.Select(prop => $"{prop.Id},{each};").Prepend(coins > 0 ? $"{Quillet_Coin},{coins};" : ""));
    }

    private static int Round(double coins) => (int)Math.Round(coins / 5) * 5;
}
