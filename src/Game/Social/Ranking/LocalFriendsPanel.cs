using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the ranking of the player and their friends by total score. Players who aren't signed in are asked to sign in.</summary>
public sealed class LocalFriendsPanel : Node
{
    /// <summary>The ids of people to whom the player is sending a gift or an invitation right now.</summary>
    private readonly HashSet<string> pendingIds = [];

    private readonly RankTable table;

    /// <summary>The ids of friends who have recently received a gift and can't receive another one yet.</summary>
    private HashSet<string> giftRecipientIds = SentGifts.RecipientIds;

    private List<FBFriendItem> friends = [];

    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;

    public LocalFriendsPanel() : base("Friends")
    {
        table = Add(new RankTable(pinned => new RankInfoCard(SendGiftOrInvitation) { IsPinned = pinned }, Bind));
        AddComponent(new Listener(this));
        ReportDataManager.RankPanelOpen();
    }

    private void ShowFriends()
    {
        var signedIn = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        table.Active = signedIn;
        if (!signedIn)
        {
            ShowLoginPanel();
            return;
        }
        friends = CUtils.GetOrderedFriendsIncludeSelf();
        friends.Reverse();
        table.Show(friends.Count, friends.FindIndex(static friend => friend.id == Data.FireBaseData.FBUserID));
    }

    private void ShowLoginPanel()
    {
        var loginPanel = Find(nameof(FBLoginPanel)) ?? Add<Node>(new FBLoginPanel { Anchor = Top, Y = -90 });
        loginPanel.Active = true;
    }

    private void Bind(int index, RankRow row) => ((RankInfoCard)row).SetCardInfo(friends[index], index + 1, GetAction(friends[index]));

    private RankRowAction GetAction(FBFriendItem friend)
    {
        if (friend.id == Data.FireBaseData.FBUserID) return RankRowAction.Share;
        var isPending = pendingIds.Contains(friend.id);
        if (IsFriend(friend))
        {
            var hasReceivedGift = isPending || giftRecipientIds.Contains(friend.id);
            return hasReceivedGift ? RankRowAction.Sent : RankRowAction.Send;
        }
        var wasInvited = isPending || Records.InvitedFriendIds.Contains(ComputerFriend.ToFriendId(friend.id));
        return wasInvited ? RankRowAction.Invited : RankRowAction.Invite;
    }

    /// <summary>
    /// Whether a person is already a friend. The id shows this: computer players have a longer id until the player has invited them.
    /// </summary>
    private static bool IsFriend(FBFriendItem friend) => ComputerFriend.ToFriendId(friend.id) == friend.id;

    private void SendGiftOrInvitation(FBFriendItem friend)
    {
        if (pendingIds.Contains(friend.id)) return;
        // Updates the list of friends who can't receive a gift yet, since their waiting time may be over now.
        giftRecipientIds = SentGifts.RecipientIds;
        switch (GetAction(friend))
        {
            case RankRowAction.Sent:
                Toast.Instance?.ShowMessage($"You can send coins again in {new CountDownTime((int)SentGifts.TimeUntilNext.TotalSeconds)}.");
                return;
            case RankRowAction.Invited:
                Toast.Instance?.ShowMessage("You'll be friends tomorrow.");
                return;
        }
        pendingIds.Add(friend.id);
        if (IsFriend(friend)) Records.SendNormalGift(friend.id, status => OnSent(friend, status));
        else FBGraph.InvitaFriendWithIDs([friend.id], showsConfirmation: true, () => OnResponse(friend));
        Refresh(friend);
    }

    private void OnSent(FBFriendItem friend, GiftStatus status)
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

    /// <summary>Updates the friend's row after a response. The list may have changed since the request, so the row is looked up again.</summary>
    private void OnResponse(FBFriendItem friend)
    {
        pendingIds.Remove(friend.id);
        if (!this.Exists()) return;
        giftRecipientIds = SentGifts.RecipientIds;
        Refresh(friend);
    }

    private void Refresh(FBFriendItem friend)
    {
        var index = friends.FindIndex(other => other.id == friend.id);
        if (index >= 0) table.Refresh(index);
    }

    private sealed class Listener(LocalFriendsPanel panel) : Component, IFBListener
    {
        public void OnFBFriendGetSuccess() => panel.ShowFriends();
        protected override void OnCreate()
        {
            AppFacade.Instance.GetFaceBookManager.RegisterListener(this);
            EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, panel.ShowFriends);
            // This event is raised after an invitation, even if the player has sent it from another dialog.
            EventDispatcher.AddEventListener(GlobalEvents.FacebookInviteFriendData, panel.ShowFriends);
            panel.ShowFriends();
            AppFacade.Instance.GetFaceBookManager.Refresh();
        }

        protected override void OnDestroy() => AppFacade.Instance.GetFaceBookManager.OrNull()?.RemoveListener(this);
    }
}
