namespace Quillet.Game;

// The way through the shop
public sealed partial class ReportDataManager
{
    public static void ShopDialogOpenSuccess(string source)
    {
        Send("shop_popup", source);
        GameAnalytics.LogAppEvent("fb_mobile_content_view");
    }

    public static void ShopDialogClose(string source, bool isAdMatchCondition, bool isAdCached) =>
        Send("shop_close", source, isAdMatchCondition ? "1" : "0", isAdCached ? "1" : "0");
    public static void ShopLoading(string state1, string state2) => Send("shop_loading", state1, state2);

    /// <summary>A button that buys was pressed.</summary>
    public static void ShopButton(PayType place, string campaign, string storeId, string productId)
    {
        switch (place)
        {
            case PayType.shopsale or PayType.shopsubscription or PayType.activitysubscription:
                Send("shop_offer_btn_click␣", campaign, storeId, productId);
                break;
            case PayType.promotionsale or PayType.limitsale:
                Send("specialoffer_btn_click", campaign, storeId, productId);
                break;
            default:
                Send("shop_btn_click", campaign, storeId, productId);
                Send("shop_btn_{0}", productId.Replace(Const.AppName, ""));
                break;
        }
    }

    public static void SubscriptionPopup(string productId) => Send("Subscription_Popup", productId);
    public static void SubscriptionStoreOnClick(string productId) => Send("Subscription_Shop_Click", productId);
    public static void SubscriptionActivityOnClick(string productId) => Send("Subscription_Activity_Click", productId);
    public static void IAPSuccessPopup(string productId) { }
}
