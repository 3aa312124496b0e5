/*
 * Checks the shop's data in two ways. One theory runs once for each segment tag of the shipped
 * segments.json, builds that segment's configuration and compares it with the product list in
 * iap_android.json. The remaining tests make small items in memory, partly through CreateStore,
 * and pin down how types, coins, crossed-out prices and the next offer are derived. Recorded
 * purchases reach a store only through UpdateItems, so the order of those calls matters.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The catalogue of the shop: the configuration that ships with the game, and which items are offered.</summary>
public class CatalogueTests : DataTest
{
    /// <summary>
    /// Parsed for a fixed date, so the result doesn't depend on the day the tests run. Both the
    /// list of tags and each run of the theory read this one object.
    /// </summary>
    private static readonly JObject shippedSegments = Segments.Parse(
        File.ReadAllText(Path.Combine(Content.ContentTests.Root, "content", "config", "segments.json")), new DateTime(2026, 3, 4));

    public static TheoryData<string> Tags => [.. Segments.GetTags(shippedSegments)];

    [Theory, MemberData(nameof(Tags))]
    public void EverySegmentHasACompleteConfiguration(string tag)
    {
        var config = Segments.CreateConfiguration(tag, shippedSegments).ToObject<UserConfig>()!;
        Assert.Equal(tag, config.ConfigName);
        var products = JsonConvert.DeserializeObject<IapProductList>(
            File.ReadAllText(Path.Combine(Content.ContentTests.Root, "content", "config", "iap_android.json")))!.ConvertToDictionary();
        var store = config.ConfigStoreData!;
        // Has to run before the checks below, because it derives Type from the text in iapType and
        // can overwrite productCoins.
        store.ConvertIapType(0);
        // An item without an attached one yields null here, which OfType drops, so attached items
        // are checked by the same rules as their owners.
        Assert.All(store.GetIapItems().SelectMany(static item => new[] { item, item.attacthItem }).OfType<IapItem>(), item =>
        {
            Assert.Equal(item.productType, products[item.productId].productType);
            Assert.True(int.TryParse(item.productCoins, out _));
            Assert.NotEqual(IapType.e_Promotion, item.Type);
        });
        // Sales and subscriptions come first in the list, as the shop shows them at the top.
        Assert.Equal(store.CountAvailableSales(false), store.GetIapItems().TakeWhile(static item => item.IsSale || item.Type == IapType.e_Subscription).Count());

        // A label like "+25%" compares the coins per dollar with those of the smallest pack.
        var packs = store.GetIapItems().FindAll(static item => item.Type == IapType.e_Normal);
        // For a label of 25%, the ratio must lie between 1.25 and 10: a label may understate the
        // advantage but not exaggerate it. The first pack in the list is the base, so the order of
        // the packs matters.
        Assert.All(packs.Where(static pack => pack.percentMore != ""), pack =>
            Assert.InRange(GetCoinsPerDollar(pack) / GetCoinsPerDollar(packs[0]), 1 + int.Parse(pack.percentMore.TrimEnd('%')) / 100f, 10));
        // An id in the popup order that matches no item would leave a popup with nothing to offer.
        Assert.All(store.iapPopupOrder.Split(','), id => Assert.NotNull(store.GetPromoteItems(id, false)));
        Assert.Single(store.GetPiggyBankIapItem(0));

        var gifts = config.ConfigGiftReward!;
        Assert.Equal([28, 28], gifts.DailySign!.DailyGifts.Select(static round => round.Items.Length));
        Assert.Equal(8, gifts.LuckyWheelRewadCount.Split(',').Select(int.Parse).Count(static amount => amount > 0));
        // The chances of the wheel are whole percentages that must add up to 100.
        Assert.Equal(100, gifts.LuckyWheelProbability.Split(',').Sum(int.Parse));
        Assert.True(config.ConfigADs!.InterstitialBeginLevel >= 30);

        // The price comes from the product list, not from the segment's item. A price that can't
        // be read makes the test fail at Value.
        float GetCoinsPerDollar(IapItem pack) => pack.Coins / XUtils.ParseFloatOrNull(products[pack.productId].productDollarPrice)!.Value;
    }

    private static IapStore CreateStore(params IapItem[] items) => new() { listStore = new() { listItems = [.. items] } };

    [Fact]
    public void TypeAndCoinsOfAPackFollowFromItsContent()
    {
        var pack = new IapItem
        {
            iapType = "2", isNoAds = "1", productCoins = "1",
            hintProducts =
            [
                new() { productCoins = "7", productNormalHintSale = "0.5,30", productMultiHintSale = "0.5" },
                new() { productNormalHint = "1", productSpecificHint = "2" },
            ],
        };
        // Shares the two entries of the first pack but is converted with 1 instead of 0. The first
        // pack gets the 7 coins of entry 0 in place of its own 1, and this one gets 0, as entry 1
        // names no coins.
        var other = new IapItem { iapType = "2", hintProducts = pack.hintProducts };
        pack.ConvertIapType(0);
        other.ConvertIapType(1);
        Assert.Equal(IapType.e_Promotion_3, pack.Type);
        Assert.Equal("7", pack.productCoins);
        Assert.Equal(IapType.e_Promotion_3, other.Type);
        Assert.Equal("0", other.productCoins);
    }

    /// <summary>
    /// Without a store price, the dollar price is used: 4.99 raised by 100% is 9.98, shown as
    /// $10.09. Without a percentage, or without a number in the price, the result is empty.
    /// </summary>
    [Theory]
    [InlineData("", "4.99", "100%", "$10.09")]
    [InlineData("4,99 EUR", "", "25%", ", EUR5.09")]
    [InlineData("$4.99", "", "", "")]
    [InlineData("free", "", "25%", "")]
    public void OriginalPriceIsCalculatedFromTheDiscount(string price, string dollars, string more, string crossedOut) =>
        Assert.Equal(crossedOut, new IapItem { productPrice = price, productDollarPrice = dollars, percentMore = more }.GetOriginPrice());

    [Fact]
    public void BoughtItemsAreReplacedByTheNextOffer()
    {
        var first = new IapItem { id = "1", productId = "a", iapType = "9" };
        // Has the same id as the first item, so it takes over that place once "a" is bought.
        var second = new IapItem { id = "1", productId = "b", iapType = "9", attacthItem = new() { id = "1", productId = "b2", iapType = "8" } };
        var premium = new IapItem { id = "2", productId = "c", iapType = "6", isPurchaserSucceed = true };
        var coins = new IapItem { id = "3", productId = "d", iapType = "0", isPurchaserSucceed = true };
        var store = CreateStore(first, second, premium, coins, new IapItem { id = "4", iapType = "some" });
        Player.ShopData.PurchaserSucceed("a");
        Player.ShopData.PurchaserSucceed("c");
        // Applies the recorded purchases: "a" leaves the list, while "c" stays although it is
        // bought.
        store.UpdateItems(Player.ShopData);

        Assert.Equal(["b", "c", "d", ""], store.GetNoAttatchItems().Select(static item => item.productId));
        // An attached item stands in for its owner, so "b2" replaces "b"; items without one appear
        // themselves.
        Assert.Equal(["b2", "c", "d", ""], store.GetAttacthItems().Select(static item => item.productId));
        Assert.Equal(2, store.CountAvailableSales(false));
        // With true, the bought "c" is no longer counted, which leaves "b". The lookup of id 2
        // below returns null for the same reason.
        Assert.Equal(1, store.CountAvailableSales(true));
        Assert.Equal("b", store.GetPromoteNoAttatchItems("1", false)!.productId);
        Assert.Equal("b2", store.GetPromoteItems("1", false)!.productId);
        Assert.Same(second, store.GetPromoteNoAttatchItemsByIapType(9));
        Assert.Same(premium, store.GetPromoteItems("2", false));
        Assert.Null(store.GetPromoteItems("2", true));
        Assert.Equal("b2", store.GetIapItemById("b2")!.productId);

        // Adding appends to the end without consulting the purchases, so the bought "a" is listed
        // again.
        store.AddItem(new() { productId = "a" });
        Assert.Equal(["b", "c", "d", "", "a"], store.GetIapItems().Select(static item => item.productId));
    }

    [Fact]
    public void PackageIsOfferedInItsPeriod()
    {
        IapItem CreatePackage(string id, string start) =>
            new() { productId = id, iapType = "101", startTime = start, endTime = "2026-04-01 00:00:00" };
        var now = CreatePackage("now", "2026-03-01 00:00:00");
        var later = CreatePackage("later", "2026-03-20 00:00:00");
        var store = CreateStore(now, later);
        Assert.True(store.HasUnboughtPackage());
        // The mark puts this package ahead of the other, although that one comes first in the
        // list. Once it is bought, the other takes its turn.
        later.isActivePackage = "1";
        Assert.Same(later, store.GetActivePackage());
        later.isPurchaserSucceed = true;
        Assert.Same(now, store.GetActivePackage());
        now.isPurchaserSucceed = true;
        Assert.Null(store.GetActivePackage());
        Assert.False(store.HasUnboughtPackage());
    }
}
