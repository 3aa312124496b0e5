/*
 * Shows a vertical list of 1000 players above a horizontal list of 100 numbers in two lines.
 * `CreateItem` makes an item without knowing its index, and `Bind` fills it in for an index.
 * Whatever depends on the index therefore belongs in `Bind`.
 */
using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class ScrollListExample
{
    public static Node Create() => new Panel
    {
        Picture = "ui/card-plain", Size = (660, 1060), Y = -60,
        Children = [
            new ScrollList
            {
                // This list takes up 50 to 610 below the panel's top, and the other one 60 to 390
                // above its bottom. With a height of 1060, a gap of 60 remains between them.
                Anchor = Top, Pivot = (0.5f, 1), Y = -50, Size = (560, 560),
                Count = 1000, ItemLength = 92, Spacing = 12, Padding = (0, 6),
                CreateItem = static () => new PlayerRow(),
                Bind = static (index, row) => ((PlayerRow)row).Show(index),
            },
            new ScrollList
            {
                Anchor = Bottom, Pivot = (0.5f, 0), Y = 60, Size = (560, 330), Direction = ScrollDirection.Horizontal,
                Count = 100, ItemsPerLine = 2, ItemLength = 160, Spacing = 10,
                CreateItem = static () => new Panel { Picture = "ui/panel-blue", Children = [new Label("Number") { TextSize = Heading, Color = Blue }] },
                Bind = static (index, cell) => ((Label)cell.Find("Number")!).SetNumber(index + 1),
            },
        ],
    };

    /// <summary>A row for one player. The list only creates as many rows as are visible, and reuses them while it scrolls.</summary>
    private sealed class PlayerRow : Panel
    {
        private readonly Label place = new() { Anchor = Left, X = 54, TextSize = Body, Color = Ink };
        private readonly Label name = new() { Anchor = Left, X = 180, TextSize = Body, Color = Ink, Align = Align.Left, Font = Font.Medium };
        private readonly Label score = new() { Anchor = Right, X = -36, TextSize = Body, Color = Gold.Dark, Align = Align.Right };
        private readonly Panel icon = new() { Anchor = Left, X = 130, Size = (60, 60) };

        public PlayerRow()
        {
            Picture = "ui/panel-cream";
            // The cast is needed because a collection expression has no type of its own in a
            // `foreach`.
            foreach (var part in (Node[])[place, name, score, icon]) Add(part);
        }

        /// <summary>
        /// Sets all the parts that depend on the index, without conditions, so that a reused row
        /// keeps nothing of its previous player.
        /// </summary>
        public void Show(int index)
        {
            place.SetNumber(index + 1);
            name.Text = index % 2 == 0 ? "Bee" : "Butterfly";
            icon.Picture = index % 2 == 0 ? "ui/icon-bee" : "ui/icon-butterfly";
            // Index 0 gets 50,000 and index 999 gets 50,000 - 36,963 = 13,037, so the score stays
            // positive for all 1000 rows.
            score.SetNumber(50_000 - index * 37, "N0");
        }
    }
}
