namespace Quillet.Desktop.Robots;

// The end of the day: signs in if necessary, and collects the gifts in the inbox.
internal partial class MonthRobot
{
    /// <summary>The player's picture.</summary>
    private const int PictureNumber = 3;

    private IEnumerator<Wait> VisitInbox()
    {
        if (FindActiveNode("Inbox") is null || onlyGame is not ("" or Friends)) yield break;
        // Signing in needs the network.
        if (!DayStatistics.IsSignedIn && Stage.Web.IsOffline) yield break;
        if (!DayStatistics.IsSignedIn)
        {
            yield return Wait.For(SignIn(PictureNumber));
            yield return Wait.For(Press(Key.Escape, pause: 1));
        }
        if (onlyGame == Friends) yield return Wait.For(SendFriendGifts());
        if (Social.FriendGifts.Unclaimed.Count + Social.giftList.Count == 0) yield break;
        // The map's buttons may still slide in.
        yield return Wait.Seconds(3);
        if (CurrentDialog is not null)
        {
            // Try again when the dialog is closed.
            hasVisitedInbox = false;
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

    /// <summary>Makes three of the computer's friends send a gift.</summary>
    private IEnumerator<Wait> SendFriendGifts()
    {
        yield return Wait.For(Expect("the friends played by the computer", static () => Social.FakeFriends.Count > 0));
        foreach (var sender in Social.FakeFriends.Values.Take(3)) AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(sender.id);
        yield return Wait.For(Expect("gifts of friends", static () => Social.FriendGifts.Unclaimed.Count > 0, 60));
    }
}
