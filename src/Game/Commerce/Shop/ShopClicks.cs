namespace Quillet.Game;

/// <summary>Counts and reports the player's clicks on items that are for sale.</summary>
public static class ShopClicks
{
    /// <summary>Records a click. <see cref="IapItem.payType"/> must contain the place where the item is offered.</summary>
    public static void Record(IapItem item)
    {
        // The coin jar can also be offered by itself after a win. Clicks on that offer aren't counted.
        if (item.payType != PayType.piggybankAccount) Count(item.productId);
        // The Chinese word means "price".
        TesterToast.ShowMessage(@"{0}\n 价格:{1}", 0.5f, item.productId, item.productDollarPrice);
        if (item.Offer is { } offer) ReportServerOffer(item, offer);
        else ReportShopItem(item);
    }

    private static void Count(string productId)
    {
        var business = Data.BusinessData;
        business.PlayerClickItems[productId] = business.PlayerClickItems.GetValueOrDefault(productId) + 1;
        business.SavePlayerClickItems();
    }

    private static void ReportShopItem(IapItem item)
    {
        var campaign = Data.BusinessData.ConfigData.GetCurrentUserConfig()?.ConfigName ?? "";
        var store = Data.ShopData.GroupId;
        switch (item.payType)
        {
            case PayType.shopsale or PayType.shopsubscription or PayType.activitysubscription:
                ReportDataManager.ShopSaleItemButtonClick(campaign, store, item);
                break;
            case PayType.promotionsale or PayType.limitsale:
                ReportDataManager.PormationShopItemButtonClick(campaign, store, item);
                break;
            default:
                ReportDataManager.ShopItemButtonClick(campaign, store, item);
                ReportDataManager.ShopItemClick(item);
                break;
        }
    }

    /// <summary>Reports a click on an offer from the server. Only clicks on gift packs are reported.</summary>
    private static void ReportServerOffer(IapItem item, RepGiftData offer)
    {
        if (offer.Type != RepGiftData.GiftPack) return;
        var type = $"{offer.Type}";
        var id = $"{offer.GiftId}";
        var secondsLeft = $"{offer.Time}";
        if (item.payType == PayType.promotionsale)
        {
            ReportDataManager.PromotionShopItemButtonClick(offer.Belong, offer.StoreId, item.productId, id, secondsLeft);
            return;
        }
        ReportDataManager.ShopItemButtonClick(offer.Belong, type, item.productId, offer.StoreId, id, secondsLeft);
        ReportDataManager.ShopSaleItemButtonClick(offer.Belong, offer.StoreId, item.productId, type, id, secondsLeft);
    }
}
