using System.Collections.Frozen;

namespace Quillet.Game.SideGames;

/// <summary>A reward as the tables write it.</summary>
public sealed record TileRewardItemData(int rewardId, int rewardCount)
{
    private static readonly FrozenDictionary<int, PrizeKind> kinds = new Dictionary<int, PrizeKind>
    {
        [TileGamePropId.Quillet_Coin] = PrizeKind.Coins,
        [TileGamePropId.Quillet_Hint] = PrizeKind.NormalHints,
        [TileGamePropId.Quillet_Finger] = PrizeKind.SpecificHints,
        [TileGamePropId.Quillet_Lightning] = PrizeKind.MultiHints,
        [TileGamePropId.TILE_HEART_ID] = HeartManager.Hearts,
    }.ToFrozenDictionary();

    /// <summary>What players are given for it. None for an id that stands for nothing.</summary>
    public Prize? Prize => FindPrizeKind(rewardId) is { } kind ? new(kind, rewardCount) : null;

    public static PrizeKind? FindPrizeKind(int id) => kinds.GetValueOrDefault(id) ?? TileProp.Find(id)?.Kind;

    /// <summary>"19002,1;10000,20;"</summary>
    public static List<Prize> ParsePrizes(string rewards) =>
        [.. CommonMethod.TryParseStringToRewardItemDataList(rewards).Select(static item => item.Prize).OfType<Prize>()];

    /// <summary>What tables and reports call a prize.</summary>
    public static int GetId(PrizeKind kind) =>
        TileProp.All.FirstOrDefault(prop => prop.Kind == kind)?.Id ?? kinds.FirstOrDefault(pair => pair.Value == kind).Key;
}
