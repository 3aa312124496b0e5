/*
 * Draws a pill-shaped bar with one equally wide button per page name and a smaller pill that marks
 * the selected one. A click runs Choose, which stores the page, moves the pill and only then calls
 * Changed, so handlers already see the new Page.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Lets the player choose between two or three pages: <c>new Tabs("Invite", "Your code") { Changed = Show }</c>. The first one is selected.</summary>
public class Tabs : Panel
{
    private const float EdgeWidth = 6;

    private readonly Panel selection;
    private readonly Label[] labels;

    public Tabs(params string[] pages) : this(Card.InnerWidth, pages) { }

    public Tabs(float width, params string[] pages)
    {
        Name = "Tabs";
        Picture = "ui/pill";
        Color = "#efdcb8";
        Size = (width, 68);
        // Must come before the first use of TabWidth, which divides by the number of labels.
        labels = Array.ConvertAll(pages, static page => new Label { Text = page, TextSize = Theme.Small + 4 });
        selection = Add(new Panel { Picture = "ui/pill", Size = (TabWidth, Height - 2 * EdgeWidth), Anchor = Left });
        for (var i = 0; i < pages.Length; i++)
        {
            // Each click handler needs its own copy, because all handlers would share i, which
            // ends at pages.Length.
            var page = i;
            Add(new Button
            {
                Name = pages[i], Size = (TabWidth, Height), Anchor = Left, X = GetTabCenter(i), Click = () => Choose(page), Children = [labels[i]],
            });
        }
        ShowSelection();
    }

    /// <summary>The index of the selected page.</summary>
    public int Page { get; private set; }

    public Action<int>? Changed { get; set; }

    private float TabWidth => (Width - 2 * EdgeWidth) / labels.Length;

    /// <summary>
    /// With a width of 412 and two pages, tabs are 200 wide and centered at 106 and 306.
    /// </summary>
    private float GetTabCenter(int page) => EdgeWidth + TabWidth * (page + 0.5f);

    public void Choose(int page)
    {
        if (page == Page) return;
        Page = page;
        Sound.Instance?.Play(Sound.Others.PageTurn, 1);
        ShowSelection();
        Changed?.Invoke(page);
    }

    private void ShowSelection()
    {
        selection.X = GetTabCenter(Page);
        for (var i = 0; i < labels.Length; i++) labels[i].Color = i == Page ? Theme.Ink : "#7a5a2c";
    }
}
