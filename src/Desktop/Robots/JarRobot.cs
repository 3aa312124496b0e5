namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the coin jar, which fills while the player wins levels. It empties the jar for free, by watching a video, and by paying. For each win, it
/// prints how many coins went into the jar.
/// </summary>
internal sealed class JarRobot : LevelRobot
{
    /// <summary>After winning this level, the player sees the coin jar for the first time.</summary>
    private const int IntroductionLevel = 13;

    protected override bool SkipsDrawing => true;

    private static PiggyBankData Jar => Player.PiggyBankData;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(OpenLevelAndClosePopups(IntroductionLevel));
        yield return Wait.For(WinLevel(takesScreenshots: false));
        yield return Wait.For(Expect("the jar", static () => ShownDialog is PiggyBankDialog));
        yield return Wait.For(TakeDelayedScreenshot("first"));
        yield return Wait.For(Press(Key.Escape));

        yield return Wait.For(FillJar());
        yield return Wait.For(OpenOnMap("full"));
        yield return Wait.For(Claim());
        yield return Wait.For(ViewJar(Jar.MinCoinsToBuy / 3, "little"));
        yield return Wait.For(ViewJar(Jar.MinCoinsToBuy, "well-filled"));
        yield return Wait.For(ViewJar(Jar.Capacity, "full"));
        yield return Wait.For(ClaimForVideo());
        yield return Wait.For(BuyCoins());
        Print($"{CoinBalance} coins in the end");
        if (Jar is not { CurrencyBalance: 0, FreeClaimTimes: 2, PurchaseCount: 1 }) Fail("the jar wasn't emptied three times");
    }

    /// <summary>Takes a screenshot of the jar with the given number of coins in it.</summary>
    private IEnumerator<Wait> ViewJar(int coins, string screenshotName)
    {
        Jar.CurrencyBalance = coins;
        yield return Wait.For(OpenOnMap(screenshotName));
        yield return Wait.For(TakeDelayedScreenshot(screenshotName));
        yield return Wait.For(Press(Key.Escape));
    }

    /// <summary>Wins levels until the jar is full. Takes screenshots of the first, of a later and of the last wins.</summary>
    private IEnumerator<Wait> FillJar()
    {
        var wins = 0;
        while (!Jar.IsFull)
        {
            var isAlmostFull = Jar.CurrencyBalance > Jar.Capacity - 30;
            yield return Wait.For(WinLevel(takesScreenshots: wins is 0 or 12 || isAlmostFull));
            wins++;
        }
        Print($"full after {wins} wins");
    }

    private IEnumerator<Wait> ClaimForVideo()
    {
        yield return Wait.For(OpenOnMap("waits"));
        yield return Wait.For(Tap(FindButton("Video")));
        yield return Wait.For(TakeScreenshot("video", delay: 0.7f));
        yield return Wait.For(Tap(FindButton("Watch")));
        yield return Wait.For(Expect("the video", static () => TestAdLibrary.IsShowing));
        yield return Wait.For(Expect("the end of the video", static () =>
            !TestAdLibrary.IsShowing && ShownDialog is PiggyBankDialog));
        yield return Wait.For(TakeDelayedScreenshot("earned"));
        yield return Wait.For(Claim());
    }

    private IEnumerator<Wait> BuyCoins()
    {
        Jar.CurrencyBalance = Jar.MinCoinsToBuy;
        yield return Wait.For(OpenOnMap("to-buy"));
        yield return Wait.For(Tap(FindButton("Buy")));
        yield return Wait.For(ConfirmPurchase());
        yield return Wait.For(Expect("the dialog after the purchase", static () => ShownDialog is ShopSuccessDialog));
        yield return Wait.For(TakeDelayedScreenshot("bought"));
    }

    private static Node FindButton(string name) => CurrentDialog!.Node.FindDeep(name)!;

    private IEnumerator<Wait> TakeDelayedScreenshot(string name) => TakeScreenshot(name, delay: 0.6f);

    /// <summary>Empties the open jar, and checks that the player receives the coins.</summary>
    private IEnumerator<Wait> Claim()
    {
        var expectedCoins = CoinBalance + Jar.CurrencyBalance;
        yield return Wait.For(Tap(FindButton("Open")));
        yield return Wait.For(TakeDelayedScreenshot("flying"));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeDelayedScreenshot("claimed"));
        if (CoinBalance != expectedCoins) Fail($"the player has {CoinBalance} coins instead of {expectedCoins}");
        yield return Wait.For(Press(Key.Escape));
    }

    /// <summary>Loads the map, and opens the coin jar with its button there.</summary>
    private IEnumerator<Wait> OpenOnMap(string screenshotName)
    {
        SceneLoader.LoadScene(SceneNames.Map);
        yield return Wait.Seconds(4);
        while (CurrentDialog is not PiggyBankDialog)
        {
            // The daily gift or a tutorial may open before the jar can be tapped.
            if (CurrentDialog is { } other) other.CloseButton();
            else if (MapTutorial is { } tutorial) yield return Wait.For(Tap(tutorial));
            else if (FindJarButton() is { } jarButton)
            {
                yield return Wait.For(TakeScreenshot($"door-{screenshotName}"));
                yield return Wait.For(Tap(jarButton));
            }
            yield return Wait.Seconds(1.5f);
        }
        yield return Wait.For(Expect("the jar", static () => ShownDialog is PiggyBankDialog));

        // The button can't be tapped while something covers it.
        static Node? FindJarButton() =>
            Stage.World.FindDeep("Jar") is { } button && Picking.FindFrontMost(GetScreenPosition(button)) == button ? button : null;
    }

    /// <summary>Wins the newest level, and prints how many coins were added to the jar.</summary>
    /// <param name="takesScreenshots">Whether to take screenshots of the coins that fly into the jar.</param>
    private IEnumerator<Wait> WinLevel(bool takesScreenshots)
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(PrepareToSwipe());
        var game = CurrentGame!;
        var coinsBefore = Jar.CurrencyBalance;
        var level = Player.LevelData.CurrentAbsLevel;
        while (game.GetUnFinishWord() is [{ } word, ..])
        {
            yield return Wait.For(PrepareToSwipe());
            yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer), framesBetween: 2));
            yield return Wait.Seconds(0.3f);
        }
        yield return Wait.For(Expect("the win", static () => CanTapNext || CurrentDialog is PiggyBankAccountDialog));
        while (takesScreenshots && CurrentDialog is PiggyBankAccountDialog)
        {
            yield return Wait.For(TakeScreenshot($"settled-{level}"));
            yield return Wait.Seconds(0.25f);
        }
        yield return Wait.For(Expect("the end of the settlement", static () => CanTapNext || ShownDialog is PiggyBankDialog));
        var isOffered = CurrentDialog is not null;
        Print($"level {level}: {coinsBefore} + {Jar.CurrencyBalance - coinsBefore}, {Jar.CurrentState}{(isOffered ? ", offered" : "")}");
        if (isOffered) yield return Wait.For(TakeDelayedScreenshot("offered"));
        yield return Wait.For(FinishLevel(isLast: false));
    }
}
