namespace Quillet.Game;

// The regular benefits of purchases: a free multi hint every six hours for subscribers, and a daily period of half-price hints for buyers of certain packs.
public sealed partial class PromoteController
{
    private static readonly TimeSpan MultiHintInterval = TimeSpan.FromHours(6);

    private static SkillData Hints => Data.SkillData;

    /// <summary>Gives a subscriber a free multi hint six hours after the last one was used. If the six hours aren't over yet, starts a timer.</summary>
    public void BeginSubscriptionTimer()
    {
        if (!Player.IsSubscription) return;
        // A saved game from another computer may have no multi hints left. The subscriber's free hint is then gone as well.
        if (Hints.MultiHintRemainCount == 0) Hints.SubscriptionMultiHintCount = 0;
        if (Hints.SubscriptionMultiHintCount > 0) return;
        // If the time at which the hint was used is in the future, the computer's clock was wrong. The wait then starts again now.
        var wasClockAhead = XUtils.GetTimeSince(Hints.SubscriptionMultiHintBeginTime) < TimeSpan.Zero;
        var waitStart = wasClockAhead ? Stage.Clock.Now : Hints.SubscriptionMultiHintBeginTime;
        // The time is set even if it hasn't changed, because it may not be stored yet.
        Hints.SubscriptionMultiHintBeginTime = waitStart;
        var timeLeft = MultiHintInterval - XUtils.GetTimeSince(Hints.SubscriptionMultiHintBeginTime);
        if (timeLeft <= TimeSpan.Zero) GiveSubscribersHint();
        else TimersManager.SetTimer(this, (float)timeLeft.TotalSeconds, GiveSubscribersHint);
    }

    /// <summary>Starts today's period of half-price hints if the player has bought a pack that includes such periods.</summary>
    public void ShowClaimFreeHintDialog()
    {
        if (Store is null || (Stage.Clock.Now - Hints.PurchaseHintHalfTime).Days == 0) return;
        if (ShopData is { PurchaseHalfHourTimes: < 1, PurchaseOneHourTimes: < 1 }) return;
        var minutes = ShopData.PurchaseHalfHourTimes * 30 + ShopData.PurchaseOneHourTimes * 60;
        Hints.AddHintHalfTime(minutes / 60, minutes % 60 + 1);
        Hints.PurchaseHintHalfTime = Stage.Clock.Now;
    }

    private static void GiveSubscribersHint()
    {
        if (!Player.IsSubscription || Hints.SubscriptionMultiHintCount > 0) return;
        Hints.SubscriptionMultiHintCount = 1;
        Hints.AddMultiHintCount(1);
    }
}
