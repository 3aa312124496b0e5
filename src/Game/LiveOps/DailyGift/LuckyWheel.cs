namespace Quillet.Game;

/// <summary>
/// The prizes on the lucky wheel and their probabilities. A prize is drawn and stored before the wheel turns, so that it can't get lost. The prize is
/// credited when the player stops the wheel, or leaves without stopping it.
/// </summary>
public sealed class LuckyWheel
{
    /// <summary>The kinds of prizes, clockwise from the top, in the order of the sectors on the wheel's picture.</summary>
    public static readonly IReadOnlyList<PrizeKind> Sectors =
    [
        PrizeKind.SpecificHints, PrizeKind.Coins, PrizeKind.MultiHints, PrizeKind.Coins,
        PrizeKind.NormalHalfPrice, PrizeKind.Coins, PrizeKind.SpecificHalfPrice, PrizeKind.Coins,
    ];

    private static readonly PerStage<Spin?> PendingSpinPerStage = new();

    /// <summary>How much the player wins in each sector.</summary>
    private readonly int[] amounts;

    /// <summary>How likely each sector is, compared with the others.</summary>
    private readonly int[] weights;

    private LuckyWheel(int[] amounts, int[] weights)
    {
        this.amounts = amounts;
        this.weights = weights;
    }

    /// <summary>The spin whose prize was drawn but not credited yet; null if there is none.</summary>
    public static Spin? PendingSpin { get => PendingSpinPerStage.Value; private set => PendingSpinPerStage.Value = value; }

    /// <summary>Returns the prize in a sector.</summary>
    public Prize this[int sector] => new(Sectors[sector], amounts[sector]);

    /// <summary>Returns null if the configuration has no wheel, or an invalid one.</summary>
    public static LuckyWheel? Parse(UserConfigGiftReward? gifts)
    {
        var amounts = ParseNumbers(gifts?.LuckyWheelRewadCount);
        var weights = ParseNumbers(gifts?.LuckyWheelProbability);
        if (amounts.Length != Sectors.Count || weights.Length != Sectors.Count) return null;
        if (amounts.Concat(weights).Any(static number => number < 0)) return null;
        var totalWeight = weights.Sum(static weight => (long)weight);
        return totalWeight is > 0 and <= int.MaxValue ? new(amounts, weights) : null;
    }

    /// <summary>Draws a prize and stores it. Returns null if there is no wheel.</summary>
    public static Spin? DrawPrize()
    {
        if (Parse(Data.BusinessData.ConfigData.RewardConfig) is not { } wheel) return null;
        GivePendingPrize();
        PendingSpin = new(wheel, wheel.DrawSector());
        UpdateStoredPrize(XUtils.AddRewardCache, PendingSpin.Prize);
        return PendingSpin;
    }

    /// <summary>Opens the dialog with the lucky wheel, if its prize was drawn but not credited yet.</summary>
    public static void ShowPendingSpin()
    {
        if (PendingSpin is not null) DialogController.Instance?.ShowDialog(DialogType.DailyGiftWheel);
    }

    /// <summary>Credits the prize that was drawn last, unless the player already has it.</summary>
    public static void GivePendingPrize()
    {
        if (PendingSpin is not { } spin) return;
        var prize = spin.Prize;
        PendingSpin = null;
        UpdateStoredPrize(XUtils.ReduceRewardCache, prize);
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, prize);
    }

    /// <summary>Returns a random sector. A sector with twice the weight is drawn twice as often.</summary>
    private int DrawSector()
    {
        var remainingWeight = Stage.Random.Between(1, weights.Sum());
        var sector = 0;
        while (remainingWeight > weights[sector])
        {
            remainingWeight -= weights[sector];
            sector++;
        }
        return sector;
    }

    /// <summary>Adds a prize to the stored rewards that still have to be credited, or removes it from them.</summary>
    /// <param name="update"><see cref="XUtils.AddRewardCache"/> or <see cref="XUtils.ReduceRewardCache"/>.</param>
    private static void UpdateStoredPrize(Action<int, int, int, int, int, int, int> update, Prize prize)
    {
        // The two zeros are for normal hints and half-price multi hints, which no sector has.
        update(GetCount(PrizeKind.Coins), 0, GetCount(PrizeKind.SpecificHints), GetCount(PrizeKind.MultiHints),
            GetCount(PrizeKind.NormalHalfPrice), GetCount(PrizeKind.SpecificHalfPrice), 0);

        int GetCount(PrizeKind kind) => prize.Kind == kind ? prize.Count : 0;
    }

    /// <summary>Parses numbers that are separated by commas. Invalid ones become -1.</summary>
    private static int[] ParseNumbers(string? text) =>
        [.. (text ?? "").Split(',').Select(static number => int.TryParse(number.Trim(), out var value) ? value : -1)];

    /// <summary>A spin of the wheel. Its sector, and with it the prize, was drawn before.</summary>
    public sealed record Spin(LuckyWheel Wheel, int Sector)
    {
        public Prize Prize => Wheel[Sector];
    }
}
