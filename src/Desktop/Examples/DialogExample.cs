using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>What a whole dialog looks like in code.</summary>
internal static class DialogExample
{
    public static Node Make() => new Panel
    {
        Anchor = Fill, Color = Dimmer, Touchable = true,
        Children = [
            new Panel
            {
                Picture = "ui/card", Size = (620, 660), Touchable = true,
                Children = [
                    new Panel { Picture = Coral.Ribbon, Size = (616, 140), Anchor = Top, Y = -20, Children = [new Caption("Excellent!", Title, Coral) { Y = 9 }] },
                    new Panel { Picture = "ui/icon-star", Size = (120, 120), Anchor = Top, Position = (-130, 90), Rotation = 10 },
                    new Panel { Picture = "ui/icon-star", Size = (160, 160), Anchor = Top, Y = 120 },
                    new Panel { Picture = "ui/icon-star", Size = (120, 120), Anchor = Top, Position = (130, 90), Rotation = -10 },
                    new Label { Text = "Level 7 complete", TextSize = 40, Color = Ink, Anchor = Top, Y = -150 },
                    new Meter
                    {
                        Size = (420, 34), Y = 105, Value = 7 / 12f,
                        Children = [new Caption("7 / 12", Small, Green), new Panel { Picture = "ui/icon-gift", Size = (84, 84), Anchor = Right, Y = 4 }],
                    },
                    new Row { Spacing = 20, Y = -15, Children = [Prize("ui/icon-coin", "+3", "ui/panel-cream", Gold.Dark), Prize("ui/icon-glowing-star", "+12", "ui/panel-blue", Blue)] },
                    new Button(Green, "Next") { Anchor = Bottom, Y = 135 },
                ],
            },
        ],
    };

    private static Row Prize(Picture icon, string text, Picture plate, Color color) => new()
    {
        Picture = plate, Size = (210, 110), Spacing = 14,
        Children = [new Panel { Picture = icon, Size = (72, 72) }, new Label { Text = text, TextSize = Heading, Color = color }],
    };
}
