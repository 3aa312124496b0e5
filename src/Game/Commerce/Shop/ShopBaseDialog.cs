namespace Quillet.Game;

/// <summary>
/// Base class for dialogs that sell something. Their buttons call <see cref="Buy"/>. <see cref="PurchaserManager"/> credits the contents, and the
/// dialog shows them.
/// </summary>
public abstract class ShopBaseDialog : Dialog
{
    private IapItem? currentItem;
    private Node? coinSource;

    /// <summary>Whether a purchase is in progress or being shown. The player can't buy anything else or close the dialog during that time.</summary>
    protected bool IsBusy => currentItem is not null;

    /// <summary>Returns the dialog that shows what was bought.</summary>
    protected virtual DialogType GetSuccessDialog(IapItem item) => item switch
    {
        { IsSubscription: true } => DialogType.SubscriptionSuccessDialog,
        { Type: IapType.e_NoAds } => DialogType.NoAdsSuccessDialog,
        _ => DialogType.ShopSuccessDialog,
    };

    /// <summary>Called when a purchase has failed, or couldn't start since the offer has ended.</summary>
    protected virtual void OnPurchaseAborted() { }

    /// <summary>Whether the offer has ended.</summary>
    protected virtual bool IsOver(IapItem item) => item.Offer is { Time: 0 };

    /// <param name="place">Where the item is offered, for reports.</param>
    /// <param name="seller">The node that the coins fly from.</param>
    protected void Buy(IapItem item, PayType place, Node seller)
    {
        if (IsBusy || !isShowing || PurchaserManager.IsBuying) return;
        if (!PlatformUtil.GetNetReachAble())
        {
            Toast.Instance?.ShowMessage("No connection. Please try again later.");
            return;
        }
        if (IsOver(item))
        {
            Toast.Instance?.ShowMessage(OfferDialog.EndedMessage);
            OnPurchaseAborted();
            return;
        }
        currentItem = item;
        coinSource = seller;
        item.payType = place;
        // The coin jar can also be offered by itself after a win. Clicks on that offer aren't counted.
        if (place != PayType.piggybankAccount) CountClick(item.productId);
        // The Chinese word means "price".
        TesterToast.ShowMessage(@"{0}\n 价格:{1}", 0.5f, item.productId, item.productDollarPrice);
        if (item.Offer is { } gift) ReportClick(item, gift);
        else ReportClick(item);
        PurchaserManager.Buy(item);
        CUtils.CheckUploadPanel("shop");
    }

    public override void CloseButton()
    {
        if (!IsBusy) base.CloseButton();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnPurchaseSucceed);
        EventDispatcher.AddEventListener(GlobalEvents.PurchaseFailed, OnPurchaseFailed);
    }

    protected virtual void OnPurchaseSucceed(IapItem item)
    {
        if (item != currentItem) return;
        if (item.Coins > 0) Node.AddComponent(new CoinFlight(item.Coins)).Fly(coinSource!, () => ShowSuccess(item));
        else ShowSuccess(item);
    }

    protected virtual void ShowSuccess(IapItem item)
    {
        currentItem = null;
        DialogController.Instance?.ShowDialog(GetSuccessDialog(item), DialogShow.REPLACE_CURRENT, new DialogData(0, item));
        ReportDataManager.IAPSuccessPopup(item);
    }

    private void OnPurchaseFailed()
    {
        currentItem = null;
        OnPurchaseAborted();
    }

    private static void CountClick(string productId)
    {
        var business = Data.BusinessData;
        business.PlayerClickItems[productId] = business.PlayerClickItems.GetValueOrDefault(productId) + 1;
        business.SavePlayerClickItems();
    }

    private static void ReportClick(IapItem item)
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
    private static void ReportClick(IapItem item, RepGiftData gift)
    {
        if (gift.Type != RepGiftData.GiftPack) return;
        var type = $"{gift.Type}";
        var id = $"{gift.GiftId}";
        var secondsLeft = $"{gift.Time}";
        if (item.payType == PayType.promotionsale) ReportDataManager.PromotionShopItemButtonClick(gift.Belong, gift.StoreId, item.productId, id, secondsLeft);
        else
        {
            ReportDataManager.ShopItemButtonClick(gift.Belong, type, item.productId, gift.StoreId, id, secondsLeft);
            ReportDataManager.ShopSaleItemButtonClick(gift.Belong, gift.StoreId, item.productId, type, id, secondsLeft);
        }
    }
}
