using System.Collections.Frozen;

namespace Quillet.Game.SideGames;

/// <summary>A reward as the tables store it: the id of a prize, and the number of prizes.</summary>
public sealed record TileRewardItemData(int rewardId, int rewardCount)
{
    private static readonly FrozenDictionary<int, PrizeKind> Kinds = new Dictionary<int, PrizeKind>
    {
        [TileGamePropId.Quillet_Coin] = PrizeKind.Coins,
        [TileGamePropId.Quillet_Hint] = PrizeKind.NormalHints,
        [TileGamePropId.Quillet_Finger] = PrizeKind.SpecificHints,
        [TileGamePropId.Quillet_Lightning] = PrizeKind.MultiHints,
        [TileGamePropId.TILE_HEART_ID] = HeartManager.HeartPrizeKind,
    }.ToFrozenDictionary();

    /// <summary>The prize for the player, or null if the id is unknown.</summary>
    public Prize? Prize => FindPrizeKind(rewardId) is { } kind ? new(kind, rewardCount) : null;

    public static PrizeKind? FindPrizeKind(int id) => Kinds.GetValueOrDefault(id) ?? TileProp.Find(id)?.Kind;

    /// <summary>Reads a list of prizes, written as "id,number;id,number;". Ignores unknown ids.</summary>
    public static List<Prize> ParsePrizes(string rewards) =>
        [.. CommonMethod.TryParseStringToRewardItemDataList(rewards).Select(static item => item.Prize).OfType<Prize>()];

    /// <summary>Combines prizes of the same kind into one.</summary>
    public static List<Prize> AddUp(IEnumerable<Prize> prizes) =>
        [.. prizes.GroupBy(static prize => prize.Kind, static (kind, group) => new Prize(kind, group.Sum(static prize => prize.Count)))];

    /// <summary>Returns the id that tables and reports use for this kind of prize.</summary>
    public static int GetId(PrizeKind kind)
    {
        var prop = TileProp.All.FirstOrDefault(prop => prop.Kind == kind);
        return prop?.Id ?? Kinds.FirstOrDefault(pair => pair.Value == kind).Key;
    }
}
