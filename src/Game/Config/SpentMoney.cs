namespace Quillet.Game;

/// <summary>Calculates how much money the player has spent, in dollars.</summary>
public static class SpentMoney
{
    private const string HighestTotalKey = "PlayerCostMoney";

    /// <summary>Two sums of prices in dollars count as equal if they differ by no more than this, because floats aren't exact.</summary>
    private const float PriceTolerance = 0.1f;

    /// <summary>Returns the total price of all purchases. If the total has become smaller, reports an error.</summary>
    public static float CalculateTotal()
    {
        var total = SumPurchases();
        CompareWithHighestTotal(total);
        return total;
    }

    /// <summary>Stores the highest amount that the player has spent. If the amount has become smaller, reports an error.</summary>
    private static void CompareWithHighestTotal(float total)
    {
        var highest = UPlayerPrefs.GetFloat(HighestTotalKey, 0);
        if (highest - total > PriceTolerance)
        {
            ReportDataManager.PlayerCostMoneyErrorReport(highest, total);
            KeelLog.Log.Info($"PlayerCostMoneyErrorReport{highest}_{total}");
        }
        else if (total > highest) UPlayerPrefs.SetFloat(HighestTotalKey, total);
    }

    private static float SumPurchases()
    {
        // Some products were bought at a special price. These count with the price that was paid, not with the list price.
        var specialPrices = Data.ShopData.Purchases.Where(static purchase => purchase.Price is not null)
            .ToLookup(static purchase => purchase.Product, static purchase => purchase.Price!.Value);
        return Data.ShopData.PurchasedItems.Sum(item => GetTotalPrice(item.Key, item.Value));

        float GetTotalPrice(string productId, int count)
        {
            var regularCount = count - specialPrices[productId].Count();
            return specialPrices[productId].Sum() + (regularCount > 0 ? regularCount * GetPrice(productId) : 0);
        }
    }

    /// <summary>Returns a product's price in dollars. If the price isn't known, reports an error and returns 0.</summary>
    private static float GetPrice(string productId)
    {
        if (Data.ShopData.GetIapProduct(productId) is { } product)
        {
            if (XUtils.ParseFloatOrNull(product.productDollarPrice) is { } price) return price;
            KeelLog.Log.Error("GetPrice IapItems productPrice Not Right");
            ReportDataManager.Exception("GetPrice_Not_Right");
            return 0;
        }
        if (AppFacade.Instance.ConfigManager?.GetTileShopConfigByProductId(productId) is { } row) return row.Price;
        KeelLog.Log.Error("GetPrice IapItems NUll");
        ReportDataManager.Exception("GetPrice_IapItems_NUll");
        return 0;
    }
}
