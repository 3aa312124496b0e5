namespace Quillet.Game;

/// <summary>
/// The prizes of the lucky wheel and their probabilities. The prize of a spin is chosen and stored before the wheel turns, so that it can't get lost.
/// The player gets the prize after stopping the wheel, or when leaving without stopping it.
/// </summary>
public sealed class LuckyWheel
{
    /// <summary>The kind of prize in each sector of the wheel, clockwise from the top. The wheel's picture has the same order.</summary>
    public static readonly IReadOnlyList<PrizeKind> Sectors =
    [
        PrizeKind.SpecificHints, PrizeKind.Coins, PrizeKind.MultiHints, PrizeKind.Coins,
        PrizeKind.NormalHalfPrice, PrizeKind.Coins, PrizeKind.SpecificHalfPrice, PrizeKind.Coins,
    ];

    private static readonly PerStage<Spin?> PendingSpinPerStage = new();

    /// <summary>The amount of the prize in each sector.</summary>
    private readonly int[] amounts;

    /// <summary>The weight of each sector. A sector with twice the weight is chosen twice as often.</summary>
    private readonly int[] weights;

    private LuckyWheel(int[] amounts, int[] weights)
    {
        this.amounts = amounts;
        this.weights = weights;
    }

    /// <summary>The spin whose prize the player hasn't received yet, or null if there is none.</summary>
    public static Spin? PendingSpin { get => PendingSpinPerStage.Value; private set => PendingSpinPerStage.Value = value; }

    /// <summary>Returns the prize in a sector.</summary>
    public Prize this[int sector] => new(Sectors[sector], amounts[sector]);

    /// <summary>Reads the lucky wheel from the configuration. Returns null if the configuration has no wheel, or an invalid one.</summary>
    public static LuckyWheel? Parse(UserConfigGiftReward? gifts)
    {
        var amounts = ParseNumbers(gifts?.LuckyWheelRewadCount);
        var weights = ParseNumbers(gifts?.LuckyWheelProbability);
        if (amounts.Length != Sectors.Count || weights.Length != Sectors.Count) return null;
        if (amounts.Concat(weights).Any(static number => number < 0)) return null;
        var totalWeight = weights.Sum(static weight => (long)weight);
        return totalWeight is > 0 and <= int.MaxValue ? new(amounts, weights) : null;
    }

    /// <summary>Chooses a random prize and stores it. Returns null if the configuration has no lucky wheel.</summary>
    public static Spin? DrawPrize()
    {
        if (Parse(Data.BusinessData.ConfigData.RewardConfig) is not { } wheel) return null;
        GivePendingPrize();
        PendingSpin = new(wheel, wheel.DrawSector());
        XUtils.AddRewardCache(PendingSpin.Prize);
        return PendingSpin;
    }

    /// <summary>Opens the lucky wheel if the player hasn't received the prize of the last spin yet.</summary>
    public static void ShowPendingSpin()
    {
        if (PendingSpin is not null) DialogController.Instance?.ShowDialog(DialogType.DailyGiftWheel);
    }

    /// <summary>Credits the prize of the last spin, unless the player already has it.</summary>
    public static void GivePendingPrize()
    {
        if (PendingSpin is not { } spin) return;
        var prize = spin.Prize;
        PendingSpin = null;
        XUtils.ReduceRewardCache(prize);
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, prize);
    }

    /// <summary>Chooses a random sector by the <see cref="weights"/>.</summary>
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

    /// <summary>Parses numbers that are separated by commas. Invalid numbers become -1.</summary>
    private static int[] ParseNumbers(string? text) =>
        [.. (text ?? "").Split(',').Select(static number => int.TryParse(number.Trim(), out var value) ? value : -1)];

    /// <summary>A spin of the lucky wheel. The sector with the prize is chosen before the wheel turns.</summary>
    public sealed record Spin(LuckyWheel Wheel, int Sector)
    {
        public Prize Prize => Wheel[Sector];
    }
}
