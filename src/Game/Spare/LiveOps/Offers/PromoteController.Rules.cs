namespace Quillet.Game;

// The rules for offers that open by themselves. The numbers in these rules come from the shop's configuration.
public sealed partial class PromoteController
{
    /// <summary>The number that stands for the limited sale in the configured order of the offers.</summary>
    private const int LimitedSale = -1;

    private bool IsLimitedSaleAvailable => ShopData.LimitSaleIsActive || LimitSaleIsTimeOut();

    /// <summary>Returns whether an offer should open now. An offer that is due because of the number of login days is marked as shown.</summary>
    public bool ShouldPopUp(IapStore store)
    {
        var level = Data.LevelData.ButterFlyTotalUnLockedLevel + Data.LevelData.CurrentAbsUnlockLevel;
        var firstLevel = ParseNumber(store.SpecialOfferPopupBeginLevel);
        var maxPopupsPerDay = ParseNumber(store.SpecialOfferPopupMaxTime);
        if (level < firstLevel || ShopData.PromotePopupTimesPerDay >= maxPopupsPerDay) return false;
        return level == firstLevel
            || IsDueByWins(store)
            || Player.WordWrongTimes == ParseNumber(store.SpecialOfferPopupWrongTime)
            || TryTakeLoginOffer(store);
    }

    /// <summary>
    /// Moves on to the next offer that the player can still buy, in the configured order, and returns it. Returns null if there is none.
    /// </summary>
    public IapItem? MoveToNextOffer(IapStore store)
    {
        var order = store.iapPopupOrder.Split(',', StringSplitOptions.RemoveEmptyEntries);
        var start = ShopData.PromotePopupProgress;
        for (var i = start; i < start + order.Length; i++)
        {
            var index = i % order.Length;
            if (ParseNumber(order[index]) == LimitedSale)
            {
                if (IsLimitedSaleAvailable) return FindLimitedOffer(store);
                continue;
            }
            if (FindOffer(store, order[index]) is not { } item) continue;
            ShopData.PromotePopupProgress = index;
            if (index > start) ShowProgressToTesters(index - start);
            return item;
        }
        return null;
    }

    private static IapItem? FindOffer(IapStore store, string id) => Player.IsRemoveAd
        ? store.GetPromoteItems(id, Player.IsSubscription)
        : store.GetPromoteNoAttatchItems(id, Player.IsSubscription);

    private static bool IsDueByWins(IapStore store)
    {
        var winsToday = Player.CompleteLevelPerDay;
        if (winsToday == ParseNumber(store.SpecialOfferPopupDailyLevel)) return true;
        return winsToday != 0 && IsMultiple(winsToday, store.SpecialOfferPopupCompleteLevel);
    }

    /// <summary>Returns whether an offer is due because of the number of login days. Such an offer opens only once a day.</summary>
    private static bool TryTakeLoginOffer(IapStore store)
    {
        var isDue = Player.LoginDays != 0 && IsMultiple(Player.LoginDays, store.SpecialOfferPopupGapDay);
        if (!isDue || Player.IsPopupSpecialOffer) return false;
        Player.IsPopupSpecialOffer = true;
        return true;
    }

    /// <summary>Returns whether a number is a multiple of the configured factor. If the factor is 0 or invalid, returns false.</summary>
    private static bool IsMultiple(int number, string configuredFactor)
    {
        var factor = ParseNumber(configuredFactor);
        return factor != 0 && number % factor == 0;
    }
}
