namespace Quillet.Desktop.Robots;

/// <summary>
/// Wins the level from which on there are offers: sees a gift pack and buys it;
/// some days later sees the sale of three, turns its pages, and buys one.
/// </summary>
internal sealed class OffersRobot : LevelRobot
{
    private static Dialog? Shown => DialogController.instance?.current;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        SkipMapGuides();
        yield return Wait.For(Wake(DayOfWeek.Tuesday));
        var first = DataManager.Offer!.FPL;
        yield return Wait.For(OpenLevel(first - 1));
        yield return Wait.For(Win());
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Look<PromoteDialog>("pack"));
        yield return Wait.For(Buy());
        yield return Wait.For(Expect("the next level", HasLevelAppeared));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("level"));

        yield return Wait.For(Wake(DayOfWeek.Friday));
        Player.ShopData.PromotePopupTimesPerDay = 0;
        PromoteController.Instance.OnLevelFinishedLoading(Stage.Scenes.Active);
        yield return Wait.For(Look<SaleActivityPopDialog>("sale"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.5f);

        for (var visit = 0; visit < 2; visit++)
        {
            yield return Wait.For(Visit());
            yield return Wait.For(ClosePopups());
            yield return Wait.For(TakeScreenshot("map"));
            yield return Wait.For(Tap(Stage.World.FindDeep("Sale")!));
            yield return Wait.For(Look<SaleActivityDetailDialog>("packs"));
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

        // As on the last days of a month
        var store = Player.BusinessData.ConfigData.IapStore!;
        foreach (var item in store.GetIapItemsForDifferentType((int)IapType.e_GiftPackageActivities))
            (item.startTime, item.endTime) = ($"{Stage.Clock.UtcNow.AddDays(-1):yyyy-MM-dd}", $"{Stage.Clock.UtcNow.AddDays(2):yyyy-MM-dd}");
        Player.ShopData.PromotePopupTimesPerDay = 0;
        yield return Wait.For(Visit());
        yield return Wait.For(Look<GiftPackageActivity>("gift-days"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.5f);

        // Nothing begins a limited sale by itself.
        (Player.ShopData.LimitSaleIsActive, Player.ShopData.LimitSaleActiveTime) = (true, Stage.Clock.Now);
        EventDispatcher.TriggerEvent(GlobalEvents.LimitSaleStart);
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshot("doors"));
        yield return Wait.For(Tap(Stage.World.FindDeep("LimitSale")!));
        yield return Wait.For(Look<LimitSaleDialog>("limited"));
    }

    private IEnumerator<Wait> Visit()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.main?.currentLevel is not null));
        yield return Wait.Seconds(4);
    }

    /// <summary>Sleeps until the next such day, and hears what is offered then.</summary>
    private IEnumerator<Wait> Wake(DayOfWeek day)
    {
        var now = Stage.Clock.UtcNow;
        Stage.Clock.SetNow(new DateTimeOffset(now.Date, TimeSpan.Zero).AddDays(((int)day - (int)now.DayOfWeek + 7) % 7).AddHours(15));
        CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        yield return Wait.For(Expect("an offer", static () => DataManager.Offer is not null));
    }

    private IEnumerator<Wait> Look<T>(string name)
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
        yield return Wait.For(Look<ShopSuccessDialog>("thanks"));
        Print($"bought {Player.CurrencyData.CurrentBalance - coins} coins");
        yield return Wait.For(Tap(Shown!.Node.FindDeep("Collect")!));
        yield return Wait.Seconds(1);
    }
}
