/*
 * Builds one card that demonstrates how panels draw pictures. `Create` stacks four parts in a
 * column: one picture at three widths, a partly filled bar, a row of partly filled icons beside a
 * rotated square, and three pictures from `CreateFittedPicture` that differ only in their fit.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class PanelExample
{
    public static Node Create() => new Column
    {
        Picture = "ui/card", Padding = 72, Spacing = 24, FitWidth = true, FitHeight = true,
        Children = [
            // These pictures are nine-patches: their corners keep their shape at any size.
            new Row
            {
                // The widths 60, 110 and 240 share the height 110, so the same picture appears
                // narrow, square and wide.
                Spacing = 12, FitWidth = true, FitHeight = true,
                Children = [.. new[] { 60, 110, 240 }.Select(width => new Panel { Picture = "ui/box-28", Color = Coral, Size = (width, 110) })],
            },
            new Panel { Picture = "ui/fill-gold", Size = (430, 34), Fill = 0.7f },
            new Row
            {
                Spacing = 16, FitWidth = true, FitHeight = true,
                Children = [
                    new Panel { Picture = "ui/icon-clock", Size = (96, 96), Fill = 0.7f, FillFrom = FillFrom.Clockwise },
                    new Panel { Picture = "ui/icon-heart", Size = (96, 96), Fill = 0.6f, FillFrom = FillFrom.Bottom },
                    new Panel { Picture = "ui/ring", Size = (96, 96), Color = Blue, Fill = 0.25f, FillFrom = FillFrom.Clockwise },
                    new Panel { Color = Purple, Size = (96, 96), Rotation = 12 },
                ],
            },
            new Row
            {
                Spacing = 16, FitWidth = true, FitHeight = true,
                Children = [CreateFittedPicture(PictureFit.Stretch), CreateFittedPicture(PictureFit.Contain), CreateFittedPicture(PictureFit.Cover)],
            },
        ],
    };

    /// <summary>
    /// The inner panel fills the square of 140 by 140, so each fit has to solve the same task. The
    /// caption is the value's own name, such as "Cover".
    /// </summary>
    private static Node CreateFittedPicture(PictureFit fit) => new Panel
    {
        Color = "#e2f2ff", Size = (140, 140),
        Children = [new Panel { Picture = "background/1_1", Fit = fit, Anchor = Anchor.Fill }, new Caption($"{fit}", Small, Blue)],
    };
}
