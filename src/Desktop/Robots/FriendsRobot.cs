/*
 * Runs once per game day on the same instance, and lets the day counter choose between two
 * scripts. The first run signs in, checks the login reward and invites players through the
 * dialogs; the second waits until the service reports the results. Nothing is handed from one
 * script to the other except what the game and its service keep, so the second only makes sense
 * after the first.
 */
namespace Quillet.Desktop.Robots;

/// <summary>Tests friends: signs in without any, invites several players, and checks on the next day that they have become friends.</summary>
internal sealed class FriendsRobot : SocialRobot
{
    private const int Level = 42;
    private const int InvitedPlayers = 30;

    /// <summary>
    /// Is 0 until Play raises it, so it's 1 during the first run and 2 during the second, after
    /// which PlaysNextDay is false.
    /// </summary>
    private int day;

    public override bool PlaysNextDay => day < 2;

    private static FireBaseManager FriendService => AppFacade.Instance.GetFireBaseManager;

    protected override IEnumerator<Wait> Play()
    {
        day++;
        yield return Wait.For(day == 1 ? StartAtLevel(Level) : EnterNewestLevel());
        // Mark the daily gift as collected, so that it doesn't open on the map.
        SkipMapTutorials();
        yield return Wait.For(GoToMap());
        yield return Wait.For(day == 1 ? InviteEverybody() : CheckFriends());
    }

    private IEnumerator<Wait> InviteEverybody()
    {
        // Read before signing in, because the check below accepts exactly the login reward as the
        // difference.
        var coins = CoinBalance;
        yield return Wait.For(SignIn(7));
        if (CoinBalance != coins + FBLoginGiftDialog.rewardCoin) Fail("the first login brought the wrong coins");
        yield return Wait.For(TakeDelayedScreenshot("inbox"));

        yield return Wait.For(TapByName("OwnFace"));
        yield return Wait.For(TakeDelayedScreenshot("friends"));
        yield return Wait.For(TapByName("Invite"));
        yield return Wait.For(TakeDelayedScreenshot("invite"));
        yield return Wait.For(TapByName("Codes"));
        yield return Wait.For(TakeDelayedScreenshot("codes"));
        yield return Wait.For(Tap(CurrentDialog!.Node.FindDeep("Tabs")!.Children[1]));
        yield return Wait.For(TapByName("Send"));
        // A list that is still null doesn't equal 0, so this waits until the list exists and is
        // empty.
        yield return Wait.For(Expect("all to be invited", static () => AppFacade.Instance.GetFaceBookManager.InvitableFriends?.Count == 0));
        yield return Wait.For(TakeDelayedScreenshot("invited"));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(TakeDelayedScreenshot("road"));
        yield return Wait.For(OpenTab("Worlds", "worlds"));
        Print($"signed in as {Social.FBUsername}; {Social.FakeFriends.Count} people stand near, {InvitedPlayers} are invited");
    }

    private IEnumerator<Wait> CheckFriends()
    {
        // Both counts must match exactly; friends who didn't come from an invitation would keep
        // this waiting.
        yield return Wait.For(Expect("friends", static () => Social.Friends.Count == InvitedPlayers && FriendService.invitedSuccessCount == InvitedPlayers));
        yield return Wait.For(Expect("a gift", static () => Social.Gifts.Count > 0));
        yield return Wait.For(TakeDelayedScreenshot("next-day"));
        yield return Wait.For(OpenTab("Worlds", "next-day-worlds"));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(OpenTab("Inbox", "next-day-inbox"));
        yield return Wait.For(TapByName("OwnFace"));
        yield return Wait.For(TakeDelayedScreenshot("next-day-friends"));
        Print($"{Social.Friends.Count} friends, {FriendService.invitedSuccessCount} of them invited, {Social.Gifts.Count} gifts");
    }
}
