using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows a pack's picture and contents, and how much cheaper it is than usual.</summary>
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
        if (GetDiscountText(pack.Item) is { } discount)
            plate.Add(new Panel
            {
                Picture = "ui/badge", Size = (132, 58), Anchor = TopRight, Position = (-62, -30), Rotation = -6,
                Children = [new Caption(discount, 34, Theme.Coral) { Size = (112, 44), MinTextSize = 20 }],
            });
        Add(RewardGrid.CreateRow(pack.Item.Contents.ConvertAll(static prize => (Reward)prize)));
    }

    /// <summary>
    /// Returns how many percent cheaper the pack is than usual, or how many percent more it contains. Returns null if neither is the case.
    /// </summary>
    private static string? GetDiscountText(IapItem item)
    {
        if (XUtils.ParseFloatOrNull(item.originPriceMultiples) is > 1 and var priceFactor)
        {
            var discountPercent = MathF.Ceiling((priceFactor - 1) / priceFactor * 100);
            return string.Format(LanguageManager.Get("GiftPackageActivity_Discount"), $"{discountPercent}%");
        }
        var morePercent = item.percentMore.Trim('+', '%');
        return morePercent == "" ? null : $"+{morePercent}%";
    }
}
