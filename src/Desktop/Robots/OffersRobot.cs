namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the special offers. It buys the gift pack that opens after a level, and some days later a pack from a sale. Then it opens the gift package
/// of the last days of a month, and the limited sale.
/// </summary>
internal sealed class OffersRobot : LevelRobot
{
    /// <summary>The index of the pack "Lovely", which the robot buys in the sale.</summary>
    private const int BoughtSalePack = 1;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        yield return Wait.For(BuyGiftPack());
        yield return Wait.For(BuySalePack());
        yield return Wait.For(SeeGiftPackage());
        yield return Wait.For(SeeLimitedSale());
    }

    /// <summary>Wins a level after which the game offers a gift pack, and buys the pack.</summary>
    private IEnumerator<Wait> BuyGiftPack()
    {
        yield return Wait.For(SkipToDay(DayOfWeek.Tuesday));
        var firstOfferLevel = DataManager.Offer!.FPL;
        yield return Wait.For(OpenLevelAndClosePopups(firstOfferLevel - 1));
        yield return Wait.For(Win());
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(WaitForDialog<PromoteDialog>("pack"));
        yield return Wait.For(Buy());
        yield return Wait.For(Expect("the next level", HasLevelAppeared));
        yield return Wait.For(TakeScreenshot("level", delay: 1));
    }

    /// <summary>Opens the sale from a level and from the map, buys one of its three packs, and checks that the pack is marked as bought.</summary>
    private IEnumerator<Wait> BuySalePack()
    {
        yield return Wait.For(SkipToDay(DayOfWeek.Friday));
        // The map shows only the offer that ends first. On two days of each month, that is the subscription.
        if (ShopSubscriptionActivityItem.IsOffered)
        {
            SkipToNoon(daysAhead: 7);
            yield return Wait.For(SkipToDay(DayOfWeek.Friday));
        }
        Player.ShopData.PromotePopupTimesPerDay = 0;
        PromoteController.Instance.OnLevelFinishedLoading(Stage.Scenes.Active);
        yield return Wait.For(WaitForDialog<SaleActivityPopDialog>("sale"));
        yield return Wait.For(Press(Key.Escape, pause: 0.5f));

        yield return Wait.For(OpenSaleOnMap());
        // The button "Buy" belongs to the pack that was selected last.
        foreach (var pack in new[] { "Grand", "Little", "Lovely" })
        {
            yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep(pack)!));
            yield return Wait.For(TakeScreenshot(pack, delay: 0.8f));
        }
        yield return Wait.For(Buy());
        yield return Wait.For(OpenSaleOnMap());
        if (!Player.SaleActivityData.IsPackPurchased(BoughtSalePack)) Fail("the pack from the sale isn't marked as bought");
        yield return Wait.For(Press(Key.Escape, pause: 0.5f));
        SceneComponents.Find<MapSidebar>()!.ClickButton(MapTab.Events);
        yield return Wait.For(TakeScreenshot("events", delay: 1));
    }

    private IEnumerator<Wait> OpenSaleOnMap()
    {
        yield return Wait.For(LoadMapWithPopups());
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot("map"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Sale")!));
        yield return Wait.For(WaitForDialog<SaleActivityDetailDialog>("packs"));
    }

    private IEnumerator<Wait> SeeGiftPackage()
    {
        // The gift packages are only for sale on the last days of a month. Change their dates, so that the player can buy them now.
        var store = Player.BusinessData.ConfigData.IapStore!;
        foreach (var item in store.GetIapItemsForDifferentType((int)IapType.e_GiftPackageActivities))
        {
            item.startTime = $"{Stage.Clock.UtcNow.AddDays(-1):yyyy-MM-dd}";
            item.endTime = $"{Stage.Clock.UtcNow.AddDays(2):yyyy-MM-dd}";
        }
        Player.ShopData.PromotePopupTimesPerDay = 0;
        yield return Wait.For(LoadMapWithPopups());
        yield return Wait.For(WaitForDialog<GiftPackageActivity>("gift-days"));
        yield return Wait.For(Press(Key.Escape, pause: 0.5f));
    }

    private IEnumerator<Wait> SeeLimitedSale()
    {
        // The game has a limited sale, but nothing ever starts it. So start it here.
        Player.ShopData.LimitSaleIsActive = true;
        Player.ShopData.LimitSaleActiveTime = Stage.Clock.Now;
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleStart);
        yield return Wait.For(TakeScreenshot("doors", delay: 1.5f));
        yield return Wait.For(Tap(Stage.World.FindDeep("LimitSale")!));
        yield return Wait.For(WaitForDialog<LimitSaleDialog>("limited"));
    }

    /// <summary>Sets the clock to the given day of the week, and requests that day's offer.</summary>
    private IEnumerator<Wait> SkipToDay(DayOfWeek day)
    {
        var now = Stage.Clock.UtcNow;
        var daysAhead = (day - now.DayOfWeek + 7) % 7;
        Stage.Clock.SetNow(new DateTimeOffset(now.Date, TimeSpan.Zero).AddDays(daysAhead).AddHours(15));
        CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        yield return Wait.For(Expect("an offer", static () => DataManager.Offer is not null));
    }

    private IEnumerator<Wait> WaitForDialog<T>(string name)
    {
        yield return Wait.For(Expect(name, static () => ShownDialog is T));
        yield return Wait.For(TakeScreenshot(name, delay: 0.5f));
    }

    /// <summary>Buys the product in the current dialog, and collects its contents.</summary>
    private IEnumerator<Wait> Buy()
    {
        var coins = CoinBalance;
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Buy")!));
        yield return Wait.For(ConfirmPurchase());
        yield return Wait.For(TakeScreenshot("bought", delay: 0.7f));
        yield return Wait.For(WaitForDialog<ShopSuccessDialog>("thanks"));
        Print($"bought {CoinBalance - coins} coins");
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Collect")!, pause: 1));
    }
}
