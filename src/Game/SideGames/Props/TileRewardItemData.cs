using System.Collections.Frozen;

namespace Quillet.Game.SideGames;

/// <summary>A reward as it is written in the tables: an id of <see cref="TileGamePropId"/> and a number.</summary>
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

    /// <summary>The prize that the player gets; null if the id is unknown.</summary>
    public Prize? Prize => FindPrizeKind(rewardId) is { } kind ? new(kind, rewardCount) : null;

    public static PrizeKind? FindPrizeKind(int id) => Kinds.GetValueOrDefault(id) ?? TileProp.Find(id)?.Kind;

    /// <summary>Parses pairs of id and count: "19002,1;10000,20;". Skips unknown ids.</summary>
    public static List<Prize> ParsePrizes(string rewards) =>
        [.. CommonMethod.TryParseStringToRewardItemDataList(rewards).Select(static item => item.Prize).OfType<Prize>()];

    /// <summary>Returns the id of a prize in tables and reports.</summary>
    public static int GetId(PrizeKind kind)
    {
        var prop = TileProp.All.FirstOrDefault(prop => prop.Kind == kind);
        return prop?.Id ?? Kinds.FirstOrDefault(pair => pair.Value == kind).Key;
    }
}
