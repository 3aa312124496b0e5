namespace Quillet.Tests;

/// <summary>From the shop over the till to what the player owns.</summary>
public sealed class ShopTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static IapStore Catalogue => Player.BusinessData.ConfigData.IapStore!;
    private static StoreDialog? Shop => DialogController.instance!.current as StoreDialog;

    private static (int Coins, int Hints) Purse => (Player.CurrencyData.CurrentBalance, CUtils.GetRemainAllHint());

    private static void Enter()
    {
        if (DialogController.instance is null) StartGame();
        DialogController.instance!.ShowDialog(DialogType.Shop);
        PlayFor(1);
        Assert.NotNull(Shop);
    }

    private static void Choose(string product) => Click(Shop!.Node.FindDeep(product)!, "Buy");
    private static void Answer(string answer) => Click(Stage.Persistent.FindDeep(nameof(TestPurchase))!, answer);
    private static void Click(Node where, string button) => ((Button)where.FindDeep(button)!).Click!();

    [Theory]
    [InlineData("quillet.coins.2", 950, 0, false)]
    [InlineData("quillet.pack.special", 2000, 13, false)]
    [InlineData("quillet.noads", 0, 0, true)]
    [InlineData("quillet.premium", 200, 4, false)]
    public void WhatIsBoughtIsThePlayersAtOnce(string product, int coins, int hints, bool removesAds)
    {
        Enter();
        var before = Purse;
        Choose(product);
        if (DialogController.instance!.current is SubscriptionDialog premium) Click(premium.Node, "Buy");
        Answer("Buy");
        PlayFrame();
        var bought = (before.Coins + coins, before.Hints + hints);
        Assert.Equal(bought, Purse);
        // Closed before anything could be shown.
        Restart();
        StartGame();
        Assert.Equal(bought, Purse);
        Assert.Equal(1, Player.ShopData.PurchasedItems[product]);
        Assert.Equal(product, Player.BusinessData.theLastPayProductID);
        Assert.Equal(removesAds, Player.PlayerData.IsRemoveAd);
        Assert.StartsWith("pay_", Player.BusinessData.PlayerTag);
    }

    /// <summary>All videos of the last hours were watched.</summary>
    [Theory]
    [InlineData(7, false)]
    [InlineData(8, true)]
    public void WhoLeavesIsOfferedAVideoAsSoonAsTheyCountAnew(int hours, bool offered)
    {
        StartGame();
        TestLevel.Unlock(subWorld: 1);
        // News of the service would count them anew too.
        PlayFor(15);
        (Player.PlayerData.VideoShowTimes, Player.PlayerData.ResetVideoTime) =
            (AppFacade.Instance.GetAdManager.VideoMaxCount, Stage.Clock.Now.AddHours(-hours));
        Enter();
        Shop!.CloseButton();
        PlayFor(1);
        Assert.Equal(offered, DialogController.instance!.current is RewardVideoDialog);
    }

    /// <summary>The service has changed it: what is shown is what is paid, told and counted.</summary>
    [Theory]
    [InlineData("quillet.coins.2", "$0.79")]
    [InlineData("quillet.premium", "$0.79/week")]
    public void AChangedPriceCounts(string product, string shown)
    {
        StartGame();
        Catalogue.GetIapItemById(product)!.productDollarPrice = "0.79";
        Catalogue.UpdateItems(Player.ShopData);
        Enter();
        Assert.Equal(shown, ((Button)Shop!.Node.FindDeep(product)!.FindDeep("Buy")!).Text);
        Choose(product);
        if (DialogController.instance!.current is SubscriptionDialog premium) Click(premium.Node, "Buy");
        Answer("Buy");
        Assert.Contains(ReportFile.Read(), static line => line.Contains("logEventPurchase") && line.Contains("\"usdPrice\":\"79\""));
        Restart();
        StartGame();
        Assert.Equal(0.79f, Player.BusinessData.PlayerCostMoney);
    }

    [Fact]
    public void OnePurchaseAtATimeAndNoneThatWasCancelled()
    {
        Enter();
        var (before, list) = (Purse, Shop!.Node.FindDeep<Scroller>()!);
        Click(Shop.Node, "More");
        PlayFrame();
        list.ScrollProgress = 1;
        Choose("quillet.coins.1");
        Choose("quillet.coins.2");
        Assert.Single(Stage.Persistent.Children, static node => node.Name == nameof(TestPurchase));
        Answer("Cancel");
        PlayFor(1);
        Assert.Equal(before, Purse);
        Assert.Empty(Player.ShopData.PurchasedItems);
        // What was looked at is still in sight.
        Assert.Equal(1, list.ScrollProgress);

        Choose("quillet.coins.1");
        Answer("Buy");
        PlayFor(3);
        Assert.Equal(before.Coins + 250, Purse.Coins);
        Assert.IsType<ShopSuccessDialog>(DialogController.instance!.current);
    }

    /// <summary>Whatever comes over the shop while its coins fly, or before.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.4f)]
    public void AShopThatWasCoveredGoesOn(float after)
    {
        Enter();
        Choose("quillet.coins.1");
        if (after == 0) DialogController.instance!.ShowDialog(DialogType.QuitDialog);
        Answer("Buy");
        PlayFor(after);
        if (after > 0) DialogController.instance!.ShowDialog(DialogType.QuitDialog);
        PlayFor(3);
        Assert.Equal(0, CoinFlight.HiddenCoins);
        DialogController.instance!.current!.Close();
        PlayFor(1);
        Assert.IsType<ShopSuccessDialog>(DialogController.instance.current);
    }

    /// <summary>The computer slept over the till, and the shop has gone.</summary>
    [Fact]
    public void WhoConfirmsAPurchaseAtTheTitleIsThankedToo()
    {
        Enter();
        Choose("quillet.coins.1");
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
        Answer("Buy");
        PlayUntil(static () => DialogController.instance!.current is ShopSuccessDialog);
    }

    /// <summary>Another configuration waits for the till; then the shop is built anew.</summary>
    [Fact]
    public void AnotherConfigurationWaitsForAPurchase()
    {
        Enter();
        Choose("quillet.coins.1");
        var cell = Shop!.Node.FindDeep("quillet.coins.1");
        Catalogue.GetIapItems().RemoveAll(static item => item.Type == IapType.e_Normal);
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataRequestSuccess);
        Assert.Same(cell, Shop.Node.FindDeep("quillet.coins.1"));
        Answer("Cancel");
        Assert.Null(Shop.Node.FindDeep("quillet.coins.1"));
        Assert.NotNull(Shop.Node.FindDeep("quillet.noads"));
    }

    [Fact]
    public void APackIsSoldOnce()
    {
        Enter();
        Choose("quillet.pack.special");
        Answer("Buy");
        Restart();
        Enter();
        Assert.Null(Shop!.Node.FindDeep("quillet.pack.special"));
        // Nor from another catalogue that came while it was paid for.
        var pack = Catalogue.GetIapItemById("quillet.pack.start")!;
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        Assert.NotSame(pack, Catalogue.GetIapItemById("quillet.pack.start"));
        PurchaserManager.Deliver(pack);
        Assert.True(Catalogue.GetIapItemById("quillet.pack.start")!.isPurchaserSucceed);
    }

    /// <summary>For some time a subscription has its door on the map, and isn't in the shop.</summary>
    [Fact]
    public void TheMapOffersASubscription()
    {
        StartGame();
        Assert.False(ShopSubscriptionActivityItem.IsOffered);
        var premium = Catalogue.GetIapItemById("quillet.premium")!;
        (premium.startTime, premium.endTime) = ($"{Stage.Clock.UtcNow.AddDays(-1):yyyy-MM-dd}", $"{Stage.Clock.UtcNow.AddDays(2):yyyy-MM-dd}");
        Enter();
        Assert.Null(Shop!.Node.FindDeep("quillet.premium"));
        ShopSubscriptionActivityItem.Open();
        PlayFor(1);
        Assert.IsType<SubscriptionDialog>(DialogController.instance!.current);
        Assert.Equal(SubscriptionDialogOpenStype.e_activity, Player.ShopData.SubDialogOpenStyle);
    }

    /// <summary>The offer of a level sells its pack, and its button goes when its time is over.</summary>
    [Fact]
    public void APackIsOfferedInALevel()
    {
        StartGame();
        var before = Purse;
        var offer = DialogController.instance!.Open(new LevelOnSaleDialog(Catalogue.GetIapItemById("quillet.pack.start")!));
        PlayFor(1);
        Click(offer.Node, "Buy");
        Answer("Buy");
        Assert.Equal((before.Coins + 600, before.Hints + 7), Purse);

        var ending = new ButtonLevelOnSale();
        var button = Stage.World.Add(new Button { Components = [ending] });
        PlayFrame();
        ending.OnClockComplete();
        Assert.True(button.ActiveInHierarchy);
        PlayFor(1);
        Assert.False(button.Exists());
    }

    /// <summary>A number that can't be read costs its row, not the shop.</summary>
    [Fact]
    public void ADamagedCatalogueStillSells()
    {
        StartGame();
        var damaged = Catalogue.GetIapItemById("quillet.coins.1")!;
        (damaged.iapType, damaged.productCoins) = ("zero", "many");
        Catalogue.GetIapItemById("quillet.coins.2")!.IsFirstShown = "yes";
        Catalogue.IsFold = "?";
        Enter();
        Assert.Null(Shop!.Node.FindDeep("quillet.coins.1"));
        Assert.NotNull(Shop.Node.FindDeep("quillet.coins.2"));
    }
}
