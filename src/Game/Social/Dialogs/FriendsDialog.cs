/*
 * Lists the player's friends and lets the player end a friendship after a confirmation. The list
 * is built from the stored friends, while OnStart registers the dialog as a listener and asks the
 * manager for fresh data. Each successful load calls OnFBFriendGetSuccess, which rebuilds the
 * list. A row's end button opens RemoveFriendDialog; once the service has confirmed the removal,
 * that dialog reloads the friends, which notifies the listeners again.
 */
using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>All friends, the furthest first. Each friendship can be ended here.</summary>
public sealed class FriendsDialog : Dialog, IFBListener
{
    private readonly CardList list = new(640) { List = { CreateRow = static () => new FriendRow() } };
    private readonly Label empty = new Paragraph("") { Active = false };
    private List<FBFriendItem> friends = [];

    protected override Node CreateView()
    {
        // Reads the field at the time of binding, so rows use the newest list. Index 0 gets rank
        // 1.
        list.List.Bind = (index, row) => ((FriendRow)row).Show(friends[index], index + 1);
        list.Add(empty);
        return new Card("Friends", Theme.Purple)
        {
            Close = ClickClose,
            Children = [
                list,
                new Button(Theme.Green, "Invite friends")
                {
                    Name = "Invite", Click = static () => DialogController.instance?.ShowDialog(DialogType.InviteFriends, DialogShow.REPLACE_CURRENT),
                },
            ],
        };
    }

    public override void RefreshData() => OnFBFriendGetSuccess();

    public void OnFBFriendGetSuccess()
    {
        // Who only stands near is no friend yet.
        friends = [.. AppFacade.Instance.GetFaceBookManager.GetFriendList().Where(static friend => Data.FireBaseData.Friends.ContainsKey(friend.id)).Reverse()];
        // The new list must be stored before the count is set, because binding a row looks up its
        // friend by index.
        list.List.Count = friends.Count;
        empty.Active = friends.Count == 0;
        // Tells a loaded but empty list from one that hasn't been loaded yet.
        empty.Text = Data.FireBaseData.FireBaseFriendDownLoadFinished
            ? "No friends here yet. Whoever you invite comes the day after."
            : "No answer. Try again later.";
    }

    public void OnFBFriendGetFailer() { }

    protected override void OnStart()
    {
        AppFacade.Instance.GetFaceBookManager.RegisterListener(this);
        // Does nothing if the last refresh was under 15 seconds ago; the stored friends are shown
        // then.
        AppFacade.Instance.GetFaceBookManager.Refresh();
    }

    /// <summary>
    /// The manager may already be gone when the dialog is destroyed. While it exists, it would go
    /// on calling a listener that isn't removed.
    /// </summary>
    protected override void OnDialogDestroy() => AppFacade.Instance.GetFaceBookManager.OrNull()?.RemoveListener(this);

    private sealed class FriendRow : RankRow
    {
        private const float Room = 486;

        private readonly Button end = new() { Name = "End", Picture = "ui/close", Color = Theme.SoftInk, Size = (30, 30), Anchor = Right, X = -36 };

        public FriendRow() : base(Room) => Content.Add(end);

        public void Show(FBFriendItem friend, int rank)
        {
            Show(rank, PlayerAppearance.CleanName(friend.name), friend.GetScore(), friend.photoUrl, ComputerFriend.FindNumber(friend.id) is not null, isSelf: false);
            // Set on each call, so the button belongs to the friend whom the row shows now.
            end.Click = () => DialogController.instance?.Open(new RemoveFriendDialog(friend));
        }
    }
}

/// <summary>Asks before a friendship ends, which it does for both.</summary>
public sealed class RemoveFriendDialog(FBFriendItem friend) : Dialog
{
    protected override Node CreateView() => new Card("Remove this friend?", Theme.Coral)
    {
        Children = [
            new Photo(friend, 120),
            new Paragraph($"You and {friend.name} won't see each other on the map anymore."),
            new ButtonRow(new Button(Theme.Blue, "Remove") { Name = "End", Click = Once(End) }, new Button(Theme.Green, "Keep") { Click = ClickClose }),
        ],
    };

    private void End()
    {
        PlayButton();
        Close();
        // The dialog is closed by now, so the callback is static and uses nothing of it. Without
        // an answer the stored friends stay as they are.
        ServiceClient.Send<EmptyResponse>(FriendPaths.RemoveFriend, new RemoveFriendRequest(friend.id), static done =>
        {
            if (done is null) Toast.instance?.ShowMessage("No answer. Try again later.");
            else FBGraph.GetFriends();
        });
    }
}
