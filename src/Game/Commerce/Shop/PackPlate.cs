using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The plate of a pack: its coins in a heap, its name, and a field for each thing that comes with them.</summary>
public class PackPlate : Panel
{
    protected const float LeftColumnX = 116;

    /// <summary>A pack heaps its coins higher than they would lie in their row.</summary>
    private const int More = 4;
    private static readonly (Vec2 Place, float Width)[] sparks = [((-54, 48), 30), ((56, 72), 40), ((80, -6), 22)];

    /// <param name="isLoud">For the one offer of a shop that is to be seen first.</param>
    public PackPlate(int coins, string name, IReadOnlyList<(Picture Icon, string Text)> contents, bool isLoud = true)
    {
        (Picture, Size) = (isLoud ? "shop/sale" : "ui/row", (TallCard.InnerWidth, 300));
        if (!isLoud) Color = "#efe6ff";
        CoinPicture = Add(new Panel { Picture = CoinPile.GetPicture(coins * More), Size = (218, 156), Anchor = TopLeft, Position = (LeftColumnX, -122) });
        if (isLoud)
            foreach (var (place, width) in sparks) CoinPicture.Add(new Panel { Picture = "ui/spark", Size = (width, width), Position = place });
        var count = Add(Write($"{coins:N0}", 56));
        (count.Position, count.Size, count.MinTextSize) = ((LeftColumnX, -244), (210, 70), 30);
        Add(Write(name, 38)).Position = (394, -42);

        var (size, gap) = contents.Count > 3 ? (74f, 8f) : (96f, 12f);
        Add(new Row
        {
            Anchor = TopLeft, Position = (394, -132), FitWidth = true, FitHeight = true, Spacing = gap,
            Children = [.. contents.Select(thing => Field(thing.Icon, thing.Text, size))],
        });

        Label Write(string text, float letters) => isLoud
            ? new Caption(text, letters, Theme.Purple) { Anchor = TopLeft }
            : new Label { Text = text, TextSize = letters, Color = Theme.Purple.Dark, Anchor = TopLeft };

        Panel Field(Picture icon, string text, float width) => new()
        {
            Picture = "ui/box-28", Color = isLoud ? "#35157d61" : "#ffffffa0", Size = (width, 114),
            Children = [
                new Panel { Picture = icon, Size = (width * 0.68f, width * 0.68f), Y = 16 },
                new Label { Text = text, TextSize = 28, Color = isLoud ? Color.White : Theme.Ink, Size = (width - 8, 34), MinTextSize = 14, Y = -36 },
            ],
        };
    }

    /// <summary>From where its coins fly.</summary>
    protected Panel CoinPicture { get; }
}
