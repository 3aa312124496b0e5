namespace Quillet.Desktop.Robots;

/// <summary>Base class of the robots that use one saved game on several computers.</summary>
internal abstract class SavedGameRobot : SocialRobot
{
    /// <summary>The five words with which a player signs in on another computer.</summary>
    protected string Passphrase { get; set; } = "";

    protected static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    protected static int NewestLevel => Player.LevelData.CurrentAbsUnlockLevel;

    /// <summary>Signs in as a player who has reached the given level, and reads the passphrase in the settings.</summary>
    protected IEnumerator<Wait> GetPassphrase(int level)
    {
        yield return Wait.For(GoToMapAtLevel(level));
        DialogController.Instance!.ShowDialog(DialogType.FBSignIn);
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Face2"));
        yield return Wait.For(TapByName("SignIn"));
        yield return Wait.For(Expect("the gift for signing in", static () => CurrentDialog is FBLoginGiftDialog));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Collect"));
        yield return Wait.For(Expect("the end of the gift", static () => CurrentDialog is null));
        StaticUI.Instance.ShowSetting(show: true, immediate: false);
        yield return Wait.For(TakeDelayedScreenshot("settings"));
        yield return Wait.For(Tap(StaticUI.Instance.Node.FindDeep("Your computers")!));
        yield return Wait.For(Expect("the passphrase", static () => PassphraseDialog.StoredPassphrase != ""));
        Passphrase = PassphraseDialog.StoredPassphrase;
        yield return Wait.For(TakeDelayedScreenshot("words"));
    }

    protected IEnumerator<Wait> EnterPassphrase(string answerButton)
    {
        DialogController.Instance!.ShowDialog(DialogType.FBSignIn);
        yield return Wait.For(TakeDelayedScreenshot("sign-in-elsewhere"));
        yield return Wait.For(TapByName("Elsewhere", pause: 1));
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = Passphrase;
        yield return Wait.For(TakeDelayedScreenshot("join"));
        yield return Wait.For(TapByName("Join"));
        yield return Wait.For(Expect("the question whose game this is", static () => CurrentDialog is WhoseGameDialog));
        yield return Wait.For(TakeDelayedScreenshot("whose"));
        yield return Wait.For(TapByName(answerButton));
    }

    /// <summary>
    /// Opens the dialog that compares the two saved games. If the service takes longer than five seconds to answer, the game shows the gift for
    /// signing in first, and offers the choice between the saved games later.
    /// </summary>
    protected IEnumerator<Wait> OpenComparison()
    {
        yield return Wait.For(Expect("the choice or the gift",
            static () => CurrentDialog is ChooseSyncDataDialog or TipSyncDataChooseDialog or FBLoginGiftDialog
                || CurrentDialog is null && Saves.HasPendingChoice));
        if (CurrentDialog is FBLoginGiftDialog)
        {
            yield return Wait.For(TapByName("Collect"));
            yield return Wait.For(Expect("the choice after the gift",
                static () => CurrentDialog is TipSyncDataChooseDialog || CurrentDialog is null && Saves.HasPendingChoice));
        }
        if (CurrentDialog is null) Saves.TryOfferChoice();
        if (CurrentDialog is not ChooseSyncDataDialog) yield return Wait.For(TapByName("Compare"));
    }

    protected IEnumerator<Wait> GoToMapAtLevel(int level)
    {
        yield return Wait.For(StartAtLevel(level));
        SkipMapTutorials();
        Player.LevelData.UnlockedMapLevel = level - 1;
        yield return Wait.For(GoToMap());
    }

    protected IEnumerator<Wait> PlayLevels(int count)
    {
        var firstLevel = NewestLevel;
        SkipMapTutorials();
        while (NewestLevel < firstLevel + count)
        {
            yield return Wait.For(EnterNewestLevel());
            while (CurrentGame is { } game && FindMissingWord(game) is { } word)
            {
                // A dialog can open after the first word. Close it before submitting the others, because it would delay the win.
                yield return Wait.For(PrepareToSwipe());
                game.AnswerCheckQueue(word);
                yield return Wait.Seconds(0.2f);
            }
            yield return Wait.For(FinishLevel(isLast: true));
            // At high speed, a tap can be too early for the win dialog, so repeat it until the next level opens.
            while (NewestLevel < firstLevel + count && CanTapNext) yield return Wait.For(Tap(NextButton!, pause: 1.5f));
        }
        yield return Wait.For(Expect("the service's answer", static () => !Saves.HasPendingRequests));
    }
}
