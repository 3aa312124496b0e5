/*
 * Adds four buttons to a ranking row, of which SetCardInfo activates the one that matches the
 * offer. The constructor wires the clicks once, and SetCardInfo must run before a click can pass
 * on a friend.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>What the button of a friend's row offers.</summary>
public enum RankOffer { Share, Send, Sent, Invite }

/// <summary>A friend in the ranking, whom the player can send coins.</summary>
public sealed class RankInfoCard : RankRow
{
    private readonly Button send, sent, invite, share;
    private int rank;
    /// <summary>
    /// Null until the first SetCardInfo. The click handlers read it only when clicked, so a reused
    /// row passes on its current friend.
    /// </summary>
    private FBFriendItem? friend;

    public RankInfoCard(Action<FBFriendItem> click) : base(TallCard.Inside)
    {
        send = Content.Add(Choice("Send", Theme.Blue, "ui/icon-coin"));
        sent = Content.Add(Choice("Sent", Theme.Grey, "ui/icon-coin"));
        invite = Content.Add(Choice("Invite", Theme.Green));
        share = Content.Add(Choice("Share", Theme.Green));
        share.Click = () => ShareRankDialog.Open(rank);
        foreach (var button in (Button[])[send, sent, invite]) button.Click = () => click(friend!);
    }

    public void SetCardInfo(FBFriendItem friend, int rank, RankOffer offer)
    {
        (this.friend, this.rank) = (friend, rank);
        // A friend whose id yields a number is shown as a computer player.
        Show(rank, Look.Name(friend.name), friend.GetScore(), friend.photoUrl, Neighbour.Number(friend.id) is not null, friend.id == Data.FireBaseData.FBUserID);
        (share.Active, send.Active, sent.Active, invite.Active) = (offer == RankOffer.Share, offer == RankOffer.Send, offer == RankOffer.Sent, offer == RankOffer.Invite);
    }
}
