/*
 * Plays special offers through a running game, from the request to the service up to the delivered
 * goods. Days with a certain offer are looked up in the calendar file; StartWithOffer then sets
 * the clock, starts the game, goes online and waits for the offer, in that order. The tests open a
 * dialog, click its buttons, confirm in the separate purchase window and compare what the player
 * owns. Many of them restart the game to see what was stored, and must then start it again before
 * they go on.
 */
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Special offers from the service: when they are shown, and what the player gets. By default the tests start on a day with a gift pack.</summary>
public sealed class OfferTests : GameTest
{
    private static readonly JObject calendar = JObject.Parse(File.ReadAllText(Path.Combine(Content.ContentTests.Root, "content", "service", "offers.json")));

    /// <summary>Number of days after which the calendar repeats.</summary>
    private static readonly int calendarDays = calendar["Turns"]!.Sum(static turn => (int)turn["Days"]!);

    /// <summary>
    /// Static fields are set in the order of the text, and FindDay needs both fields above. If
    /// calendarDays were still 0 here, its loop would never end for a calendar that starts before
    /// March.
    /// </summary>
    private static readonly DateTimeOffset packDay = FindDay(RepGiftData.GiftPack), saleDay = FindDay(RepGiftData.Sale);

    /// <summary>
    /// Looked up at each use instead of being kept in a field, so that tests can go on using it
    /// after a restart.
    /// </summary>
    private static SaleActivityData Sale => Player.SaleActivityData;

    /// <summary>Returns noon of the first day from March on with an offer of that type.</summary>
    private static DateTimeOffset FindDay(int type)
    {
        // Whole rounds are added, so the day stays at the start of a round. With a start on 1
        // January 2026 and a round of 28 days, this would give 29 January, 26 February and then 26
        // March.
        var day = (DateTime)calendar["From"]!;
        while (day.Month < 3) day = day.AddDays(calendarDays);
        // Adds the lengths of all turns before the first one whose first offer has the type. A
        // turn without offers gives null, which differs from every type, and is passed over. If no
        // turn matched, the result would be one full round later.
        foreach (var turn in calendar["Turns"]!.TakeWhile(turn => (int?)turn["Offers"]?[0]!["Type"] != type)) day = day.AddDays((int)turn["Days"]!);
        return new(day.AddHours(12), TimeSpan.Zero);
    }

    /// <summary>
    /// Null stands for packDay, which can't be a default value because it isn't a constant.
    /// </summary>
    private static void StartWithOffer(DateTimeOffset? day = null)
    {
        Stage.Clock.SetNow(day ?? packDay);
        StartGame();
        GoOnline();
        RequestOffer();
    }

    private static void RequestOffer()
    {
        // The answer comes while the game runs, so frames are played until the offer is there.
        CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        PlayUntil(static () => DataManager.Offer is not null);
    }

    private static void OpenDialog(DialogType kind)
    {
        Dialogs.ShowDialog(kind);
        PlayFor(1);
    }

    /// <summary>
    /// Calls the handler directly instead of tapping the screen, so this doesn't check whether the
    /// button is enabled. Tests that care about that look at Interactable themselves.
    /// </summary>
    private static void ClickButton(string button) => ((Button)CurrentDialog!.Node.FindDeep(button)!).Click!();

    /// <summary>
    /// The purchase window lies in Stage.Persistent and isn't the current dialog, so ClickButton
    /// can't reach it.
    /// </summary>
    private static void ConfirmPurchase()
    {
        ((Button)Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!).Click!();
        PlayFrame();
    }

    /// <param name="wins">Wins of the day after which the offer is shown.</param>
    [Theory]
    [InlineData(4)]
    [InlineData(5, 1, 2)]
    [InlineData(6, 3, 6)]
    public void OfferIsShownAfterSomeWinsOnly(int level, params int[] wins)
    {
        // With FPL at 5, level 4 shows nothing, level 5 shows the offer after wins 1 and 2, and
        // level 6 after wins 3 and 6. The loop runs on to 10 to prove that no third one follows.
        StartWithOffer();
        SetNewestLevel(level);
        var offer = DataManager.GiftData!;
        offer.FPL = 5;
        offer.PN = 2;
        offer.PL = 3;
        var winsWithOffer = new List<int>();
        for (var won = 1; won <= 10; won++)
        {
            Player.PlayerData.CompleteLevelPerDay = won;
            PromoteController.Instance.OnLevelFinishedLoading(SceneNames.Play);
            if (CurrentDialog is not PromoteDialog dialog) continue;
            winsWithOffer.Add(won);
            // A dialog left open would be counted again for the next win, so it is closed and gets
            // half a second to disappear.
            dialog.Close();
            PlayFor(0.5f);
        }
        Assert.Equal(wins, winsWithOffer);
        // The test began at noon, so twelve hours lead just past midnight into the next day, where
        // the count begins at 0 again.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(12));
        Assert.Equal(0, Player.ShopData.PromotePopupTimesPerDay);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoOfferFollowsThatOfTheCoinJar(bool isJarFull)
    {
        StartWithOffer();
        var offer = DataManager.GiftData!;
        offer.FPL = 0;
        offer.PN = 5;
        offer.PL = 1;
        Player.PiggyBankData.IsActive = true;
        Player.BeeData.Config!.BeforeGame_RV_Rate = 0;
        TestLevel.Open("32");
        PlayFor(6);
        CurrentDialog?.Close();
        PlayFor(1);
        // The balance is what differs between the two cases. It is set after the level has opened
        // and its dialogs are closed, so it takes effect at the win.
        Player.PiggyBankData.CurrencyBalance = isJarFull ? 299 : 0;
        Player.PiggyBankData.AccountLevel = 32;
        foreach (var word in LevelMaster.Instance.gamePtr.wordList.ToList()) LevelMaster.Instance.gamePtr.AnswerCheckQueue(word.Answer);
        var hasJarOffer = false;
        // The condition also acts: it closes the jar's offer when that appears, as the win can't
        // continue otherwise. It is met once no dialog is left and the win dialog is fully visible
        // and usable.
        PlayUntil(() =>
        {
            if (CurrentDialog is PiggyBankDialog jarOffer)
            {
                hasJarOffer = true;
                jarOffer.Close();
            }
            return CurrentDialog is null && Stage.World.FindDeep<NewWinDialog>() is { ContentCanvasGroup: { Interactable: true, Alpha: 1 } };
        });
        PlayFor(1);
        Tap(Stage.World.FindDeep<NewWinDialog>()!.NextButton);
        PlayFor(1);
        Assert.Equal(isJarFull, hasJarOffer);
        Assert.Equal(!isJarFull, CurrentDialog is PromoteDialog);
    }

    /// <summary>A new offer that arrives while the dialog is open doesn't change what it sells.</summary>
    [Fact]
    public void DialogSellsTheOfferWithWhichItWasOpened()
    {
        StartWithOffer();
        OpenDialog(DialogType.PromoteLargeDialog);
        var coins = Player.CurrencyData.CurrentBalance;
        var offer = DataManager.GiftData!;
        // From here on the variable holds the offer of the open dialog, while GiftData is given
        // another product. The coins and BuyStatus checked below must therefore be those of the
        // variable.
        RequestOffer();
        DataManager.GiftData!.Config!.Id = "quillet.coins.5";
        ClickButton("Buy");
        ConfirmPurchase();
        Assert.Equal(coins + offer.Config!.Coin, Player.CurrencyData.CurrentBalance);
        Assert.True(offer.BuyStatus);
        Player.LevelData.UnlockedWorld = 3;
        // The bought offer is made the current one again, because the popup check looks at the
        // current offer and must refuse one that was bought.
        DataManager.GiftData = offer;
        Assert.False(SalePopupCommand.IsShowPromoteDlg());
    }

    [Fact]
    public void ShopAlsoSellsTheGiftPackOnce()
    {
        StartWithOffer();
        SetNewestLevel(20);
        var item = DataManager.GiftData!.Item!;
        Assert.Contains(item, GetShopItems());
        PurchaseDelivery.Deliver(item);
        Assert.DoesNotContain(item, GetShopItems());
        Restart();
        StartWithOffer();
        // After the restart the offer has been loaded anew, so the product is recognised by its id
        // and not by the object.
        Assert.DoesNotContain(GetShopItems(), other => other.productId == item.productId);

        static List<IapItem> GetShopItems() => ShopList.GetItems(Player.BusinessData.ConfigData.IapStore!);
    }

    [Fact]
    public void BoughtPacksOfASaleStayMarked()
    {
        StartWithOffer(saleDay);
        SetNewestLevel(20);
        OpenDialog(DialogType.SaleActivityDetailDialog);
        // The sale opens with pack 1, the middle one of 0 to 2. Once that is bought, the target
        // moves on to 2.
        Assert.Equal(1, Sale.TargetPackIndex);

        ClickButton("Buy");
        ConfirmPurchase();
        Assert.True(Sale.IsPackPurchased(1));
        Assert.Equal(2, Sale.TargetPackIndex);

        // The game is closed right after the purchase.
        Restart();
        StartWithOffer(saleDay.AddDays(1));
        Assert.True(Sale.IsPackPurchased(1));
        Assert.Equal(2, Sale.TargetPackIndex);

        OpenDialog(DialogType.SaleActivityDetailDialog);
        ClickButton("Lovely");
        // "Lovely" is the pack bought before the restart, so its button must be disabled. "Little"
        // is pack 0 and still for sale.
        Assert.False(((Button)CurrentDialog!.Node.FindDeep("Buy")!).Interactable);
        // The pack that the player has selected is sold, not the one that was shown first.
        ClickButton("Little");
        PlayFor(1);
        ClickButton("Buy");
        ConfirmPurchase();
        Assert.True(Sale.IsPackPurchased(0));
        Assert.False(Sale.IsPackPurchased(2));

        // The service also knows which packs were bought.
        UPlayerPrefs.DeleteKey(PrefKeys.BoughtOffers);
        // With the local record deleted, the mark on pack 1 can only come back with the answer of
        // the service.
        Restart();
        StartWithOffer(saleDay.AddDays(1));
        Assert.True(Sale.IsPackPurchased(1));

        // The next sale has the same products, and they can be bought again.
        Restart();
        // One full round later the calendar is at the same sale again.
        StartWithOffer(saleDay.AddDays(calendarDays));
        Assert.False(Sale.IsPackPurchased(1));
    }

    [Theory]
    [InlineData(DialogType.SaleActivityDetailDialog)]
    [InlineData(DialogType.SaleActivityPopDialog)]
    public void EndedSaleCannotBeBought(DialogType kind)
    {
        StartWithOffer(saleDay);
        SetNewestLevel(20);
        OpenDialog(kind);
        // No frame is played between the jump past the end and the click, so the dialog has had no
        // chance to close itself. The click has to notice that the sale is over.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddSeconds(Sale.RemainSeconds + 30));
        ClickButton("Buy");
        PlayFrame();
        Assert.False(PurchaserManager.IsBuying);
        Assert.Null(CurrentDialog);
        Assert.False(Sale.IsRunning);
    }

    /// <summary>A purchase that was started in time is delivered completely, although the offer ends before it is confirmed.</summary>
    [Theory]
    [InlineData(DialogType.PromoteLargeDialog, 800, 5, 3, 0)]
    [InlineData(DialogType.SaleActivityDetailDialog, 2500, 8, 6, 2)]
    [InlineData(DialogType.GiftPackageActivityDialog, 2200, 8, 7, 2)]
    [InlineData(DialogType.LimitSale, 2600, 0, 0, 0)]
    public void OfferThatEndsDuringThePurchaseIsDelivered(DialogType kind, int coins, int normalHints, int specificHints, int multiHints)
    {
        if (kind == DialogType.GiftPackageActivityDialog)
        {
            Stage.Clock.SetNow(new(2026, 3, 31, 12, 0, 0, TimeSpan.Zero));
            StartGame();
        }
        else StartWithOffer(kind == DialogType.PromoteLargeDialog ? packDay : saleDay);
        SetNewestLevel(20);
        // The limited sale isn't part of the calendar, so it is started by hand, as of now.
        Player.ShopData.LimitSaleIsActive = true;
        Player.ShopData.LimitSaleActiveTime = Stage.Clock.Now;
        PromoteController.Instance.StartUpdateLimitSaleClock();
        if (kind == DialogType.GiftPackageActivityDialog) GiftPackageActivity.Open();
        else OpenDialog(kind);
        PlayFor(1);
        ClickButton("Buy");
        // The click comes first and the three days after it, so the offer is over when the
        // purchase is confirmed. The snapshot is taken after that wait, to leave the purchase as
        // the sole cause of a difference.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(3));
        PlayFor(2);
        var before = new Belongings();
        ConfirmPurchase();
        var promised = before with
        {
            Coins = before.Coins + coins,
            NormalHints = before.NormalHints + normalHints,
            SpecificHints = before.SpecificHints + specificHints,
            MultiHints = before.MultiHints + multiHints,
        };
        // The goods are there before "Collect" is clicked. The same comparison after the restart
        // shows that collecting adds nothing more and that everything was stored.
        Assert.Equal(promised, new Belongings());
        PlayFor(3);
        Assert.IsType<ShopSuccessDialog>(CurrentDialog);

        ClickButton("Collect");
        PlayFor(1);
        Assert.Null(CurrentDialog);
        Restart();
        StartGame();
        Assert.Equal(promised, new Belongings());
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(30, false)]
    public void ButtonOfTheLimitedSaleShowsItsTimeAtOnce(int hours, bool isRunning)
    {
        StartGame();
        SetNewestLevel(20);
        Player.ShopData.LimitSaleIsActive = true;
        Player.ShopData.LimitSaleActiveTime = Stage.Clock.Now.AddHours(-hours);
        LoadScene(SceneNames.Map);
        PlayUntil(static () => Stage.World.FindDeep<ShopLimitSaleButton>() is not null);
        // A single frame must be enough: the caption may not wait for the next tick of the
        // countdown.
        PlayFrame();
        // Inactive nodes are included because the button of a sale that ended is hidden, and would
        // not be found otherwise.
        var button = Stage.World.FindDeep<ShopLimitSaleButton>()!.Node.FindDeep<SideButton>(includeInactive: true)!;
        Assert.Equal(isRunning, button.Active);
        Assert.Equal(isRunning, button.Caption != "");
    }

    /// <summary>A new catalogue contains the sale's products, too, and doesn't change when the sale ends.</summary>
    [Fact]
    public void SaleContinuesWithANewConfiguration()
    {
        StartWithOffer(saleDay);
        var end = Sale.EndTime;
        // These seconds reveal an end that is counted anew from the present: it would be five
        // seconds late, and the comparison below allows one.
        PlayFor(5);
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        Assert.All([0, 1, 2], static pack => Assert.NotNull(Sale.FindPack(pack)!.Item));
        Assert.Equal(end, Sale.EndTime, TimeSpan.FromSeconds(1));
    }

    /// <summary>Gift days are at the end of each month. Their dialog opens by itself once a day, and closes when they end.</summary>
    [Fact]
    public void GiftDaysCanBeBoughtUntilTheyEnd()
    {
        Stage.Clock.SetNow(new(2026, 3, 31, 12, 0, 0, TimeSpan.Zero));
        StartGame();
        Assert.False(GiftPackageActivity.IsDue());
        SetNewestLevel(20);
        Assert.True(GiftPackageActivity.IsDue());

        GiftPackageActivity.ShowPopup();
        Assert.False(GiftPackageActivity.IsDue());
        PlayFor(1);
        ClickButton("Buy");
        ConfirmPurchase();
        Assert.Equal(1, Player.ShopData.PurchasedItems["quillet.days.2"]);

        PlayFor(3);
        ClickButton("Collect");
        PlayFor(2);
        // After "Collect" the gift dialog is the current one again and its button has a price, so
        // one purchase doesn't close it.
        Assert.Equal("$1.99", ((Button)CurrentDialog!.Node.FindDeep("Buy")!).Text);

        // One second past midnight the gift days are over; the second played lets the open dialog
        // notice it.
        Stage.Clock.SetNow(new(2026, 4, 1, 0, 0, 1, TimeSpan.Zero));
        PlayFor(1);
        Assert.Null(CurrentDialog);
        Assert.Null(GiftPackageActivity.GetActiveItem());
    }

    [Fact]
    public void FailedRequestRemovesTheOffer()
    {
        StartWithOffer();
        // Both paths fail, so it doesn't matter which one the request takes. RequestOffer can't be
        // used below, since it waits for an offer that won't come.
        LocalService.Faults["/quilletABusiness"] = LocalService.Faults["/quilletABusinessTest"] = Fault.Status(500);
        CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        PlayFor(1);
        Assert.Null(DataManager.Offer);
    }

    [Theory]
    [InlineData("", 1, 1)]
    [InlineData("1", 1, 2)]
    [InlineData("12", 1, 0)]
    [InlineData("012", 1, 2)]
    [InlineData("2", 2, 1)]
    [InlineData("", -1, 0)]
    public void SaleOpensWithAPackThatCanStillBeBought(string boughtPacks, int markedPack, int firstPack)
    {
        // Each digit in boughtPacks is the tab of a bought pack. The marked pack is chosen if it
        // can be bought, otherwise the last one that can: 2 if 1 is bought, 1 if 2 is, and 0 if
        // both are. With all bought it is 2, and without a mark 0.
        DataManager.ActivatyGiftData = [.. Enumerable.Range(0, 3)
            .Select(tab => new RepGiftData { Tab = tab, Show = tab == markedPack, BuyStatus = boughtPacks.Contains($"{tab}") })];
        AppFacade.Instance.AddManager<DataManager>(ManagerName.DataManager);
        Assert.Equal(firstPack, Sale.TargetPackIndex);
    }
}
