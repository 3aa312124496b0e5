/*
 * Stacks four containers on a card to compare how they get their size: a row that fits its
 * children, a row of fixed size, a column with a fixed width and a fitted height, and a grid that
 * fits its cells.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class LayoutExample
{
    /// <summary>
    /// The card fits its content, so its widest child decides its width: 480 plus twice the padding
    /// of 64 makes 608. In the inner column, the height of 0 is only a placeholder for FitHeight,
    /// and the padding leaves 480 - 48 = 432 units for the label of 430.
    /// </summary>
    public static Node Create() => new Column
    {
        Picture = "ui/card-plain", Padding = 64, Spacing = 28, FitWidth = true, FitHeight = true,
        Children = [
            // This row adapts its size to its children.
            new Row
            {
                Picture = "ui/bar", Padding = (8, 6, 28, 6), Spacing = 12, FitWidth = true, FitHeight = true,
                Children = [
                    new Panel { Picture = "ui/icon-coin", Size = (48, 48) },
                    new Label { Text = "1,240", TextSize = Body },
                ],
            },
            // This row has a fixed size and aligns its children to the right.
            new Row
            {
                Picture = "ui/panel-cream", Size = (480, 110), Padding = 16, Spacing = 10, Align = Anchor.Right,
                Children = [CreateStar(78), CreateStar(60), CreateStar(42)],
            },
            new Column
            {
                Picture = "ui/panel-cream", Padding = 24, Spacing = 8, Align = Anchor.TopLeft, Size = (480, 0), FitHeight = true,
                Children = [
                    new Label { Text = "A column grows with what it holds", TextSize = Small, Color = Ink, Align = Align.Left },
                    new Label
                    {
                        Text = "A label without a height takes as many lines as its text needs in this width.",
                        TextSize = Small, Color = SoftInk, Align = Align.Left, Wrap = true, Width = 430,
                    },
                ],
            },
            new Grid
            {
                Picture = "ui/panel-blue", Columns = 5, Spacing = (12, 12), Padding = 20, FitWidth = true, FitHeight = true,
                Children = [.. Enumerable.Range(1, 13).Select(CreateDay)],
            },
        ],
    };

    /// <summary>
    /// The largest star, 78, just fills the fixed row, whose height of 110 loses 16 at the top and
    /// at the bottom.
    /// </summary>
    private static Panel CreateStar(float size) => new() { Picture = "ui/icon-star", Size = (size, size) };

    /// <summary>
    /// Thirteen squares in five columns make rows of 5, 5 and 3. The grid is then 5 * 78 + 4 * 12 +
    /// 2 * 20 = 478 wide.
    /// </summary>
    private static Panel CreateDay(int day) => new()
    {
        Picture = "ui/box-20", Size = (78, 78), Color = day == 8 ? Gold : Color.White,
        Children = [new Label { Text = $"{day}", TextSize = Body, Color = day == 8 ? Color.White : Ink }],
    };
}
