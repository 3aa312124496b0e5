/*
 * Builds the help either as one dialog to page through or as a grid with one row for each topic
 * and one small card for each page.
 */
namespace Quillet.Desktop;

/// <summary>Shows the help dialog, or all pages of the help side by side.</summary>
internal static class HelpExample
{
    private const float PageScale = 0.4f;

    public static Node CreateDialog() => new Card("The game", Theme.Green)
    {
        Spacing = 14, Children = [new HowToPlayNavigation(HowToPlayPages.CreateWordPages())],
    };

    public static Node CreatePages()
    {
        IReadOnlyList<Node>[] topics =
        [
            HowToPlayPages.CreateWordPages(), HowToPlayPages.CreateSpecialLevelPages(),
            HowToPlayPages.CreateBonusWordPages(), HowToPlayPages.CreatePointsPages(),
        ];
        // The offsets centre four rows of three pages: x is -236, 0 or 236, and y runs from 375
        // down to -375. A fifth topic or a fourth page would need new offsets.
        var rows = new Node { Y = -40 };
        foreach (var (row, pages) in topics.Index())
            foreach (var (column, page) in pages.Index())
                rows.Add(CreateCard(page)).Position = ((column - 1) * 236, (1.5f - row) * 250);
        return rows;
    }

    private static Panel CreateCard(Node page)
    {
        // With Fill, the negative height leaves the page 90 units shorter than its card.
        page.Anchor = Anchor.Fill;
        page.Size = (0, -90);
        return new() { Picture = "ui/card-plain", Size = (Card.InnerWidth + 110, 590), Scale = (PageScale, PageScale), Children = [page] };
    }
}
