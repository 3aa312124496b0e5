namespace Quillet.Desktop.Robots;

// Ends the day: signs in if necessary, and collects gifts from the inbox.
internal partial class MonthRobot
{
    /// <summary>The number of the profile picture that the player chooses when signing in.</summary>
    private const int PictureNumber = 3;

    private IEnumerator<Wait> VisitInbox()
    {
        if (FindActiveNode("Inbox") is null || onlyGame is not ("" or OtherGames.Friends)) yield break;
        // Signing in isn't possible without a network.
        if (!DayStatistics.IsSignedIn && Stage.Web.IsOffline) yield break;
        if (!DayStatistics.IsSignedIn)
        {
            yield return Wait.For(SignIn(PictureNumber));
            yield return Wait.For(Press(Key.Escape, pause: 1));
        }
        if (onlyGame == OtherGames.Friends) yield return Wait.For(SendFriendGifts());
        if (Social.FriendGifts.Unclaimed.Count + Social.giftList.Count == 0) yield break;
        // Wait, because the buttons of the map may still be sliding in.
        yield return Wait.Seconds(3);
        if (CurrentDialog is not null)
        {
            // A dialog is open. Try again when it is closed.
            progress.HasVisitedInbox = false;
            yield break;
        }
        yield return Wait.For(OpenTab("Inbox", "inbox"));
        while (Stage.World.FindDeep<InboxRankPanelItem>() is { } reward) yield return Wait.For(Tap(reward.Find("Collect")!, pause: 2));
        if (FindActiveNode("CollectAll") is { } all)
        {
            yield return Wait.For(Tap(all));
            yield return Wait.For(Expect("the coins of friends", static () => Social.FriendGifts.Unclaimed.Count == 0));
        }
        yield return Wait.Seconds(2);
        yield return Wait.For(Press(Key.Escape, pause: 1));
    }

    /// <summary>Makes three friends, who are played by the computer, send a gift to the player.</summary>
    private IEnumerator<Wait> SendFriendGifts()
    {
        yield return Wait.For(Expect("the friends played by the computer", static () => Social.FakeFriends.Count > 0));
        foreach (var sender in Social.FakeFriends.Values.Take(3)) AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(sender.id);
        yield return Wait.For(Expect("gifts of friends", static () => Social.FriendGifts.Unclaimed.Count > 0, 60));
    }
}
