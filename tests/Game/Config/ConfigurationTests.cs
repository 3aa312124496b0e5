/*
 * Runs the whole game against a local service that can be offline, late or faulty, and checks
 * which configuration the game ends up with. Start sets the state of the network, listens for the
 * three events that report the outcome, and starts the game with an optional fault at one path.
 * The tests then play until a request state, an event or a downloaded file shows that a step is
 * done, and only then look at the shop and segment data. Some go through several starts in a row,
 * where the files stored by one start are the input of the next.
 */
using System.Text;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The configuration is loaded from the service, from the file of an earlier download, or from the shipped files.</summary>
public class ConfigurationTests : GameTest
{
    private const string SegmentPath = "/segments/*";

    /// <summary>
    /// The names of the events in the order in which they were triggered. Start doesn't clear the
    /// list, so a test that starts the game repeatedly keeps the earlier entries.
    /// </summary>
    private readonly List<string> events = [];

    private static BusinessData Business => Player.BusinessData;

    /// <summary>
    /// Starts the game under the given conditions. The path matters only together with a fault, and
    /// may end in a wildcard as in SegmentPath. The listeners are added before the game starts, so
    /// that an event from its first moments is counted, too.
    /// </summary>
    private void Start(string path = "", Fault? fault = null, bool offline = false)
    {
        Stage.Web.IsOffline = offline;
        foreach (var name in new[] { GlobalEvents.BusinessConfigDataRequestFail, GlobalEvents.BusinessConfigDataRequestSuccess, GlobalEvents.LoadServerJson })
            EventDispatcher.AddEventListener(name, () => events.Add(name));
        StartGame(prepare: () =>
        {
            if (fault is not null) LocalService.Faults[path] = fault;
        });
    }

    [Fact]
    public void ConfigurationOfTheServiceReplacesTheShippedOne()
    {
        Start();
        // The segment's configuration and the main configuration are separate requests, so both
        // have to be complete before the values below can be compared.
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess && Player.ProcessData.GetMainConfig);
        Assert.Equal(8, Business.ListBusinessUrl.Count);
        Assert.Equal("A", Player.ShopData.GroupId);
        Assert.Equal("2026-03-01 00:00:00", Player.SourceData!.ShopData!.RefreshStartTime);
        Assert.All(Business.ConfigData.IapStore!.GetIapItems(), static item => Assert.StartsWith("$", item.productPrice));

        // Switching to another segment needs no network, as the files of all segments have been downloaded.
        PlayUntil(() => Business.ListBusinessUrl.Values.All(url => File.Exists(AppFacade.Instance.GetDownloadManager.GetLocalPath(url))));
        Stage.Web.IsOffline = true;
        Business.PlayerTag = "pay_high";
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        // No time is played between the event and this line, so the new request has to begin while
        // the event is being handled.
        Assert.Equal(RequestState.Requesting, Business.RequestTextState);
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess);
        Assert.Equal("pay_high", Business.ConfigData.GetCurrentUserConfig()!.ConfigName);
    }

    [Fact]
    public void ShippedConfigurationIsUsedOffline()
    {
        Start(offline: true);
        PlayUntil(() => events.Count == 2);
        // The events are sorted because either may come first. The expected names have to stand in
        // sorted order as well.
        Assert.Equal([GlobalEvents.BusinessConfigDataRequestFail, GlobalEvents.LoadServerJson], events.Order());
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());
        Assert.NotNull(Player.SourceData);
        Assert.False(Player.ProcessData.GetMainConfig);
    }

    [Fact]
    public void LateConfigurationIsUsedAtTheNextStart()
    {
        // Holds back the answer for the segment until SetResult is called, so the test decides
        // when it arrives.
        var response = new TaskCompletionSource();
        Start(SegmentPath, Fault.DelayUntil(response.Task));
        PlayUntil(() => Business.RequestTextState == RequestState.Requesting);
        // Eleven seconds outlast the time limit of the request, which takes the state from
        // Requesting to RequestTimeOut.
        PlayFor(11);
        Assert.Equal(RequestState.RequestTimeOut, Business.RequestTextState);
        Assert.Single(events, GlobalEvents.BusinessConfigDataRequestFail);

        var path = AppFacade.Instance.GetDownloadManager.GetLocalPath(Business.GetBussinessUrl("campaign"))!;
        response.SetResult();
        PlayUntil(() => File.Exists(path));
        // The file is stored although its request has timed out. A little more time is played so
        // that a success event, which would be wrong here, had its chance to appear.
        PlayFor(0.1f);
        Assert.DoesNotContain(GlobalEvents.BusinessConfigDataRequestSuccess, events);

        Restart();
        Start(offline: true);
        // This succeeds without a network because the late answer was stored during the first
        // start.
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess);

        // A damaged file is deleted, and downloaded again at the next start.
        Restart();
        // The file has to be overwritten between the restart and the start, so that the game finds
        // the damage when it loads its configuration.
        File.WriteAllText(path, "damaged");
        Start(offline: true);
        PlayUntil(() => Business.RequestTextState == RequestState.RequestFail && !File.Exists(path));
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());

        Restart();
        Start();
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess);
        Errors.Clear();
    }

    /// <summary>Until the configuration of the new segment arrives, the shipped one for that segment is used.</summary>
    [Fact]
    public void ConfigurationOfAFormerSegmentIsStoredButNotUsed()
    {
        var response = new TaskCompletionSource();
        Start(SegmentPath, Fault.DelayUntil(response.Task));
        PlayUntil(() => Business.RequestTextState == RequestState.Requesting);
        Business.PlayerTag = "pay_high";
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        // The request fails at once, as no file for pay_high has been downloaded yet. In the test
        // of the service's configuration the same event leads to Requesting, because there the
        // files of all segments exist.
        Assert.Equal(RequestState.RequestFail, Business.RequestTextState);
        response.SetResult();
        // The delayed answer belongs to the segment campaign, with which the game started. It is
        // stored under that segment's path, while the configuration in use stays that of pay_high.
        PlayUntil(() => File.Exists(AppFacade.Instance.GetDownloadManager.GetLocalPath(Business.GetBussinessUrl("campaign"))));
        PlayFor(0.1f);
        Assert.Equal("pay_high", Business.ConfigData.GetCurrentUserConfig()!.ConfigName);
        Assert.DoesNotContain(GlobalEvents.BusinessConfigDataRequestSuccess, events);
    }

    [Theory]
    [InlineData("/api/glyphFair/initConfigV4")]
    [InlineData("/api/glyphFair/initConfig")]
    [InlineData(SegmentPath)]
    public void UnreadableResponsesAreIgnored(string path)
    {
        Start(path, Fault.Garbage);
        // Whichever answer is unreadable, at least two of the three events have to come. Waiting
        // for particular ones would tie the test to one of the paths.
        PlayUntil(() => events.Count >= 2);
        PlayFor(0.1f);
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());
        Assert.NotNull(Player.SourceData);
        Errors.Clear();
    }

    /// <summary>Such a file would break the shop, now and at every later start, so it isn't stored.</summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("""{"ConfigStoreData":{"listStore":{"listItems":null}}}""")]
    public void ConfigurationWithoutItemsIsRejected(string config)
    {
        // The text is encrypted and encoded like a real answer, so that it can be decoded and is
        // rejected for its content. Fault.Garbage covers answers that can't be read at all.
        Start(SegmentPath, Fault.RespondWith(Convert.ToBase64String(DESEncrypt.DesEncryptECB(Encoding.UTF8.GetBytes(config)))));
        PlayUntil(static () => Business.RequestTextState == RequestState.RequestFail);
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());
        PlayUntil(static () => !File.Exists(AppFacade.Instance.GetDownloadManager.GetLocalPath(Business.GetBussinessUrl("campaign"))));
    }

    /// <param name="lastRefresh">When packs were offered again last. In the second case the clock was a year ahead then.</param>
    [Theory, InlineData("2026-02-27"), InlineData("2027-03-05")]
    public void BoughtPacksAreOfferedAgainOncePerPeriod(string lastRefresh)
    {
        Start();
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess && Player.ProcessData.GetMainConfig);
        var shop = Business.ConfigData.IapStore!;
        foreach (var id in new[] { "quillet.pack.special", "quillet.noads" }) Player.ShopData.PurchaserSucceed(id);
        // Carries the recorded purchases over to the items of the shop, which have a flag of their
        // own.
        shop.UpdateItems(Player.ShopData);
        Assert.True(shop.GetIapItemById("quillet.pack.special")!.isPurchaserSucceed);
        Player.ShopData.LastOnceOfferRefreshTime = DateTime.Parse(lastRefresh);
        // The event starts the refresh. It clears the flag of the pack but not that of
        // quillet.noads, and the recorded count of purchases stays at 1.
        EventDispatcher.TriggerEvent(GlobalEvents.LoadServerJson);
        Assert.False(shop.GetIapItemById("quillet.pack.special")!.isPurchaserSucceed);
        Assert.True(shop.GetIapItemById("quillet.noads")!.isPurchaserSucceed);
        Assert.Equal(1, Player.ShopData.PurchasedItems["quillet.pack.special"]);
        // The refresh has to note its own time. Otherwise it would be due again within the same
        // period.
        Assert.False(OfferRefresh.IsDue());
    }

    [Fact]
    public void AdsAndShopAreFoundByCampaign()
    {
        var ads = new ChannelAdsList
        {
            DefaultCampaign = "Organic",
            listChannelAdsData = [new() { id = "7", channelKey = "organic" }, new() { id = "8", channelKey = "facebook" }],
        };
        // The key is found inside the longer name, whatever the case. A name without a match falls
        // back to DefaultCampaign, here Organic and so id 7.
        Assert.Equal("8", ads.FindByCampaign("Facebook_Ads_Q3")?.id);
        Assert.Equal("7", ads.FindByCampaign("elsewhere")?.id);
        Assert.Equal("facebook", ads.FindById(8)?.channelKey);

        // No store has the default id 5. An empty or unknown campaign must still get a store, here
        // the one with id 2, and only an empty list gives null.
        var shops = new IapStoreList
        {
            defaultStoreId = "5", listStore = [new() { id = "1", iapCampaign = "Facebook" }, new() { id = "2", iapCampaign = "search" }],
        };
        Assert.Equal(["1", "2", "2"], new[] { "ads_facebook_2", "", "elsewhere" }.Select(campaign => shops.FindByCampaign(campaign)?.id));
        Assert.Null(new IapStoreList().FindByCampaign("facebook"));
    }
}
