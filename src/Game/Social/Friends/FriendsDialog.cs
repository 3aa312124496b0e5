/*
 * Shows the player's friends as ranked rows, each with a button that opens the dialog for removing
 * that friend. OnStart registers for friend events and requests a refresh. Both the resulting
 * event and RefreshData lead to ShowFriends, which rebuilds the friends field. Rows read this
 * field by index, so the field and the list's count have to change together.
 */
using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Lists all friends, the highest score first. The player can remove friends here.</summary>
public sealed class FriendsDialog : Dialog, IFBListener
{
    private readonly CardList list = new(640) { List = { CreateItem = static () => new FriendRow() } };
    private readonly Label emptyText = new Paragraph("") { Active = false };
    private List<FBFriendItem> friends = [];

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;

    protected override Node CreateView()
    {
        // Reads the field at binding time, so rows follow each list that ShowFriends assigns.
        // Index 0 gets rank 1.
        list.List.Bind = (index, row) => ((FriendRow)row).Show(friends[index], index + 1);
        list.Add(emptyText);
        return new Card("Friends", Theme.Purple)
        {
            Close = ClickClose,
            Children = [
                list,
                new Button(Theme.Green, "Invite friends")
                {
                    Name = "Invite", Click = static () => DialogController.Instance?.ShowDialog(DialogType.InviteFriends, DialogShow.REPLACE_CURRENT),
                },
            ],
        };
    }

    public override void RefreshData() => ShowFriends();
    public void OnFBFriendGetSuccess() => ShowFriends();

    protected override void OnStart()
    {
        // Registered before the refresh, so that even an immediate answer reaches this dialog.
        Manager.RegisterListener(this);
        Manager.Refresh();
    }

    protected override void OnDialogDestroy() => Manager.OrNull()?.RemoveListener(this);

    private void ShowFriends()
    {
        // The map also shows computer players whom the player hasn't invited yet. They aren't friends, so they are left out here.
        friends = Manager.GetFriendList().FindAll(static friend => Data.FireBaseData.Friends.ContainsKey(friend.id));
        // FindAll has created a new list, so reversing it leaves the manager's own list in its
        // order.
        friends.Reverse();
        list.List.Count = friends.Count;
        emptyText.Active = friends.Count == 0;
        // An empty list only means "no friends" once the download has finished. Before that, the
        // text says that there was no answer.
        emptyText.Text = Data.FireBaseData.FireBaseFriendDownLoadFinished
            ? "No friends here yet. Whoever you invite comes the day after."
            : "No answer. Try again later.";
    }

    private sealed class FriendRow : RankRow
    {
        private const float RowWidth = 486;

        private readonly Button removeButton = new()
        {
            Name = "End", Picture = "ui/close", Color = Theme.SoftInk, Size = (30, 30), Anchor = Right, X = -36,
        };

        public FriendRow() : base(RowWidth) => Content.Add(removeButton);

        public void Show(FBFriendItem friend, int rank)
        {
            Show(rank, friend, isSelf: false);
            // Replaced on every call, because a row can be bound to another friend and must not
            // remove the previous one.
            removeButton.Click = () => DialogController.Instance?.Open(new RemoveFriendDialog(friend));
        }
    }
}
