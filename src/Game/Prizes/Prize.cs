namespace Quillet.Game;

/// <summary>
/// A prize for the player: coins, hints, or a time in which hints cost half. <c>Give</c> credits it:
/// <c>Prize.Give(RewardLocation.quest, new Prize(PrizeKind.Coins, 25))</c>. Call it before any animation, so that the prize isn't lost if the game is
/// closed.
/// </summary>
/// <param name="Count">The amount. For half-price hints, the duration in minutes.</param>
public readonly record struct Prize(PrizeKind Kind, int Count)
{
    /// <summary>In reward texts, this id stands for a spin of the lucky wheel.</summary>
    public const int WheelSpinId = 4;

    private const int HalfPriceMinutes = 60;

    /// <summary>
    /// The kind of prize for each id in reward texts such as "0:100,1:2". The null stands for <see cref="WheelSpinId"/>, a spin of the lucky wheel.
    /// </summary>
    private static readonly PrizeKind?[] KindsById =
    [
        PrizeKind.Coins, // 0
        PrizeKind.SpecificHints, // 1
        PrizeKind.SpecificHalfPrice, // 2
        PrizeKind.MultiHints, // 3
        null, // 4
        PrizeKind.MultiHalfPrice, // 5
        PrizeKind.NormalHints, // 6
        PrizeKind.NormalHalfPrice, // 7
    ];

    /// <summary>Functions that create the small picture of each prize. The index is the prize's id.</summary>
    public static Func<Node>[] PictureFactories { get; } =
        Array.ConvertAll<PrizeKind?, Func<Node>>(KindsById, static kind => () => CreatePicture(kind));

    public Picture Icon => Kind.Icon;
    public string Text => Kind.GetText(Count);

    /// <summary>A shorter form of <see cref="Text"/>, for places with little space.</summary>
    public string ShortText => Kind.IsHalfPrice ? "-50%" : $"{Count:N0}";

    /// <summary>Converts the prize to the form in which dialogs show rewards.</summary>
    public static implicit operator Reward(Prize prize) => new(prize.Icon, prize.Text, prize.Kind.Tone);

    // ---- prizes in reward texts ----

    /// <summary>Returns the prize with this id, or null if there is none.</summary>
    /// <param name="count">The amount. Ignored for half-price hints, which always last an hour.</param>
    public static Prize? FindById(int id, int count)
    {
        if (KindsById.ElementAtOrDefault(id) is not { } kind) return null;
        return new(kind, kind.IsHalfPrice ? HalfPriceMinutes : count);
    }

    /// <summary>Returns the id that stands for a kind of prize in reward texts; -1 if there is none.</summary>
    public static int GetId(PrizeKind kind) => Array.IndexOf(KindsById, kind);

    /// <summary>Parses prizes such as "0:100,1:2": a hundred coins and two specific hints.</summary>
    public static List<Prize> Parse(string? reward) =>
        [.. CUtils.GetRewardDictionary(reward).Select(static reward => FindById(reward.Key, reward.Value)).OfType<Prize>()];

    /// <summary>Converts the rewards of a quest to prizes. The dictionary contains the amount of each prize, by its id.</summary>
    public static List<Prize> Parse(IReadOnlyDictionary<string, int> rewards)
    {
        var prizes = new List<Prize>();
        foreach (var (idText, count) in rewards)
            if (int.TryParse(idText, out var id) && FindById(id, count) is { } prize) prizes.Add(prize);
        return prizes;
    }

    /// <summary>
    /// Creates the prizes of a gift: coins, the three kinds of hints, and the minutes in which each kind costs half. Amounts of 0 are left out.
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

    // ---- crediting ----

    /// <summary>Gives prizes to the player and adds them to the statistics. Everything is stored when this method returns.</summary>
    public static void Give(PropStatisticsData.RewardLocation source, params ReadOnlySpan<Prize> prizes) => Give(source, prizes, level: null);

    /// <summary>Gives prizes to the player and adds them to the statistics. Everything is stored when this method returns.</summary>
    /// <param name="source">The feature that gives the prizes, for reports.</param>
    /// <param name="level">The level in which the player has won the prizes, for reports.</param>
    public static void Give(PropStatisticsData.RewardLocation source, ReadOnlySpan<Prize> prizes, int? level, Purchase purchase = default)
    {
        foreach (var prize in prizes) prize.Kind.Give(prize.Count);
        Data.PropStatisticsData.AddReward(source,
            Sum(prizes, PrizeKind.NormalHints), Sum(prizes, PrizeKind.SpecificHints), Sum(prizes, PrizeKind.MultiHints), Sum(prizes, PrizeKind.Coins),
            isInGame: level is null ? 0 : 1, level ?? 0, purchase);
        ReportDataManager.ShopRewards(level ?? 0);
    }

    /// <param name="kind">The kind of prize, or null for a spin of the lucky wheel.</param>
    private static Node CreatePicture(PrizeKind? kind) => GiftItem.Create(kind?.Icon ?? "ui/icon-wheel", kind?.Tone ?? Theme.Purple);

    private static int Sum(ReadOnlySpan<Prize> prizes, PrizeKind kind)
    {
        var count = 0;
        foreach (var prize in prizes)
            if (prize.Kind == kind) count += prize.Count;
        return count;
    }
}
