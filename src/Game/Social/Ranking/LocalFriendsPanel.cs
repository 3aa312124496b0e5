using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The player among friends, by all points. Who hasn't signed in is invited to.</summary>
public sealed class LocalFriendsPanel : Node
{
    private readonly HashSet<string> asked = [];
    private readonly RankTable table;
    private HashSet<string> sendIds = SentGifts.RecipientIds;
    private List<FBFriendItem> Friends = [];

    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;

    public LocalFriendsPanel() : base("Friends")
    {
        table = Add(new RankTable(pinned => new RankInfoCard(SendCoin) { IsPinned = pinned }, Bind));
        AddComponent(new Listener(this));
        ReportDataManager.RankPanelOpen();
    }

    private void ShowPanelFriends()
    {
        var signedIn = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        table.Active = signedIn;
        if (!signedIn)
        {
            (Find(nameof(FBLoginPanel)) ?? Add<Node>(new FBLoginPanel { Anchor = Top, Y = -90 })).Active = true;
            return;
        }
        Friends = CUtils.GetOrderedFriendsIncludeSelf();
        Friends.Reverse();
        table.Show(Friends.Count, Friends.FindIndex(static friend => friend.id == Data.FireBaseData.FBUserID));
    }

    private void Bind(int index, RankRow row) => ((RankInfoCard)row).SetCardInfo(Friends[index], index + 1, Offer(Friends[index]));

    private RankRowAction Offer(FBFriendItem friend)
    {
        if (friend.id == Data.FireBaseData.FBUserID) return RankRowAction.Share;
        var isAsked = asked.Contains(friend.id);
        if (IsFriend(friend)) return isAsked || sendIds.Contains(friend.id) ? RankRowAction.Sent : RankRowAction.Send;
        return isAsked || Records.InvitedFriendIds.Contains(ComputerFriend.ToFriendId(friend.id)) ? RankRowAction.Invited : RankRowAction.Invite;
    }

    /// <summary>Those whom the service makes up have a short id as friends.</summary>
    private static bool IsFriend(FBFriendItem friend) => ComputerFriend.ToFriendId(friend.id) == friend.id;

    private void SendCoin(FBFriendItem friend)
    {
        if (asked.Contains(friend.id)) return;
        // The six hours can have ended since it was opened.
        sendIds = SentGifts.RecipientIds;
        if (Offer(friend) is (RankRowAction.Sent or RankRowAction.Invited) and var done)
        {
            Toast.instance?.ShowMessage(done == RankRowAction.Sent
                ? $"You can send coins again in {new CountDownTime((int)SentGifts.TimeUntilNext.TotalSeconds)}."
                : "You'll be friends tomorrow.");
            return;
        }
        asked.Add(friend.id);
        if (IsFriend(friend)) Records.SendNormalGift(friend.id, (good, code) => OnSent(friend, good, (GiftStatus)code));
        else FBGraph.InvitaFriendWithIDs([friend.id], true, () => OnAnswered(friend));
        Refresh(friend);
    }

    private void OnSent(FBFriendItem friend, bool good, GiftStatus code)
    {
        if (good) SentGifts.Add(friend.id);
        Toast.instance?.ShowMessage(code switch
        {
            GiftStatus.Good => "Your coins are on their way.",
            GiftStatus.NotFriends => $"{PlayerAppearance.CleanName(friend.name)} is no longer on your list of friends.",
            GiftStatus.EnoughToday => $"You've sent {PlayerAppearance.CleanName(friend.name)} enough for today.",
            GiftStatus.InboxFull => $"{PlayerAppearance.CleanName(friend.name)}'s inbox is full.",
            GiftStatus.Late => "No answer. Try again later.",
            _ => LanguageManager.Get("CHECK_CONNECTION"),
        });
        if (code == GiftStatus.NotFriends) FBGraph.GetFriends();
        OnAnswered(friend);
    }

    /// <summary>The answer belongs to that friend, whoever stands in the row by now.</summary>
    private void OnAnswered(FBFriendItem friend)
    {
        asked.Remove(friend.id);
        if (!this.Exists()) return;
        sendIds = SentGifts.RecipientIds;
        Refresh(friend);
    }

    private void Refresh(FBFriendItem friend)
    {
        if (Friends.FindIndex(one => one.id == friend.id) is >= 0 and var index) table.Refresh(index);
    }

    private sealed class Listener(LocalFriendsPanel panel) : Component, IFBListener
    {
        public void OnFBFriendGetSuccess() => panel.ShowPanelFriends();
        public void OnFBFriendGetFailer() { }

        protected override void OnCreate()
        {
            AppFacade.Instance.GetFaceBookManager.RegisterListener(this);
            EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, panel.ShowPanelFriends);
            // Somebody was invited, perhaps elsewhere.
            EventDispatcher.AddEventListener(GlobalEvents.FacebookInviteFriendData, panel.ShowPanelFriends);
            panel.ShowPanelFriends();
            AppFacade.Instance.GetFaceBookManager.Refresh();
        }

        protected override void OnDestroy() => AppFacade.Instance.GetFaceBookManager.OrNull()?.RemoveListener(this);
    }
}
