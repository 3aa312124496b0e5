namespace Quillet.Game;

/// <summary>The shop: its sales first, then coins, then what lasts.</summary>
public sealed class StoreDialog : ShopBaseDialog
{
    private static readonly PerStage<OpenSource> _source = new();

    private TallCard? card;
    private bool isFolded = true;

    public enum OpenSource
    {
        Map, Setting, ButtterflyFail, BuyLife, HalloweenFail, HalloweenBuyLife, NormalHint, SpecificHint, MultiHint, TileGame,
    }

    /// <summary>From where it was opened last.</summary>
    public static OpenSource Source { get => _source.Value; private set => _source.Value = value; }

    private static BusinessData Business => Data.BusinessData;

    public static void Open(OpenSource from, DialogShow option = DialogShow.STACK)
    {
        Source = from;
        DialogController.instance?.ShowDialog(DialogType.Shop, option);
    }

    protected override Node CreateView()
    {
        card = new TallCard("Shop", Theme.Purple) { Close = ClickClose, Margins = TallCard.ShopMargins };
        (card.Rows.Spacing, card.Rows.Padding) = (10, (0, 24, 0, 0));
        return card;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Beside the card, which moves as it comes.
        Node.Add(CoinBalance.CreateOverlay());
        foreach (var news in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(news, Init);
        DisableRubybalance(true);
    }

    protected override void OnStart()
    {
        if (Business is { RequestUrlState: < RequestState.RequestSuccess } or { RequestTextState: < RequestState.RequestSuccess })
            ReportDataManager.ShopLoading($"{Business.RequestUrlState}", $"{Business.RequestTextState}");
        Init();
        ReportDataManager.ShopDialogOpenSuccess($"{Source}");
        if (LevelMaster.instance is { gamePtr: { } game }) game.openShopTimes++;
    }

    protected override void OnLateUpdate() => card?.FitHeightToRows();

    protected override void ReActive() => EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);

    /// <summary>What the player wants is being paid for: another shop can wait for that.</summary>
    protected override void OnPurchaseAborted() => Init();

    protected override void OnClosed() => EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);

    protected override void OnDestroy()
    {
        Data.PlayerData.OpenShopTimes++;
        DisableRubybalance(false);
        base.OnDestroy();
    }

    /// <summary>Who leaves without buying may have some coins for a video.</summary>
    public override void CloseButton()
    {
        if (!isShowing || IsBusy) return;
        base.CloseButton();
        var ads = AppFacade.Instance.GetAdManager;
        var (offers, ready) = (ads.ShopVideoIsAvailable(), ads.NormalVideoIsAvailable());
        if (offers && ready) DialogController.instance?.ShowDialog(DialogType.RewardVideoDialog);
        else ads.LoadRewardVideo();
        ReportDataManager.ShopDialogClose($"{Source}", offers, ready);
    }

    /// <summary>The scene's own coins would peep out from under those of the shop.</summary>
    private static void DisableRubybalance(bool show) => Stage.World.FindDeep<AdsOnSaleIconCtrl>()?.Node.Alpha = show ? 0 : 1;

    /// <summary>Shows what is sold now, and the player goes on from where the list stands.</summary>
    private void Init()
    {
        if (IsBusy || card is null) return;
        var rows = card.Rows;
        rows.DestroyChildrenNow();
        if (Business.ConfigData.IapStore is not { } store) return;
        var items = (Data.PlayerData.IsRemoveAd ? store.GetAttacthItems() : store.GetNoAttatchItems()).FindAll(IsSold);
        // Without its sale the short list would look empty.
        var folds = isFolded && store.StartsFolded && items.Exists(static item => item.ShowsFirst && item.IsSale) && !items.TrueForAll(static item => item.ShowsFirst);
        // One sale is enough at first.
        var gift = items.Exists(static item => item.Type == IapType.e_SaleGift);
        var shown = items.Where(item => !folds || (item.ShowsFirst && !(gift && item.IsSale)));
        foreach (var section in shown.GroupBy(Section).OrderBy(static section => section.Key))
        {
            // An empty row parts it from the one above.
            if (rows.Children.Count > 0) rows.Add(new Node());
            foreach (var item in section) rows.Add(Cell(item, isFirst: rows.Children.Count == 0));
        }
        if (folds)
        {
            rows.Add(new Button
            {
                Name = "More", Size = (TallCard.InnerWidth, 44), Click = Unfold,
                Children = [new Label { Text = "More offers", TextSize = Theme.Small + 4, Color = Theme.Purple.Dark }],
            });
        }
    }

    private void Unfold()
    {
        isFolded = false;
        Init();
    }

    /// <summary>What has a place of its own elsewhere isn't sold here, nor what the player has for good.</summary>
    private static bool IsSold(IapItem item) => item.Type switch
    {
        IapType.e_Normal => item.isFestivalSale != "1",
        IapType.e_NoAds => !Data.PlayerData.IsRemoveAd,
        IapType.e_Subscription => !Data.PlayerData.IsSubscription && !item.IsInTime,
        IapType.e_SaleGift => item.Offer is { IsAvailable: true, BuyStatus: false },
        >= IapType.e_Promotion_1 and <= IapType.e_Promotion_6 => true,
        _ => false,
    };

    /// <summary>What is offered for a time, then sales, coins, and what lasts.</summary>
    private static int Section(IapItem item) => item.Type switch
    {
        IapType.e_SaleGift => -1,
        IapType.e_Normal => 1,
        IapType.e_NoAds or IapType.e_Subscription => 2,
        _ => 0,
    };

    /// <param name="isFirst">One offer is loud.</param>
    private Node Cell(IapItem item, bool isFirst)
    {
        var cell = Make(item, isFirst);
        cell.Name = item.productId;
        return cell;
    }

    private Node Make(IapItem item, bool isFirst) => item.Type switch
    {
        IapType.e_Normal => new ShopNormalItem(item, cell => Buy(item, PayType.normal, cell)),
        IapType.e_NoAds => new ShopRowItem("No ads", "Pay once", item.productPrice, "ui/icon-no-ads", "#e2f2ff",
            cell => Buy(item, PayType.normal, cell), item.BadgeText),
        IapType.e_Subscription => new ShopRowItem("Premium", "Coins and hints", item.SubscriptionPrice, "ui/icon-crown", "#efe6ff",
            _ => SubscriptionDialog.Open(item)),
        _ => new ShopSaleItem(item, cell => Buy(item, PayType.shopsale, cell), isFirst),
    };
}
