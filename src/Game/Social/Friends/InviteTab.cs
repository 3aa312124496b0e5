using Quillet.Service;

namespace Quillet.Game;

/// <summary>A list of people whom the player can invite. All of them are selected at first.</summary>
public sealed class InviteTab : Column
{
    private const int PeoplePerRow = 2;

    private readonly CardList list = new(470);
    private readonly Label countLabel = new() { TextSize = Theme.Body, Color = Theme.Ink, Align = Engine.Align.Left, Size = (300, 50) };
    private readonly Toggle selectAllToggle = new() { Name = "All" };

    /// <summary>Contains the number of selected people, and the switch that selects everybody.</summary>
    private readonly Node selectionRow;

    private readonly Button inviteButton = new(Theme.Green, "Invite") { Name = "Send" };

    /// <summary>Shown instead of the list if there is nobody to invite.</summary>
    private readonly Node emptyView;

    private readonly Paragraph emptyReason = new("");

    private readonly HashSet<string> selectedIds = [];

    /// <summary>The people whom the player can invite.</summary>
    private IReadOnlyList<FBFriendItem> people = [];

    private bool isSending;

    public InviteTab()
    {
        Name = "People";
        FitWidth = true;
        FitHeight = true;
        Spacing = 22;
        selectionRow = new Row
        {
            Width = Card.InnerWidth, FitHeight = true, Spacing = 16,
            Children = [countLabel, new Label { Text = "All", TextSize = Theme.Small, Color = Theme.SoftInk }, selectAllToggle],
        };
        emptyView = new Column
        {
            FitWidth = true, FitHeight = true, Spacing = 20, Padding = (0, 30), Active = false,
            Children = [new Panel { Picture = "ui/icon-love-letter", Size = (130, 130) }, emptyReason],
        };
        SetUpList(list.List);
        selectAllToggle.Changed = SelectAll;
        inviteButton.Click = InviteSelected;
        foreach (var part in (Node[])[list, selectionRow, inviteButton, emptyView]) Add(part);
    }

    private static IReadOnlyList<FBFriendItem>? InvitableFriends => AppFacade.Instance.GetFaceBookManager.InvitableFriends;

    /// <summary>Updates the list of people and selects all of them.</summary>
    public void Reset()
    {
        people = [];
        UpdateList();
    }

    /// <summary>
    /// Updates the list of people. Those whom the player has deselected stay deselected. Otherwise, the second click of a double click on "Invite"
    /// would invite them.
    /// </summary>
    public void UpdateList()
    {
        var deselectedIds = people.Select(static friend => friend.id).Except(selectedIds).ToHashSet();
        people = InvitableFriends ?? [];
        selectedIds.Clear();
        selectedIds.UnionWith(people.Select(static friend => friend.id).Except(deselectedIds));
        selectAllToggle.SetWithoutNotify(selectedIds.Count > 0);
        Refresh();
    }

    private void SetUpList(ScrollList peopleList)
    {
        peopleList.ItemsPerLine = PeoplePerRow;
        peopleList.ItemLength = 82;
        peopleList.CreateItem = () =>
        {
            var row = new FriendItem();
            row.Changed = isOn => Select(row, isOn);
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
        Sound.Instance?.PlayButton(Sound.Button.Default);
        isSending = true;
        FBGraph.InvitaFriendWithIDs([.. selectedIds], showsConfirmation: true, () => isSending = false);
        ReportDataManager.FacebookInviteSend();
        ReportDataManager.FacebookInviteSendCount(selectedIds.Count);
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
        inviteButton.Interactable = selectedIds.Count > 0;
        var isEmpty = people.Count == 0;
        foreach (var part in (Node[])[list, selectionRow, inviteButton]) part.Active = !isEmpty;
        emptyView.Active = isEmpty;
        emptyReason.Text = InvitableFriends is null
            ? "No answer yet. Try again later."
            : "Everybody has been invited. They come to your map the day after.";
    }
}
