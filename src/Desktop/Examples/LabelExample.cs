/*
 * Builds a column of text samples: four large ones that stand free, then a card with smaller ones
 * for tags, wrapping, spacing, shrinking and font weights. It's a plain tree without components or
 * events, so a sample can be changed without regard to the others, apart from the room that it
 * takes.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class LabelExample
{
    public static Node Create() => new Column
    {
        Spacing = 4, Y = -60,
        Children = [
            new Caption("Aa", 160, Coral),
            new Caption("Excellent!", Title, Green),
            new Label { Text = "Gold", TextSize = 90, Color = "#fff3b0", LowerColor = Gold, OutlineColor = Gold.Dark, OutlineWidth = 5 },
            new Label { Text = "A soft shadow", TextSize = Heading, ShadowColor = "#06203a80", ShadowOffset = (0, -4) },
            new Panel
            {
                Picture = "ui/card-plain", Size = (680, 620),
                Children = [
                    new Column
                    {
                        // This column fills a card of fixed size and doesn't make it grow, so
                        // further samples need a greater height in the card's Size.
                        Anchor = Anchor.Fill, Spacing = 14,
                        Children = [
                            new Label
                            {
                                // A tag changes only the words that it encloses. The rest keeps
                                // the label's own Color and TextSize, here Ink and Body.
                                Text = "Tags: <color=#ff5c6d>red</color>, <size=52>large</size> and <color=#2f8af2>blue</color>", TextSize = Body, Color = Ink,
                            },
                            new Label
                            {
                                Text = "Longer texts are wrapped at their words, and each line stands where the label is aligned.",
                                TextSize = 28, Font = Font.Medium, Color = Ink, Wrap = true, Width = 500, LineSpacing = 1.05f,
                            },
                            new Label { Text = "SPREAD", TextSize = Body, Color = SoftInk, LetterSpacing = 14 },
                            new Panel
                            {
                                Picture = "ui/panel-blue", Size = (320, 60),
                                Children = [new Label
                                {
                                    // The rectangle is the panel less the margins in Size: 320 -
                                    // 30 = 290 wide and 60 - 10 = 50 high. The text starts at size
                                    // 40 and may shrink down to 12, so MinTextSize is the limit
                                    // for longer texts.
                                    Text = "Shrinks until it fits its rectangle", TextSize = 40, MinTextSize = 12, Color = Blue,
                                    Anchor = Anchor.Fill, Size = (-30, -10),
                                }],
                            },
                            new Label { Text = "18 units are still easy to read", TextSize = 18, Font = Font.Medium, Color = Ink },
                            new Label { Text = "Regular", TextSize = Body, Font = Font.Regular, Color = Ink },
                            new Label { Text = "Medium", TextSize = Body, Font = Font.Medium, Color = Ink },
                            new Label { Text = "Bold", TextSize = Body, Font = Font.Bold, Color = Ink },
                        ],
                    },
                ],
            },
        ],
    };
}
