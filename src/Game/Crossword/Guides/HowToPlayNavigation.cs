namespace Quillet.Game;

/// <summary>Pages to turn by finger, by arrows or by wheel, with a dot for each.</summary>
public sealed class HowToPlayNavigation : Column
{
    private const float aniDuration = 0.3f;

    private readonly PageView pageView;
    private readonly Button previous, next;

    public HowToPlayNavigation(params IReadOnlyList<Node> pages)
    {
        (FitWidth, FitHeight, Spacing) = (true, true, 24);
        pageView = new PageView { Size = (Card.InnerWidth + 40, 480), Pages = pages, OnPageChanged = pageChanged };
        previous = Arrow("Previous", "ui/arrow-left", PreviousPage);
        next = Arrow("Next", "ui/arrow-right", NextPage);
        Add(pageView);
        Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 20,
            Children = [previous, new PageDots { Pager = pageView, Width = 200, Color = Theme.Purple }, next],
        });
        pageChanged(0);
    }

    public int index => pageView.Page;

    public void NextPage() => Turn(Math.Min(index + 1, pageView.Pages.Count - 1));
    public void PreviousPage() => Turn(Math.Max(index - 1, 0));

    private void Turn(int page)
    {
        pageView.PageToAnimation(page, aniDuration);
        Sound.instance?.Play(Sound.Others.PanelShow, 1);
    }

    private void pageChanged(int index) => SetButtonsStates(leftOn: index > 0, rightOn: index < pageView.Pages.Count - 1);
    private void SetButtonsStates(bool leftOn, bool rightOn) => (previous.Interactable, next.Interactable) = (leftOn, rightOn);

    private static Button Arrow(string name, Picture sign, Action click) => new()
    {
        Name = name, Picture = Theme.Purple.Round, DisabledPicture = Theme.Grey.Round, Icon = sign, Size = (92, 92), Click = click,
    };
}
