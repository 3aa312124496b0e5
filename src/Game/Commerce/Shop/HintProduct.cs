namespace Quillet.Game;

/// <summary>The contents of a pack that the shop sells, as texts from the shop's table.</summary>
public sealed class HintProduct
{
    public string productCoins = "";
    public string productNormalHint = "";
    public string productSpecificHint = "";
    public string productMultiHint = "";

    /// <summary>
    /// How long the buyer gets hints at half price. A number close to 1 means an hour, any other text half an hour. Empty if the pack doesn't include
    /// this.
    /// </summary>
    public string productHalfHint = "";

    public bool LastsAnHour => Math.Abs((XUtils.ParseFloatOrNull(productHalfHint) ?? 0) - 1) < 0.1f;

    // The discount on each kind of hint, in the format of IapItem.GetHintSale
    public string productNormalHintSale = "";
    public string productSpecificHintSale = "";
    public string productMultiHintSale = "";

    /// <summary>Returns the prizes in a pack. Prizes with an unreadable number are left out.</summary>
    /// <param name="coins">The number of coins in the shop's item.</param>
    public List<Prize> GetPackPrizes(string coins)
    {
        Prize?[] prizes =
        [
            CreatePrize(PrizeKind.Coins, coins),
            CreatePrize(PrizeKind.NormalHints, productNormalHint),
            CreatePrize(PrizeKind.SpecificHints, productSpecificHint),
            CreatePrize(PrizeKind.MultiHints, productMultiHint),
            productHalfHint == "" ? null : new(PrizeKind.NormalHalfPrice, LastsAnHour ? 60 : 30),
            CreateSalePrize("ui/icon-hint", Theme.Gold, productNormalHintSale,
                static (hints, sale) => hints.AddHintSale(sale.Discount, sale.Minutes)),
            CreateSalePrize("ui/icon-search", Theme.Blue, productSpecificHintSale,
                static (hints, sale) => hints.AddSpecificHintSale(sale.Discount, sale.Minutes)),
            CreateSalePrize("ui/icon-sparkles", Theme.Green, productMultiHintSale,
                static (hints, sale) => hints.AddMultiHintSale(sale.Discount, sale.Minutes)),
        ];
        return [.. prizes.OfType<Prize>()];
    }

    /// <summary>
    /// Returns the prizes in a subscription: those in the shop's table, and one more sparkles hint, which the player gets immediately.
    /// </summary>
    /// <param name="coins">The number of coins in the shop's item.</param>
    public List<Prize> GetSubscriptionPrizes(string coins)
    {
        Prize?[] prizes =
        [
            CreatePrize(PrizeKind.Coins, coins),
            CreatePrize(PrizeKind.SpecificHints, productSpecificHint),
            new(PrizeKind.MultiHints, 1 + ParseCount(productMultiHint)),
        ];
        return [.. prizes.OfType<Prize>()];
    }

    private static Prize? CreatePrize(PrizeKind kind, string countText)
    {
        var count = ParseCount(countText);
        return count > 0 ? new(kind, count) : null;
    }

    /// <param name="text">The discount in the format of <see cref="IapItem.GetHintSale"/>.</param>
    /// <param name="startSale">Called when the player receives the prize.</param>
    private static Prize? CreateSalePrize(string icon, Tone tone, string text, Action<SkillData, HintProductSale> startSale)
    {
        if (IapItem.GetHintSale(text) is not { } sale) return null;
        var kind = new PrizeKind(icon, tone, _ => startSale(Data.SkillData, sale), $"-{100 - sale.Discount * 100:0}% {{0}} min");
        return new(kind, sale.Minutes);
    }

    /// <summary>Parses a number. Returns 0 if the text isn't a positive number.</summary>
    private static int ParseCount(string text) => int.TryParse(text, out var count) ? Math.Max(count, 0) : 0;
}

public sealed record HintProductSale(int Minutes, float Discount);
