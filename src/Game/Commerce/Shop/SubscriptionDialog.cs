/*
 * Sells one subscription item, which Open passes along as dialog data. Open also stores its source
 * in Data.ShopData.SubDialogOpenStyle, and that shared value later selects the pay type in the buy
 * button's handler and goes into the success report. RefreshData fills the view from the item.
 * OnShown and OnClosed form a pair: the first triggers the events that hide the banner and the
 * activity panel, the second those that bring them back.
 */
namespace Quillet.Game;

/// <summary>Describes a subscription and sells it.</summary>
public sealed class SubscriptionDialog : ShopBaseDialog
{
    private readonly RewardGrid firstRewards = new();
    /// <summary>
    /// The handler ignores its argument, so the href in RichText doesn't decide what opens.
    /// </summary>
    private readonly LinkImageText priceText = new()
    {
        TextSize = Theme.Small + 2, Font = Font.Medium, Color = Theme.SoftInk, Size = (Card.InnerWidth, 40),
        onHrefClick = static _ => SubscriptionPrivilegeDialog.Open("", HelpPages.Contact),
    };
    private readonly Button buyButton = new(Theme.Green, "") { Name = "Buy" };

    /// <summary>Opens the dialog. Callers outside the shop must pass <paramref name="from"/>.</summary>
    public static void Open(IapItem item, SubscriptionDialogOpenStype from = SubscriptionDialogOpenStype.e_shop)
    {
        if (from == SubscriptionDialogOpenStype.e_shop) ReportDataManager.SubscriptionStoreOnClick(item.productId);
        else ReportDataManager.SubscriptionActivityOnClick(item.productId);
        // Set before the dialog is shown, because the buy button and the success report read it
        // from there.
        Data.ShopData.SubDialogOpenStyle = from;
        DialogController.Instance?.ShowDialog(DialogType.SubscriptionDialog, DialogShow.REPLACE_CURRENT, new DialogData(0, item));
    }

    protected override Node CreateView() => new Card("Premium", Theme.Purple)
    {
        Close = ClickClose, Spacing = 24,
        Children = [
            new Panel { Picture = "ui/icon-crown", Size = (130, 130) },
            new Paragraph("Sparkles are half price, and up to four a day are free. Right away you get:"),
            firstRewards,
            buyButton,
            priceText,
            new Button
            {
                Name = "Terms", Size = (Card.InnerWidth, 44),
                Click = static () => DialogController.Instance?.ShowDialog(DialogType.SubscriptionPrivilegeDialog),
                Children = [new Label { Text = "Privacy and terms", TextSize = Theme.Small + 2, Color = Theme.Blue.Dark }],
            },
        ],
    };

    public override void RefreshData()
    {
        if (dialogData.Item is not { } item) return;
        firstRewards.Show(item.Contents.ConvertAll(static prize => (Reward)prize));
        buyButton.Text = item.SubscriptionPrice;
        // Assigned on each refresh, so that a click buys the current item. The source is read at
        // the click: e_shop gives shopsubscription, and every other value gives
        // activitysubscription.
        buyButton.Click = () =>
        {
            var isShop = Data.ShopData.SubDialogOpenStyle == SubscriptionDialogOpenStype.e_shop;
            Buy(item, isShop ? PayType.shopsubscription : PayType.activitysubscription, firstRewards);
        };
        priceText.RichText = $"{item.SubscriptionPrice}, until you cancel. <a href=supporturl>Questions?</a>";
        // Once isPurchaserSucceed is set, the button and the price are hidden and the rewards stay
        // visible.
        buyButton.Active = !item.isPurchaserSucceed;
        priceText.Active = !item.isPurchaserSucceed;
        ReportDataManager.SubscriptionPopup(item.productId);
    }

    /// <summary>Called when the player declines the subscription with the close button.</summary>
    public override void CloseButton()
    {
        // A close while the dialog isn't showing or is busy does nothing, so no video is offered
        // then either.
        if (!isShowing || IsBusy) return;
        base.CloseButton();
        PromoteDialog.OfferVideo();
    }

    protected override void OnShown()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, false);
    }

    protected override void OnPurchaseSucceed(IapItem item)
    {
        base.OnPurchaseSucceed(item);
        ReportDataManager.SubscriptionSuccess($"{Data.ShopData.SubDialogOpenStyle}", item.productId);
    }

    protected override void OnClosed()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        EventDispatcher.TriggerEvent(GlobalEvents.ActivityPanelShow, true);
        EventDispatcher.TriggerEvent(GlobalEvents.ActivitysRewardDialogClose);
    }
}
