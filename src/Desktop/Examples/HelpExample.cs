namespace Quillet.Desktop;

/// <summary>The help dialog with its pages, and all of its pages side by side.</summary>
internal static class HelpExample
{
    private const float PageScale = 0.4f;

    public static Node CreateDialog() => new Card("The game", Theme.Green) { Spacing = 14, Children = [new HowToPlayNavigation(HowToPlayPages.CreateWordPages())] };

    public static Node CreatePages()
    {
        var pages = new Node { Y = -40 };
        IReadOnlyList<Node>[] topics = [HowToPlayPages.CreateWordPages(), HowToPlayPages.CreateSpecialLevelPages(), HowToPlayPages.CreateBonusWordPages(), HowToPlayPages.CreatePointsPages()];
        for (var row = 0; row < topics.Length; row++)
            for (var i = 0; i < topics[row].Count; i++)
                pages.Add(new Panel
                {
                    Picture = "ui/card-plain", Size = (Card.InnerWidth + 110, 590), Scale = (PageScale, PageScale),
                    Position = ((i - 1) * 236, (1.5f - row) * 250),
                    Children = [StretchOverPanel(topics[row][i])],
                });
        return pages;
    }

    private static Node StretchOverPanel(Node page)
    {
        page.Anchor = Anchor.Fill;
        page.Size = (0, -90);
        return page;
    }
}
