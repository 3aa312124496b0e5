/*
 * Collects what waits in the player's inbox, signing in first if needed. MeetFriends gives up
 * early if the inbox button is missing, another game was chosen or nothing is waiting. If only the
 * friends are played, LetThemWrite first sends gifts, so that the check for an empty inbox passes.
 */
namespace Quillet.Desktop.Robots;

// The end of the day: what the inbox has, once there is one.
internal partial class MonthRobot
{
    private const int Face = 3;

    private IEnumerator<Wait> MeetFriends()
    {
        if (Alive("Inbox") is null || only is not ("" or Friends)) yield break;
        // Nobody signs in without a network.
        if (!DayStatistics.IsSignedIn && Stage.Web.Offline) yield break;
        if (!DayStatistics.IsSignedIn)
        {
            yield return Wait.For(SignIn(Face));
            yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1);
        }
        if (only == Friends) yield return Wait.For(LetThemWrite());
        if (Social.FriendGifts.Uncollected.Count + Social.giftList.Count == 0) yield break;
        // The doors may still slide in.
        yield return Wait.Seconds(3);
        if (CurrentDialog is not null)
        {
            // Nothing has been collected yet, so the flag must not stay set when the visit ends
            // here.
            met = false;
            yield break;
        }
        yield return Wait.For(OpenTab("Inbox", "inbox"));
        // Searches again after each tap, so the loop ends only once collected rewards have left
        // the panel.
        while (Stage.World.FindDeep<InboxRankPanelItem>() is { } reward)
        {
            yield return Wait.For(Tap(reward.Find("Collect")!));
            yield return Wait.Seconds(2);
        }
        if (Alive("CollectAll") is { } all)
        {
            yield return Wait.For(Tap(all));
            yield return Wait.For(Expect("the coins of friends", static () => Social.FriendGifts.Uncollected.Count == 0));
        }
        yield return Wait.Seconds(2);
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
    }

    /// <summary>Three letters, as if the player had invited all of them.</summary>
    private IEnumerator<Wait> LetThemWrite()
    {
        yield return Wait.For(Expect("neighbours", static () => Social.FakeFriends.Count > 0));
        foreach (var sender in Social.FakeFriends.Values.Take(3)) AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(sender.id);
        // One gift is enough to go on, so with three senders the other two may still be missing.
        yield return Wait.For(Expect("letters", static () => Social.FriendGifts.Uncollected.Count > 0, 60));
    }
}
