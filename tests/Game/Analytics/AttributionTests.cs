namespace Quillet.Tests;

/// <summary>Where a player came from: the record of the service, and what follows from it.</summary>
public class AttributionTests : GameTest
{
    private static AdvertisementData Channel => AppFacade.Instance.GetDataManager.AdData;
    private static BusinessData Business => AppFacade.Instance.GetDataManager.BusinessData;

    private static void Come(string campaign = "") => Start(prepare: () => AppsFlyer.Campaign = campaign);

    [Theory]
    [InlineData("", "Organic", "campaign")]
    [InlineData("My_SuperHighIap", "Non-organic", "superhighiap")]
    [InlineData("lowcampaign", "Non-organic", "lowcampaign")]
    public void OnlyTheFirstRecordCounts(string campaign, string status, string segment)
    {
        Come(campaign);
        PlayUntil(static () => Channel.IsHasConversionData);
        Business.TaggingPlayer();
        Assert.Equal((status, segment), (Channel.ChannelGroupId, Business.PlayerTag));

        Restart();
        Come("highiap");
        PlayUntil(static () => AppFacade.Instance.GetAppsFlyerManager.AfBack);
        Business.TaggingPlayer();
        Assert.Equal((status, segment), (Channel.ChannelGroupId, Business.PlayerTag));
    }

    [Fact]
    public void ARecordThatCantBeReadChangesNothing()
    {
        Come();
        PlayUntil(static () => Channel.IsHasConversionData);
        var before = Channel.ChannelConversion;
        AppsFlyerTrackerCallbacks.inst!.onConversionDataSuccess("null");
        AppsFlyerTrackerCallbacks.inst.onConversionDataSuccess("{no record");
        Assert.Equal(before, Channel.ChannelConversion);
        AppsFlyerTrackerCallbacks.inst.onConversionDataFail("late");
        Assert.True(AppFacade.Instance.GetAppsFlyerManager.conversionError);
    }

    [Fact]
    public void PricesLoseTheFactorOfOldWithoutASalesRounding()
    {
        CPlayerPrefs.SetInt(PrefKeys.PlayerHintDouble, 1);
        CPlayerPrefs.SetInt(PrefKeys.NormalHint_Cost, 130);
        Come();
        var hints = AppFacade.Instance.GetDataManager.SkillData;
        Business.HintDouble = 2;
        AppFacade.Instance.GetAppsFlyerManager.SetHintMutile(1);
        Assert.Equal((1, 65), (Business.HintDouble, hints.NormalHintCost));
        hints.AddHintHalfTime(1, 0);
        for (var i = 0; i < 3; i++) AppFacade.Instance.GetAppsFlyerManager.SetHintMutile(1);
        Assert.Equal(65, hints[PropType.normalHint].FullPrice);
    }

    [Fact]
    public void TheKitRefusesBeforeItIsReady()
    {
        var lines = new List<string>();
        Log.Written += (_, text, _) => lines.Add(text);
        var kit = KVDSdk.getInstance();
        kit.logCustomEvent("found", "1", null);
        Assert.Equal(["logCustomEvent . >>>>>eventName=found || eventId=1 || customParams=", "KVDSdk: SDK not init ."], lines);

        lines.Clear();
        KVDSdk.init("10001", "a b", "AVST");
        Assert.False(KVDSdk.isInit);
        KVDSdk.init("10001", " ab ", "AVST");
        Assert.True(KVDSdk.isInit);
        kit.setTags();
        Assert.Equal(["Invalid parameters", "initAndroid."], lines);
        ReportFile.Flush();
        Assert.Contains("avst", File.ReadAllText(ReportFile.Location));
        Assert.DoesNotContain(" ab ", File.ReadAllText(ReportFile.Location));
    }

    [Fact]
    public void AnswersOfTheKitComeOnTheMainThread()
    {
        KVDSdk.init("10001", "", "avst");
        var (main, heard) = (Environment.CurrentManagedThreadId, new List<int>());
        KVDSdk.getInstance().Queue(static _ => throw new InvalidOperationException("on purpose"));
        for (var i = 0; i < 2; i++) KVDSdk.getInstance().getDeviceInfo(_ => heard.Add(Environment.CurrentManagedThreadId));
        PlayUntil(() => heard.Count == 2);
        Assert.All(heard, thread => Assert.Equal(main, thread));
    }
}
