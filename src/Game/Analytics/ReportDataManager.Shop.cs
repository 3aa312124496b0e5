/*
 * Passes shop events to Send, with details such as campaign, store and product as values without
 * names. Their order is therefore part of each report, and it differs between methods. A product
 * comes either as an IapItem, of which only the productId is used, or as plain text. The click
 * methods for gift packs use the second way, and their report names end in "/gift".
 */
namespace Quillet.Game;

// Reports about the shop and its offers.
public sealed partial class ReportDataManager
{
    public static void ShopDialogOpenSuccess(string source)
    {
        // Opening the shop leads to two reports, and only the first one tells the source.
        Send("shop_popup", source);
        Send("fb_mobile_content_view");
    }

    /// <summary>
    /// Both flags follow the source as "1" or "0": a met ad condition without a cached ad gives "1"
    /// and then "0".
    /// </summary>
    public static void ShopDialogClose(string source, bool isAdMatchCondition, bool isAdCached) =>
        Send("shop_close", source, isAdMatchCondition ? "1" : "0", isAdCached ? "1" : "0");
    public static void ShopLoading(string addressState, string textState) => Send("shop_loading", addressState, textState);
    public static void ShopOpenInitialize() => Send("shop_open_init");

    // ---- clicks on prices ----

    public static void ShopItemClick(IapItem itemType) => Send("shop_btn_{0}", itemType.productId.Replace(Const.AppName, ""));
    public static void ShopItemButtonClick(string campaign, string storeId, IapItem item) => Send("shop_btn_click", campaign, storeId, item.productId);
    public static void ShopSaleItemButtonClick(string campaign, string storeId, IapItem item) =>
        Send("shop_offer_btn_click␣", campaign, storeId, item.productId);
    public static void PormationShopItemButtonClick(string campaign, string storeId, IapItem item) =>
        Send("specialoffer_btn_click", campaign, storeId, item.productId);

    // Reports about clicks on gift packs that the server offers
    public static void ShopItemButtonClick(string campaign, string purchaseType, string productId, string storeId, string offerId, string remainTime) =>
        Send("shop_btn_click/gift", campaign, purchaseType, productId, storeId, offerId, remainTime);
    /// <summary>
    /// All six values are texts, so the compiler can't notice a swap. The order differs from the
    /// gift overload of ShopItemButtonClick: here store and product come before the purchase type,
    /// there purchase type and product come before the store.
    /// </summary>
    public static void ShopSaleItemButtonClick(string campaign, string storeId, string productId, string purchaseType, string giftId, string remainTime) =>
        Send("shop_offer_btn_click␣/gift", campaign, storeId, productId, purchaseType, giftId, remainTime);
    public static void PromotionShopItemButtonClick(string campaign, string storeId, string productId, string giftId, string remainTime) =>
        Send("specialoffer_btn_click/gift", campaign, storeId, productId, giftId, remainTime);

    // ---- offers ----

    public static void SpecialOfferPopup(string campaign, string storeId, IapItem item) => Send("specialoffer_popup", campaign, storeId, item.productId);
    /// <summary>
    /// The values are read from the gift right here, so data must not be null.
    /// </summary>
    public static void HandleGiftSuccess(RepGiftData data) => Send("rev_gift", data.Belong, data.StoreId, data.GiftId, data.Type);
    public static void SubscriptionPopup(string productId) => Send("Subscription_Popup", productId);
    public static void SubscriptionStoreOnClick(string productId) => Send("Subscription_Shop_Click", productId);
    public static void SubscriptionActivityOnClick(string productId) => Send("Subscription_Activity_Click", productId);
    /// <summary>
    /// The product comes first in the report, although the position is the first parameter. Both
    /// are texts, so a call with swapped arguments would still compile.
    /// </summary>
    public static void SubscriptionSuccess(string position, string productId) => Send("Subscription_Success", productId, position);
}
