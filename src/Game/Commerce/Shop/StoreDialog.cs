namespace Quillet.Game;

/// <summary>The shop: sales first, then coins, then permanent products and subscriptions.</summary>
public sealed class StoreDialog : ShopBaseDialog
{
    private static readonly PerStage<OpenSource> CurrentSource = new();

    private TallCard? card;

    /// <summary>Whether the list only shows the most important items. The player can unfold it.</summary>
    private bool isFolded = true;

    /// <summary>The places from which the shop can be opened. Reports contain these names.</summary>
    public enum OpenSource
    {
        Map,
        Setting,
        ButtterflyFail,
        BuyLife,
        HalloweenFail,
        HalloweenBuyLife,
        NormalHint,
        SpecificHint,
        MultiHint,
        TileGame,
    }

    /// <summary>The place from which the shop was last opened.</summary>
    public static OpenSource Source { get => CurrentSource.Value; private set => CurrentSource.Value = value; }

    private static BusinessData Business => Data.BusinessData;

    public static void Open(OpenSource from)
    {
        Source = from;
        DialogController.Instance?.ShowDialog(DialogType.Shop);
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
        if (IsLoading(Business.RequestUrlState) || IsLoading(Business.RequestTextState))
            ReportDataManager.ShopLoading($"{Business.RequestUrlState}", $"{Business.RequestTextState}");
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
        CountVisit();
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

    private static bool IsLoading(RequestState state) => state is RequestState.None or RequestState.Requesting;

    /// <summary>Counts a visit to the shop. Interstitials begin after a certain number of visits, and the first one is loaded one visit earlier.</summary>
    private static void CountVisit()
    {
        var player = Data.PlayerData;
        player.OpenShopTimes++;
        if (player.OpenShopTimes + 1 == AdManager.ADsConfig.InterstitialShopOpenTimes)
            AppFacade.Instance.GetAdManager.LoadInterstitial(AdManager.Location_PassLevel);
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
        var items = ShopList.GetItems(store);
        var showsFolded = isFolded && store.StartsFolded && ShopList.CanFold(items);
        foreach (var section in ShopList.GetSections(showsFolded ? ShopList.Fold(items) : items))
        {
            // An empty row separates the sections.
            if (rows.Children.Count > 0) rows.Add(new Node());
            foreach (var item in section) rows.Add(CreateRow(item, isFirst: rows.Children.Count == 0));
        }
        if (showsFolded) rows.Add(CreateUnfoldButton());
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
