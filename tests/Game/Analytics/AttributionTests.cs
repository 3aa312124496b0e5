namespace Quillet.Tests;

/// <summary>Where a player came from: the record of the service, and what follows from it.</summary>
public class AttributionTests : GameTest
{
    private static AdvertisementData Channel => AppFacade.Instance.GetDataManager.AdData;
    private static BusinessData Business => AppFacade.Instance.GetDataManager.BusinessData;

    private static void Come(string campaign = "") => StartGame(prepare: () => AppsFlyer.TestCampaign = campaign);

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
        var (lines, here) = (new List<string>(), Environment.CurrentManagedThreadId);
        Log.Written += Hear;
        KVDSdk.getInstance().logCustomEvent("found", "1", null);
        KVDSdk.init("10001", "a b", "AVST");
        Assert.False(KVDSdk.isInit);
        KVDSdk.init("10001", " ab ", "AVST");
        KVDSdk.getInstance().setTags();
        Log.Written -= Hear;
        Assert.True(KVDSdk.isInit);
        Assert.Equal(
        [
            "logCustomEvent . >>>>>eventName=found || eventId=1 || customParams=",
            "KVDSdk: SDK not init .", "Invalid parameters", "initAndroid.",
        ], lines);
        var told = string.Concat(ReportFile.Read());
        Assert.Contains("avst", told);
        Assert.DoesNotContain(" ab ", told);

        void Hear(LogLevel level, string text, Exception? error)
        {
            if (Environment.CurrentManagedThreadId == here) lines.Add(text);
        }
    }

    [Fact]
    public void AnswersOfTheKitComeOnTheMainThread()
    {
        KVDSdk.init("10001", "", "avst");
        var (main, heard, kit) = (Environment.CurrentManagedThreadId, new List<int>(), KVDSdk.getInstance());
        kit.QueueOnMainThread(static _ => throw new InvalidOperationException("on purpose"));
        // One answer can bring the next.
        kit.QueueOnMainThread(_ => kit.QueueOnMainThread(_ => heard.Add(Environment.CurrentManagedThreadId)));
        for (var i = 0; i < 2; i++) kit.getDeviceInfo(_ => heard.Add(Environment.CurrentManagedThreadId));
        PlayUntil(() => heard.Count == 3);
        Assert.All(heard, thread => Assert.Equal(main, thread));
    }
}
