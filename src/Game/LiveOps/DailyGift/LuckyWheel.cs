namespace Quillet.Game;

/// <summary>
/// What lies on the lucky wheel, and how likely each of it is. A spin is drawn and written down as owed before anything turns; the
/// player gets it when the wheel is stopped, or whatever else ends it.
/// </summary>
public sealed class LuckyWheel
{
    /// <summary>Clockwise from the top. The picture of the disc shows them too.</summary>
    public static readonly IReadOnlyList<PrizeKind> Sectors =
    [
        PrizeKind.SpecificHints, PrizeKind.Coins, PrizeKind.MultiHints, PrizeKind.Coins,
        PrizeKind.NormalHalfPrice, PrizeKind.Coins, PrizeKind.SpecificHalfPrice, PrizeKind.Coins,
    ];

    private static readonly PerStage<Spin?> owed = new();

    private readonly int[] amounts, weights;

    private LuckyWheel(int[] amounts, int[] weights) => (this.amounts, this.weights) = (amounts, weights);

    public sealed record Spin(LuckyWheel Wheel, int Sector)
    {
        public Prize Prize => Wheel[Sector];
    }

    /// <summary>What was drawn and isn't the player's yet.</summary>
    public static Spin? PendingSpin { get => owed.Value; private set => owed.Value = value; }

    public Prize this[int sector] => new(Sectors[sector], amounts[sector]);

    /// <summary>None where the configuration has none, or one from which nothing can be drawn.</summary>
    public static LuckyWheel? Parse(UserConfigGiftReward? gifts)
    {
        var (amounts, weights) = (Numbers(gifts?.LuckyWheelRewadCount), Numbers(gifts?.LuckyWheelProbability));
        var whole = amounts.Length == Sectors.Count && weights.Length == Sectors.Count && amounts.Concat(weights).All(static number => number >= 0);
        return whole && weights.Sum(static weight => (long)weight) is > 0 and <= int.MaxValue ? new(amounts, weights) : null;
    }

    /// <summary>Draws a prize, and writes it down so that it can't get lost.</summary>
    public static Spin? DrawPrize()
    {
        if (Parse(Data.BusinessData.ConfigData.RewardConfig) is not { } wheel) return null;
        GivePendingPrize();
        PendingSpin = new(wheel, wheel.Pick());
        Write(XUtils.AddRewardCache, PendingSpin.Prize);
        return PendingSpin;
    }

    /// <summary>Lets the player turn for it.</summary>
    public static void ShowPendingSpin()
    {
        if (PendingSpin is not null) DialogController.instance?.ShowDialog(DialogType.DailyGiftWheel);
    }

    /// <summary>Gives what is owed, if anything is.</summary>
    public static void GivePendingPrize()
    {
        if (PendingSpin is not { Prize: var prize }) return;
        PendingSpin = null;
        Write(XUtils.ReduceRewardCache, prize);
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, prize);
    }

    private int Pick()
    {
        var left = Stage.Random.Between(1, weights.Sum());
        return Array.FindIndex(weights, weight => (left -= weight) < 1);
    }

    private static void Write(Action<int, int, int, int, int, int, int> change, Prize prize)
    {
        int Of(PrizeKind kind) => prize.Kind == kind ? prize.Count : 0;
        change(Of(PrizeKind.Coins), 0, Of(PrizeKind.SpecificHints), Of(PrizeKind.MultiHints), Of(PrizeKind.NormalHalfPrice),
            Of(PrizeKind.SpecificHalfPrice), 0);
    }

    private static int[] Numbers(string? text) =>
        [.. (text ?? "").Split(',').Select(static number => int.TryParse(number.Trim(), out var value) ? value : -1)];
}
