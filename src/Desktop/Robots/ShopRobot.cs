namespace Quillet.Desktop.Robots;

/// <summary>Goes shopping from a level: looks at everything, changes its mind once, then buys coins, hints, no more ads and a subscription.</summary>
internal sealed class ShopRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(GoIn());
        yield return Wait.For(Open(40));
        yield return Wait.For(Enter());
        yield return Wait.For(Shoot("shop"));
        var list = Shop!.Node.FindIn<Scroller>()!;
        list.Offset = (0, 5000);
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Shoot("end"));
        list.Offset = Vec2.Zero;
        yield return Wait.Seconds(0.3f);

        var coins = Player.CurrencyData.CurrentBalance;
        yield return Wait.For(Tap(Cell("quillet.coins.1")));
        yield return Wait.For(Expect("the till", static () => PurchaserManager.IsBuying));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(Shoot("till"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.3f);
        if (Player.CurrencyData.CurrentBalance != coins || PurchaserManager.IsBuying) Fail("a cancelled purchase changed something");

        foreach (var product in new[] { "quillet.coins.1", "quillet.pack.special", "quillet.noads", "quillet.premium" })
        {
            if (Shop is null) yield return Wait.For(Enter());
            list = Shop!.Node.FindIn<Scroller>()!;
            var cell = Cell(product);
            if (Place(cell).Y > Stage.Screen.Size.Y * 0.85f)
            {
                list.Offset = (0, 5000);
                yield return Wait.Seconds(0.5f);
            }
            yield return Wait.For(Tap(cell));
            yield return Wait.Seconds(0.7f);
            if (DialogController.instance?.current is SubscriptionDialog premium)
            {
                yield return Wait.For(Shoot("premium"));
                yield return Wait.For(Tap(premium.Node.FindDeep("Buy")!));
            }
            yield return Wait.For(Expect("the till", static () => PurchaserManager.IsBuying));
            yield return Wait.Seconds(0.5f);
            yield return Wait.For(Tap(Stage.Kept.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!));
            yield return Wait.Seconds(0.8f);
            yield return Wait.For(Shoot("bought"));
            yield return Wait.For(Expect("thanks", static () => DialogController.instance?.current is ShopSuccessDialog));
            yield return Wait.Seconds(0.8f);
            yield return Wait.For(Shoot("thanks"));
            yield return Wait.For(Tap(DialogController.instance!.current!.Node.FindDeep("Collect")!));
            yield return Wait.Seconds(1);
            Say($"{product}: {Player.CurrencyData.CurrentBalance} coins, {CUtils.GetRemainAllHint()} hints, segment {Player.BusinessData.PlayerTag}");
        }
        if (!Player.PlayerData.IsRemoveAd || !Player.PlayerData.IsSubscription) Fail("what was bought isn't there");
    }

    private static StoreDialog? Shop => DialogController.instance?.current as StoreDialog;

    private IEnumerator<Wait> Enter()
    {
        yield return Wait.For(Tap(Stage.World.FindIn<AdsOnSaleIconCtrl>()!.Node));
        yield return Wait.For(Expect("the shop", static () => Shop is { isAnimPlaying: false }));
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>The button that buys it.</summary>
    private static Node Cell(string product) => Shop!.Node.FindDeep(product)!.FindDeep("Buy")!;
}
