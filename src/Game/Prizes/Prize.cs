namespace Quillet.Game;

/// <summary>
/// Something that the player is given, and how many: <c>Prize.Give(RewardLocation.quest, new Prize(PrizeKind.Coins, 25))</c>.
/// Give first, then show it.
/// </summary>
public readonly record struct Prize(PrizeKind Kind, int Count)
{
    private const int HalfPriceMinutes = 60;

    /// <summary>What the numbers in the word game's reward texts stand for. Nothing stands for 4.</summary>
    private static readonly PrizeKind?[] ById =
    [
        PrizeKind.Coins, PrizeKind.SpecificHints, PrizeKind.SpecificHalfPrice, PrizeKind.MultiHints,
        null, PrizeKind.MultiHalfPrice, PrizeKind.NormalHints, PrizeKind.NormalHalfPrice,
    ];

    /// <summary>Small pictures in the same order. The fourth is a turn of the wheel, which only the wheel itself gives.</summary>
    public static Func<Node>[] Templates { get; } = Array.ConvertAll<PrizeKind?, Func<Node>>(ById,
        static kind => () => GiftItem.Create(kind?.Icon ?? "ui/icon-wheel", kind?.Tone ?? Theme.Purple));

    public Picture Icon => Kind.Icon;
    public string Text => Kind.Text(Count);
    /// <summary>Where there is little room.</summary>
    public string ShortText => Kind.IsHalfPrice ? "-50%" : $"{Count:N0}";

    /// <summary>How the frame of rewards shows it.</summary>
    public static implicit operator Reward(Prize prize) => new(prize.Icon, prize.Text, prize.Kind.Tone);

    /// <summary>Null where the number stands for nothing. Half-price periods always last an hour.</summary>
    public static Prize? FindById(int id, int count) => id >= 0 && id < ById.Length && ById[id] is { } kind
        ? new(kind, id is 2 or 5 or 7 ? HalfPriceMinutes : count)
        : null;

    /// <summary>
    /// What gifts in configurations hold, without what is 0: coins, the three kinds of hints,
    /// and the minutes in which each of these costs half.
    /// </summary>
    public static Prize[] CreateAll(int coins, int normal, int specific, int multi, int normalHalf, int specificHalf, int multiHalf) =>
    [
        .. new Prize[]
        {
            new(PrizeKind.Coins, coins), new(PrizeKind.NormalHints, normal), new(PrizeKind.SpecificHints, specific), new(PrizeKind.MultiHints, multi),
            new(PrizeKind.NormalHalfPrice, normalHalf), new(PrizeKind.SpecificHalfPrice, specificHalf), new(PrizeKind.MultiHalfPrice, multiHalf),
        }.Where(static prize => prize.Count > 0),
    ];

    /// <summary>Reads "0:100,1:2": a hundred coins and two specific hints.</summary>
    public static List<Prize> Parse(string? reward) =>
        [.. CUtils.GetRewardDictionary(reward).Select(static reward => FindById(reward.Key, reward.Value)).OfType<Prize>()];

    /// <summary>Counts by number, as quests write them.</summary>
    public static List<Prize> Parse(IReadOnlyDictionary<string, int> rewards) =>
        [.. rewards.Select(static reward => int.TryParse(reward.Key, out var id) ? FindById(id, reward.Value) : null).OfType<Prize>()];

    public static void Give(PropStatisticsData.RewardLocation from, params ReadOnlySpan<Prize> prizes) => Give(from, prizes, null);

    /// <summary>Makes them the player's, and counts them. All is stored when this returns.</summary>
    /// <param name="level">The level that it counts for, if it was given in one.</param>
    public static void Give(PropStatisticsData.RewardLocation from, ReadOnlySpan<Prize> prizes, int? level, Purchase purchase = default)
    {
        foreach (var prize in prizes) prize.Kind.Give(prize.Count);
        Data.PropStatisticsData.AddReward(from,
            Sum(prizes, PrizeKind.NormalHints), Sum(prizes, PrizeKind.SpecificHints), Sum(prizes, PrizeKind.MultiHints),
            Sum(prizes, PrizeKind.Coins), level is null ? 0 : 1, level ?? 0, purchase.Lives,
            purchase.Item ?? "", purchase.Money ?? "", purchase.PayType ?? "");
        ReportDataManager.shop_reword_all(level ?? 0);
    }

    private static int Sum(ReadOnlySpan<Prize> prizes, PrizeKind kind)
    {
        var count = 0;
        foreach (var prize in prizes)
            if (prize.Kind == kind) count += prize.Count;
        return count;
    }
}

/// <summary>What was paid for a prize: the product, its price and the kind of offer; and how many lives came along.</summary>
public readonly record struct Purchase(string Item, string Money, string PayType, int Lives = 0);
