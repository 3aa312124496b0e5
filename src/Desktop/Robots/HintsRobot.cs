namespace Quillet.Desktop.Robots;

/// <summary>Uses every kind of hint in one level, with screenshots of each.</summary>
internal sealed class HintsRobot : LevelRobot
{
    private const int Level = 30;

    private static BaseGame Game => CurrentGame!;
    private static SkillManager Hints => Game._skillManager;
    private static int HiddenLetterCount => Game.GetUnShowedCells().Count;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(OpenLevelWithHints());
        Player.CurrencyData.CreditBalance(1000);
        yield return Wait.For(TakeScreenshot("hints"));

        yield return Wait.For(UseHint("a letter", Hints.normalHint));
        yield return Wait.For(PickLetter());

        Player.SkillData.AddMultiHintCount(1);
        Player.SkillData.AddHintHalfTime(1, 0);
        Player.SkillData.AddSpecificHintCount(2);
        yield return Wait.For(TakeScreenshot("free-and-half-price", delay: 0.5f));
        Tutorial.InitUserGuide(UserGuid.GuideType.HalfHint);
        yield return Wait.For(TakeScreenshot("half-price-lesson", delay: 0.5f));
        yield return Wait.For(Tap(FindNodeToTap()!));
        yield return Wait.For(UseHint("many letters", Hints.multiHint));
        yield return Wait.For(UseHint("a letter at half price", Hints.normalHint));

        yield return Wait.For(WatchVideo());
        yield return Wait.For(UseBees());

        Player.CurrencyData.DebitBalance(CoinBalance - 3);
        yield return Wait.For(Tap(Hints.multiHint.hintButton));
        yield return Wait.For(ExpectDialog("the shop", DialogType.Shop));
        yield return Wait.For(TakeScreenshot("too-few-coins", delay: 0.7f));
    }

    private IEnumerator<Wait> OpenLevelWithHints()
    {
        yield return Wait.For(LoadLevel(Level));
        yield return Wait.For(Expect("the hints", static () => Hints.normalHint.Node.RealAlpha > 0.95f));
        yield return Wait.Seconds(1);
        // Close the offer or the tutorial that may have opened together with the level.
        DialogController.Instance?.CloseCurrentDialog();
        Tutorial.InitUserGuide(UserGuid.GuideType.None);
        yield return Wait.Seconds(0.5f);
    }

    private IEnumerator<Wait> UseHint(string what, HintBase hint)
    {
        var coinsBefore = CoinBalance;
        var hiddenLettersBefore = HiddenLetterCount;
        yield return Wait.For(Tap(hint.hintButton));
        yield return Wait.For(TakeScreenshot("flying", delay: 0.35f));
        yield return Wait.For(TakeScreenshot("landed", delay: 1.2f));
        Print($"{what}: {hiddenLettersBefore - HiddenLetterCount} shown for {coinsBefore - CoinBalance} coins");
    }

    /// <summary>
    /// Uses the hint that reveals a letter of the player's choice. Cancels it once with the back key, and then picks the last letter.
    /// </summary>
    private IEnumerator<Wait> PickLetter()
    {
        var boardPosition = Game.Node.WorldPosition;
        yield return Wait.For(Tap(Hints.specificHint.hintButton));
        yield return Wait.For(TakeScreenshot("picking", delay: 0.5f));
        yield return Wait.For(Press(Key.Escape));
        // The choice moves the board to another layer. Afterwards, the board must be the first child of its own layer again.
        var isBoardBack = Game.Node.Index == 0 && Game.Node.WorldPosition == boardPosition;
        if (Hints.specificHint.isActive || !isBoardBack) Fail("the back key didn't end the choice of a letter");

        yield return Wait.Seconds(1);
        yield return Wait.For(Tap(Hints.specificHint.hintButton, pause: 0.5f));
        yield return Wait.For(Tap(Game.GetUnShowedCells()[^1].Node));
        yield return Wait.For(TakeScreenshot("picked", delay: 0.3f));
        yield return Wait.Seconds(1.2f);
    }

    /// <summary>Watches the video that the game offers after wrong words in return for a reward.</summary>
    private IEnumerator<Wait> WatchVideo()
    {
        LevelMaster.Instance.CheckTVButton_IgnoreCD();
        var video = LevelMaster.Instance.gameTV!;
        video.VideoGuidShow();
        yield return Wait.For(TakeScreenshot("video-offered", delay: 0.6f));
        yield return Wait.For(Tap(video.Node));
        yield return Wait.For(TakeScreenshot("video", delay: 2.5f));
        yield return Wait.For(ExpectDialog("the reward", DialogType.HintRewardDialog));
        yield return Wait.For(TakeScreenshot("video-reward", delay: 0.7f));
        DialogController.Instance!.CloseCurrentDialog();
        yield return Wait.Seconds(0.7f);
    }

    /// <summary>Watches a video, as a reward for which bees fly to the board and reveal letters.</summary>
    private IEnumerator<Wait> UseBees()
    {
        // Offer the bees directly, because the game only offers them in some random levels.
        BeeMgr.showBee = Game.ShowBee;
        DialogController.Instance!.ShowDialog(DialogType.BeeDialog);
        yield return Wait.For(TakeScreenshot("bees-offered", delay: 0.7f));
        ((BeeRewardVideoDialog)CurrentDialog!).OnPlayVideoBtnClick();
        yield return Wait.For(Expect("the bees", static () => Game.forbidenCtrlCover.Active));
        yield return Wait.For(TakeScreenshot("bees-come", delay: 0.9f));
        yield return Wait.For(TakeScreenshot("bees-at-work", delay: 1.1f));
        yield return Wait.For(Expect("the end of the bees", static () => !Game.forbidenCtrlCover.Active));
        yield return Wait.For(TakeScreenshot("bees-gone"));
    }
}
