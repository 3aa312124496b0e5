namespace Quillet.Game;

// The rules for offers that open by themselves. The numbers in these rules come from the shop's configuration.
public sealed partial class PromoteController
{
    /// <summary>The number that stands for the limited sale in the configured order of the offers.</summary>
    private const int LimitedSale = -1;

    /// <summary>Returns whether an offer should open now. An offer that is due because of the number of login days is marked as shown.</summary>
    public bool ShouldPopUp(IapStore store)
    {
        var player = Data.PlayerData;
        var level = Data.LevelData.ButterFlyTotalUnLockedLevel + Data.LevelData.CurrentAbsUnlockLevel;
        var firstLevel = ParseNumber(store.SpecialOfferPopupBeginLevel);
        if (level < firstLevel) return false;
        if (ShopData.PromotePopupTimesPerDay >= ParseNumber(store.SpecialOfferPopupMaxTime)) return false;

        if (level == firstLevel) return true;
        var winsToday = player.CompleteLevelPerDay;
        if (winsToday == ParseNumber(store.SpecialOfferPopupDailyLevel)) return true;
        if (winsToday != 0 && IsMultiple(winsToday, store.SpecialOfferPopupCompleteLevel)) return true;
        if (player.WordWrongTimes == ParseNumber(store.SpecialOfferPopupWrongTime)) return true;

        var isDueByLoginDays = player.LoginDays != 0 && IsMultiple(player.LoginDays, store.SpecialOfferPopupGapDay);
        if (!isDueByLoginDays || player.IsPopupSpecialOffer) return false;
        player.IsPopupSpecialOffer = true;
        return true;
    }

    /// <summary>Returns the next offer that the player can still buy, in the configured order. Returns null if there is none.</summary>
    public IapItem? FindNextOffer(IapStore store)
    {
        var order = store.iapPopupOrder.Split(',', StringSplitOptions.RemoveEmptyEntries);
        var start = ShopData.PromotePopupProgress;
        for (var i = start; i < start + order.Length; i++)
        {
            var index = i % order.Length;
            if (ParseNumber(order[index]) == LimitedSale)
            {
                if (ShopData.LimitSaleIsActive || LimitSaleIsTimeOut()) return FindLimitedOffer(store);
                continue;
            }
            var player = Data.PlayerData;
            var item = player.IsRemoveAd
                ? store.GetPromoteItems(order[index], player.IsSubscription)
                : store.GetPromoteNoAttatchItems(order[index], player.IsSubscription);
            if (item is null) continue;
            ShopData.PromotePopupProgress = index;
            if (index > start) ShowProgressToTesters(index - start);
            return item;
        }
        return null;
    }

    /// <summary>Returns the offer for the limited sale. It depends on the player's most expensive purchase so far.</summary>
    public static IapItem? FindLimitedOffer(IapStore store)
    {
        if (!Data.PlayerData.IsBuy) return store.GetDefaultLimitedOfferIapItem();
        if (Data.GetMaxPriceIapItem() is not { Length: > 0 } mostExpensivePurchase) return null;
        return store.GetIapItemContainsPurchasedItem(mostExpensivePurchase) ?? store.GetDefaultLimitedOfferIapItem();
    }

    /// <summary>Returns whether a number is a multiple of the configured factor. If the factor is 0 or invalid, returns false.</summary>
    private static bool IsMultiple(int number, string configuredFactor)
    {
        var factor = ParseNumber(configuredFactor);
        return factor != 0 && number % factor == 0;
    }
}
