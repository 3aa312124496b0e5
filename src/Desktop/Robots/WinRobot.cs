namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the end of a level: wins the last level of a section of the map after finding bonus words, and checks the coins that the player receives. Needs a
/// new player, because a replayed level brings none.
/// </summary>
internal sealed class WinRobot : LevelRobot
{
    private const int Level = 12;
    private const int BonusWordCount = 3;

    private static NewWinDialog WinDialog => Stage.World.FindDeep<NewWinDialog>(includeInactive: true)!;
    private static ExtraWordComponent BonusWordList => CurrentGame!.ExtraWordController!;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(LoadLevel(Level));
        yield return Wait.For(PrepareToSwipe());
        yield return Wait.For(FindBonusWords());
        yield return Wait.For(ViewBonusWordDialogs());
        yield return Wait.For(Solve());

        var coins = CoinBalance;
        yield return Wait.For(Expect("the win dialog", static () => WinDialog.Node.ActiveInHierarchy));
        for (var moment = 1; moment <= 6; moment++) yield return Wait.For(TakeScreenshot($"party-{moment}", delay: 0.35f));
        yield return Wait.For(TakeScreenshot("won", delay: 1));
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(TakeScreenshot("gift", delay: 0.4f));
        yield return Wait.For(ExpectScene(SceneNames.Map));
        var wonCoins = CoinBalance - coins;
        Print($"won {wonCoins} coins");
        const int ExpectedCoins = BonusWordCount + Const.SUBLEVEL_REWARD;
        if (wonCoins != ExpectedCoins) Fail($"the win should bring {ExpectedCoins} coins");
    }

    private IEnumerator<Wait> FindBonusWords()
    {
        var wheel = CurrentGame!.Wheel;
        foreach (var word in GetBonusWords(length: 4).Take(BonusWordCount).ToArray())
        {
            yield return Wait.For(PrepareToSwipe());
            yield return Wait.For(Swipe(GetSwipePath(wheel, word)));
            yield return Wait.For(TakeScreenshot($"bonus-{word}", delay: 0.35f));
            yield return Wait.Seconds(1);
        }
        // Swipe a bonus word that is already known.
        yield return Wait.For(PrepareToSwipe());
        yield return Wait.For(Swipe(GetSwipePath(wheel, BonusWordList.ExtraWords[0])));
        yield return Wait.For(TakeScreenshot("known-already", delay: 0.8f));
    }

    /// <summary>Shows the list of the found bonus words, and the two dialogs with which players report a missing one.</summary>
    private IEnumerator<Wait> ViewBonusWordDialogs()
    {
        yield return Wait.For(Tap(BonusWordList.extraWordCanvasObj));
        yield return Wait.For(TakeScreenshotAndClose("bonus-words"));
        foreach (var dialogType in new[] { DialogType.BonusWordMissingDialog, DialogType.BonusWordMissingResultDialog })
        {
            DialogController.Instance!.ShowDialog(dialogType);
            yield return Wait.For(TakeScreenshotAndClose($"{dialogType}"));
        }
    }

    private IEnumerator<Wait> TakeScreenshotAndClose(string name)
    {
        yield return Wait.For(TakeScreenshot(name, delay: 0.8f));
        yield return Wait.For(Press(Key.Escape, pause: 0.5f));
    }

    private IEnumerator<Wait> Solve()
    {
        var game = CurrentGame!;
        foreach (var word in game.wordList.ToArray())
        {
            if (word.hasFind) continue;
            yield return Wait.For(PrepareToSwipe());
            yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
            yield return Wait.For(TakeScreenshot($"found-{word.Answer}", delay: 0.45f));
        }
    }
}
