namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the offers: buys the gift pack that opens after a level, some days later one of the three packs of the sale, and then opens the gift
/// package of the last days of a month and the limited sale.
/// </summary>
internal sealed class OffersRobot : LevelRobot
{
    private static Dialog? Shown => DialogController.Instance?.Current;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapGuides();
        yield return Wait.For(SkipToDay(DayOfWeek.Tuesday));
        var firstLevel = DataManager.Offer!.FPL;
        yield return Wait.For(OpenLevel(firstLevel - 1));
        yield return Wait.For(Win());
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(WaitForDialog<PromoteDialog>("pack"));
        yield return Wait.For(Buy());
        yield return Wait.For(Expect("the next level", HasLevelAppeared));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("level"));

        yield return Wait.For(SkipToDay(DayOfWeek.Friday));
        Player.ShopData.PromotePopupTimesPerDay = 0;
        PromoteController.Instance.OnLevelFinishedLoading(Stage.Scenes.Active);
        yield return Wait.For(WaitForDialog<SaleActivityPopDialog>("sale"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.5f);

        for (var visit = 0; visit < 2; visit++)
        {
            yield return Wait.For(ReloadMap());
            yield return Wait.For(ClosePopups());
            yield return Wait.For(TakeScreenshot("map"));
            yield return Wait.For(Tap(Stage.World.FindDeep("Sale")!));
            yield return Wait.For(WaitForDialog<SaleActivityDetailDialog>("packs"));
            if (visit > 0) break;
            foreach (var pack in new[] { "Grand", "Little", "Lovely" })
            {
                yield return Wait.For(Tap(Shown!.Node.FindDeep(pack)!));
                yield return Wait.Seconds(0.8f);
                yield return Wait.For(TakeScreenshot(pack));
            }
            yield return Wait.For(Buy());
        }
        if (!Player.SaleActivityData.IsPackPurchased(1)) Fail("what was bought isn't marked");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.5f);
        SceneComponents.Find<MapSidebar>()!.ClickButton(MapTab.Events);
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("events"));

        // The configuration only offers these packages on the last days of a month.
        var store = Player.BusinessData.ConfigData.IapStore!;
        foreach (var item in store.GetIapItemsForDifferentType((int)IapType.e_GiftPackageActivities))
        {
            item.startTime = $"{Stage.Clock.UtcNow.AddDays(-1):yyyy-MM-dd}";
            item.endTime = $"{Stage.Clock.UtcNow.AddDays(2):yyyy-MM-dd}";
        }
        Player.ShopData.PromotePopupTimesPerDay = 0;
        yield return Wait.For(ReloadMap());
        yield return Wait.For(WaitForDialog<GiftPackageActivity>("gift-days"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.5f);

        // Nothing in the game starts a limited sale.
        Player.ShopData.LimitSaleIsActive = true;
        Player.ShopData.LimitSaleActiveTime = Stage.Clock.Now;
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleStart);
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshot("doors"));
        yield return Wait.For(Tap(Stage.World.FindDeep("LimitSale")!));
        yield return Wait.For(WaitForDialog<LimitSaleDialog>("limited"));
    }

    private IEnumerator<Wait> ReloadMap()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null));
        yield return Wait.Seconds(4);
    }

    /// <summary>Sets the clock to the next such day of the week, and requests its offer.</summary>
    private IEnumerator<Wait> SkipToDay(DayOfWeek day)
    {
        var now = Stage.Clock.UtcNow;
        Stage.Clock.SetNow(new DateTimeOffset(now.Date, TimeSpan.Zero).AddDays(((int)day - (int)now.DayOfWeek + 7) % 7).AddHours(15));
        CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        yield return Wait.For(Expect("an offer", static () => DataManager.Offer is not null));
    }

    private IEnumerator<Wait> WaitForDialog<T>(string name)
    {
        yield return Wait.For(Expect(name, static () => Shown is T && !Shown.isAnimPlaying));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(TakeScreenshot(name));
    }

    private IEnumerator<Wait> Buy()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        yield return Wait.For(Tap(Shown!.Node.FindDeep("Buy")!));
        yield return Wait.For(Expect("the till", static () => PurchaserManager.IsBuying));
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot("bought"));
        yield return Wait.For(WaitForDialog<ShopSuccessDialog>("thanks"));
        Print($"bought {Player.CurrencyData.CurrentBalance - coins} coins");
        yield return Wait.For(Tap(Shown!.Node.FindDeep("Collect")!));
        yield return Wait.Seconds(1);
    }
}
