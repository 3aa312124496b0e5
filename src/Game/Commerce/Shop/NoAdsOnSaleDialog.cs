/*
 * Offers the shop's first unbought ad removal on a card, whose button passes that item to Buy.
 */
namespace Quillet.Game;

/// <summary>Sells only the removal of ads, not the other items of the shop.</summary>
public sealed class NoAdsOnSaleDialog : ShopBaseDialog
{
    protected override Node? CreateView()
    {
        // There is no view without a shop configuration, or once isPurchaserSucceed is set on
        // every e_NoAds item.
        if (Data.BusinessData.ConfigData.IapStore?.GetPromoteNoAttatchItemsByIapType((int)IapType.e_NoAds) is not { } item) return null;
        // Kept in a variable because Buy receives the same panel that the card shows.
        var sign = new Panel { Picture = "ui/icon-no-ads", Size = (160, 160) };
        return new Card("No ads", Theme.Coral)
        {
            Close = ClickClose,
            Children = [
                sign,
                new Paragraph("Pay once, and there are no more ads between levels."),
                new Button(Theme.Green, item.productPrice) { Name = "Buy", Click = () => Buy(item, PayType.normal, sign) },
            ],
        };
    }
}
