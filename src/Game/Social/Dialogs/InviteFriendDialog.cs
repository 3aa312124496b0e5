using Quillet.Service;

namespace Quillet.Game;

/// <summary>Two ways to friends: a list of people to invite, all of them chosen at first, and codes.</summary>
public sealed class InviteFriendDialog : Dialog
{
    private const int InLine = 2;

    private readonly CardList list = new(470);
    private readonly Label txt_Count = new() { TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (300, 50) };
    private readonly Toggle uncheck = new() { Name = "All" };
    private readonly Paragraph why = new("");
    private readonly Node choice, done = new Column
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

    public InviteFriendDialog() => choice = new Row
    {
        Width = Card.InnerWidth, FitHeight = true, Spacing = 16,
        Children = [txt_Count, new Label { Text = "All", TextSize = Theme.Small, Color = Theme.SoftInk }, uncheck],
    };

    protected override Node CreateView()
    {
        (list.List.PerLine, list.List.RowSize) = (InLine, 82);
        list.List.CreateRow = () =>
        {
            var row = new FriendItem();
            row.Changed = on => Select(row, on);
            return row;
        };
        list.List.Bind = (index, row) => ((FriendItem)row).Build(friendData[index], selectFriendID.Contains(friendData[index].id));
        uncheck.Changed = UnCheckAll;
        send.Click = SendAll;
        done.Add(why);
        foreach (var part in (Node[])[list, choice, send, done]) people.Add(part);
        return new Card("Invite", Theme.Purple)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Tabs("Invite", "Codes") { Changed = SelectTap }, people, codes,
                new Button(Theme.Blue, "Friends") { Name = "Friends", Click = GoToFriend },
            ],
        };
    }

    /// <summary>Whom the player has left out stays so, or the second click of a double click would invite them too.</summary>
    public void Build()
    {
        var leftOut = friendData.Select(static friend => friend.id).Except(selectFriendID).ToHashSet();
        friendData = Manager.InvitableFriends ?? [];
        selectFriendID.Clear();
        selectFriendID.UnionWith(friendData.Select(static friend => friend.id).Except(leftOut));
        uncheck.SetWithoutNotify(selectFriendID.Count > 0);
        Refresh();
    }

    public void SelectTap(int tab)
    {
        (people.Active, codes.Active) = (tab == 0, tab == 1);
        codes.FindDeep<TextField>()?.Focus();
    }

    /// <summary>Chooses everybody anew.</summary>
    public override void RefreshData()
    {
        friendData = [];
        Build();
    }

    protected override void OnStart()
    {
        foreach (var news in new[] { GlobalEvents.FacebookInviteFriendData, GlobalEvents.FaceBookUserInfoLoaded })
            EventDispatcher.AddEventListener(news, Build);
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
        list.Active = choice.Active = send.Active = friendData.Count > 0;
        done.Active = friendData.Count == 0;
        why.Text = Manager.InvitableFriends is null ? "No answer yet. Try again later." : "Everybody has been invited. They come to your map the day after.";
        send.Interactable = selectFriendID.Count > 0;
        codes.ShowCode();
    }
}
