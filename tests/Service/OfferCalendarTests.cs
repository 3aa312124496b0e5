/*
 * Checks which offers a GameService announces at a given time, and that it remembers what each
 * player bought. Most checks go through RequestOffers, which sets the clock, sends one request and
 * reads the offers from the answer. They use the small calendar below instead of the shipped one,
 * so that their dates stay valid when the shipped offers change. Only the comparison of prices
 * reads the shipped files, and it needs no request.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>The calendar of packs and sales.</summary>
public sealed class OfferCalendarTests : IDisposable
{
    /// <summary>
    /// The turns repeat after 1 + 2 + 1 + 3 = 7 days, counted from a Monday. Monday and Thursday
    /// are pauses, Tuesday and Wednesday have one offer of type 2, and Friday to Sunday have three
    /// of type 4.
    /// </summary>
    private const string Calendar = """
        {
          "From": "2026-01-05",
          "Turns": [
            { "Days": 1 }, { "Days": 2, "Offers": [{ "Type": 2 }] },
            { "Days": 1 }, { "Days": 3, "Offers": [{ "Type": 4 }, { "Type": 4 }, { "Type": 4 }] }
          ]
        }
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName, content;
    private readonly DeviceSecrets secrets = new();
    private DateTimeOffset now;
    private GameService service;

    public OfferCalendarTests()
    {
        content = TestContent.Create(folder, "offers.json", Calendar);
        service = OpenService();
    }

    /// <summary>
    /// Each call uses the same data folder, so a service opened later finds what an earlier one
    /// stored there.
    /// </summary>
    private GameService OpenService() => new(new() { ContentFolder = content, DataFolder = folder, Now = () => now });

    private async Task<List<RepGiftData>> RequestOffers(string day, string player = "one", params int[] bought)
    {
        // The Z makes the time UTC, whatever the time zone of the computer is. The clock has to be
        // set before the request, because the service asks for the time through the field.
        now = DateTimeOffset.Parse(day + "Z", System.Globalization.CultureInfo.InvariantCulture);
        var body = JsonConvert.SerializeObject(new { DeviceId = player, Bought = bought });
        var request = new ServiceRequest("PUT", "/quilletABusiness", "", body) { Authorization = secrets.GetHeader(service, player) };
        var response = await service.Handle(request, TestContext.Current.CancellationToken);
        return JsonConvert.DeserializeAnonymousType(System.Text.Encoding.UTF8.GetString(response.Bytes), new { data = new List<RepGiftData>() })!.data;
    }

    /// <summary>A pack and a sale take turns, with pauses between them. They end at the same time for all players.</summary>
    [Theory]
    [InlineData("2026-03-02T10:00", 0, 0, 0)]
    [InlineData("2026-03-03T00:00", 2, 1, 48)]
    [InlineData("2026-03-04T23:00", 2, 1, 1)]
    [InlineData("2026-03-05T12:00", 0, 0, 0)]
    [InlineData("2026-03-06T12:00", 4, 3, 60)]
    [InlineData("2025-12-28T12:00", 4, 3, 12)]
    public async Task OffersTakeTurns(string day, int type, int count, int hours)
    {
        var offers = await RequestOffers(day);
        Assert.Equal(count, offers.Count);
        // Noon on Friday, 6 March leaves 2.5 days until the turn ends, which is 60 hours. A date
        // before the start of the calendar counts backwards: 28 December is 8 days before it, so
        // it falls on the last day of a cycle, with 12 hours left at noon.
        Assert.All(offers, offer => Assert.Equal((type, hours * 3600), (offer.Type, offer.Seconds)));
    }

    /// <summary>
    /// Compares the contents of a pack with what its price buys in the smallest pack of the shop. Hints count with their price in coins.
    /// </summary>
    [Fact]
    public void PacksContainAsMuchMoreAsTheyPromise()
    {
        var products = JsonConvert.DeserializeObject<IapProductList>(Shipped("config/iap_android.json"))!.ConvertToDictionary();
        // Pauses have no list of offers, so an empty array takes its place.
        var offers = JObject.Parse(Shipped("service/offers.json"))["Turns"]!.SelectMany(static turn => turn["Offers"] ?? new JArray());
        Assert.All(offers, offer =>
        {
            var pack = offer["Config"]!.ToObject<RepGiftProduct>()!;
            var value = pack.Coin + pack.Hint1 * Const.HINT_COST + pack.Hint2 * Const.SPECIFIC_HINT_COST + pack.Hint3 * Const.MULTI_HINT_COST;
            // 250 coins for 0.99 dollars are the usual rate. If a pack for 0.99 is worth 500
            // coins, it contains 100 percent more, and may promise from 75 to 100.
            var usualValue = XUtils.ParseFloatOrNull(products[pack.Id].productDollarPrice)!.Value / 0.99f * 250;
            Assert.InRange(value / usualValue * 100 - 100, int.Parse(pack.More), int.Parse(pack.More) + 25);
        });

        static string Shipped(string file) => File.ReadAllText(Path.Combine(Content.ContentTests.Root, "content", file));
    }

    [Fact]
    public async Task BoughtOffersAreMarkedForThePlayer()
    {
        var ids = (await RequestOffers("2026-03-06T12:00")).ConvertAll(static offer => offer.GiftId);
        // The additional 7 must mark none of the three offers.
        Assert.Equal([false, true, false], GetBoughtMarks(await RequestOffers("2026-03-06T12:00", "one", ids[1], 7)));
        service.Dispose();
        service = OpenService();
        // A day later the same turn still runs. The new purchase is added to the one that the
        // closed service stored, and the next request shows both without naming any.
        Assert.Equal([false, true, true], GetBoughtMarks(await RequestOffers("2026-03-07T12:00", "one", ids[2])));
        Assert.Equal([false, true, true], GetBoughtMarks(await RequestOffers("2026-03-08T12:00")));
        Assert.Equal([false, false, false], GetBoughtMarks(await RequestOffers("2026-03-08T12:00", "two")));
        // A week later the same turn comes again, and its offers can be bought anew.
        Assert.Equal([false, false, false], GetBoughtMarks(await RequestOffers("2026-03-13T12:00")));

        static IEnumerable<bool> GetBoughtMarks(List<RepGiftData> offers) => offers.Select(static offer => offer.BuyStatus);
    }

    public void Dispose()
    {
        service.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The parts of an offer that the test checks.</summary>
    private sealed record RepGiftData(int Type, int GiftId, bool BuyStatus, [property: JsonProperty("Time")] int Seconds);
}
