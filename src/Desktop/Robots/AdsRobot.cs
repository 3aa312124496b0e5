namespace Quillet.Desktop.Robots;

/// <summary>
/// Watches every kind of ad: the banner, a video for help after wrong words, an ad between levels, and a video for more coins after a
/// sub-world. Then it checks that the banner disappears once the player has paid for that.
/// </summary>
internal sealed class AdsRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        TestAdLibrary.PauseMinutes = 0;
        TestAdLibrary.HasBanner = true;
        yield return Wait.For(EnterNewestLevel());
        var rules = AdManager.ADsConfig;
        var boardPosition = Master!.gamePtr.Node.WorldPosition;
        yield return Wait.For(OpenLevel(Math.Max(rules.BannerBeginLevel, rules.InterstitialBeginLevel)));
        yield return Wait.For(TakeScreenshot("banner"));
        foreach (var scene in new[] { SceneNames.Login, SceneNames.Map })
        {
            AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
            yield return Wait.Seconds(4);
            yield return Wait.For(TakeScreenshot("banner"));
        }
        yield return Wait.For(EnterNewestLevel());
        var loweredPosition = Master!.gamePtr.Node.WorldPosition;
        if (loweredPosition == boardPosition) Fail("the board made no room for the banner");

        yield return Wait.For(MakeMistakes(rules.WrongWordRewardVideoConfig!.FirstWrongTimes));
        yield return Wait.For(TakeScreenshot("stuck"));
        var hiddenLetters = Master.gamePtr.GetUnShowedCells().Count;
        yield return Wait.For(Tap(FindNodeToTap()!));
        yield return Wait.For(Expect("the video", static () => TestAdLibrary.IsShowing));
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeScreenshot("video"));
        yield return Wait.For(Expect("its end", static () => !TestAdLibrary.IsShowing));
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshot("letter"));
        if (Master.gamePtr.GetUnShowedCells().Count != hiddenLetters - 1) Fail("the video brought no letter");

        yield return Wait.For(Win());
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("an ad between the levels", static () => TestAdLibrary.IsShowing));
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshot("ad"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the next level", HasLevelAppeared));

        Player.PlayerData.IsRemoveAd = true;
        EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(TakeScreenshot("no-more-ads"));
        if (Master!.gamePtr.Node.WorldPosition == loweredPosition) Fail("the layout didn't return");

        yield return Wait.For(OpenLevel(FindLastLevelOfSubWorld(Player.LevelData.CurrentAbsUnlockLevel)));
        yield return Wait.For(Win());
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshot("sub-world"));
        var coins = Player.CurrencyData.CurrentBalance;
        yield return Wait.For(Tap(Stage.World.FindDeep<NewWinDialog>()!.VideoButton));
        yield return Wait.For(Expect("the reward", static () => DialogController.Instance?.IsDialogShowing(DialogType.WinVideoRewardDialog) == true));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot("more-coins"));
        Print($"{Player.CurrencyData.CurrentBalance - coins} coins for a video");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the way on", static () => Stage.Scenes.Active == SceneNames.Map || HasLevelAppeared()));
    }

    private static int FindLastLevelOfSubWorld(int level)
    {
        // The level after the last one has the index 0 in another sub-world.
        while (LevelData.FromAbsoluteLevel(level + 1) is not (_, _, 0)) level++;
        return level;
    }

    private IEnumerator<Wait> MakeMistakes(int count)
    {
        var game = Master!.gamePtr;
        for (var i = 0; i < count; i++)
        {
            game.AnswerCheckQueue("XXX");
            yield return Wait.Seconds(0.3f);
        }
        yield return Wait.For(Expect("help", static () => DialogController.Instance?.IsDialogShowing(DialogType.WrongWordRewardVideoDialog) == true));
        yield return Wait.Seconds(0.7f);
    }
}
