namespace Quillet.Tests;

/// <summary>Purchases in the shop: prices, delivery, interruptions and offers.</summary>
public sealed class ShopTests : GameTest
{
    private static IapStore Catalogue => Player.BusinessData.ConfigData.IapStore!;
    private static StoreDialog? Shop => CurrentDialog as StoreDialog;

    private static (int Coins, int Hints) Owned => (Player.CurrencyData.CurrentBalance, CUtils.GetRemainAllHint());

    private static void OpenShop()
    {
        if (DialogController.Instance is null) StartGame();
        Dialogs.ShowDialog(DialogType.Shop);
        PlayFor(1);
        Assert.NotNull(Shop);
    }

    private static void ClickBuy(string product) => Click(Shop!.Node.FindDeep(product)!, "Buy");

    /// <param name="button">"Buy" or "Cancel" in the test purchase dialog.</param>
    private static void Confirm(string button) => Click(Stage.Persistent.FindDeep(nameof(TestPurchase))!, button);

    private static void Click(Node parent, string button) => ((Button)parent.FindDeep(button)!).Click!();

    [Theory]
    [InlineData("quillet.coins.2", 950, 0, false)]
    [InlineData("quillet.pack.special", 2000, 13, false)]
    [InlineData("quillet.noads", 0, 0, true)]
    [InlineData("quillet.premium", 200, 4, false)]
    public void PurchasesAreCreditedAndStoredAtOnce(string product, int coins, int hints, bool removesAds)
    {
        OpenShop();
        var before = Owned;
        ClickBuy(product);
        if (CurrentDialog is SubscriptionDialog premium) Click(premium.Node, "Buy");
        Confirm("Buy");
        PlayFrame();
        var bought = (before.Coins + coins, before.Hints + hints);
        Assert.Equal(bought, Owned);

        // The game is closed before it could show what was bought.
        Restart();
        StartGame();
        Assert.Equal(bought, Owned);
        Assert.Equal(1, Player.ShopData.PurchasedItems[product]);
        Assert.Equal(product, Player.BusinessData.theLastPayProductID);
        Assert.Equal(removesAds, Player.PlayerData.IsRemoveAd);
        Assert.StartsWith("pay_", Player.BusinessData.PlayerTag);
    }

    /// <summary>The player has watched as many videos as allowed. They can watch more after eight hours.</summary>
    [Theory]
    [InlineData(7, false)]
    [InlineData(8, true)]
    public void LeavingTheShopOffersAVideoAfterTheLimitHasReset(int hours, bool isOffered)
    {
        StartGame();
        TestLevel.Unlock(subWorld: 1);
        // Waits for the configuration from the service, which would reset the number of videos, too.
        PlayFor(15);
        Player.PlayerData.VideoShowTimes = AppFacade.Instance.GetAdManager.VideoMaxCount;
        Player.PlayerData.ResetVideoTime = Stage.Clock.Now.AddHours(-hours);
        OpenShop();
        Shop!.CloseButton();
        PlayFor(1);
        Assert.Equal(isOffered, CurrentDialog is RewardVideoDialog);
    }

    /// <summary>The service has changed a price. The new one is shown, paid, reported, and added to the player's spending.</summary>
    [Theory]
    [InlineData("quillet.coins.2", "$0.79")]
    [InlineData("quillet.premium", "$0.79/week")]
    public void ChangedPriceIsShownPaidAndReported(string product, string shownPrice)
    {
        StartGame();
        Catalogue.GetIapItemById(product)!.productDollarPrice = "0.79";
        Catalogue.UpdateItems(Player.ShopData);
        OpenShop();
        Assert.Equal(shownPrice, ((Button)Shop!.Node.FindDeep(product)!.FindDeep("Buy")!).Text);
        ClickBuy(product);
        if (CurrentDialog is SubscriptionDialog premium) Click(premium.Node, "Buy");
        Confirm("Buy");
        Assert.Contains(ReportFile.ReadLines(), static line => line.Contains("logEventPurchase") && line.Contains("\"usdPrice\":\"79\""));
        Restart();
        StartGame();
        Assert.Equal(0.79f, Player.BusinessData.PlayerCostMoney);
    }

    [Fact]
    public void OnlyOnePurchaseRunsAtATimeAndCancellingBuysNothing()
    {
        OpenShop();
        var before = Owned;
        var list = Shop!.Node.FindDeep<Scroller>()!;
        Click(Shop.Node, "More");
        PlayFrame();
        list.ScrollProgress = 1;
        ClickBuy("quillet.coins.1");
        ClickBuy("quillet.coins.2");
        Assert.Single(Stage.Persistent.Children, static node => node.Name == nameof(TestPurchase));

        Confirm("Cancel");
        PlayFor(1);
        Assert.Equal(before, Owned);
        Assert.Empty(Player.ShopData.PurchasedItems);
        // The list is still scrolled to the same place.
        Assert.Equal(1, list.ScrollProgress);

        ClickBuy("quillet.coins.1");
        Confirm("Buy");
        PlayFor(3);
        Assert.Equal(before.Coins + 250, Owned.Coins);
        Assert.IsType<ShopSuccessDialog>(CurrentDialog);
    }

    /// <summary>Another dialog covers the shop before the purchase, or while the coins of the purchase fly.</summary>
    /// <param name="delay">Seconds between the purchase and the dialog; 0 to open the dialog before.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(0.4f)]
    public void PurchaseCompletesWhileTheShopIsCovered(float delay)
    {
        OpenShop();
        ClickBuy("quillet.coins.1");
        if (delay == 0) Dialogs.ShowDialog(DialogType.QuitDialog);
        Confirm("Buy");
        PlayFor(delay);
        if (delay > 0) Dialogs.ShowDialog(DialogType.QuitDialog);
        PlayFor(3);
        Assert.Equal(0, CoinFlight.HiddenCoins);
        CurrentDialog!.Close();
        PlayFor(1);
        Assert.IsType<ShopSuccessDialog>(CurrentDialog);
    }

    /// <summary>The computer sleeps while the purchase has to be confirmed. By then the game has returned to the title, and the shop is closed.</summary>
    [Fact]
    public void PurchaseCanBeConfirmedAfterTheReturnToTheTitle()
    {
        OpenShop();
        ClickBuy("quillet.coins.1");
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntilScene(SceneNames.Login);
        Confirm("Buy");
        PlayUntil(static () => CurrentDialog is ShopSuccessDialog);
    }

    /// <summary>A new configuration arrives during a purchase. The shop is updated only when the purchase has ended.</summary>
    [Fact]
    public void NewConfigurationWaitsForTheEndOfAPurchase()
    {
        OpenShop();
        ClickBuy("quillet.coins.1");
        var cell = Shop!.Node.FindDeep("quillet.coins.1");
        Catalogue.GetIapItems().RemoveAll(static item => item.Type == IapType.e_Normal);
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestSuccess);
        Assert.Same(cell, Shop.Node.FindDeep("quillet.coins.1"));
        Confirm("Cancel");
        Assert.Null(Shop.Node.FindDeep("quillet.coins.1"));
        Assert.NotNull(Shop.Node.FindDeep("quillet.noads"));
    }

    [Fact]
    public void PackIsSoldOnlyOnce()
    {
        OpenShop();
        ClickBuy("quillet.pack.special");
        Confirm("Buy");
        Restart();
        OpenShop();
        Assert.Null(Shop!.Node.FindDeep("quillet.pack.special"));
        // A new catalogue arrives between payment and delivery. The pack must be marked as bought there, too.
        var pack = Catalogue.GetIapItemById("quillet.pack.start")!;
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        Assert.NotSame(pack, Catalogue.GetIapItemById("quillet.pack.start"));
        PurchaseDelivery.Deliver(pack);
        Assert.True(Catalogue.GetIapItemById("quillet.pack.start")!.isPurchaserSucceed);
    }

    /// <summary>
    /// The map offers the subscription on two days of each month, by a button and once per start by a popup. At all other times, the shop sells it.
    /// </summary>
    [Theory]
    [InlineData(14, 15, false)]
    [InlineData(15, 15, true)]
    [InlineData(16, 15, true)]
    [InlineData(17, 15, false)]
    [InlineData(15, 14, false)]
    public void SubscriptionIsOfferedOnTheMap(int day, int level, bool isOffered)
    {
        Stage.Clock.SetNow(new(2026, 4, day, 12, 0, 0, TimeSpan.Zero));
        StartGame();
        SetNewestLevel(level);
        OpenMap();
        PlayFrame();
        Assert.Equal(isOffered, Stage.World.FindDeep("Premium") is not null);
        OpenShop();
        Assert.Equal(isOffered, Shop!.Node.FindDeep("quillet.premium") is null);
        var popup = ArrivalPopups.All.Single(static popup => popup.Name == "Sunscription");
        Assert.Equal(isOffered, popup.IsDue);
        if (!isOffered) return;

        popup.Open();
        PlayFor(1);
        Assert.IsType<SubscriptionDialog>(CurrentDialog);
        Assert.Equal(SubscriptionDialogOpenStype.e_activity, Player.ShopData.SubDialogOpenStyle);
        Assert.False(popup.IsDue);
        Player.PlayerData.IsSubscription = true;
        Assert.False(ShopSubscriptionActivityItem.IsOffered);
    }

    /// <summary>Players with few coins who decline offers can watch a video for coins. The subscription counts as an offer, too.</summary>
    [Fact]
    public void DecliningTheSubscriptionTwiceOffersAVideo()
    {
        StartGame();
        SetNewestLevel(15);
        Player.CurrencyData.SetBalance(0);
        for (var i = 0; i < 2; i++)
        {
            Assert.Null(CurrentDialog);
            SubscriptionDialog.Open(Catalogue.GetIapItemById("quillet.premium")!);
            PlayFor(1);
            CurrentDialog!.CloseButton();
            PlayFor(1);
        }
        Assert.Equal(DialogType.PromoteVideoDialog, CurrentDialog?.dialogType);
    }

    /// <summary>The offer in a level sells its pack, and its button disappears when the time is over.</summary>
    [Fact]
    public void PackCanBeBoughtInALevel()
    {
        StartGame();
        var before = Owned;
        var offer = Dialogs.Open(new LevelOnSaleDialog(Catalogue.GetIapItemById("quillet.pack.start")!));
        PlayFor(1);
        Click(offer.Node, "Buy");
        Confirm("Buy");
        Assert.Equal((before.Coins + 600, before.Hints + 7), Owned);

        var offerButton = new ButtonLevelOnSale();
        var button = Stage.World.Add(new Button { Components = [offerButton] });
        PlayFrame();
        offerButton.OnClockComplete();
        Assert.True(button.ActiveInHierarchy);
        PlayFor(1);
        Assert.False(button.Exists());
    }

    /// <summary>An item with an unreadable number is left out, and the others are still sold.</summary>
    [Fact]
    public void InvalidItemsInTheCatalogueAreLeftOut()
    {
        StartGame();
        var damaged = Catalogue.GetIapItemById("quillet.coins.1")!;
        damaged.iapType = "zero";
        damaged.productCoins = "many";
        Catalogue.GetIapItemById("quillet.coins.2")!.IsFirstShown = "yes";
        Catalogue.IsFold = "?";
        OpenShop();
        Assert.Null(Shop!.Node.FindDeep("quillet.coins.1"));
        Assert.NotNull(Shop.Node.FindDeep("quillet.coins.2"));
    }
}
