namespace Quillet.Game;

/// <summary>
/// Base class for dialogs that sell something. Their buttons call <see cref="Buy"/>. <see cref="PurchaserManager"/> credits the contents, and the
/// dialog shows them.
/// </summary>
public abstract class ShopBaseDialog : Dialog
{
    /// <summary>The item that the player is buying. Null if there is none.</summary>
    private IapItem? currentItem;

    /// <summary>The node from which the coins fly after the purchase.</summary>
    private Node? coinSource;

    /// <summary>Whether a purchase is in progress or being shown. The player can't buy anything else or close the dialog during that time.</summary>
    protected bool IsBusy => currentItem is not null;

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
        ShopClicks.Record(item);
        PurchaserManager.Buy(item);
        CUtils.CheckUploadPanel("shop");
    }

    // ---- overridden by dialogs ----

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

    // ---- the course of a purchase ----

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
}
