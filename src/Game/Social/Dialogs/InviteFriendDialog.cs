using Quillet.Service;

namespace Quillet.Game;

/// <summary>Offers two ways to find friends: a list of people to invite, all of whom are selected at first, and friend codes.</summary>
public sealed class InviteFriendDialog : Dialog
{
    private const int PeoplePerRow = 2;

    // The indices of the dialog's two tabs
    private const int PeopleIndex = 0, CodesIndex = 1;

    private readonly CardList list = new(470);
    private readonly Label countLabel = new() { TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (300, 50) };
    private readonly Toggle selectAllToggle = new() { Name = "All" };

    /// <summary>Contains the number of selected people, and the switch that selects everybody.</summary>
    private readonly Node selectionRow;

    /// <summary>Shown instead of the list if there is nobody to invite.</summary>
    private readonly Node emptyView = new Column
    {
        FitWidth = true, FitHeight = true, Spacing = 20, Padding = (0, 30), Active = false,
        Children = [new Panel { Picture = "ui/icon-love-letter", Size = (130, 130) }],
    };

    private readonly Paragraph emptyReason = new("");
    private readonly Button inviteButton = new(Theme.Green, "Invite") { Name = "Send" };
    private readonly Column peopleTab = new() { Name = "People", FitWidth = true, FitHeight = true, Spacing = 22 };
    private readonly FriendCodes codesTab = new() { Active = false };
    private readonly HashSet<string> selectedIds = [];

    /// <summary>The people whom the player can invite.</summary>
    private IReadOnlyList<FBFriendItem> people = [];

    private bool isSending;

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;

    public InviteFriendDialog() => selectionRow = new Row
    {
        Width = Card.InnerWidth, FitHeight = true, Spacing = 16,
        Children = [countLabel, new Label { Text = "All", TextSize = Theme.Small, Color = Theme.SoftInk }, selectAllToggle],
    };

    protected override Node CreateView()
    {
        SetUpList(list.List);
        selectAllToggle.Changed = SelectAll;
        inviteButton.Click = InviteSelected;
        emptyView.Add(emptyReason);
        foreach (var part in (Node[])[list, selectionRow, inviteButton, emptyView]) peopleTab.Add(part);
        return new Card("Invite", Theme.Purple)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Tabs("Invite", "Codes") { Changed = SelectTab }, peopleTab, codesTab,
                new Button(Theme.Blue, "Friends") { Name = "Friends", Click = OpenFriends },
            ],
        };
    }

    /// <summary>
    /// Updates the list of people. Those whom the player has deselected stay deselected. Otherwise, the second click of a double click on "Invite"
    /// would invite them.
    /// </summary>
    public void UpdateList()
    {
        var deselected = people.Select(static friend => friend.id).Except(selectedIds).ToHashSet();
        people = Manager.InvitableFriends ?? [];
        selectedIds.Clear();
        selectedIds.UnionWith(people.Select(static friend => friend.id).Except(deselected));
        selectAllToggle.SetWithoutNotify(selectedIds.Count > 0);
        Refresh();
    }

    public void SelectTab(int tab)
    {
        peopleTab.Active = tab == PeopleIndex;
        codesTab.Active = tab == CodesIndex;
        codesTab.FindDeep<TextField>()?.Focus();
    }

    /// <summary>Updates the list of people and selects all of them.</summary>
    public override void RefreshData()
    {
        people = [];
        UpdateList();
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.FacebookInviteFriendData, UpdateList);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, UpdateList);
        Manager.Refresh();
        ReportDataManager.FacebookInviteFriend();
    }

    private void SetUpList(ScrollList peopleList)
    {
        peopleList.ItemsPerLine = PeoplePerRow;
        peopleList.ItemLength = 82;
        peopleList.CreateItem = () =>
        {
            var row = new FriendItem();
            row.Changed = on => Select(row, on);
            return row;
        };
        peopleList.Bind = (index, row) => ((FriendItem)row).Build(people[index], selectedIds.Contains(people[index].id));
    }

    private void Select(FriendItem row, bool isOn)
    {
        if (isOn) selectedIds.Add(row.Id);
        else selectedIds.Remove(row.Id);
        row.SetSelected(isOn);
        ShowSelection();
    }

    private void SelectAll(bool isOn)
    {
        selectedIds.Clear();
        if (isOn) selectedIds.UnionWith(people.Select(static friend => friend.id));
        Refresh();
    }

    private void InviteSelected()
    {
        if (selectedIds.Count == 0 || isSending) return;
        PlayButton();
        isSending = true;
        FBGraph.InvitaFriendWithIDs([.. selectedIds], showsConfirmation: true, () => isSending = false);
        ReportDataManager.FacebookInviteSend();
        ReportDataManager.FacebookInviteSendCount(selectedIds.Count);
    }

    private void OpenFriends()
    {
        PlayButton();
        DialogController.Instance?.ShowDialog(DialogType.Friends, DialogShow.REPLACE_CURRENT);
    }

    private void Refresh()
    {
        list.List.Count = people.Count;
        ShowSelection();
    }

    /// <summary>Shows how many people are selected, or why there is nobody to invite.</summary>
    private void ShowSelection()
    {
        countLabel.Text = $"{selectedIds.Count}/{people.Count}";
        foreach (var part in (Node[])[list, selectionRow, inviteButton]) part.Active = people.Count > 0;
        emptyView.Active = people.Count == 0;
        emptyReason.Text = Manager.InvitableFriends is null
            ? "No answer yet. Try again later."
            : "Everybody has been invited. They come to your map the day after.";
        inviteButton.Interactable = selectedIds.Count > 0;
        codesTab.ShowCode();
    }
}
