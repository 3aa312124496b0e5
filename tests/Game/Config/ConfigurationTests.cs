using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The configuration comes from the service, from an earlier run, or from the game itself.</summary>
public class ConfigurationTests : GameTest
{
    private const string Segment = "/segments/*";

    private readonly List<string> told = [];

    private static DataManager Game => AppFacade.Instance.GetDataManager;
    private static BusinessData Business => Game.BusinessData;

    private void Start(string path = "", Fault? fault = null, bool offline = false)
    {
        Stage.Web.Offline = offline;
        foreach (var end in new[] { GlobalEvents.BusinessConfigDataRequestFail, GlobalEvents.BusinessConfigDataRequestSuccess, GlobalEvents.LoadServerJson })
            EventDispatcher.AddEventListener(end, () => told.Add(end));
        StartGame(prepare: () =>
        {
            if (fault is not null) ServiceConnection.LocalService!.Faults[path] = fault;
        });
    }

    [Fact]
    public void TheServersReplacesWhatShips()
    {
        Start();
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess && Game.ProcessData.GetMainConfig);
        Assert.Equal(8, Business.ListBusinessUrl.Count);
        Assert.Equal("A", Game.ShopData.GroupId);
        Assert.Equal("2026-03-01 00:00:00", Game.SourceData!.ShopData!.RefreshStartTime);
        Assert.All(Business.ConfigData.IapStore!.GetIapItems(), static item => Assert.StartsWith("$", item.productPrice));

        // Another segment needs no network: its file was fetched along with the others.
        PlayUntil(() => Business.ListBusinessUrl.Values.All(url => File.Exists(AppFacade.Instance.GetDownloadManager.GetLocalPath(url))));
        Stage.Web.Offline = true;
        Business.PlayerTag = "pay_high";
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        Assert.Equal(RequestState.Requesting, Business.RequestTextState);
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess);
        Assert.Equal("pay_high", Business.ConfigData.GetCurrentUserConfig()!.ConfigName);
    }

    [Fact]
    public void WithoutANetworkTheGamesOwnHolds()
    {
        Start(offline: true);
        PlayUntil(() => told.Count == 2);
        Assert.Equal([GlobalEvents.BusinessConfigDataRequestFail, GlobalEvents.LoadServerJson], told.Order());
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());
        Assert.NotNull(Game.SourceData);
        Assert.False(Game.ProcessData.GetMainConfig);
    }

    [Fact]
    public void WhatComesTooLateIsUsedNextTime()
    {
        var held = new TaskCompletionSource();
        Start(Segment, Fault.DelayUntil(held.Task));
        PlayUntil(() => Business.RequestTextState == RequestState.Requesting);
        PlayFor(11);
        Assert.Equal(RequestState.RequestTimeOut, Business.RequestTextState);
        Assert.Single(told, GlobalEvents.BusinessConfigDataRequestFail);
        var path = AppFacade.Instance.GetDownloadManager.GetLocalPath(Business.GetBussinessUrl("campaign"))!;
        held.SetResult();
        PlayUntil(() => File.Exists(path));
        PlayFor(0.1f);
        Assert.DoesNotContain(GlobalEvents.BusinessConfigDataRequestSuccess, told);

        Restart();
        Start(offline: true);
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess);

        // A damaged one is thrown away, and the next start fetches it again.
        Restart();
        File.WriteAllText(path, "damaged");
        Start(offline: true);
        PlayUntil(() => Business.RequestTextState == RequestState.RequestFail && !File.Exists(path));
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());
        Restart();
        Start();
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess);
        Errors.Clear();
    }

    /// <summary>The new segment's own isn't here yet, so what ships for it holds.</summary>
    [Fact]
    public void WhatAFormerSegmentAskedForIsKeptOnly()
    {
        var held = new TaskCompletionSource();
        Start(Segment, Fault.DelayUntil(held.Task));
        PlayUntil(() => Business.RequestTextState == RequestState.Requesting);
        Business.PlayerTag = "pay_high";
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        Assert.Equal(RequestState.RequestFail, Business.RequestTextState);
        held.SetResult();
        PlayUntil(() => File.Exists(AppFacade.Instance.GetDownloadManager.GetLocalPath(Business.GetBussinessUrl("campaign"))));
        PlayFor(0.1f);
        Assert.Equal("pay_high", Business.ConfigData.GetCurrentUserConfig()!.ConfigName);
        Assert.DoesNotContain(GlobalEvents.BusinessConfigDataRequestSuccess, told);
    }

    [Theory]
    [InlineData("/api/glyphFair/initConfigV4")]
    [InlineData("/api/glyphFair/initConfig")]
    [InlineData(Segment)]
    public void GarbageChangesNothing(string path)
    {
        Start(path, Fault.Garbage);
        PlayUntil(() => told.Count >= 2);
        PlayFor(0.1f);
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());
        Assert.NotNull(Game.SourceData);
        Errors.Clear();
    }

    /// <summary>It would break the shop, now and at each later start.</summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("""{"ConfigStoreData":{"listStore":{"listItems":null}}}""")]
    public void AConfigurationWithoutGoodsIsRefusedWhole(string config)
    {
        Start(Segment, Fault.RespondWith(Convert.ToBase64String(DESEncrypt.DesEncrypt(System.Text.Encoding.UTF8.GetBytes(config)))));
        PlayUntil(static () => Business.RequestTextState == RequestState.RequestFail);
        Assert.NotEmpty(Business.ConfigData.IapStore!.GetIapItems());
        PlayUntil(static () => !File.Exists(AppFacade.Instance.GetDownloadManager.GetLocalPath(Business.GetBussinessUrl("campaign"))));
    }

    /// <summary>Also where the last time was while the clock went a year ahead.</summary>
    [Theory, InlineData("2026-02-27"), InlineData("2027-03-05")]
    public void PacksComeBackOnceInTheirTime(string last)
    {
        Start();
        PlayUntil(() => Business.RequestTextState == RequestState.RequestSuccess && Game.ProcessData.GetMainConfig);
        var shop = Business.ConfigData.IapStore!;
        foreach (var id in new[] { "quillet.pack.special", "quillet.noads" }) Game.ShopData.PurchaserSucceed(id);
        shop.UpdateItems(Game.ShopData);
        Assert.True(shop.GetIapItemById("quillet.pack.special")!.isPurchaserSucceed);
        Game.ShopData.LastOnceOfferRefreshTime = DateTime.Parse(last);
        EventDispatcher.TriggerEvent(GlobalEvents.LoadServerJson);
        Assert.False(shop.GetIapItemById("quillet.pack.special")!.isPurchaserSucceed);
        Assert.True(shop.GetIapItemById("quillet.noads")!.isPurchaserSucceed);
        Assert.Equal(1, Game.ShopData.PurchasedItems["quillet.pack.special"]);
        Assert.False(PurchaserManager.isNeedRefreshOnceOffer());
    }

    [Fact]
    public void ACampaignFindsItsAdsAndItsShop()
    {
        var ads = new ChannelAdsList
        {
            DefaultCampaign = "Organic",
            listChannelAdsData = [new() { id = "7", channelKey = "organic" }, new() { id = "8", channelKey = "facebook" }],
        };
        Assert.Equal("8", ads.GetChannelAdsByChannelId("Facebook_Ads_Q3")?.id);
        Assert.Equal("7", ads.GetChannelAdsByChannelId("elsewhere")?.id);
        Assert.Equal("facebook", ads.GetChannelAdsById(8)?.channelKey);

        var shops = new IapStoreList
        {
            defaultStoreId = "5", listStore = [new() { id = "1", iapCampaign = "Facebook" }, new() { id = "2", iapCampaign = "search" }],
        };
        Assert.Equal(["1", "2", "2"], new[] { "ads_facebook_2", "", "elsewhere" }.Select(campaign => shops.GetIapStoreByCampaign(campaign)?.id));
        Assert.Null(new IapStoreList().GetIapStoreByCampaign("facebook"));
    }
}
