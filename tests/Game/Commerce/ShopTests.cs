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

    /// <summary>Buys a product in the open shop.</summary>
    private static void Buy(string product)
    {
        if (Shop!.Node.FindDeep(product) is null) Click(Shop.Node, "More");
        ClickBuy(product);
        if (CurrentDialog is SubscriptionDialog premium) Click(premium.Node, "Buy");
        Confirm("Buy");
    }

    /// <param name="offers">The products that are left in the shop after the purchase, without those for coins alone.</param>
    [Theory]
    [InlineData("quillet.coins.2", 950, 0, 0, 0, false, "pack.special pack.start pack.calm premium noads")]
    [InlineData("quillet.pack.special", 2000, 5, 5, 3, false, "pack.start pack.calm premium noads")]
    [InlineData("quillet.pack.calm", 1000, 5, 3, 0, true, "pack.special pack.start premium")]
    [InlineData("quillet.noads", 0, 0, 0, 0, true, "pack.special pack.start pack.hints premium")]
    [InlineData("quillet.premium", 200, 0, 2, 2, false, "pack.special pack.start pack.calm noads")]
    public void PurchasesAreCreditedAndStoredAtOnce(
        string product, int coins, int normalHints, int specificHints, int multiHints, bool removesAds, string offers)
    {
        OpenShop();
        var isSubscription = product == "quillet.premium";
        var before = new Belongings();
        var promised = before with
        {
            Coins = before.Coins + coins,
            NormalHints = before.NormalHints + normalHints,
            SpecificHints = before.SpecificHints + specificHints,
            MultiHints = before.MultiHints + multiHints,
            MultiHintPrices = isSubscription ? (140, 140) : (280, 280),
            HasRemovedAds = removesAds,
            IsSubscriber = isSubscription,
            Offers = offers,
        };
        Buy(product);
        PlayFrame();
        Assert.Equal(promised, new Belongings());
        Assert.StartsWith("pay_", Player.BusinessData.PlayerTag);

        // The game is closed before it could show what was bought.
        Restart();
        StartGame();
        Assert.Equal(promised, new Belongings());
        Assert.Equal(1, Player.ShopData.PurchasedItems[product]);
        Assert.Equal(product, Player.BusinessData.theLastPayProductID);
        Assert.StartsWith("pay_", Player.BusinessData.PlayerTag);
    }

    /// <summary>Another computer of the player receives all purchases, without the coins that were spent on the first one.</summary>
    [Fact]
    public void PurchasesReachAnotherComputerOnce()
    {
        StartGame();
        var wonCoins = Player.CurrencyData.CurrentBalance;
        foreach (var product in new[] { "quillet.pack.special", "quillet.noads", "quillet.premium" })
            PurchaseDelivery.Deliver(Catalogue.GetIapItemById(product)!);
        Player.CurrencyData.DebitBalance(wonCoins + 500);
        var belongings = new Belongings();
        Assert.Equal(3, DataSyncManager.GetLocalSyncData().Purchases.Count);
        // Coins that are won after the first upload don't replace the spent ones.
        Player.CurrencyData.CreditBalance(500);
        var purchases = DataSyncManager.GetLocalSyncData().Purchases;

        Stage.Close();
        Directory.Delete(Path.Combine(DataFolder, "store"), recursive: true);
        OpenStage();
        StartGame();
        // Packs that were bought on one computer can still be bought on the other.
        var promised = belongings with { Coins = belongings.Coins + wonCoins, Offers = "pack.special pack.start pack.hints" };
        for (var upload = 1; upload <= 2; upload++)
        {
            Player.ShopData.MergePurchases(purchases);
            Assert.Equal(promised, new Belongings());
            // Permanent purchases take effect again at each start.
            Player.PlayerData.IsRemoveAd = false;
            Restart();
            StartGame();
            Assert.Equal(promised, new Belongings());
            Assert.Equal(3, Player.ShopData.PurchasedItems.Count);
        }
    }

    /// <summary>A pack can make hints cheaper for a while. If it halves the price of normal hints, it does so again every day.</summary>
    /// <param name="duration">The duration in hours, as in the shop's table.</param>
    [Theory]
    [InlineData("1", 60)]
    [InlineData("0.5", 30)]
    public void CheaperHintsBeginWithThePurchase(string duration, int minutes)
    {
        StartGame();
        SetNewestLevel(20);
        Catalogue.AddItem(new()
        {
            productId = "quillet.pack.start", iapType = "2", IsFirstShown = "1",
            hintProducts = [new() { productHalfHint = duration, productSpecificHintSale = "0.8,20", productMultiHintSale = "0.7,10" }],
        });
        Catalogue.ConvertIapType(0);
        OpenShop();
        Buy("quillet.pack.start");
        Assert.Equal([(25, minutes), (80, 20), (196, 10)], GetSales());

        // Another pack without cheaper hints doesn't delay the next time.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(23));
        PurchaseDelivery.Deliver(Catalogue.GetIapItemById("quillet.pack.special")!);
        Restart();
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(25));
        StartGame();
        Assert.Equal([(25, minutes + 1), (100, 0), (280, 0)], GetSales());

        static IEnumerable<(int Price, int Minutes)> GetSales() => Enum.GetValues<PropType>().Select(static kind => Player.SkillData[kind])
            .Select(static hint => (hint.Price, (int)Math.Ceiling(hint.SaleTimeLeft.TotalMinutes)));
    }

    /// <summary>On this weekend, there are both a holiday with a task for buyers, and the shop bonus, whose steps are dollars.</summary>
    /// <param name="progress">The number of coins, or the price in cents.</param>
    [Theory]
    [InlineData(Const.EventQuestType.BUY_COINS, 950)]
    [InlineData(Const.EventQuestType.PAY_MONEY, 299)]
    public void PurchaseCountsForTheHolidayAndTheShopBonus(Const.EventQuestType condition, int progress)
    {
        Stage.Clock.SetNow(new(2026, 6, 27, 12, 0, 0, TimeSpan.Zero));
        StartOnline();
        PlayUntil(static () => FindTask() is not null && Player.ProcessData.ActivityData is not null);
        SetNewestLevel(40);
        Player.CurrentActivityData.ChangeActivityData(Player.ProcessData.ActivityData!);
        var task = FindTask()!;
        task.Condition = condition;
        OpenShop();
        Buy("quillet.coins.2");
        Assert.Equal(progress, task.TaskCount);
        Assert.Equal(3, Player.CurrentActivityData.Find(ActivityEnum.Coin)!.SelfProgress.Progress);

        static HolidayTaskItem? FindTask() => AppFacade.Instance.GetEventQuestManager.HolidayQuestController?.AvailableTasks
            .FirstOrDefault(static task => task.IsPurchaseTask);
    }

    /// <summary>A subscriber has used a sparkles hint and closed the game. After six hours, there is a new one.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(7, 2)]
    public void SubscriberFindsANewHintOnReturn(int hours, int hints)
    {
        OpenShop();
        Buy("quillet.premium");
        Player.SkillData.RemoveMultiHintCount(1);
        Restart();
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(hours));
        StartGame();
        Assert.Equal(hints, Player.SkillData.MultiHintRemainCount);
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
        Buy(product);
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

    /// <summary>A new configuration updates the shop, but during a purchase only when the purchase has ended.</summary>
    [Fact]
    public void NewConfigurationWaitsForTheEndOfAPurchase()
    {
        OpenShop();
        ClickBuy("quillet.coins.1");
        var cell = Shop!.Node.FindDeep("quillet.coins.1");
        Catalogue.GetIapItems().RemoveAll(static item => item.Type == IapType.e_Normal);
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestSuccess);
        Assert.Same(cell, Shop.Node.FindDeep("quillet.coins.1"));
        PlayFrame();
        PressEscape();
        Assert.False(PurchaserManager.IsBuying);
        Assert.Null(Shop.Node.FindDeep("quillet.coins.1"));
        Assert.NotNull(Shop.Node.FindDeep("quillet.noads"));
        Catalogue.GetIapItems().RemoveAll(static item => item.Type == IapType.e_NoAds);
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestSuccess);
        Assert.Null(Shop.Node.FindDeep("quillet.noads"));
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
