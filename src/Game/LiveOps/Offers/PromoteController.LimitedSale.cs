namespace Quillet.Game;

// The limited sale, which offers one pack for some hours.
public sealed partial class PromoteController
{
    private Coroutine? limitSaleCountdown;

    /// <summary>Called every second with the seconds until the limited sale ends.</summary>
    public Action<int>? onClockProgress { get; set; }

    /// <summary>The seconds until the limited sale ends, or 0 if there is no limited sale.</summary>
    public int limitSaleRemainingTime { get; private set; }

    /// <summary>Starts the countdown to the end of the limited sale, or ends the sale if its time is over.</summary>
    public void StartUpdateLimitSaleClock()
    {
        limitSaleCountdown?.Stop();
        limitSaleCountdown = StartCoroutine(RunLimitedSale());
    }

    /// <summary>Returns whether enough time has passed since the last limited sale to begin the next one.</summary>
    public bool LimitSaleIsTimeOut()
    {
        var hoursSinceEnd = XUtils.GetTimeSince(ShopData.LimitSaleActiveTime).TotalHours - ParseNumber(Store?.LimitedOfferExistTime);
        return hoursSinceEnd > ParseNumber(Store?.LimitedOfferGapTime);
    }

    /// <summary>Returns the offer for the limited sale. It depends on the player's most expensive purchase so far.</summary>
    public static IapItem? FindLimitedOffer(IapStore store)
    {
        if (!Player.IsBuy) return store.GetDefaultLimitedOfferIapItem();
        if (Data.GetMaxPriceIapItem() is not { Length: > 0 } mostExpensivePurchase) return null;
        return store.GetIapItemContainsPurchasedItem(mostExpensivePurchase) ?? store.GetDefaultLimitedOfferIapItem();
    }

    private IEnumerator<Wait> RunLimitedSale()
    {
        var duration = TimeSpan.FromHours(ParseNumber(Store?.LimitedOfferExistTime));
        // If the start time of the sale is in the future, the computer's clock was wrong. The sale then starts again now.
        if (XUtils.GetTimeSince(ShopData.LimitSaleActiveTime) < TimeSpan.Zero)
            ShopData.LimitSaleActiveTime = Stage.Clock.Now;
        while (ShopData.LimitSaleIsActive)
        {
            var secondsLeft = (int)Math.Ceiling((duration - XUtils.GetTimeSince(ShopData.LimitSaleActiveTime)).TotalSeconds);
            if (secondsLeft <= 0) break;
            limitSaleRemainingTime = secondsLeft;
            onClockProgress?.Invoke(secondsLeft);
            yield return Wait.Seconds(1);
        }
        limitSaleRemainingTime = 0;
        // If the player has bought the offer, the limited sale has already ended, and nothing is left to do here.
        if (!ShopData.LimitSaleIsActive) yield break;
        AddPopupProgress();
        ShopData.LimitSaleIsActive = false;
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleEnd);
    }
}
