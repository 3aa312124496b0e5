using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>What is in a pack, with its picture, and how much more that is than its price buys otherwise.</summary>
public sealed class PromotionItem : Column
{
    public const float TotalHeight = 402;

    public PromotionItem(Pack pack, Tone tone)
    {
        Spacing = 18;
        var plate = Add(new Panel
        {
            Picture = $"shop/plate-{tone.Name}", Size = (Card.InnerWidth, 234),
            Children = [new Panel { Picture = pack.Picture, Size = (308, 220), Y = 2 }],
        });
        if (Advantage(pack.Item) is { } text)
            plate.Add(new Panel
            {
                Picture = "ui/badge", Size = (132, 58), Anchor = TopRight, Position = (-62, -30), Rotation = -6,
                Children = [new Caption(text, 34, Theme.Coral) { Size = (112, 44), MinTextSize = 20 }],
            });
        Add(RewardGrid.CreateRow(pack.Item.Contents.ConvertAll(static prize => (Reward)prize)));
    }

    /// <summary>How much less it costs than usual, or how much more is in it.</summary>
    private static string? Advantage(IapItem item)
    {
        if (XUtils.ParseFloatOrNull(item.originPriceMultiples) is > 1 and var times)
            return string.Format(LanguageManager.Get("GiftPackageActivity_Discount"), $"{MathF.Ceiling((times - 1) / times * 100)}%");
        return item.percentMore.Trim('+', '%') is { Length: > 0 } more ? $"+{more}%" : null;
    }
}
