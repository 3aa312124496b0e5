namespace Quillet.Game;

// What the shop's own table says of offers that show themselves
public sealed partial class PromoteController
{
    private const int LimitedSale = -1;

    /// <summary>Whether one is due now. Asking for the offer of a day takes it.</summary>
    public bool IsPopupPromote(IapStore iapStore)
    {
        var (player, level) = (Data.PlayerData, Data.LevelData.ButterFlyTotalUnLockedLevel + Data.LevelData.CurrentAbsUnlockLevel);
        var (first, won) = (Read(iapStore.SpecialOfferPopupBeginLevel), player.CompleteLevelPerDay);
        if (level < first || Record.PromotePopupTimesPerDay >= Read(iapStore.SpecialOfferPopupMaxTime)) return false;
        if (level == first || won == Read(iapStore.SpecialOfferPopupDailyLevel) || (won != 0 && IsMultiple(won, iapStore.SpecialOfferPopupCompleteLevel))
            || player.WordWrongTimes == Read(iapStore.SpecialOfferPopupWrongTime)) return true;
        if (player.IsPopupSpecialOffer || player.LoginDays == 0 || !IsMultiple(player.LoginDays, iapStore.SpecialOfferPopupGapDay)) return false;
        return player.IsPopupSpecialOffer = true;
    }

    /// <summary>The next one in the shop's order that can still be bought.</summary>
    public IapItem? GetNextPromoteItemType(IapStore iapStore)
    {
        var order = iapStore.iapPopupOrder.Split(',', StringSplitOptions.RemoveEmptyEntries);
        var (from, player) = (Record.PromotePopupProgress, Data.PlayerData);
        for (var i = from; i < from + order.Length; i++)
        {
            var place = i % order.Length;
            if (Read(order[place]) == LimitedSale)
            {
                if (Record.LimitSaleIsActive || LimitSaleIsTimeOut()) return GetLimitedOffer(iapStore);
                continue;
            }
            var item = player.IsRemoveAd
                ? iapStore.GetPromoteItems(order[place], player.IsSubscription)
                : iapStore.GetPromoteNoAttatchItems(order[place], player.IsSubscription);
            if (item is null) continue;
            Record.PromotePopupProgress = place;
            if (place > from) ShowProgress(place - from);
            return item;
        }
        return null;
    }

    /// <summary>Something that fits what the player bought last, or else what everybody is offered.</summary>
    public static IapItem? GetLimitedOffer(IapStore store)
    {
        if (!Data.PlayerData.IsBuy) return store.GetDefaultLimitedOfferIapItem();
        return Data.GetMaxPriceIapItem() is { Length: > 0 } bought
            ? store.GetIapItemContainsPurchasedItem(bought) ?? store.GetDefaultLimitedOfferIapItem()
            : null;
    }

    private static bool IsMultiple(int number, string of) => Read(of) is not 0 and var step && number % step == 0;
}
