/*
 * Shows three pages on a card, with dots for the pages and two arrow buttons to turn them. The
 * dots and the arrows all work on the same Pager.
 */
using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class PagerExample
{
    public static Node Create()
    {
        // Created first because the dots and the arrows need a reference to it. It measures 580 x
        // 620 within the card, and Y = 40 moves it up, which leaves 80 units free at the bottom
        // for the dots.
        var pager = new Pager
        {
            Anchor = Fill, Size = (-40, -80), Y = 40,
            Pages = [
                CreatePage("ui/icon-hint", "Swipe the letters to make words."),
                CreatePage("ui/icon-gift", "Find more words than there are to win a gift."),
                CreatePage("ui/icon-trophy", "Climb up to the first place."),
            ],
        };
        return new Panel
        {
            Picture = "ui/card-plain", Size = (620, 700),
            Children = [
                pager,
                new PageDots { Pager = pager, Anchor = Bottom, Y = 70, Color = Blue },
                new Button { Picture = Blue.Round, Icon = "ui/arrow-left", Size = (100, 100), Anchor = Left, X = 24, Click = pager.Back },
                new Button { Picture = Blue.Round, Icon = "ui/arrow-right", Size = (100, 100), Anchor = Right, X = -24, Click = pager.Next },
            ],
        };
    }

    /// <summary>
    /// The icon ends at 90 - 110 = -20 and the text's area begins at -110 + 70 = -40, so 20 units
    /// stay between them.
    /// </summary>
    private static Node CreatePage(Picture icon, string text) => new()
    {
        Children = [
            new Panel { Picture = icon, Size = (220, 220), Y = 90 },
            new Label { Text = text, TextSize = Body, Color = Ink, Wrap = true, Size = (400, 140), Y = -110 },
        ],
    };
}
