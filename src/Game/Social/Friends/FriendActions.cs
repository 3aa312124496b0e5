using Quillet.Service;

namespace Quillet.Game;

/// <summary>Decides what the button in a friend's row does: it sends coins to a friend, and an invitation to somebody who isn't a friend yet.</summary>
/// <param name="onChanged">Called when the action for a person may have changed, because of a click or a response.</param>
internal sealed class FriendActions(Action<FBFriendItem> onChanged)
{
    /// <summary>The ids of people to whom the player is sending a gift or an invitation right now.</summary>
    private readonly HashSet<string> pendingIds = [];

    /// <summary>The ids of friends who have recently received a gift and can't receive another one yet.</summary>
    private HashSet<string> giftRecipientIds = SentGifts.RecipientIds;

    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;

    public RankRowAction Get(FBFriendItem person)
    {
        if (person.id == Data.FireBaseData.FBUserID) return RankRowAction.Share;
        var isPending = pendingIds.Contains(person.id);
        if (IsFriend(person))
        {
            var hasReceivedGift = isPending || giftRecipientIds.Contains(person.id);
            return hasReceivedGift ? RankRowAction.Sent : RankRowAction.Send;
        }
        var wasInvited = isPending || Records.InvitedFriendIds.Contains(ComputerFriend.ToFriendId(person.id));
        return wasInvited ? RankRowAction.Invited : RankRowAction.Invite;
    }

    /// <summary>Sends a gift or an invitation. If the person can't get one now, shows a message that says why.</summary>
    public void Send(FBFriendItem person)
    {
        if (pendingIds.Contains(person.id)) return;
        // Updates the list of friends who can't receive a gift yet, since their waiting time may be over now.
        giftRecipientIds = SentGifts.RecipientIds;
        switch (Get(person))
        {
            case RankRowAction.Sent:
                Toast.Instance?.ShowMessage($"You can send coins again in {new CountDownTime((int)SentGifts.TimeUntilNext.TotalSeconds)}.");
                return;
            case RankRowAction.Invited:
                Toast.Instance?.ShowMessage("You'll be friends tomorrow.");
                return;
        }
        pendingIds.Add(person.id);
        if (IsFriend(person)) Records.SendNormalGift(person.id, status => OnGiftSent(person, status));
        else FBGraph.InvitaFriendWithIDs([person.id], showsConfirmation: true, () => OnResponse(person));
        onChanged(person);
    }

    /// <summary>
    /// Whether a person is already a friend. The id shows this: computer players have a longer id until the player has invited them.
    /// </summary>
    private static bool IsFriend(FBFriendItem person) => ComputerFriend.ToFriendId(person.id) == person.id;

    private void OnGiftSent(FBFriendItem friend, GiftStatus status)
    {
        if (status == GiftStatus.Good) SentGifts.Add(friend.id);
        Toast.Instance?.ShowMessage(GetMessage(status, PlayerAppearance.CleanName(friend.name)));
        if (status == GiftStatus.NotFriends) FBGraph.GetFriends();
        OnResponse(friend);
    }

    private static string GetMessage(GiftStatus status, string friendName) => status switch
    {
        GiftStatus.Good => "Your coins are on their way.",
        GiftStatus.NotFriends => $"{friendName} is no longer on your list of friends.",
        GiftStatus.EnoughToday => $"You've sent {friendName} enough for today.",
        GiftStatus.InboxFull => $"{friendName}'s inbox is full.",
        GiftStatus.Late => "No answer. Try again later.",
        _ => LanguageManager.Get("CHECK_CONNECTION"),
    };

    private void OnResponse(FBFriendItem person)
    {
        pendingIds.Remove(person.id);
        giftRecipientIds = SentGifts.RecipientIds;
        onChanged(person);
    }
}
