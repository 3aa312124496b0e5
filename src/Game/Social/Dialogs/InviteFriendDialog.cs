using Quillet.Service;

namespace Quillet.Game;

/// <summary>Offers two ways to find friends: a list of people to invite, all of whom are selected at first, and friend codes.</summary>
public sealed class InviteFriendDialog : Dialog
{
    private const int PeoplePerRow = 2;

    private readonly CardList list = new(470);
    private readonly Label txt_Count = new() { TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (300, 50) };
    private readonly Toggle uncheck = new() { Name = "All" };
    private readonly Paragraph emptyReason = new("");
    private readonly Node selectionRow, emptyView = new Column
    {
        FitWidth = true, FitHeight = true, Spacing = 20, Padding = (0, 30), Active = false,
        Children = [new Panel { Picture = "ui/icon-love-letter", Size = (130, 130) }],
    };
    private readonly Button send = new(Theme.Green, "Invite") { Name = "Send" };
    private readonly Column people = new() { Name = "People", FitWidth = true, FitHeight = true, Spacing = 22 };
    private readonly FriendCodes codes = new() { Active = false };
    private readonly HashSet<string> selectFriendID = [];
    private IReadOnlyList<FBFriendItem> friendData = [];
    private bool isSending;

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;

    public InviteFriendDialog() => selectionRow = new Row
    {
        Width = Card.InnerWidth, FitHeight = true, Spacing = 16,
        Children = [txt_Count, new Label { Text = "All", TextSize = Theme.Small, Color = Theme.SoftInk }, uncheck],
    };

    protected override Node CreateView()
    {
        list.List.ItemsPerLine = PeoplePerRow;
        list.List.ItemLength = 82;
        list.List.CreateItem = () =>
        {
            var row = new FriendItem();
            row.Changed = on => Select(row, on);
            return row;
        };
        list.List.Bind = (index, row) => ((FriendItem)row).Build(friendData[index], selectFriendID.Contains(friendData[index].id));
        uncheck.Changed = UnCheckAll;
        send.Click = SendAll;
        emptyView.Add(emptyReason);
        foreach (var part in (Node[])[list, selectionRow, send, emptyView]) people.Add(part);
        return new Card("Invite", Theme.Purple)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Tabs("Invite", "Codes") { Changed = SelectTab }, people, codes,
                new Button(Theme.Blue, "Friends") { Name = "Friends", Click = GoToFriend },
            ],
        };
    }

    /// <summary>
    /// Updates the list. People whom the player has deselected stay deselected; otherwise a double click on "Invite" would invite them too.
    /// </summary>
    public void UpdateList()
    {
        var deselected = friendData.Select(static friend => friend.id).Except(selectFriendID).ToHashSet();
        friendData = Manager.InvitableFriends ?? [];
        selectFriendID.Clear();
        selectFriendID.UnionWith(friendData.Select(static friend => friend.id).Except(deselected));
        uncheck.SetWithoutNotify(selectFriendID.Count > 0);
        Refresh();
    }

    public void SelectTab(int tab)
    {
        people.Active = tab == 0;
        codes.Active = tab == 1;
        codes.FindDeep<TextField>()?.Focus();
    }

    /// <summary>Updates the list and selects everybody.</summary>
    public override void RefreshData()
    {
        friendData = [];
        UpdateList();
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.FacebookInviteFriendData, UpdateList);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, UpdateList);
        Manager.Refresh();
        ReportDataManager.FacebookInviteFriend();
    }

    private void Select(FriendItem row, bool on)
    {
        if (on) selectFriendID.Add(row.id);
        else selectFriendID.Remove(row.id);
        row.SetSelected(on);
        ShowCount();
    }

    private void UnCheckAll(bool on)
    {
        selectFriendID.Clear();
        if (on) selectFriendID.UnionWith(friendData.Select(static friend => friend.id));
        Refresh();
    }

    private void SendAll()
    {
        if (selectFriendID.Count == 0 || isSending) return;
        PlayButton();
        isSending = true;
        FBGraph.InvitaFriendWithIDs([.. selectFriendID], true, () => isSending = false);
        ReportDataManager.FacebookInviteSend();
        ReportDataManager.FacebookInviteSendCount(selectFriendID.Count);
    }

    private void GoToFriend()
    {
        PlayButton();
        DialogController.instance?.ShowDialog(DialogType.Friends, DialogShow.REPLACE_CURRENT);
    }

    private void Refresh()
    {
        list.List.Count = friendData.Count;
        ShowCount();
    }

    private void ShowCount()
    {
        txt_Count.Text = $"{selectFriendID.Count}/{friendData.Count}";
        list.Active = selectionRow.Active = send.Active = friendData.Count > 0;
        emptyView.Active = friendData.Count == 0;
        emptyReason.Text = Manager.InvitableFriends is null
            ? "No answer yet. Try again later."
            : "Everybody has been invited. They come to your map the day after.";
        send.Interactable = selectFriendID.Count > 0;
        codes.ShowCode();
    }
}
