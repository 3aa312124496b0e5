namespace Quillet.Desktop.Robots;

/// <summary>Tests the shop: cancels a purchase, and then buys coins, a pack, a subscription and the removal of ads.</summary>
internal sealed class ShopRobot : LevelRobot
{
    private static StoreDialog? Shop => CurrentDialog as StoreDialog;
    private static Scroller List => Shop!.Node.FindDeep<Scroller>()!;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        var boardPosition = CurrentGame!.Node.WorldPosition;
        TestAdLibrary.HasBanner = true;
        yield return Wait.For(OpenLevelAndClosePopups(Math.Max(40, AdManager.ADsConfig.BannerBeginLevel)));
        yield return Wait.For(TakeScreenshot("banner"));
        if (CurrentGame!.Node.WorldPosition == boardPosition) Fail("there is no banner to remove");

        // On two days of each month, the map sells the subscription instead of the shop.
        if (ShopSubscriptionActivityItem.IsOffered) SkipToNoon(daysAhead: 2);
        yield return Wait.For(OpenShop());
        yield return Wait.For(ViewAllProducts());
        yield return Wait.For(CancelPurchase());

        yield return Wait.For(BuyInShop("quillet.noads"));
        if (CurrentGame.Node.WorldPosition != boardPosition) Fail("the board didn't move back to where the banner was");
        yield return Wait.For(TakeScreenshot("no-more-ads"));
        yield return Wait.For(PayForHint());
        yield return Wait.For(OpenShop());
        yield return Wait.For(BuyInShop("quillet.pack.special"));
        yield return Wait.For(OpenShop());
        yield return Wait.For(TakeScreenshot("shop"));
        yield return Wait.For(BuyInShop("quillet.premium"));
        if (!Player.PlayerData.IsRemoveAd || !Player.PlayerData.IsSubscription) Fail("the player hasn't received the subscription or the removal of ads");
    }

    private IEnumerator<Wait> ViewAllProducts()
    {
        yield return Wait.For(TakeScreenshot("shop"));
        yield return Wait.For(Tap(Shop!.Node.FindDeep("More")!));
        yield return Wait.For(TakeScreenshot("more", delay: 0.3f));
        List.ScrollProgress = 1;
        yield return Wait.Frame;
        yield return Wait.For(TakeScreenshot("end"));
    }

    private IEnumerator<Wait> OpenShop()
    {
        yield return Wait.For(Tap(Stage.World.FindDeep<AdsOnSaleIconCtrl>()!.Node));
        yield return Wait.For(WaitForShop());
    }

    private IEnumerator<Wait> WaitForShop()
    {
        yield return Wait.For(Expect("the shop", static () => Shop is { isAnimPlaying: false }));
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>
    /// Cancels a purchase while the shop receives a new configuration. The shop must wait until the purchase dialog is closed before it updates its
    /// list, and the list must keep its scroll offset.
    /// </summary>
    private IEnumerator<Wait> CancelPurchase()
    {
        var coins = CoinBalance;
        var buyButton = FindBuyButton("quillet.noads");
        var business = Player.BusinessData;
        yield return Wait.For(Tap(buyButton));
        yield return Wait.For(Expect("the purchase dialog", static () => PurchaserManager.IsBuying));
        var oldStore = business.ConfigData.IapStore;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadSuccess);
        yield return Wait.For(Expect("another configuration", () => business.ConfigData.IapStore != oldStore));
        yield return Wait.For(TakeScreenshot("till", delay: 0.7f));
        // `ViewAllProducts` has scrolled the list to its end, so the offset must not be 0.
        var wasRebuilt = !buyButton.ActiveInHierarchy || List.Offset.Y == 0;
        if (wasRebuilt) Fail("the shop was rebuilt below the purchase dialog");
        yield return Wait.For(Press(Key.Escape, pause: 0.3f));
        if (CoinBalance != coins || PurchaserManager.IsBuying) Fail("a cancelled purchase changed something");
        if (buyButton.ActiveInHierarchy) Fail("the shop wasn't rebuilt");
        if (List.Offset.Y == 0) Fail("the shop lost its scroll offset");
        yield return Wait.For(TakeScreenshot("rebuilt"));
    }

    /// <summary>Taps a hint without having enough coins. Buys coins in the shop, which then opens, and uses the hint.</summary>
    private IEnumerator<Wait> PayForHint()
    {
        var level = Master!;
        var hint = level.gamePtr._skillManager.normalHint;
        Player.CurrencyData.DebitBalance(CoinBalance - 3);
        Player.SkillData.NormalHintRemainCount = 0;
        yield return Wait.For(Tap(hint.hintButton));
        yield return Wait.For(WaitForShop());
        yield return Wait.For(TakeScreenshot("too-few-coins"));
        yield return Wait.For(BuyInShop("quillet.coins.1"));
        var hiddenLetters = level.gamePtr.GetUnShowedCells().Count;
        yield return Wait.For(Tap(hint.hintButton));
        yield return Wait.For(TakeScreenshot("hint", delay: 2));
        if (Master != level || level.gamePtr.GetUnShowedCells().Count != hiddenLetters - 1) Fail("the hint wasn't given");
    }

    /// <summary>Buys a product in the open shop, and returns to the level.</summary>
    private IEnumerator<Wait> BuyInShop(string productId)
    {
        // The shop only shows some of its products at first, and a daily gift may take the place of one. Expand the list if the product isn't
        // visible.
        if (Shop!.Node.FindDeep(productId) is null) yield return Wait.For(Tap(Shop.Node.FindDeep("More")!));
        List.ScrollTo(FindBuyButton(productId));
        yield return Wait.Frame;
        yield return Wait.For(Tap(FindBuyButton(productId), pause: 0.7f));
        if (CurrentDialog is SubscriptionDialog subscription)
        {
            yield return Wait.For(TakeScreenshot("premium"));
            yield return Wait.For(Tap(subscription.Node.FindDeep("Buy")!));
        }
        yield return Wait.For(ConfirmPurchase());
        yield return Wait.For(TakeScreenshot("bought", delay: 0.8f));
        yield return Wait.For(Expect("the dialog after the purchase", static () => CurrentDialog is ShopSuccessDialog));
        yield return Wait.For(TakeScreenshot("thanks", delay: 0.8f));
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Collect")!, pause: 1));
        Print($"{productId}: {CoinBalance} coins, {CUtils.GetRemainAllHint()} hints, segment {Player.BusinessData.PlayerTag}");
    }

    private static Node FindBuyButton(string productId) => Shop!.Node.FindDeep(productId)!.FindDeep("Buy")!;
}
