namespace Quillet.Game;

/// <summary>
/// Something that the player receives, and how many: <c>Prize.Give(RewardLocation.quest, new Prize(PrizeKind.Coins, 25))</c>. Call <c>Give</c> before
/// any animation, so that the prize isn't lost if the game is closed.
/// </summary>
/// <param name="Count">A number, or minutes for hints at half price.</param>
public readonly record struct Prize(PrizeKind Kind, int Count)
{
    private const int HalfPriceMinutes = 60;

    /// <summary>The prizes by the ids in the word game's reward texts. Id 4 isn't used.</summary>
    private static readonly PrizeKind?[] KindsById =
    [
        PrizeKind.Coins, PrizeKind.SpecificHints, PrizeKind.SpecificHalfPrice, PrizeKind.MultiHints,
        null, PrizeKind.MultiHalfPrice, PrizeKind.NormalHints, PrizeKind.NormalHalfPrice,
    ];

    /// <summary>Creates the small picture of a prize, by id. Id 4 shows the lucky wheel.</summary>
    public static Func<Node>[] PictureFactories { get; } = Array.ConvertAll<PrizeKind?, Func<Node>>(KindsById,
        static kind => () => GiftItem.Create(kind?.Icon ?? "ui/icon-wheel", kind?.Tone ?? Theme.Purple));

    public Picture Icon => Kind.Icon;
    public string Text => Kind.GetText(Count);
    /// <summary>Like <see cref="Text"/>, for places with little space.</summary>
    public string ShortText => Kind.IsHalfPrice ? "-50%" : $"{Count:N0}";

    /// <summary>Converts the prize to the form in which dialogs show rewards.</summary>
    public static implicit operator Reward(Prize prize) => new(prize.Icon, prize.Text, prize.Kind.Tone);

    /// <summary>Returns null if there is no prize with this id.</summary>
    /// <param name="count">Ignored for hints at half price, which always last an hour.</param>
    public static Prize? FindById(int id, int count) => id >= 0 && id < KindsById.Length && KindsById[id] is { } kind
        ? new(kind, id is 2 or 5 or 7 ? HalfPriceMinutes : count)
        : null;

    /// <summary>
    /// Creates the prizes of a gift from its counts: coins, the three kinds of hints, and for each kind the minutes at half price. Counts of 0 are left
    /// out.
    /// </summary>
    public static Prize[] CreateAll(int coins, int normalHints, int specificHints, int multiHints, int normalHalfPriceMinutes, int specificHalfPriceMinutes, int multiHalfPriceMinutes) =>
    [
        .. new Prize[]
        {
            new(PrizeKind.Coins, coins), new(PrizeKind.NormalHints, normalHints), new(PrizeKind.SpecificHints, specificHints), new(PrizeKind.MultiHints, multiHints),
            new(PrizeKind.NormalHalfPrice, normalHalfPriceMinutes), new(PrizeKind.SpecificHalfPrice, specificHalfPriceMinutes), new(PrizeKind.MultiHalfPrice, multiHalfPriceMinutes),
        }.Where(static prize => prize.Count > 0),
    ];

    /// <summary>Reads prizes such as "0:100,1:2": a hundred coins and two specific hints.</summary>
    public static List<Prize> Parse(string? reward) =>
        [.. CUtils.GetRewardDictionary(reward).Select(static reward => FindById(reward.Key, reward.Value)).OfType<Prize>()];

    /// <summary>Reads prizes as quests store them: the count of each by its id.</summary>
    public static List<Prize> Parse(IReadOnlyDictionary<string, int> rewards) =>
        [.. rewards.Select(static reward => int.TryParse(reward.Key, out var id) ? FindById(id, reward.Value) : null).OfType<Prize>()];

    public static void Give(PropStatisticsData.RewardLocation source, params ReadOnlySpan<Prize> prizes) => Give(source, prizes, null);

    /// <summary>Adds the prizes to the player's possessions and to the statistics. Everything is stored when this returns.</summary>
    /// <param name="source">The feature that gives the prizes, for reports.</param>
    /// <param name="level">The level in which the player has won the prizes, for reports.</param>
    public static void Give(PropStatisticsData.RewardLocation source, ReadOnlySpan<Prize> prizes, int? level, Purchase purchase = default)
    {
        foreach (var prize in prizes) prize.Kind.Give(prize.Count);
        Data.PropStatisticsData.AddReward(source,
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

/// <summary>The purchase that a prize belongs to, for reports.</summary>
/// <param name="Item">The product.</param>
/// <param name="Money">Its price.</param>
/// <param name="PayType">The kind of offer.</param>
/// <param name="Lives">The number of lives that the product contains.</param>
public readonly record struct Purchase(string Item, string Money, string PayType, int Lives = 0);
