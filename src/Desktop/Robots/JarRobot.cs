namespace Quillet.Desktop.Robots;

/// <summary>
/// Wins level after level from where the jar comes until it is full, and takes it for nothing; then looks at it on the map, opens the
/// next one by a video, and buys the third. For each win it tells what went into the jar.
/// </summary>
internal sealed class JarRobot : LevelRobot
{
    private const int First = 13;

    protected override bool SkipsDrawing => true;

    private static PiggyBankData Jar => Player.PiggyBankData;
    private static Dialog? Current => DialogController.instance?.current;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        yield return Wait.For(OpenLevel(First));
        yield return Wait.For(Win(looks: false));
        yield return Wait.For(Expect("the jar", static () => Current is PiggyBankDialog { isAnimPlaying: false }));
        yield return Wait.For(Look("first"));
        yield return Wait.For(Press(Key.Escape));

        var wins = 0;
        for (; !Jar.IsFull; wins++) yield return Wait.For(Win(looks: wins is 0 or 12 || Jar.CurrencyBalance > Jar.LimitCoins - 30));
        Print($"full after {wins} wins");

        yield return Wait.For(SeeDoor("full"));
        yield return Wait.For(Claim());
        foreach (var (coins, name) in new[] { (Jar.AdjustCoins / 3, "little"), (Jar.AdjustCoins, "well-filled"), (Jar.LimitCoins, "full") })
        {
            Jar.CurrencyBalance = coins;
            yield return Wait.For(SeeDoor(name));
            yield return Wait.For(Look(name));
            yield return Wait.For(Press(Key.Escape));
        }
        yield return Wait.For(SeeDoor("waits"));
        yield return Wait.For(Tap(Button("Video")));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot("video"));
        yield return Wait.For(Tap(Button("Watch")));
        yield return Wait.For(Expect("the video", static () => TestAdLibrary.IsShowing));
        yield return Wait.For(Expect("its end", static () => !TestAdLibrary.IsShowing && Current is PiggyBankDialog { isAnimPlaying: false }));
        yield return Wait.For(Look("earned"));
        yield return Wait.For(Claim());

        Jar.CurrencyBalance = Jar.AdjustCoins;
        yield return Wait.For(SeeDoor("to-buy"));
        yield return Wait.For(Tap(Button("Buy")));
        yield return Wait.For(Expect("the till", static () => PurchaserManager.IsBuying));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!));
        yield return Wait.For(Expect("thanks", static () => Current is ShopSuccessDialog { isAnimPlaying: false }));
        yield return Wait.For(Look("bought"));
        Print($"{Player.CurrencyData.CurrentBalance} coins in the end");
        if (Jar is not { CurrencyBalance: 0, FreeClaimTimes: 2, PurchaseCount: 1 }) Fail("the jar wasn't emptied three times");
    }

    private static Node Button(string name) => Current!.Node.FindDeep(name)!;

    private IEnumerator<Wait> Look(string name)
    {
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(TakeScreenshot(name));
    }

    private IEnumerator<Wait> Claim()
    {
        var coins = Player.CurrencyData.CurrentBalance + Jar.CurrencyBalance;
        yield return Wait.For(Tap(Button("Open")));
        yield return Wait.For(Look("flying"));
        yield return Wait.Seconds(1);
        yield return Wait.For(Look("claimed"));
        if (Player.CurrencyData.CurrentBalance != coins) Fail("the jar's coins didn't come");
        yield return Wait.For(Press(Key.Escape));
    }

    /// <summary>At the side of the map, and behind it the jar.</summary>
    private IEnumerator<Wait> SeeDoor(string name)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.Seconds(4);
        while (Current is not PiggyBankDialog)
        {
            // The day's gift or a lesson may come first.
            if (Current is { } other) other.CloseButton();
            else if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } lesson) yield return Wait.For(Tap(lesson));
            else if (Stage.World.FindDeep("Jar") is { } door && Picking.FrontMost(GetScreenPosition(door)) == door)
            {
                yield return Wait.For(TakeScreenshot($"door-{name}"));
                yield return Wait.For(Tap(door));
            }
            yield return Wait.Seconds(1.5f);
        }
        yield return Wait.For(Expect("the jar", static () => Current is PiggyBankDialog { isAnimPlaying: false }));
    }

    private IEnumerator<Wait> Win(bool looks)
    {
        yield return Wait.For(EnterLevel());
        yield return Wait.For(PrepareToSwipe());
        var game = Master!.gamePtr;
        var (before, level) = (Jar.CurrencyBalance, Player.LevelData.CurrentAbsLevel);
        while (game.GetUnFinishWord() is [{ } word, ..])
        {
            yield return Wait.For(PrepareToSwipe());
            yield return Wait.For(Swipe(GetSwipePath(game._pan, word.answer), framesBetween: 2));
            yield return Wait.Seconds(0.3f);
        }
        yield return Wait.For(Expect("the win", static () => CanTapNext || Current is PiggyBankAccountDialog));
        while (looks && Current is PiggyBankAccountDialog)
        {
            yield return Wait.For(TakeScreenshot($"settled-{level}"));
            yield return Wait.Seconds(0.25f);
        }
        yield return Wait.For(Expect("the end of the settlement", static () => CanTapNext || Current is PiggyBankDialog { isAnimPlaying: false }));
        Print($"level {level}: {before} + {Jar.CurrencyBalance - before}, {Jar.CurrentState}{(Current is null ? "" : ", offered")}");
        if (Current is not null) yield return Wait.For(Look("offered"));
        yield return Wait.For(FinishLevel(last: false));
    }
}
