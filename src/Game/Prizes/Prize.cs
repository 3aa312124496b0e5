namespace Quillet.Game;

/// <summary>
/// An amount of coins or hints, or a time with half-price hints, that the player receives. <c>Give</c> credits prizes:
/// <c>Prize.Give(RewardLocation.quest, new Prize(PrizeKind.Coins, 25))</c>. Call it before any animation, so that the prize isn't lost if the game is
/// closed.
/// </summary>
/// <param name="Count">The amount. For half-price hints, the duration in minutes.</param>
public readonly record struct Prize(PrizeKind Kind, int Count)
{
    /// <summary>The id for a spin of the lucky wheel, which isn't a prize itself.</summary>
    public const int WheelSpinId = 4;

    private const int HalfPriceMinutes = 60;

    /// <summary>The kinds of prizes by their ids in texts such as "0:100,1:2". Null stands for <see cref="WheelSpinId"/>.</summary>
    private static readonly PrizeKind?[] KindsById =
    [
        PrizeKind.Coins, PrizeKind.SpecificHints, PrizeKind.SpecificHalfPrice, PrizeKind.MultiHints,
        null, PrizeKind.MultiHalfPrice, PrizeKind.NormalHints, PrizeKind.NormalHalfPrice,
    ];

    /// <summary>Functions that create the small picture of each prize, by its id. <see cref="WheelSpinId"/> has a picture of the wheel.</summary>
    public static Func<Node>[] PictureFactories { get; } = Array.ConvertAll<PrizeKind?, Func<Node>>(KindsById,
        static kind => () => GiftItem.Create(kind?.Icon ?? "ui/icon-wheel", kind?.Tone ?? Theme.Purple));

    public Picture Icon => Kind.Icon;
    public string Text => Kind.GetText(Count);

    /// <summary>A shorter form of <see cref="Text"/>, for places with little space.</summary>
    public string ShortText => Kind.IsHalfPrice ? "-50%" : $"{Count:N0}";

    /// <summary>Converts the prize to the form in which dialogs show rewards.</summary>
    public static implicit operator Reward(Prize prize) => new(prize.Icon, prize.Text, prize.Kind.Tone);

    /// <summary>Returns the prize for an id from a reward text, or null if there is no such id.</summary>
    /// <param name="count">Ignored for hints at half price, which always last an hour.</param>
    public static Prize? FindById(int id, int count)
    {
        if (KindsById.ElementAtOrDefault(id) is not { } kind) return null;
        return new(kind, kind.IsHalfPrice ? HalfPriceMinutes : count);
    }

    /// <summary>Returns the id of a kind in reward texts, or -1 if it has none.</summary>
    public static int GetId(PrizeKind kind) => Array.IndexOf(KindsById, kind);

    /// <summary>
    /// Creates the prizes of a gift from its counts: coins, the three kinds of hints, and for each kind the minutes at half price. Counts of 0 are left
    /// out.
    /// </summary>
    public static Prize[] CreateAll(int coins, int normalHints, int specificHints, int multiHints,
        int normalHalfPriceMinutes, int specificHalfPriceMinutes, int multiHalfPriceMinutes)
    {
        Prize[] prizes =
        [
            new(PrizeKind.Coins, coins),
            new(PrizeKind.NormalHints, normalHints),
            new(PrizeKind.SpecificHints, specificHints),
            new(PrizeKind.MultiHints, multiHints),
            new(PrizeKind.NormalHalfPrice, normalHalfPriceMinutes),
            new(PrizeKind.SpecificHalfPrice, specificHalfPriceMinutes),
            new(PrizeKind.MultiHalfPrice, multiHalfPriceMinutes),
        ];
        return [.. prizes.Where(static prize => prize.Count > 0)];
    }

    /// <summary>Parses prizes such as "0:100,1:2": a hundred coins and two specific hints.</summary>
    public static List<Prize> Parse(string? reward) =>
        [.. CUtils.GetRewardDictionary(reward).Select(static reward => FindById(reward.Key, reward.Value)).OfType<Prize>()];

    /// <summary>Converts rewards in the form that quests use: the count of each by its id.</summary>
    public static List<Prize> Parse(IReadOnlyDictionary<string, int> rewards) =>
        [.. rewards.Select(static reward => int.TryParse(reward.Key, out var id) ? FindById(id, reward.Value) : null).OfType<Prize>()];

    /// <inheritdoc cref="Give(PropStatisticsData.RewardLocation, ReadOnlySpan{Prize}, int?, Purchase)"/>
    public static void Give(PropStatisticsData.RewardLocation source, params ReadOnlySpan<Prize> prizes) => Give(source, prizes, level: null);

    /// <summary>Credits prizes to the player, and adds them to the statistics. Everything is stored when this returns.</summary>
    /// <param name="source">The feature that gives the prizes, for reports.</param>
    /// <param name="level">The level in which the player has won the prizes, for reports.</param>
    public static void Give(PropStatisticsData.RewardLocation source, ReadOnlySpan<Prize> prizes, int? level, Purchase purchase = default)
    {
        foreach (var prize in prizes) prize.Kind.Give(prize.Count);
        Data.PropStatisticsData.AddReward(source,
            Sum(prizes, PrizeKind.NormalHints), Sum(prizes, PrizeKind.SpecificHints), Sum(prizes, PrizeKind.MultiHints),
            Sum(prizes, PrizeKind.Coins), level is null ? 0 : 1, level ?? 0, purchase.Lives,
            purchase.Item ?? "", purchase.Money ?? "", purchase.PayType ?? "");
        ReportDataManager.ShopRewards(level ?? 0);
    }

    private static int Sum(ReadOnlySpan<Prize> prizes, PrizeKind kind)
    {
        var count = 0;
        foreach (var prize in prizes)
            if (prize.Kind == kind) count += prize.Count;
        return count;
    }
}

/// <summary>The purchase that a prize belongs to, for reports.</summary>
/// <param name="Item">The product.</param>
/// <param name="Money">Its price.</param>
/// <param name="PayType">The kind of offer.</param>
/// <param name="Lives">The number of lives that the product contains.</param>
public readonly record struct Purchase(string Item, string Money, string PayType, int Lives = 0);
