/*
 * Uses Mask in both ways: as a hole, it keeps its dark panel away from the button, and without
 * IsHole it shows its picture only within the mask's shape.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class MaskExample
{
    public static Node Create()
    {
        // Kept in a variable because the page and the mask's Target must refer to the same button.
        var button = new Button(Green, "Press here") { Y = -260 };
        return new Node
        {
            Anchor = Anchor.Fill,
            Children = [
                button,
                // Darkens the whole screen except the target. Tutorials use this to point to a button.
                new Mask
                {
                    IsHole = true, Target = button, Margin = 10, Picture = "ui/pill", Anchor = Anchor.Fill,
                    Children = [new Panel { Color = Dimmer, Anchor = Anchor.Fill }],
                },
                new Mask
                {
                    Picture = "ui/letter-back", Size = (320, 320), Y = 160,
                    Children = [new Panel { Picture = "background/2_1", Fit = PictureFit.Cover, Anchor = Anchor.Fill }],
                },
            ],
        };
    }
}
