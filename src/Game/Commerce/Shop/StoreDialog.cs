namespace Quillet.Game;

/// <summary>The shop: sales first, then coins, then permanent products and subscriptions.</summary>
public sealed class StoreDialog : ShopBaseDialog
{
    private static readonly PerStage<OpenSource> CurrentSource = new();

    private TallCard? card;
    private bool isFolded = true;

    /// <summary>The sections of the list in their order.</summary>
    private enum Section { ServerOffers, Sales, Coins, Permanent }

    /// <summary>The places from which the shop can be opened. Reports contain these names.</summary>
    public enum OpenSource
    {
        Map, Setting, ButtterflyFail, BuyLife, HalloweenFail, HalloweenBuyLife, NormalHint, SpecificHint, MultiHint, TileGame,
    }

    /// <summary>The place from which the shop was last opened.</summary>
    public static OpenSource Source { get => CurrentSource.Value; private set => CurrentSource.Value = value; }

    private static BusinessData Business => Data.BusinessData;

    public static void Open(OpenSource from, DialogShow option = DialogShow.STACK)
    {
        Source = from;
        DialogController.Instance?.ShowDialog(DialogType.Shop, option);
    }

    protected override Node CreateView()
    {
        card = new TallCard("Shop", Theme.Purple) { Close = ClickClose, Margins = TallCard.ShopMargins };
        card.Rows.Spacing = 10;
        card.Rows.Padding = (0, 24, 0, 0);
        return card;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The coin balance is added to the dialog, not to the card with the list. Otherwise it would move together with the card.
        Node.Add(CoinBalance.CreateOverlay());
        foreach (var changeEvent in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(changeEvent, UpdateRows);
        SetSceneBalanceHidden(isHidden: true);
    }

    protected override void OnStart()
    {
        var isStillLoading = Business.RequestUrlState < RequestState.RequestSuccess || Business.RequestTextState < RequestState.RequestSuccess;
        if (isStillLoading) ReportDataManager.ShopLoading($"{Business.RequestUrlState}", $"{Business.RequestTextState}");
        UpdateRows();
        ReportDataManager.ShopDialogOpenSuccess($"{Source}");
        if (LevelMaster.Instance is { gamePtr: { } game }) game.openShopTimes++;
    }

    protected override void OnLateUpdate() => card?.FitHeightToRows();

    protected override void OnShown() => EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);

    /// <summary>Updates the list after a failed purchase, since the list doesn't change during a purchase.</summary>
    protected override void OnPurchaseAborted() => UpdateRows();

    protected override void OnClosed() => EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);

    protected override void OnDestroy()
    {
        Data.PlayerData.OpenShopTimes++;
        SetSceneBalanceHidden(isHidden: false);
        base.OnDestroy();
    }

    /// <summary>Closes the shop. If a video is available, offers the player coins for watching it.</summary>
    public override void CloseButton()
    {
        if (!isShowing || IsBusy) return;
        base.CloseButton();
        var ads = AppFacade.Instance.GetAdManager;
        var isOffered = ads.ShopVideoIsAvailable();
        var isReady = ads.NormalVideoIsAvailable();
        if (isOffered && isReady) DialogController.Instance?.ShowDialog(DialogType.RewardVideoDialog);
        else ads.LoadRewardVideo();
        ReportDataManager.ShopDialogClose($"{Source}", isOffered, isReady);
    }

    /// <summary>Hides the scene's coin balance while the shop is open. Otherwise it would be visible behind the shop's own coin balance.</summary>
    private static void SetSceneBalanceHidden(bool isHidden) => Stage.World.FindDeep<AdsOnSaleIconCtrl>()?.Node.Alpha = isHidden ? 0 : 1;

    /// <summary>Fills the list with the items that the shop sells now. The scroll offset stays the same.</summary>
    private void UpdateRows()
    {
        if (IsBusy || card is null) return;
        var rows = card.Rows;
        rows.DestroyChildrenNow();
        if (Business.ConfigData.IapStore is not { } store) return;
        var allItems = Data.PlayerData.IsRemoveAd ? store.GetAttacthItems() : store.GetNoAttatchItems();
        var items = allItems.FindAll(IsSold);
        var showsFolded = isFolded && store.StartsFolded && CanFold(items);
        var shownItems = showsFolded ? GetFoldedItems(items) : items;
        var sections = shownItems.GroupBy(GetSection).OrderBy(static section => section.Key);
        foreach (var section in sections)
        {
            // An empty row separates the sections.
            if (rows.Children.Count > 0) rows.Add(new Node());
            foreach (var item in section) rows.Add(CreateRow(item, isFirst: rows.Children.Count == 0));
        }
        if (showsFolded) rows.Add(CreateUnfoldButton());
    }

    /// <summary>
    /// Whether the list can be folded: at least one item must become hidden, and at least one special offer must stay visible. Without a special
    /// offer, the short list would look empty.
    /// </summary>
    private static bool CanFold(List<IapItem> items) =>
        items.Exists(static item => item.ShowsFirst && item.IsSale) && !items.TrueForAll(static item => item.ShowsFirst);

    /// <summary>Returns the items of the folded list. It contains only one special offer: the server's, if there is one.</summary>
    private static List<IapItem> GetFoldedItems(List<IapItem> items)
    {
        var hasServerSale = items.Exists(static item => item.Type == IapType.e_SaleGift);
        return items.FindAll(item => item.ShowsFirst && !(hasServerSale && item.IsSale));
    }

    private Button CreateUnfoldButton() => new()
    {
        Name = "More", Size = (TallCard.InnerWidth, 44), Click = Unfold,
        Children = [new Label { Text = "More offers", TextSize = Theme.Small + 4, Color = Theme.Purple.Dark }],
    };

    private void Unfold()
    {
        isFolded = false;
        UpdateRows();
    }

    /// <summary>Whether the shop sells an item. Permanent products that the player already owns are left out, as are items offered elsewhere.</summary>
    private static bool IsSold(IapItem item) => item.Type switch
    {
        IapType.e_Normal => item.isFestivalSale != "1",
        IapType.e_NoAds => !Data.PlayerData.IsRemoveAd,
        IapType.e_Subscription => !Data.PlayerData.IsSubscription && !item.IsInTime,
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

    /// <param name="isFirst">Whether this is the first row. A special offer in the first row is highlighted.</param>
    private Node CreateRow(IapItem item, bool isFirst)
    {
        Node row = item.Type switch
        {
            IapType.e_Normal => new ShopNormalItem(item, source => Buy(item, PayType.normal, source)),
            IapType.e_NoAds => new ShopRowItem("No ads", "Pay once", item.productPrice, "ui/icon-no-ads", "#e2f2ff",
                source => Buy(item, PayType.normal, source), item.BadgeText),
            IapType.e_Subscription => new ShopRowItem("Premium", "Coins and hints", item.SubscriptionPrice, "ui/icon-crown", "#efe6ff",
                _ => SubscriptionDialog.Open(item)),
            _ => new ShopSaleItem(item, source => Buy(item, PayType.shopsale, source), isFirst),
        };
        row.Name = item.productId;
        return row;
    }
}
