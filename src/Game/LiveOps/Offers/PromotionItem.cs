using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>What is in a pack, with its picture, and how much more that is than its price buys otherwise.</summary>
public sealed class PromotionItem : Column
{
    public const float Tall = 402;

    public PromotionItem(Pack pack, Tone tone)
    {
        Spacing = 18;
        var plate = Add(new Panel { Picture = $"shop/plate-{tone.Name}", Size = (Card.Inside, 234), Children = [new Panel { Picture = pack.Picture, Size = (308, 220), Y = 2 }] });
        if (pack.Item.percentMore.Trim('+', '%') is { Length: > 0 } more)
            plate.Add(new Panel
            {
                Picture = "ui/badge", Size = (128, 58), Anchor = TopRight, Position = (-62, -30), Rotation = -6,
                Children = [new Caption($"+{more}%", 34, Theme.Coral)],
            });
        Add(Rewards.Line(pack.Item.Contents.ConvertAll(static prize => (Reward)prize)));
    }
}
