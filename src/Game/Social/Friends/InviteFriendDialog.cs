/*
 * Switches between two tabs by showing one and hiding the other, so both keep their state. OnStart
 * subscribes to two events and then requests new data. These events lead to Update, which keeps
 * the player's deselections, whereas RefreshData selects everybody again.
 */
namespace Quillet.Game;

/// <summary>Offers two ways to find friends, on two tabs: a list of people to invite, and friend codes.</summary>
public sealed class InviteFriendDialog : Dialog
{
    // The indices of the tabs
    private const int PeopleIndex = 0, CodesIndex = 1;

    private readonly InviteTab peopleTab = new();
    /// <summary>
    /// Hidden at first, so that only the people tab is visible until SelectTab runs.
    /// </summary>
    private readonly FriendCodes codesTab = new() { Active = false };

    protected override Node CreateView() => new Card("Invite", Theme.Purple)
    {
        Close = ClickClose, Spacing = 24,
        Children = [
            new Tabs("Invite", "Codes") { Changed = SelectTab }, peopleTab, codesTab,
            new Button(Theme.Blue, "Friends") { Name = "Friends", Click = OpenFriends },
        ],
    };

    public void SelectTab(int tab)
    {
        peopleTab.Active = tab == PeopleIndex;
        codesTab.Active = tab == CodesIndex;
        codesTab.FindDeep<TextField>()?.Focus();
    }

    public override void RefreshData()
    {
        peopleTab.Reset();
        codesTab.ShowCode();
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.FacebookInviteFriendData, Update);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, Update);
        AppFacade.Instance.GetFaceBookManager.Refresh();
        ReportDataManager.FacebookInviteFriend();
    }

    private void Update()
    {
        // Doesn't call Reset, because this also runs after an invitation and would select people
        // again whom the player has deselected.
        peopleTab.UpdateList();
        codesTab.ShowCode();
    }

    private void OpenFriends()
    {
        PlayButton();
        DialogController.Instance?.ShowDialog(DialogType.Friends, DialogShow.REPLACE_CURRENT);
    }
}
