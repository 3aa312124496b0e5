using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows two rankings on two tabs: all players of this week, and the player's friends.</summary>
public sealed class GlobalRankPanel() : ActivityPanel("Ranking", Theme.Gold)
{
    private const float TabsHeight = 98, LoginPanelHeight = 190;

    // The indices of the tabs and their pages
    private const int WorldPage = 0, FriendsPage = 1;

    private readonly Node?[] pages = new Node?[2];
    private Node content = null!;

    public static Node Create() => new GlobalRankPanel().CreateNode();

    protected override void OnCreate()
    {
        // The card doesn't have to scroll, because each page contains its own scrollable list.
        Card.Scroller.Active = false;
        content = Card.Add(new Node("Room") { Anchor = Fill, Size = (-88, Card.Scroller.Height), Y = Card.Scroller.Y });
        content.Add(new Tabs(TallCard.InnerWidth, "World", "Friends") { Anchor = Top, Y = -54, Changed = SelectPage });
        SelectPage(WorldPage);
        ReportDataManager.RankDialogPop();
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, false);
    }

    /// <summary>Makes the panel as high as possible, unless it only asks the player to sign in.</summary>
    protected override void OnLateUpdate()
    {
        var showsOnlyLogin = pages[FriendsPage] is { Active: true } && !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        Card.FitHeightTo(showsOnlyLogin ? TabsHeight + LoginPanelHeight : float.MaxValue);
    }

    private void SelectPage(int index)
    {
        var page = pages[index] ??= content.Add<Node>(index == WorldPage ? new GloFriendsPanel() : new LocalFriendsPanel());
        for (var i = 0; i < pages.Length; i++) pages[i]?.Active = i == index;
        page.Anchor = Fill;
        page.Size = (0, -TabsHeight);
        page.Y = -TabsHeight / 2;
    }
}
