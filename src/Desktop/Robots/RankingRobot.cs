namespace Quillet.Desktop.Robots;

/// <summary>Tests the weekly ranking, and returns after a week to collect the reward.</summary>
internal sealed class RankingRobot : SocialRobot
{
    private const int Level = 72;
    private const int Points = 480;
    private const int LastDay = 8;

    private int day;

    public override bool PlaysNextDay => day < LastDay;

    protected override IEnumerator<Wait> Play()
    {
        day++;
        yield return Wait.For(day == 1 ? StartAtLevel(Level) : EnterNewestLevel());
        // Mark the daily gift as collected, so that it doesn't open on the map.
        SkipMapTutorials();
        if (day is > 1 and < LastDay) yield break;
        yield return Wait.For(GoToMap());
        yield return Wait.For(day == 1 ? TestRanking() : CollectReward());
    }

    private IEnumerator<Wait> TestRanking()
    {
        yield return Wait.For(UseTabsSignedOut());
        yield return Wait.For(SignIn(pictureNumber: 7));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(UseTabsSignedIn());
        yield return Wait.For(PassFriends());
        yield return Wait.For(TestTitle());
    }

    private IEnumerator<Wait> UseTabsSignedOut()
    {
        Player.ScoreData.All_PlayerScore += Points;
        yield return Wait.For(TapByName("Ranking"));
        yield return Wait.For(Expect("the ranking", static () => FindOwnPoints() is not null));
        yield return Wait.For(TakeDelayedScreenshot("world"));
        var shownPoints = FindOwnPoints();
        if (shownPoints != $"{Points}") Fail($"the ranking shows {shownPoints} points instead of {Points}");
        yield return Wait.For(TapByName("LastWeek"));
        yield return Wait.For(TakeDelayedScreenshot("last-week"));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(TapByName("Rewards"));
        yield return Wait.For(TakeDelayedScreenshot("rewards"));
        yield return Wait.For(TapByName("Close", pause: 1));
        yield return Wait.For(Tap(Stage.World.FindDeep("Tabs")!.FindDeep("Friends")!));
        yield return Wait.For(TakeDelayedScreenshot("friends-alone"));
        yield return Wait.For(Press(Key.Escape, pause: 1));
    }

    private IEnumerator<Wait> UseTabsSignedIn()
    {
        yield return Wait.For(OpenTab("Ranking", "world-signed-in"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Tabs")!.FindDeep("Friends")!));
        yield return Wait.For(TakeDelayedScreenshot("friends"));
        yield return Wait.For(TapByName("Invite"));
        yield return Wait.For(TakeDelayedScreenshot("invited"));
        // The player's own row ("Self") is shown below the list, unless the list has enough space for it.
        yield return Wait.For(Tap((Stage.World.FindDeep("Self") ?? Stage.World).FindDeep("Share")!));
        yield return Wait.For(TakeDelayedScreenshot("your-place"));
        yield return Wait.For(TapByName("Share"));
        yield return Wait.For(TakeDelayedScreenshot("shared"));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(TapByName("Close", pause: 1));
    }

    /// <summary>Overtakes friends by winning levels of the word game and the daily puzzle, and watches how the win dialogs show that.</summary>
    private IEnumerator<Wait> PassFriends()
    {
        yield return Wait.For(WinAndPass(friends: 1, Level + 1));
        yield return Wait.For(WatchPassing());
        yield return Wait.For(Share(NextButton!.Parent!, "ShareFriends", "Share"));
        yield return Wait.For(WinAndPass(friends: 2, Level + 2));
        yield return Wait.For(WatchPassing());
        yield return Wait.For(WinAndPass(friends: 5, Level + 3));
        yield return Wait.For(WatchPassing());
        // Tap "Next" before the animation has ended.
        yield return Wait.For(WinAndPass(friends: 1, Level + 4));
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next level", static () => !CanTapNext));
        yield return Wait.For(PassFriendInDailyPuzzle());
    }

    /// <summary>Wins a level with enough points to overtake the given number of friends.</summary>
    private IEnumerator<Wait> WinAndPass(int friends, int level)
    {
        yield return Wait.For(OpenLevelAndClosePopups(level));
        Player.ScoreData.PlayerScore += GetPointsToPass(friends);
        yield return Wait.For(Win());
    }

    private IEnumerator<Wait> PassFriendInDailyPuzzle()
    {
        yield return Wait.For(OpenLevelAndClosePopups(DailyPuzzle.UnlockLevel));
        yield return Wait.For(GoToMap());
        yield return Wait.For(TapByName("Daily"));
        yield return Wait.For(ExpectLevelIn(SceneNames.Daily));
        yield return Wait.For(PrepareToSwipe());
        Player.ScoreData.PlayerScore += GetPointsToPass(1);
        yield return Wait.For(SubmitAllWords());
        yield return Wait.For(Expect("the win", static () => Stage.World.FindDeep<NewDailyWinDialog>() is not null));
        yield return Wait.For(WatchPassing());
    }

    /// <summary>Returns how many points the player needs to overtake the given number of friends.</summary>
    private static int GetPointsToPass(int friends)
    {
        var ownScore = Player.ScoreData.All_PlayerScore;
        var scoresToPass = CUtils.GetOrderedFriends().ConvertAll(static friend => friend.GetScore())
            .FindAll(score => score > ownScore).Take(friends).ToArray();
        return scoresToPass.Length == 0 ? 0 : scoresToPass[^1] - ownScore + 1;
    }

    /// <summary>Takes screenshots while the win dialog shows how the player overtakes friends.</summary>
    private IEnumerator<Wait> WatchPassing()
    {
        for (var moment = 0; moment < 10; moment++)
        {
            yield return Wait.For(TakeScreenshot("passing"));
            yield return Wait.Seconds(0.25f);
        }
        yield return Wait.Seconds(1);
    }

    /// <summary>Taps each of these buttons and shares the picture that it offers.</summary>
    private IEnumerator<Wait> Share(Node page, params string[] buttons)
    {
        foreach (var button in buttons)
        {
            yield return Wait.For(Tap(page.FindDeep(button)!));
            yield return Wait.For(TakeDelayedScreenshot("share"));
            yield return Wait.For(TapByName("Share"));
            yield return Wait.For(TakeDelayedScreenshot("shared"));
            yield return Wait.For(TapByName("Close", pause: 1));
            yield return Wait.For(TapByName("Close", pause: 1));
        }
    }

    /// <summary>Opens the trophy on the title screen, and the help about points.</summary>
    private IEnumerator<Wait> TestTitle()
    {
        SceneLoader.LoadSceneAsync(SceneNames.Login);
        yield return Wait.For(ExpectVisibleScene(SceneNames.Login));
        yield return Wait.For(TakeDelayedScreenshot("title"));
        yield return Wait.For(Share(Stage.World, "Trophy"));
        yield return Wait.For(TapByName("Trophy", pause: 1));
        yield return Wait.For(TapByName("Help"));
        yield return Wait.For(TakeDelayedScreenshot("help"));
        // Close the help, and the dialog below it.
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        if (CurrentDialog is not null) Fail("Escape doesn't close the dialog of the trophy");
    }

    private IEnumerator<Wait> CollectReward()
    {
        if (Social.giftList.Count != 1) Fail($"the inbox contains {Social.giftList.Count} rewards instead of one");
        yield return Wait.For(OpenTab("Inbox", "reward"));
        Print($"the week brought {Social.giftList[0].RankRewardGifts}");
        yield return Wait.For(TapByName("InboxRankPanelItem"));
    }

    /// <summary>
    /// Returns the points in the player's own row of the ranking, or null if there is none. Only this row has a button to sign in. It is in the list, or
    /// below it if the player's place in the list isn't visible.
    /// </summary>
    private static string? FindOwnPoints() => (Stage.World.FindDeep("Sign in")?.Parent!.FindDeep("Score") as Label)?.Text;
}
