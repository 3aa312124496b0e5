namespace Quillet.Desktop.Robots;

/// <summary>
/// Goes shopping from a level: looks at everything, changes its mind once, then buys no more ads, coins for a hint that it can't pay,
/// a pack and a subscription.
/// </summary>
internal sealed class ShopRobot : LevelRobot
{
    private static StoreDialog? Shop => DialogController.instance?.current as StoreDialog;
    private static Scroller List => Shop!.Node.FindDeep<Scroller>()!;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        var place = Master!.gamePtr.Node.WorldPosition;
        TestAdLibrary.HasBanner = true;
        yield return Wait.For(OpenLevel(Math.Max(40, AdManager.ADsConfig.BannerBeginLevel)));
        yield return Wait.For(TakeScreenshot("banner"));
        if (Master!.gamePtr.Node.WorldPosition == place) Fail("there is no banner to remove");

        yield return Wait.For(Enter());
        yield return Wait.For(TakeScreenshot("shop"));
        yield return Wait.For(Tap(Shop!.Node.FindDeep("More")!));
        yield return Wait.Seconds(0.3f);
        yield return Wait.For(TakeScreenshot("more"));
        List.ScrollProgress = 1;
        yield return Wait.Frame;
        yield return Wait.For(TakeScreenshot("end"));
        yield return Wait.For(ChangeMind());

        yield return Wait.For(BuyIt("quillet.noads"));
        if (Master.gamePtr.Node.WorldPosition != place) Fail("the layout didn't return");
        yield return Wait.For(TakeScreenshot("no-more-ads"));
        yield return Wait.For(PayForHint());
        yield return Wait.For(Enter());
        yield return Wait.For(BuyIt("quillet.pack.special"));
        yield return Wait.For(Enter());
        yield return Wait.For(TakeScreenshot("shop"));
        yield return Wait.For(BuyIt("quillet.premium"));
        if (!Player.PlayerData.IsRemoveAd || !Player.PlayerData.IsSubscription) Fail("what was bought isn't there");
    }

    private IEnumerator<Wait> Enter()
    {
        yield return Wait.For(Tap(Stage.World.FindDeep<AdsOnSaleIconCtrl>()!.Node));
        yield return Wait.For(Arrive());
    }

    private IEnumerator<Wait> Arrive()
    {
        yield return Wait.For(Expect("the shop", static () => Shop is { isAnimPlaying: false }));
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>
    /// Meanwhile another configuration comes. It has to wait for the till,
    /// and then the shop is built anew around the place where the player was.
    /// </summary>
    private IEnumerator<Wait> ChangeMind()
    {
        var (coins, cell, business) = (Player.CurrencyData.CurrentBalance, Cell("quillet.noads"), Player.BusinessData);
        yield return Wait.For(Tap(cell));
        yield return Wait.For(Expect("the till", static () => PurchaserManager.IsBuying));
        var catalogue = business.ConfigData.IapStore;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadSuccess);
        yield return Wait.For(Expect("another configuration", () => business.ConfigData.IapStore != catalogue));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot("till"));
        if (!cell.ActiveInHierarchy || List.Offset.Y == 0) Fail("the shop changed below the till");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.3f);
        if (Player.CurrencyData.CurrentBalance != coins || PurchaserManager.IsBuying) Fail("a cancelled purchase changed something");
        if (cell.ActiveInHierarchy) Fail("the shop wasn't built anew");
        if (List.Offset.Y == 0) Fail("the shop's list lost its place");
        yield return Wait.For(TakeScreenshot("rebuilt"));
    }

    private IEnumerator<Wait> PayForHint()
    {
        var (level, hint) = (Master, Master!.gamePtr._skillManager.normalHint);
        Player.CurrencyData.DebitBalance(Player.CurrencyData.CurrentBalance - 3);
        Player.SkillData.NormalHintRemainCount = 0;
        yield return Wait.For(Tap(hint.hintButton));
        yield return Wait.For(Arrive());
        yield return Wait.For(TakeScreenshot("too-few-coins"));
        yield return Wait.For(BuyIt("quillet.coins.1"));
        var hidden = level!.gamePtr.GetUnShowedCells().Count;
        yield return Wait.For(Tap(hint.hintButton));
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeScreenshot("hint"));
        if (Master != level || level.gamePtr.GetUnShowedCells().Count != hidden - 1) Fail("the hint wasn't given");
    }

    /// <summary>From the shop, until the level is there again.</summary>
    private IEnumerator<Wait> BuyIt(string product)
    {
        // A gift of the day can have taken its place in the short list.
        if (Shop!.Node.FindDeep(product) is null) yield return Wait.For(Tap(Shop.Node.FindDeep("More")!));
        List.ScrollTo(Cell(product));
        yield return Wait.Frame;
        yield return Wait.For(Tap(Cell(product)));
        yield return Wait.Seconds(0.7f);
        if (DialogController.instance?.current is SubscriptionDialog premium)
        {
            yield return Wait.For(TakeScreenshot("premium"));
            yield return Wait.For(Tap(premium.Node.FindDeep("Buy")!));
        }
        yield return Wait.For(Expect("the till", static () => PurchaserManager.IsBuying));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(TakeScreenshot("bought"));
        yield return Wait.For(Expect("thanks", static () => DialogController.instance?.current is ShopSuccessDialog));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(TakeScreenshot("thanks"));
        yield return Wait.For(Tap(DialogController.instance!.current!.Node.FindDeep("Collect")!));
        yield return Wait.Seconds(1);
        Print($"{product}: {Player.CurrencyData.CurrentBalance} coins, {CUtils.GetRemainAllHint()} hints, segment {Player.BusinessData.PlayerTag}");
    }

    /// <summary>The button that buys it.</summary>
    private static Node Cell(string product) => Shop!.Node.FindDeep(product)!.FindDeep("Buy")!;
}
