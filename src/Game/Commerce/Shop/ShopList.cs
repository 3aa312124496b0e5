namespace Quillet.Game;

/// <summary>Decides which items the shop sells now, and in which order. <see cref="StoreDialog"/> shows them.</summary>
public static class ShopList
{
    /// <summary>The sections of the list in their order.</summary>
    private enum Section { ServerOffers, Sales, Coins, Permanent }

    public static List<IapItem> GetItems(IapStore store)
    {
        var items = Data.PlayerData.IsRemoveAd ? store.GetAttacthItems() : store.GetNoAttatchItems();
        return items.FindAll(IsSold);
    }

    public static IEnumerable<IEnumerable<IapItem>> GetSections(List<IapItem> items) =>
        items.GroupBy(GetSection).OrderBy(static section => section.Key);

    /// <summary>
    /// Whether the list can be folded: at least one item must become hidden, and at least one special offer must stay visible. Without a special
    /// offer, the short list would look empty.
    /// </summary>
    public static bool CanFold(List<IapItem> items) =>
        items.Exists(static item => item.ShowsFirst && item.IsSale) && !items.TrueForAll(static item => item.ShowsFirst);

    /// <summary>Returns the items of the folded list. It contains only one special offer: the server's, if there is one.</summary>
    public static List<IapItem> Fold(List<IapItem> items)
    {
        var hasServerSale = items.Exists(static item => item.Type == IapType.e_SaleGift);
        return items.FindAll(item => item.ShowsFirst && !(hasServerSale && item.IsSale));
    }

    /// <summary>Whether the shop sells an item. Permanent products that the player already owns are left out, as are items offered elsewhere.</summary>
    private static bool IsSold(IapItem item) => item.Type switch
    {
        IapType.e_Normal => item.isFestivalSale != "1",
        IapType.e_NoAds => !Data.PlayerData.IsRemoveAd,
        IapType.e_Subscription => !Data.PlayerData.IsSubscription && !ShopSubscriptionActivityItem.IsOffered,
        IapType.e_SaleGift => item.Offer is { IsAvailable: true, BuyStatus: false },
        >= IapType.e_Promotion_1 and <= IapType.e_Promotion_6 => true,
        _ => false,
    };

    private static Section GetSection(IapItem item) => item.Type switch
    {
        IapType.e_SaleGift => Section.ServerOffers,
        IapType.e_Normal => Section.Coins,
        IapType.e_NoAds or IapType.e_Subscription => Section.Permanent,
        _ => Section.Sales,
    };
}
