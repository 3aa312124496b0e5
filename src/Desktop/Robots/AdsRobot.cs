namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests every kind of ad: the banner, the ads between levels, and videos that the player watches for a letter or for coins. Then it checks that
/// removing ads hides the banner.
/// </summary>
internal sealed class AdsRobot : LevelRobot
{
    private const string WrongWord = "XXX";

    private static Vec2 BoardPosition => CurrentGame!.Node.WorldPosition;

    protected override IEnumerator<Wait> Play()
    {
        TestAdLibrary.PauseMinutes = 0;
        TestAdLibrary.HasBanner = true;
        yield return Wait.For(EnterNewestLevel());
        yield return Wait.For(LookAtBanner());
        yield return Wait.For(WatchVideoForHelp());
        yield return Wait.For(SeeAdBetweenLevels());
        yield return Wait.For(RemoveBanner());
        yield return Wait.For(WatchVideoForCoins());
    }

    /// <summary>Opens the first level that has ads, and checks the banner there, on the title screen and on the map.</summary>
    private IEnumerator<Wait> LookAtBanner()
    {
        var positionWithoutBanner = BoardPosition;
        yield return Wait.For(OpenLevelAndClosePopups(Math.Max(AdManager.ADsConfig.BannerBeginLevel, AdManager.ADsConfig.InterstitialBeginLevel)));
        yield return Wait.For(TakeScreenshot("banner"));
        foreach (var scene in new[] { SceneNames.Login, SceneNames.Map })
        {
            SceneLoader.LoadScene(scene);
            yield return Wait.For(TakeScreenshot("banner", delay: 4));
        }
        yield return Wait.For(EnterNewestLevel());
        if (BoardPosition == positionWithoutBanner) Fail("the board made no room for the banner");
    }

    /// <summary>Swipes wrong words until the game offers to reveal a letter in return for watching a video, and accepts.</summary>
    private IEnumerator<Wait> WatchVideoForHelp()
    {
        var game = CurrentGame!;
        for (var i = 0; i < AdManager.ADsConfig.WrongWordRewardVideoConfig!.FirstWrongTimes; i++)
        {
            game.AnswerCheckQueue(WrongWord);
            yield return Wait.Seconds(0.3f);
        }
        yield return Wait.For(ExpectDialog("help", DialogType.WrongWordRewardVideoDialog));
        yield return Wait.For(TakeScreenshot("stuck", delay: 0.7f));
        var hiddenLetters = game.GetUnShowedCells().Count;
        yield return Wait.For(Tap(FindNodeToTap()!));
        yield return Wait.For(Expect("the video", static () => TestAdLibrary.IsShowing));
        yield return Wait.For(TakeScreenshot("video", delay: 2));
        yield return Wait.For(Expect("the end of the video", static () => !TestAdLibrary.IsShowing));
        yield return Wait.For(TakeScreenshot("letter", delay: 1.5f));
        if (game.GetUnShowedCells().Count != hiddenLetters - 1) Fail("the video didn't reveal a letter");
    }

    private IEnumerator<Wait> SeeAdBetweenLevels()
    {
        yield return Wait.For(Win());
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("an ad between the levels", static () => TestAdLibrary.IsShowing));
        yield return Wait.For(TakeScreenshot("ad", delay: 1.5f));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the next level", HasLevelAppeared));
    }

    /// <summary>Marks ads as removed, as if the player had paid for that, and checks that the banner disappears.</summary>
    private IEnumerator<Wait> RemoveBanner()
    {
        var positionWithBanner = BoardPosition;
        Player.PlayerData.IsRemoveAd = true;
        EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        yield return Wait.For(TakeScreenshot("no-more-ads", delay: 0.5f));
        if (BoardPosition == positionWithBanner) Fail("the board didn't move back to where the banner was");
    }

    /// <summary>Wins the last level of a section of the map, and watches the video that gives more coins.</summary>
    private IEnumerator<Wait> WatchVideoForCoins()
    {
        yield return Wait.For(OpenLevelAndClosePopups(FindLastLevelOfSubWorld(Player.LevelData.CurrentAbsUnlockLevel)));
        yield return Wait.For(Win());
        yield return Wait.For(TakeScreenshot("sub-world", delay: 1.5f));
        var coinsBefore = CoinBalance;
        yield return Wait.For(Tap(Stage.World.FindDeep<NewWinDialog>()!.VideoButton));
        yield return Wait.For(ExpectDialog("the reward", DialogType.WinVideoRewardDialog));
        yield return Wait.For(TakeScreenshot("more-coins", delay: 0.7f));
        Print($"{CoinBalance - coinsBefore} coins for a video");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the next scene", static () => Stage.Scenes.Active == SceneNames.Map || HasLevelAppeared()));
    }

    private static int FindLastLevelOfSubWorld(int level)
    {
        // The sub-world ends where the next level has the index 0, because that level is the first one of the next sub-world.
        while (LevelPositions.FromNumber(level + 1) is not (_, _, 0)) level++;
        return level;
    }
}
