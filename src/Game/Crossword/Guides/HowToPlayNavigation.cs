/*
 * Wraps a page view and keeps two arrow buttons in step with it. A click on an arrow asks for a
 * neighbouring page, limited to the ends of the list, and starts the animated turn. The page view
 * reports page changes through a callback, which sets the buttons' state; the clicks don't touch
 * that state themselves.
 */
namespace Quillet.Game;

/// <summary>Pages that the player turns by swiping, with the mouse wheel or with arrow buttons. A row of dots shows the current one.</summary>
public sealed class HowToPlayNavigation : Column
{
    private const float PageTurnDuration = 0.3f;

    private readonly PageView pageView;
    private readonly Button previous;
    private readonly Button next;

    public HowToPlayNavigation(params IReadOnlyList<Node> pages)
    {
        FitWidth = true;
        FitHeight = true;
        Spacing = 24;
        pageView = new PageView { Size = (Card.InnerWidth + 40, 480), Pages = pages, OnPageChanged = OnPageChanged };
        previous = CreateArrowButton("Previous", "ui/arrow-left", PreviousPage);
        next = CreateArrowButton("Next", "ui/arrow-right", NextPage);
        Add(pageView);
        Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 20,
            Children = [previous, new PageDots { Pager = pageView, Width = 200, Color = Theme.Purple }, next],
        });
        // Sets the buttons' first state by hand: Previous is disabled, and Next too if there is a
        // single page.
        OnPageChanged(0);
    }

    public int PageIndex => pageView.Page;

    /// <summary>
    /// With three pages, a call on page 2 gives min(3, 2) = 2, so the index stays in range.
    /// </summary>
    public void NextPage() => ShowPage(Math.Min(PageIndex + 1, pageView.Pages.Count - 1));
    public void PreviousPage() => ShowPage(Math.Max(PageIndex - 1, 0));

    private void ShowPage(int page)
    {
        pageView.PageToAnimation(page, PageTurnDuration);
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }

    private void OnPageChanged(int index)
    {
        previous.Interactable = index > 0;
        next.Interactable = index < pageView.Pages.Count - 1;
    }

    private static Button CreateArrowButton(string name, Picture icon, Action click) => new()
    {
        Name = name, Picture = Theme.Purple.Round, DisabledPicture = Theme.Grey.Round, Icon = icon, Size = (92, 92), Click = click,
    };
}
