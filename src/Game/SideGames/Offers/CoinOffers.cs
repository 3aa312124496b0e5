namespace Quillet.Game.SideGames;

/// <summary>Compares prices with the offers of the coin shop.</summary>
internal static class CoinOffers
{
    /// <summary>Returns how many coins the player could buy for this price. Returns 0 if the coin shop has no offers.</summary>
    public static float GetCoinsForPrice(float price)
    {
        var offers = GetOffers();
        if (offers.Count == 0) return 0;
        var nextOffer = offers.FindIndex(offer => offer.Price >= price);
        if (nextOffer <= 0)
        {
            // The price isn't between those of two offers. Use the ratio of coins to price of the nearest offer.
            var nearestOffer = nextOffer == 0 ? offers[0] : offers[^1];
            return price * nearestOffer.Coins / nearestOffer.Price;
        }
        var lower = offers[nextOffer - 1];
        var upper = offers[nextOffer];
        var position = (price - lower.Price) / (upper.Price - lower.Price);
        return float.Lerp(lower.Coins, upper.Coins, position);
    }

    /// <summary>Returns the offers of the coin shop, from the cheapest to the most expensive.</summary>
    private static List<(float Price, int Coins)> GetOffers()
    {
        var shopItems = AppFacade.Instance.GetDataManager.BusinessData.ConfigData.IapStore?.GetNoAttatchItems() ?? [];
        return shopItems.Where(static item => item.Type == IapType.e_Normal && item.Coins > 0)
            .Select(static item => (Price: item.Dollars, item.Coins))
            .Where(static offer => offer.Price > 0)
            .OrderBy(static offer => offer.Price)
            .ToList();
    }
}
