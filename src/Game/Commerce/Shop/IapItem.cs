using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// An item of the shop, as stored in the shop's table. All fields are texts, and "1" stands for true. Fields that can't be read are treated as
/// missing.
/// </summary>
public sealed partial class IapItem
{
    public string id = "";
    public string productId = "";

    /// <summary>The ids of some products. Players who have bought one of them are offered this item.</summary>
    public List<string> preBuyId = [];

    public string productCoins = "0";

    /// <summary>The price that the player sees, with its currency.</summary>
    public string productPrice = "";

    public string productDollarPrice = "";

    /// <summary>"0" for products that are used up, such as coins; "1" for permanent products; "2" for subscriptions.</summary>
    public string productType = "0";

    public string iapType = "";
    public string isNoAds = "";
    public string isBestIap = "";
    public string isPopularIap = "";

    /// <summary>How much more the player gets than usual for this price, such as "+25%".</summary>
    public string percentMore = "";

    public bool isPurchaserSucceed;
    public string SubscriptionPeriod = "";

    /// <summary>The subscription's price and period, such as "$1.99/week".</summary>
    public string SubscriptionPrice = "";

    public string isFestivalSale = "";
    public string isActivePackage = "";

    // The period in which the item is offered, in UTC
    public string startTime = "";
    public string endTime = "";

    /// <summary>The item that replaces this one for players who have bought the removal of ads.</summary>
    public IapItem? attacthItem;

    /// <summary>"1" if the shop shows the item even while its list is collapsed.</summary>
    public string IsFirstShown = "";

    public string RefreshEnable = "";

    /// <summary>The contents that this player gets. They depend on the player's group.</summary>
    public HintProduct? curHintProduct;

    /// <summary>The contents for each group of players.</summary>
    public List<HintProduct> hintProducts = [];

    public string imageType = "";
    public string productSpecificHint = "";
    public string productMultiHint = "";
    public PayType payType = PayType.unknown;

    /// <summary>The server's offer that contains this item, or null if the item comes from the shop's table.</summary>
    [JsonIgnore]
    public RepGiftData? Offer;

    /// <summary>The original price divided by the current price.</summary>
    public string originPriceMultiples = "";

    /// <summary>Replaces the contents from the shop's table. Set by features that sell their own packs.</summary>
    [JsonIgnore]
    public List<Prize>? ContentsOverride;

    // The following fields are only used for the coin jar (piggy bank). It fills with coins while the player wins levels.
    public string piggyround = "";

    /// <summary>The coin jar is only worth buying if it contains at least this number of coins.</summary>
    public string piggybankadjustcoins = "";

    /// <summary>The number of coins that the coin jar can hold.</summary>
    public string piggybanklimitcoins = "";

    /// <summary>The number of levels between two popups that offer the coin jar.</summary>
    public string piggybankinterval = "";

    /// <summary>The numbers of levels until a full coin jar is shown to the player again: "3,5,8" for the first, second and third time.</summary>
    public string settlementinterval = "";

    /// <summary>How many coins a buyer of the coin jar gets for each coin in it.</summary>
    public string piggybankmultiple = "1";

    /// <summary>The seconds that the player must wait before the next free claim of the coin jar.</summary>
    public List<string> piggybankfreecd = [];

    /// <summary>The number of coins that are added to the coin jar for each point of a won level.</summary>
    public string coinaccumulation = "";

    /// <summary>The maximum number of coins that one level can add to the coin jar.</summary>
    public string accumulationlimit = "";

    // Properties without JsonIgnore are stored with the item, so their names can't change.
    public IapType Type => int.TryParse(iapType, out var type) ? (IapType)type : IapType.Unreadable;
    public bool IsSale => Type is >= IapType.e_Promotion and <= IapType.e_MaxSale and not IapType.e_Subscription;

    /// <summary>Whether the player has bought this item, or the item that replaces it for players without ads.</summary>
    public bool IsBought => isPurchaserSucceed || attacthItem is { isPurchaserSucceed: true };

    /// <summary>Whether the item can be bought again after the shop's offers have been refreshed.</summary>
    public bool ComesBack => IsSet(RefreshEnable);

    public bool ShowsFirst => IsSet(IsFirstShown);

    /// <summary>The text of the item's badge, or empty if the item has no badge.</summary>
    [JsonIgnore]
    public string BadgeText
    {
        get
        {
            if (isBestIap == "1") return "Best value";
            return isPopularIap == "1" ? "Popular" : "";
        }
    }

    public int Coins => int.TryParse(productCoins, out var coins) ? coins : 0;

    /// <summary>Whether buying the item removes ads permanently. All permanent products do.</summary>
    public bool RemovesAds => isNoAds == "1" || productType == "1" || Type == IapType.e_NoAds;

    public bool IsSubscription => productType == "2";

    /// <summary>The price in dollars; 0 if unknown.</summary>
    [JsonIgnore]
    public float Dollars => XUtils.ParseFloatOrNull(productDollarPrice) ?? 0;

    /// <summary>The prizes that the buyer gets. Prizes with an unreadable number are left out.</summary>
    [JsonIgnore]
    public List<Prize> Contents
    {
        get
        {
            if (ContentsOverride is not null) return ContentsOverride;
            var product = curHintProduct ?? new();
            return IsSubscription ? product.GetSubscriptionPrizes(productCoins) : product.GetPackPrizes(productCoins);
        }
    }

    /// <summary>Whether the item is offered now. Always false if its start or its end is missing.</summary>
    public bool IsInTime
    {
        get
        {
            var now = Stage.Clock.UtcNow.DateTime;
            return CUtils.ConvertTime(startTime, DateTime.MaxValue) < now && now < CUtils.ConvertTime(endTime, DateTime.MinValue);
        }
    }

    /// <summary>The number of seconds until the offer ends.</summary>
    public int SecondsLeft
    {
        get
        {
            if (Offer is not null) return Offer.Time;
            var timeLeft = CUtils.ConvertTime(endTime, DateTime.MaxValue) - Stage.Clock.UtcNow.DateTime;
            return (int)Math.Clamp(timeLeft.TotalSeconds, 0, int.MaxValue);
        }
    }

    /// <summary>Selects the contents for the player's group. The type of a pack is set according to how many different things it contains.</summary>
    /// <param name="index">The index of the player's group in <see cref="hintProducts"/>.</param>
    public void ConvertIapType(int index)
    {
        if (Type is not (IapType.e_Subscription or IapType.e_Promotion)) return;
        var product = FindHintProduct(index);
        if (Type == IapType.e_Promotion)
        {
            if (GetContentKindCount(index) is >= 1 and <= 6 and var kinds) iapType = $"{(int)IapType.e_Promotion_1 + kinds - 1}";
            if (product is null) KeelLog.Log.Error("hint products out of array.");
        }
        if (product is null) return;
        curHintProduct = product;
        if (product.productCoins != "") productCoins = product.productCoins;
    }

    /// <summary>Returns the contents for a group of players, or those for the first group if this one has none.</summary>
    private HintProduct? FindHintProduct(int index) => hintProducts.ElementAtOrDefault(index) ?? hintProducts.FirstOrDefault();

    /// <summary>Returns how many different things the pack contains. Coins are always one of them.</summary>
    private int GetContentKindCount(int index)
    {
        var kinds = isNoAds == "1" ? 2 : 1;
        if (FindHintProduct(index) is not { } product) return kinds;
        kinds += new[] { product.productNormalHint, product.productSpecificHint, product.productMultiHint, product.productHalfHint }
            .Count(static text => text != "");
        return kinds + new[] { product.productNormalHintSale, product.productSpecificHintSale, product.productMultiHintSale }
            .Count(static text => GetHintSale(text) is not null);
    }

    /// <summary>Parses a discount on hints: "0.5,60" means half price for 60 minutes. Returns null if the text has another format.</summary>
    public static HintProductSale? GetHintSale(string text)
    {
        if (text.Split(',') is not [var factor, var time, ..]) return null;
        if (XUtils.ParseFloatOrNull(factor) is not { } discount || !int.TryParse(time, out var minutes)) return null;
        return new(minutes, discount);
    }

    /// <summary>Returns the price before the discount, in the same currency. Empty if the item has no discount.</summary>
    public string GetOriginPrice()
    {
        var price = productPrice != "" ? productPrice : $"${productDollarPrice}";
        KeelLog.Log.Info($"Computing the original price of {productId} from {price} and {percentMore}");
        if (XUtils.ParseFloatOrNull(NumberPattern().Match(price).Value) is not { } amount) return "";
        if (XUtils.ParseFloatOrNull(percentMore.Replace("%", "")) is not { } percent) return "";
        var currency = NumberPattern().Replace(price, "");
        // Only the first decimal is computed. The second one is always 9, as in 4.99.
        return currency + string.Create(CultureInfo.CurrentCulture, $"{(percent * 0.01f + 1) * amount:N1}9");
    }

    private static bool IsSet(string flag) => int.TryParse(flag, out var number) && number != 0;

    [GeneratedRegex(@"\d+\.?\d*")]
    private static partial Regex NumberPattern();
}
