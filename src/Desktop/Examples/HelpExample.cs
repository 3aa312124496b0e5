namespace Quillet.Desktop;

/// <summary>How a dialog with pages looks, and all pages of the game's help.</summary>
internal static class HelpExample
{
    private const float Small = 0.4f;

    public static Node Dialog() => new Card("The game", Theme.Green) { Spacing = 14, Children = [new HowToPlayNavigation(HowToPlayPages.Words())] };

    public static Node Pages()
    {
        var all = new Node { Y = -40 };
        IReadOnlyList<Node>[] topics = [HowToPlayPages.Words(), HowToPlayPages.SpecialLevels(), HowToPlayPages.BonusWords(), HowToPlayPages.Points()];
        for (var row = 0; row < topics.Length; row++)
            for (var i = 0; i < topics[row].Count; i++)
                all.Add(new Panel
                {
                    Picture = "ui/card-plain", Size = (Card.InnerWidth + 110, 590), Scale = (Small, Small), Position = ((i - 1) * 236, (1.5f - row) * 250),
                    Children = [Filled(topics[row][i])],
                });
        return all;
    }

    private static Node Filled(Node page)
    {
        (page.Anchor, page.Size) = (Anchor.Fill, (0, -90));
        return page;
    }
}
