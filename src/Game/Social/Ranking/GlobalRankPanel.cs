using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The ranking of the week and that of friends. Each page is made when it is first chosen, and then only shown.</summary>
public sealed class GlobalRankPanel() : ActivityPanel("Ranking", Theme.Gold)
{
    private const float TabsRoom = 98, LoginRoom = 190;

    private readonly Node?[] pages = new Node?[2];
    private Node room = null!;

    public static Node Create() => new GlobalRankPanel().CreateNode();

    protected override void OnCreate()
    {
        // The pages have lists of their own.
        Card.Scroller.Active = false;
        room = Card.Add(new Node("Room") { Anchor = Fill, Size = (-88, Card.Scroller.Height), Y = Card.Scroller.Y });
        room.Add(new Tabs(TallCard.InnerWidth, "World", "Friends") { Anchor = Top, Y = -54, Changed = SetGloPanel });
        SetGloPanel(0);
        ReportDataManager.RankDialogPop();
        EventDispatcher.TriggerEvent(GlobalEvents.RedDot, false);
    }

    /// <summary>As high as the screen allows, unless there is only the way to sign in.</summary>
    protected override void OnLateUpdate() =>
        Card.FitHeightTo(pages[1] is { Active: true } && !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() ? TabsRoom + LoginRoom : float.MaxValue);

    private void SetGloPanel(int index)
    {
        pages[index] ??= room.Add<Node>(index == 0 ? new GloFriendsPanel() : new LocalFriendsPanel());
        for (var i = 0; i < pages.Length; i++) pages[i]?.Active = i == index;
        (pages[index]!.Anchor, pages[index]!.Size, pages[index]!.Y) = (Fill, (0, -TabsRoom), -TabsRoom / 2);
    }
}
