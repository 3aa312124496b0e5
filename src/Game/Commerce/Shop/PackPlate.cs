using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows a pack of the shop: a pile of coins, the pack's name, and a field for each of its other contents.</summary>
public class PackPlate : Panel
{
    protected const float LeftColumnX = 116;

    /// <summary>The number of coins is multiplied by this when the picture of the pile is chosen, so that the pack looks larger.</summary>
    private const int PileFactor = 4;

    private static readonly (Vec2 Place, float Width)[] Sparks = [((-54, 48), 30), ((56, 72), 40), ((80, -6), 22)];

    /// <param name="isHighlighted">Whether the pack is highlighted, as the shop's first offer.</param>
    public PackPlate(int coins, string name, IReadOnlyList<(Picture Icon, string Text)> contents, bool isHighlighted = true)
    {
        Picture = isHighlighted ? "shop/sale" : "ui/row";
        Size = (TallCard.InnerWidth, 300);
        if (!isHighlighted) Color = "#efe6ff";
        CoinPicture = Add(new Panel { Picture = CoinPile.GetPicture(coins * PileFactor), Size = (218, 156), Anchor = TopLeft, Position = (LeftColumnX, -122) });
        if (isHighlighted)
            foreach (var (place, width) in Sparks) CoinPicture.Add(new Panel { Picture = "ui/spark", Size = (width, width), Position = place });
        var count = Add(CreateText($"{coins:N0}", 56));
        count.Position = (LeftColumnX, -244);
        count.Size = (210, 70);
        count.MinTextSize = 30;
        Add(CreateText(name, 38)).Position = (394, -42);

        var (size, gap) = contents.Count > 3 ? (74f, 8f) : (96f, 12f);
        Add(new Row
        {
            Anchor = TopLeft, Position = (394, -132), FitWidth = true, FitHeight = true, Spacing = gap,
            Children = [.. contents.Select(content => CreateField(content.Icon, content.Text, size))],
        });

        Label CreateText(string text, float textSize) => isHighlighted
            ? new Caption(text, textSize, Theme.Purple) { Anchor = TopLeft }
            : new Label { Text = text, TextSize = textSize, Color = Theme.Purple.Dark, Anchor = TopLeft };

        Panel CreateField(Picture icon, string text, float width) => new()
        {
            Picture = "ui/box-28", Color = isHighlighted ? "#35157d61" : "#ffffffa0", Size = (width, 114),
            Children = [
                new Panel { Picture = icon, Size = (width * 0.68f, width * 0.68f), Y = 16 },
                new Label { Text = text, TextSize = 28, Color = isHighlighted ? Color.White : Theme.Ink, Size = (width - 8, 34), MinTextSize = 14, Y = -36 },
            ],
        };
    }

    /// <summary>The pile of coins. After a purchase, the coins fly from here to the balance.</summary>
    protected Panel CoinPicture { get; }
}
