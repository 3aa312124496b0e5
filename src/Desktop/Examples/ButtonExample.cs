/*
 * Lays out a card with buttons of different colours, shapes and states, some with icons or badges.
 * The top button and the invisible one at the bottom share a click counter, whose value a label
 * shows; the other buttons have no click action here. The counter lives in a local variable that
 * both click handlers capture, so each call of Create starts again at zero.
 */
using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class ButtonExample
{
    public static Node Create()
    {
        // The label doesn't read this variable by itself. A handler that changes it must also call
        // SetNumber, or the card keeps showing the old count.
        var clicks = 0;
        // The label is created before the column because the click handlers refer to it as well as
        // the list of children.
        var count = new Label { Text = "0", TextSize = Heading, Color = Ink };

        return new Column
        {
            Picture = "ui/card-plain", Padding = (70, 64), Spacing = 26, FitWidth = true, FitHeight = true,
            Children = [
                new Button(Green, "Next") { Click = () => count.SetNumber(++clicks) },
                count,
                new Row
                {
                    Spacing = 16, FitWidth = true, FitHeight = true,
                    Children = [
                        new Button(Blue, "Map", 32) { Picture = Blue.Small, Size = (166, 76) },
                        new Button(Coral, "Shop", 32) { Picture = Coral.Small, Size = (166, 76) },
                        new Button(Gold, "Rank", 32) { Picture = Gold.Small, Size = (166, 76) },
                    ],
                },
                new Row
                {
                    Spacing = 20, FitWidth = true, FitHeight = true,
                    Children = [
                        new Button { Picture = Blue.Square, Icon = "ui/back", Size = (92, 92) },
                        new Button { Picture = Gold.Square, Icon = "ui/gear", Size = (92, 92) },
                        new Button { Picture = Gold.Round, Icon = "ui/icon-hint", IconSize = 72, Size = (116, 116), Children = [new Badge("3")] },
                        new Button { Picture = Purple.Round, Icon = "ui/icon-gift", IconSize = 72, Size = (116, 116), Children = [new Badge("!")] },
                    ],
                },
                new Button(Green, "Not yet") { Interactable = false },
                new Button
                {
                    // Without a picture, a button is invisible, but clicks on its children still trigger it.
                    Size = (420, 60),
                    Click = () =>
                    {
                        // Both the variable and the label have to be reset. If only the label
                        // were, after five clicks it would show 0, and the next click on the top
                        // button would show 6.
                        clicks = 0;
                        count.SetNumber(0);
                    },
                    Children = [new Label { Text = "Start again from nothing", TextSize = Body, Color = SoftInk, Anchor = Fill }],
                },
            ],
        };
    }
}
