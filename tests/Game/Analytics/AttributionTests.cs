/*
 * Starts the game with a chosen campaign and follows the attribution from the AppsFlyer callback
 * to the stored channel and the player's tag, and checks the hint prices and the analytics SDK
 * that go with it. The tests read the player's data through the two properties at the top, and
 * wait with PlayUntil, since attribution and callbacks arrive some frames after the start. Values
 * that must be there when the game starts are set before StartFromCampaign.
 */
namespace Quillet.Tests;

/// <summary>Attribution: the advertising campaign that brought the player, and the player segment that follows from it.</summary>
public class AttributionTests : GameTest
{
    private static AdvertisementData Channel => Player.AdData;
    private static BusinessData Business => Player.BusinessData;

    /// <summary>
    /// The campaign is set in the prepare step, because the game asks for its attribution while it
    /// starts. An empty name stands for a player without a campaign, who is reported as organic.
    /// </summary>
    private static void StartFromCampaign(string campaign = "") => StartGame(prepare: () => AppsFlyer.TestCampaign = campaign);

    [Theory]
    [InlineData("", "Organic", "campaign")]
    [InlineData("My_SuperHighIap", "Non-organic", "superhighiap")]
    [InlineData("lowcampaign", "Non-organic", "lowcampaign")]
    public void OnlyTheFirstAttributionCounts(string campaign, string status, string segment)
    {
        StartFromCampaign(campaign);
        PlayUntil(static () => Channel.IsHasConversionData);
        Business.TaggingPlayer();
        Assert.Equal(status, Channel.ChannelGroupId);
        Assert.Equal(segment, Business.PlayerTag);

        Restart();
        StartFromCampaign("highiap");
        // The second attribution must really have arrived before the tag is computed again.
        // Otherwise the old values would be unchanged just because nothing had happened yet.
        PlayUntil(static () => AppFacade.Instance.GetAppsFlyerManager.IsAttributionReceived);
        Business.TaggingPlayer();
        Assert.Equal(status, Channel.ChannelGroupId);
        Assert.Equal(segment, Business.PlayerTag);
    }

    [Fact]
    public void UnreadableAttributionIsIgnored()
    {
        StartFromCampaign();
        PlayUntil(static () => Channel.IsHasConversionData);
        var before = Channel.ChannelConversion;
        // "null" is valid JSON without an object, and the next text is no JSON at all. Both must
        // leave the stored conversion as it is.
        AppsFlyerTrackerCallbacks.Instance!.onConversionDataSuccess("null");
        AppsFlyerTrackerCallbacks.Instance.onConversionDataSuccess("{no record");
        Assert.Equal(before, Channel.ChannelConversion);
        AppsFlyerTrackerCallbacks.Instance.onConversionDataFail("late");
        Assert.True(AppFacade.Instance.GetAppsFlyerManager.HasConversionError);
    }

    [Fact]
    public void OldPriceFactorIsRemovedWithoutRoundingErrorsFromSales()
    {
        CPlayerPrefs.SetInt(PrefKeys.PlayerHintDouble, 1);
        CPlayerPrefs.SetInt(PrefKeys.NormalHint_Cost, 130);
        StartFromCampaign();
        var hints = Player.SkillData;
        // The saved price of 130 contains the factor 2. Setting the factor to 1 divides it: 130 /
        // 2 = 65.
        Business.HintDouble = 2;
        AppFacade.Instance.GetAppsFlyerManager.SetHintPriceFactor(1);
        Assert.Equal(1, Business.HintDouble);
        Assert.Equal(65, hints.NormalHintCost);
        hints.AddHintHalfTime(1, 0);
        // With the factor already at 1, further calls must change nothing. As 65 is odd, a price
        // that is halved to a whole number and doubled again would come back as 64 or 66.
        for (var i = 0; i < 3; i++) AppFacade.Instance.GetAppsFlyerManager.SetHintPriceFactor(1);
        Assert.Equal(65, hints[PropType.normalHint].FullPrice);
    }

    [Fact]
    public void SdkRejectsEventsUntilItIsInitialised()
    {
        var lines = new List<string>();
        var mainThread = Environment.CurrentManagedThreadId;
        Log.Written += OnLog;
        KVDSdk.getInstance().logCustomEvent("found", "1", null);
        // The space within "a b" makes the second parameter invalid, so the SDK stays
        // uninitialised. Spaces around it, as in the next call, are cut off.
        KVDSdk.init("10001", "a b", "AVST");
        Assert.False(KVDSdk.isInitialized);

        KVDSdk.init("10001", " ab ", "AVST");
        KVDSdk.getInstance().setTags();
        Log.Written -= OnLog;
        Assert.True(KVDSdk.isInitialized);
        Assert.Equal(
        [
            "logCustomEvent . >>>>>eventName=found || eventId=1 || customParams=",
            "KVDSdk: SDK not init .", "Invalid parameters", "initAndroid.",
        ], lines);

        var reports = string.Concat(ReportFile.ReadLines());
        // The third parameter was given in capitals and is reported in small letters.
        Assert.Contains("avst", reports);
        Assert.DoesNotContain(" ab ", reports);

        void OnLog(LogLevel level, string text, Exception? error)
        {
            // Other threads write to the log too. Their lines would disturb the expected order,
            // and a List must not be changed by two threads at once.
            if (Environment.CurrentManagedThreadId == mainThread) lines.Add(text);
        }
    }

    [Fact]
    public void SdkCallbacksRunOnTheMainThread()
    {
        KVDSdk.init("10001", "", "avst");
        var mainThread = Environment.CurrentManagedThreadId;
        // Threads on which the callbacks ran.
        var threads = new List<int>();
        var sdk = KVDSdk.getInstance();
        // This exception must not keep the callbacks queued after it from running.
        sdk.QueueOnMainThread(static _ => throw new InvalidOperationException("on purpose"));
        // A callback can queue another one.
        sdk.QueueOnMainThread(_ => sdk.QueueOnMainThread(_ => threads.Add(Environment.CurrentManagedThreadId)));
        for (var i = 0; i < 2; i++) sdk.getDeviceInfo(_ => threads.Add(Environment.CurrentManagedThreadId));
        // Three entries are expected: one from the nested callback and two from getDeviceInfo.
        PlayUntil(() => threads.Count == 3);
        Assert.All(threads, thread => Assert.Equal(mainThread, thread));
    }
}
