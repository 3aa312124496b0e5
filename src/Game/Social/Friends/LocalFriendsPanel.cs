using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the ranking of the player and their friends by total score. Players who aren't signed in are asked to sign in.</summary>
public sealed class LocalFriendsPanel : Node
{
    private readonly RankTable table;
    private readonly FriendActions actions;
    private List<FBFriendItem> friends = [];

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;

    public LocalFriendsPanel() : base("Friends")
    {
        actions = new(UpdateRow);
        table = Add(new RankTable(isPinned => new RankInfoCard(actions.Send) { IsPinned = isPinned }, FillRow));
        AddComponent(new Listener(this));
        ReportDataManager.RankPanelOpen();
    }

    private void ShowFriends()
    {
        var signedIn = Manager.IsFacebookLoggedIn();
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

    private void FillRow(int index, RankRow row) => ((RankInfoCard)row).SetCardInfo(friends[index], index + 1, actions.Get(friends[index]));

    /// <summary>Updates a friend's row. The friend's index may have changed since the row was clicked, so it is looked up again.</summary>
    private void UpdateRow(FBFriendItem friend)
    {
        if (!this.Exists()) return;
        var index = friends.FindIndex(other => other.id == friend.id);
        if (index >= 0) table.Refresh(index);
    }

    private sealed class Listener(LocalFriendsPanel panel) : Component, IFBListener
    {
        public void OnFBFriendGetSuccess() => panel.ShowFriends();

        protected override void OnCreate()
        {
            Manager.RegisterListener(this);
            EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, panel.ShowFriends);
            // This event is raised after an invitation, even if the player has sent it from another dialog.
            EventDispatcher.AddEventListener(GlobalEvents.FacebookInviteFriendData, panel.ShowFriends);
            panel.ShowFriends();
            Manager.Refresh();
        }

        protected override void OnDestroy() => Manager.OrNull()?.RemoveListener(this);
    }
}
