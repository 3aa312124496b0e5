using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>What kind of offer it is.</summary>
public enum IapType
{
    Unreadable = -1,
    e_Normal = 0, e_NoAds = 1, e_Promotion = 2, e_Promotion_NoAds = 3, e_Promotion_HalfHint = 4, e_Promotion_FreeHint = 5, e_Subscription = 6,
    /// <summary>Packs by the number of kinds of things in them.</summary>
    e_Promotion_1 = 7, e_Promotion_2, e_Promotion_3, e_Promotion_4, e_Promotion_5, e_Promotion_6,
    e_MaxSale = 50, e_MoreItemsSale, e_NoviceGift, e_SaleGift, e_NormalGift, e_ActivityGift,
    e_PiggyBank = 99, e_LimitSale = 100, e_GiftPackageActivities = 101,
}

/// <summary>Where something was bought, for reports.</summary>
public enum PayType
{
    promotionsale = 1, limitsale, activity, normal, piggybank, piggybankAccount, piggybankClaim, shopsubscription, activitysubscription, shopsale,
    unknown = 100, Tile,
}

/// <summary>
/// A product or a pack of the shop, as its table writes it: all as text, and flags as "1". What can't be read counts as nothing.
/// </summary>
public sealed partial class IapItem
{
    public string id = "";
    public string productId = "";
    /// <summary>Products after which this is offered.</summary>
    public List<string> preBuyId = [];
    public string productCoins = "0";
    /// <summary>As it is shown, with its currency.</summary>
    public string productPrice = "";
    public string productDollarPrice = "";
    /// <summary>0 can be used up, 1 lasts, 2 is a subscription.</summary>
    public string productType = "0";
    public string iapType = "";
    public string isNoAds = "";
    public string isBestIap = "", isPopularIap = "";
    /// <summary>How much more there is in it than its price would buy: "+25%".</summary>
    public string percentMore = "";
    public bool isPurchaserSucceed;
    public string SubscriptionPeriod = "";
    /// <summary>"$1.99/week".</summary>
    public string SubscriptionPrice = "";
    public string isFestivalSale = "";
    public string isActivePackage = "";
    /// <summary>In universal time.</summary>
    public string startTime = "", endTime = "";
    /// <summary>Offered in its place to who has no ads.</summary>
    public IapItem? attacthItem;
    /// <summary>Seen before the rest of the shop is unfolded.</summary>
    public string IsFirstShown = "";
    public string RefreshEnable = "";
    /// <summary>What is in it for this player, and for each group of them.</summary>
    public HintProduct? curHintProduct;
    public List<HintProduct> hintProducts = [];
    public string imageType = "";
    public string productSpecificHint = "", productMultiHint = "";
    public PayType payType = PayType.unknown;
    /// <summary>What the server says of it, if it comes from there.</summary>
    [JsonIgnore]
    public RepGiftData? Offer;
    /// <summary>The usual price, as a multiple of this one.</summary>
    public string originPriceMultiples = "";

    /// <summary>What a pack of another room holds, in place of all that is read from the table.</summary>
    [JsonIgnore]
    public List<Prize>? ContentsOverride;

    // Of piggy banks
    public string piggyround = "";
    /// <summary>From so many coins on it holds more than a little.</summary>
    public string piggybankadjustcoins = "";
    public string piggybanklimitcoins = "";
    public string piggybankinterval = "";
    /// <summary>How many levels lie between two settlements of a full one: "3,5,8".</summary>
    public string settlementinterval = "";
    public string piggybankmultiple = "1";
    /// <summary>Seconds from each free claim to the next.</summary>
    public List<string> piggybankfreecd = [];
    public string coinaccumulation = "";
    public string accumulationlimit = "";

    public IapType Type => int.TryParse(iapType, out var type) ? (IapType)type : IapType.Unreadable;
    public bool IsSale => Type is >= IapType.e_Promotion and <= IapType.e_MaxSale and not IapType.e_Subscription;
    /// <summary>Whether it was bought, with the ads or without.</summary>
    public bool IsBought => isPurchaserSucceed || attacthItem is { isPurchaserSucceed: true };
    /// <summary>Sold once at a time, and again some day.</summary>
    public bool ComesBack => IsSet(RefreshEnable);
    public bool ShowsFirst => IsSet(IsFirstShown);
    /// <summary>What its badge says; empty without one.</summary>
    [JsonIgnore]
    public string BadgeText => isBestIap == "1" ? "Best value" : isPopularIap == "1" ? "Popular" : "";

    public int Coins => int.TryParse(productCoins, out var coins) ? coins : 0;
    /// <summary>Whether it removes the ads for good.</summary>
    public bool RemovesAds => isNoAds == "1" || Type == IapType.e_NoAds;

    public bool IsSubscription => productType == "2";

    /// <summary>What it costs in dollars; 0 where nobody has said so.</summary>
    [JsonIgnore]
    public float Dollars => XUtils.ParseFloatOrNull(productDollarPrice) ?? 0;

    /// <summary>What it gives, as far as that can be read.</summary>
    [JsonIgnore]
    public List<Prize> Contents
    {
        get
        {
            if (ContentsOverride is not null) return ContentsOverride;
            var inside = curHintProduct ?? new();
            // Of the sparks that a subscriber gets again and again, the first one is there at once.
            if (IsSubscription)
            {
                var sparks = new Prize(PrizeKind.MultiHints, 1 + (Some(PrizeKind.MultiHints, inside.productMultiHint)?.Count ?? 0));
                return [.. new[] { Some(PrizeKind.Coins, productCoins), Some(PrizeKind.SpecificHints, inside.productSpecificHint), sparks }.OfType<Prize>()];
            }
            var found = new List<Prize?>
            {
                Some(PrizeKind.Coins, productCoins), Some(PrizeKind.NormalHints, inside.productNormalHint),
                Some(PrizeKind.SpecificHints, inside.productSpecificHint), Some(PrizeKind.MultiHints, inside.productMultiHint),
                inside.productHalfHint == "" ? null : new Prize(PrizeKind.NormalHalfPrice, inside.LastsAnHour ? 60 : 30),
                Sale("ui/icon-hint", Theme.Gold, inside.productNormalHintSale, static (hints, sale) => hints.AddHintSale(sale.discount, sale.minutes)),
                Sale("ui/icon-search", Theme.Blue, inside.productSpecificHintSale,
                    static (hints, sale) => hints.AddSpecificHintSale(sale.discount, sale.minutes)),
                Sale("ui/icon-sparkles", Theme.Green, inside.productMultiHintSale, static (hints, sale) => hints.AddMultiHintSale(sale.discount, sale.minutes)),
            };
            return [.. found.OfType<Prize>()];
        }
    }

    /// <summary>Whether it is offered just now.</summary>
    public bool IsInTime => CUtils.ConvertTime(startTime, DateTime.MaxValue) < Stage.Clock.UtcNow.DateTime
        && Stage.Clock.UtcNow.DateTime < CUtils.ConvertTime(endTime, DateTime.MinValue);

    /// <summary>Until it is offered no more.</summary>
    public int SecondsLeft => Offer?.Time
        ?? (int)Math.Clamp((CUtils.ConvertTime(endTime, DateTime.MaxValue) - Stage.Clock.UtcNow.DateTime).TotalSeconds, 0, int.MaxValue);

    /// <summary>Takes what is in it for the player's group, and finds the kind of a pack.</summary>
    public void ConvertIapType(int index)
    {
        if (Type is not (IapType.e_Subscription or IapType.e_Promotion)) return;
        var product = For(index);
        if (Type == IapType.e_Promotion)
        {
            if (GetUiCount(index) is >= 1 and <= 6 and var kinds) iapType = $"{(int)IapType.e_Promotion + 4 + kinds}";
            if (product is null) KeelLog.Log.Error("hint products out of array.");
        }
        if (product is null) return;
        curHintProduct = product;
        if (product.productCoins != "") productCoins = product.productCoins;
    }

    /// <summary>A group that there isn't has what the first one has.</summary>
    private HintProduct? For(int index) => hintProducts.ElementAtOrDefault(index) ?? hintProducts.FirstOrDefault();

    /// <summary>How many kinds of things are in it; coins always are.</summary>
    public int GetUiCount(int index)
    {
        var kinds = isNoAds == "1" ? 2 : 1;
        if (For(index) is not { } product) return kinds;
        kinds += new[] { product.productNormalHint, product.productSpecificHint, product.productMultiHint, product.productHalfHint }
            .Count(static text => text != "");
        return kinds + new[] { product.productNormalHintSale, product.productSpecificHintSale, product.productMultiHintSale }
            .Count(static text => GetHintSale(text) is not null);
    }

    /// <summary>From the share that is paid and the minutes: "0.5,60".</summary>
    public static HintProductSale? GetHintSale(string text) =>
        text.Split(',') is [var share, var time, ..] && XUtils.ParseFloatOrNull(share) is { } discount && int.TryParse(time, out var minutes)
            ? new(minutes, discount)
            : null;

    /// <summary>What it would cost without the discount, in the currency of its price; empty when there is none.</summary>
    public string GetOriginPrice()
    {
        var price = productPrice != "" ? productPrice : $"${productDollarPrice}";
        KeelLog.Log.Info($"product price {productPrice} - dolla price {productDollarPrice} - multiple {originPriceMultiples}");
        if (XUtils.ParseFloatOrNull(Number().Match(price).Value) is not { } number || XUtils.ParseFloatOrNull(percentMore.Replace("%", "")) is not { } percent) return "";
        return Number().Replace(price, "") + string.Create(CultureInfo.CurrentCulture, $"{(percent * 0.01f + 1) * number:N1}9");
    }

    private static Prize? Some(PrizeKind kind, string count) => int.TryParse(count, out var number) && number > 0 ? new(kind, number) : null;

    private static Prize? Sale(string icon, Tone tone, string text, Action<SkillData, HintProductSale> add) => GetHintSale(text) is { } sale
        ? new(new PrizeKind(icon, tone, _ => add(Data.SkillData, sale), $"-{100 - sale.discount * 100:0}% {{0}} min"), sale.minutes)
        : null;

    private static bool IsSet(string flag) => int.TryParse(flag, out var number) && number != 0;

    [GeneratedRegex(@"\d+\.?\d*")]
    private static partial Regex Number();
}

/// <summary>What is in a pack besides its coins.</summary>
public sealed class HintProduct
{
    public string productCoins = "";
    public string productNormalHint = "", productSpecificHint = "", productMultiHint = "";
    /// <summary>Half-priced hints: for an hour if about 1, else for half of one.</summary>
    public string productHalfHint = "";
    public bool LastsAnHour => Math.Abs((XUtils.ParseFloatOrNull(productHalfHint) ?? 0) - 1) < 0.1f;
    /// <summary>Each kind for less, as <see cref="IapItem.GetHintSale"/> reads it.</summary>
    public string productNormalHintSale = "", productSpecificHintSale = "", productMultiHintSale = "";
}

public sealed record HintProductSale(int minutes, float discount);
