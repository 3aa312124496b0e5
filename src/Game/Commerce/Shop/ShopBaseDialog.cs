namespace Quillet.Game;

/// <summary>
/// The base of all dialogs that sell: a button that buys calls <see cref="Buy"/>. What was bought is the player's by then; here its
/// coins fly, and another dialog tells what came.
/// </summary>
public abstract class ShopBaseDialog : Dialog
{
    private IapItem? wanted;
    private Node? from;

    /// <summary>From the tap until all is shown. Nothing else can be bought, and the dialog stays.</summary>
    protected bool IsBusy => wanted is not null;

    /// <summary>Which dialog says thanks.</summary>
    protected virtual DialogType GetSuccessDialog(IapItem item) => item switch
    {
        { IsSubscription: true } => DialogType.SubscriptionSuccessDialog,
        { Type: IapType.e_NoAds } => DialogType.NoAdsSuccessDialog,
        _ => DialogType.ShopSuccessDialog,
    };

    /// <summary>The purchase has ended, one way or the other.</summary>
    protected virtual void OnPurchaseAborted() { }

    /// <summary>Whether it is offered no more.</summary>
    protected virtual bool IsOver(IapItem item) => item.Offer is { Time: 0 };

    /// <param name="place">Where it is offered, for reports.</param>
    /// <param name="seller">From where its coins fly.</param>
    protected void Buy(IapItem item, PayType place, Node seller)
    {
        if (IsBusy || !isShowing || PurchaserManager.IsBuying) return;
        if (!PlatformUtil.GetNetReachAble())
        {
            Toast.instance?.ShowMessage("No connection. Please try again later.");
            return;
        }
        if (IsOver(item))
        {
            Toast.instance?.ShowMessage(OfferDialog.EndedMessage);
            OnPurchaseAborted();
            return;
        }
        (wanted, from, item.payType) = (item, seller, place);
        // One that a win has put before the player wasn't looked for.
        if (place != PayType.piggybankAccount) CountClick(item.productId);
        TesterToast.ShowMessage(@"{0}\n 价格:{1}", 0.5f, item.productId, item.productDollarPrice);
        if (item.Offer is { } gift) ReportData(item, gift);
        else ReportData(item);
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
        EventDispatcher.AddEventListener(GlobalEvents.PurchaseFailed, OnPurchaserFailed);
    }

    private static void CountClick(string productId)
    {
        var business = Data.BusinessData;
        business.PlayerClickItems[productId] = business.PlayerClickItems.GetValueOrDefault(productId) + 1;
        business.SavePlayerClickItems();
    }

    private static void ReportData(IapItem item)
    {
        var (campaign, store) = (Data.BusinessData.ConfigData.GetCurrentUserConfig()?.ConfigName ?? "", Data.ShopData.GroupId);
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

    /// <summary>Of what the server offers, only gift packs report this.</summary>
    private static void ReportData(IapItem item, RepGiftData gift)
    {
        if (gift.Type != RepGiftData.GiftPack) return;
        var (type, id, left) = ($"{gift.Type}", $"{gift.GiftId}", $"{gift.Time}");
        if (item.payType == PayType.promotionsale) ReportDataManager.PromotionShopItemButtonClick(gift.Belong, gift.StoreId, item.productId, id, left);
        else
        {
            ReportDataManager.ShopItemButtonClick(gift.Belong, type, item.productId, gift.StoreId, id, left);
            ReportDataManager.ShopSaleItemButtonClick(gift.Belong, gift.StoreId, item.productId, type, id, left);
        }
    }

    protected virtual void OnPurchaseSucceed(IapItem item)
    {
        if (item != wanted) return;
        if (item.Coins > 0) Node.AddComponent(new CoinFlight(item.Coins)).Fly(from!, () => ShowSuccess(item));
        else ShowSuccess(item);
    }

    private void OnPurchaserFailed()
    {
        wanted = null;
        OnPurchaseAborted();
    }

    protected virtual void ShowSuccess(IapItem item)
    {
        wanted = null;
        DialogController.instance?.ShowDialog(GetSuccessDialog(item), DialogShow.REPLACE_CURRENT, new DialogData(0, item));
        ReportDataManager.IAPSuccessPopup(item);
    }
}
