namespace Quillet.Game;

// From time to time, the player gets a full coin jar for free.
public sealed partial class PiggyBankData
{
    /// <summary>How long the player has to wait until a full jar is free again.</summary>
    public TimeSpan TimeUntilFreeClaim
    {
        get
        {
            // The player gets the first full jar without waiting.
            if (FreeClaimTimes < 1 || MainOffer?.piggybankfreecd is not { Count: > 0 } configuredWaits) return TimeSpan.Zero;
            var waitSeconds = ParseNumber(configuredWaits[Math.Min(FreeClaimTimes, configuredWaits.Count) - 1]) ?? 0;
            // If the time of the last claim is in the future, the computer's clock was wrong. The wait then starts again now.
            if (XUtils.GetTimeSince(ClaimTime) < TimeSpan.Zero) ClaimTime = Stage.Clock.Now;
            var timeLeft = TimeSpan.FromSeconds(waitSeconds) - XUtils.GetTimeSince(ClaimTime);
            return timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
        }
    }

    public bool CanClaimForFree => IsFull && TimeUntilFreeClaim == TimeSpan.Zero;

    /// <summary>Gives the player the coins of a full jar for free. Returns how many, or 0 if the jar isn't free at present.</summary>
    public int Claim()
    {
        if (!CanClaimForFree) return 0;
        var coins = CurrencyBalance;
        Empty();
        FreeClaimTimes++;
        ClaimTime = Stage.Clock.Now;
        Prize.Give(PropStatisticsData.RewardLocation.piggybank_free, new Prize(PrizeKind.Coins, coins));
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankClaim);
        return coins;
    }
}
