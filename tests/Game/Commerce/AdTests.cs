/*
 * Drives a running game through simulated time and checks how it handles ads, with TestAdLibrary
 * playing the part of the ad library. Nearly every test calls OpenLevel first, which installs the
 * shared configuration and leaves a level on screen with no dialog. The test then acts through
 * AdManager, the ad library or a global event, lets frames pass, and reads the outcome from the
 * player's data, the library's state or the nodes on the stage. The switches of TestAdLibrary and
 * PlatformUtil are static, so a test changes them only after OpenLevel.
 */
namespace Quillet.Tests;

/// <summary>Reward videos, interstitials and banners: when they are shown, what they pay, and what happens when they fail.</summary>
public sealed class AdTests : GameTest
{
    private static AdManager Ads => AppFacade.Instance.GetAdManager;
    private static DialogType? CurrentDialogType => CurrentDialog?.dialogType;

    /// <summary>
    /// The expected values below depend on these numbers. Three videos per 4 hours with 60 seconds
    /// between them give the cases of the common limit, and 3 wrong words followed by steps of 2
    /// give the offers at 3 and 5. Change a number here only together with the tests that rely on
    /// it.
    /// </summary>
    private static readonly UserConfigADs config = new()
    {
        VideoCycleHours = 4, VideoMaxCount = 3, WeekendVideoTimes = 5, InterstitialBeginLevel = 30, InterstitialShopOpenTimes = 3, BannerBeginLevel = 20,
        GamePlayRewardVideoConfig = new() { IsShown = true, BeginLevel = 5, RewardCoin = 25, VideoWaitTime = 60 },
        SubworldRewardVideoConfig = new() { IsShown = true, RewardCoin = 25 },
        HolidayLifeRewardVideoConfig = new() { IsShown = true },
        WrongWordRewardVideoConfig = new()
        {
            IsShown = true, RewardHint = true, MinCoin = 200, FirstWrongTimes = 3, RepeatInterval = 2, MaxShowTimesPerLevel = 2, CloseTimes = 3,
        },
    };

    /// <summary>
    /// The library's switches are set before the game starts, and the configuration before the
    /// level opens, so the level is entered under the test's rules. Closing the dialog and setting
    /// the guide to None keeps start-up windows and tutorials from mixing with what a test checks.
    /// </summary>
    private static void OpenLevel(int level = 30)
    {
        TestAdLibrary.PauseMinutes = 0;
        TestAdLibrary.HasBanner = true;
        StartGame();
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig { ConfigADs = config });
        TestLevel.Open($"{level}");
        PlayFor(5);
        Dialogs.CloseCurrentDialog();
        LevelMaster.Instance.userGuide!.InitUserGuide(UserGuid.GuideType.None);
        PlayFor(1);
    }

    /// <summary>
    /// Six seconds outlast a video: another test sees it displayed, rewarded and closed within 5.3
    /// seconds. The assertion on the result makes a refused video fail here and not in a later
    /// check.
    /// </summary>
    private static void WatchVideo(Func<bool> show)
    {
        Assert.True(show());
        PlayFor(6);
    }

    /// <param name="events">
    /// In order: "w" watches a video, "60" lets so many seconds pass, "+4" and "-4" change the clock by hours, "c" checks whether a video is available.
    /// </param>
    [Theory]
    [InlineData("", true)]
    [InlineData("w", false)]
    [InlineData("w 50", false)]
    [InlineData("w 60", true)]
    // The pause between videos doesn't depend on the clock.
    [InlineData("w +4", false)]
    [InlineData("w -4 60", true)]
    [InlineData("w 60 w 60 w 60", false)]
    [InlineData("w 60 w 60 w 60 +4", true)]
    // The period of the limit has its full length also over midnight, and after the clock was set back.
    [InlineData("w 60 w 60 w 60 +3", false)]
    [InlineData("w 60 w 60 w 60 -30 +3", false)]
    [InlineData("w 60 w 60 w 60 -30 c +4", true)]
    public void VideosHaveAPauseAndACommonLimit(string events, bool isAvailable)
    {
        // Starting at 22:00 puts midnight inside the 4-hour period: "+3" leads to about 01:00 on
        // the next day, where the limit must still hold, and "+4" to about 02:00, where it has
        // ended. The day is a Thursday, and no case moves the clock into a weekend, for which the
        // configuration has a separate number.
        Stage.Clock.SetNow(new DateTimeOffset(2026, 12, 24, 22, 0, 0, TimeSpan.Zero));
        OpenLevel();
        foreach (var step in events.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (step == "w") WatchVideo(Ads.ShowGameRewardVideo);
            else if (step == "c") Ads.NormalVideoIsAvailable();
            else if (step[0] is '+' or '-') Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(int.Parse(step)));
            else PlayFor(int.Parse(step));
        }
        Dialogs.CloseCurrentDialog();
        Assert.Equal(isAvailable, Ads.GameVideoIsAvailable());
    }

    [Fact]
    public void WrongWordsOfferAVideoUntilItWasDeclinedTwice()
    {
        OpenLevel();
        var offers = new List<int>();
        // With FirstWrongTimes 3 and RepeatInterval 2, offers are due at the wrong words 3, 5, 7
        // and 9. MaxShowTimesPerLevel 2 stops them after 5, so the loop has to run beyond 7 to
        // prove the limit.
        for (var wrong = 1; wrong <= 9; wrong++)
        {
            LevelMaster.Instance.gamePtr.AnswerCheckQueue("XXX");
            PlayFor(0.6f);
            if (CurrentDialogType != DialogType.WrongWordRewardVideoDialog) continue;
            offers.Add(wrong);
            CurrentDialog!.CloseButton();
            PlayFor(0.6f);
        }
        Assert.Equal([3, 5], offers);

        // Clearing the count of this level and choosing 7, which is 3 + 2 * 2, makes an offer due
        // again. The connection and the balance are then the only things that change between the
        // checks.
        Player.PlayerData.WrongWordVideoShowTimesOneLevel = 0;
        Player.PlayerData.WordWrongTimes = 7;
        Assert.True(Ads.WrongWordVideoIsAvailable());
        PlatformUtil.ForceOffline = true;
        Assert.False(Ads.WrongWordVideoIsAvailable());

        PlatformUtil.ForceOffline = false;
        // A single coin ends the offer, so the balance before it has to lie exactly at the limit
        // set by MinCoin. A different starting balance would break this check or the one that
        // expects an offer.
        Player.CurrencyData.CreditBalance(1);
        Assert.False(Ads.WrongWordVideoIsAvailable());
    }

    [Fact]
    public void VideoThatCannotBeShownDoesNotCount()
    {
        OpenLevel();
        // The dialog is opened while the game is online and the connection is cut afterwards, so
        // the tap on "Watch" meets a state that has changed since the offer.
        Dialogs.ShowDialog(DialogType.WrongWordRewardVideoDialog);
        PlayFor(1);
        PlatformUtil.ForceOffline = true;
        Tap(Stage.World.FindDeep("Watch")!);
        PlayFor(6);
        Assert.Equal(0, Player.PlayerData.VideoShowTimes);
        Assert.False(TestAdLibrary.IsShowing);

        PlatformUtil.ForceOffline = false;
        // The pause of 60 seconds has not passed, so this also shows that the refused video
        // started no pause.
        Assert.True(Ads.GameVideoIsAvailable());

        TestAdLibrary.ShouldFail = true;
        Ads.ShowGameRewardVideo();
        PlayFor(6);
        Assert.Equal(0, Player.PlayerData.VideoShowTimes);
        // Exactly one failure is expected after two attempts: the library's error counts, while
        // the earlier attempt without a connection does not.
        Assert.Equal(1, Player.PlayerData.VideoShowFailTimes);
        Assert.False(TestAdLibrary.IsShowing);
    }

    [Fact]
    public void VideoRewardIsCreditedBeforeItIsShown()
    {
        OpenLevel();
        var coins = Player.CurrencyData.CurrentBalance;
        var hidden = LevelMaster.Instance.gamePtr.GetUnShowedCells().Count;
        var events = new List<string>();
        AdEvents.OnAdDisplayedEvent += _ => events.Add("displayed");
        // The balance is read inside the handler, so "rewarded 25" proves that the coins were
        // already credited when the event arrived, before the video closed and the Gift dialog
        // appeared.
        AdEvents.OnVideoAdRewardedEvent += _ => events.Add($"rewarded {Player.CurrencyData.CurrentBalance - coins}");
        AdEvents.OnAdClosedEvent += _ => events.Add("closed");
        Ads.ShowGameRewardVideo();
        // Showing a video only starts it. The events arrive in later frames, so none may be raised
        // within the call.
        Assert.Empty(events);

        PlayFor(5.3f);
        Assert.Equal(["displayed", "rewarded 25", "closed"], events);
        Assert.Equal(DialogType.Gift, CurrentDialogType);
        Dialogs.CloseCurrentDialog();
        PlayFor(1);

        // With RewardHint set, this video uncovers one cell and leaves the coins at the earlier
        // 25. It starts little more than a second after the first video, so the pause between
        // videos does not hold back this call.
        WatchVideo(() => Ads.ShowWrongWordRewardVideo(null));
        Assert.Equal(hidden - 1, LevelMaster.Instance.gamePtr.GetUnShowedCells().Count);
        Assert.Equal(coins + 25, Player.CurrencyData.CurrentBalance);
        Assert.Equal(25, Player.PropStatisticsData.Reward.Coins);
    }

    /// <summary>The computer sleeps during a video, and the game returns to the title. The reward is credited when the video ends.</summary>
    [Theory]
    [InlineData(AdManager.REWARD_Bee, 2)]
    [InlineData(AdManager.REWARD_WrongWord, 1)]
    [InlineData(AdManager.REWARD_HalloweenLife, 1)]
    public void VideoRewardIsCreditedAfterItsSceneWasClosed(string place, int count)
    {
        OpenLevel();
        Assert.True(place switch
        {
            AdManager.REWARD_Bee => Ads.ShowBeeRewardVideo(),
            AdManager.REWARD_WrongWord => Ads.ShowWrongWordRewardVideo(null),
            _ => Ads.ShowHalloweenLifeRewardVideo(),
        });

        PlayFor(1);
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntilScene(SceneNames.Login);
        Assert.True(TestAdLibrary.IsShowing);

        // The values are taken after the return to the title but before the video ends, so the
        // difference contains just its reward. Adding hints and lives lets one assertion serve all
        // three places, which is why the lives start from 0.
        Player.PlayerData.HalloweenLifeCount = 0;
        var before = CUtils.GetRemainAllHint();
        PlayFor(6);
        Assert.Equal(count, CUtils.GetRemainAllHint() - before + Player.PlayerData.HalloweenLifeCount);
    }

    /// <param name="shopVisits">How often the player has opened the shop.</param>
    /// <param name="hasRemovedAds">Whether the player has bought "No ads".</param>
    /// <param name="isShown">Whether an interstitial is shown after a level.</param>
    [Theory]
    [InlineData(29, 0, false, false)]
    [InlineData(30, 0, false, false)]
    [InlineData(31, 0, false, true)]
    [InlineData(10, 3, false, true)]
    [InlineData(31, 3, true, false)]
    public void InterstitialsFollowTheConfiguration(int level, int shopVisits, bool hasRemovedAds, bool isShown)
    {
        // The cases show that level 30 itself is still free of interstitials and 31 is not, that
        // three shop visits suffice at a lower level, and that "No ads" overrides both.
        OpenLevel(level);
        Player.PlayerData.OpenShopTimes = shopVisits;
        Player.PlayerData.IsRemoveAd = hasRemovedAds;
        Ads.ShowInterstitial(AdManager.Location_PassLevel);
        PlayFor(1);
        Assert.Equal(isShown, TestAdLibrary.IsShowing);
        Assert.Equal(isShown ? 1 : 0, Player.AdData.InterstitialAdDisplayCount);
        PlayFor(6);
        // An interstitial must not use up the pause or the limit of the reward videos.
        Assert.True(Ads.NormalVideoIsAvailable());
    }

    /// <summary>A notice, for example about a completed quest, would not be seen during a video.</summary>
    [Fact]
    public void NoticeWaitsForTheEndOfAVideo()
    {
        OpenLevel();
        TestAdLibrary.Show(AdKind.rewardVideo);
        Notice.Instance!.ShowMessage("a", "LEVEL", "");
        var notice = Stage.World.FindDeep("Notice")!;
        while (TestAdLibrary.IsShowing)
        {
            // A positive Y is the notice's waiting position; it has come into view once Y is
            // negative. Checking every frame catches a notice that appears only briefly during the
            // video.
            Assert.True(notice.Y > 0);
            PlayFrame();
        }

        PlayUntil(() =>
        {
            Dialogs.CloseCurrentDialog();
            return notice.Y < 0;
        });
    }

    [Fact]
    public void InterstitialsKeepThePauseOfTheLibrary()
    {
        OpenLevel(40);
        TestAdLibrary.PauseMinutes = 20;
        TestAdLibrary.HasBanner = false;
        // Level 40 is high enough for a banner, so its absence after this event comes from the
        // library having none.
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataLocalInit);
        Assert.Null(Stage.Persistent.Find("Banner"));
        Assert.False(Ads.IsBannerAvailable());

        var shown = 0;
        for (var minute = 0; minute < 65; minute++)
        {
            Ads.ShowInterstitial(AdManager.Location_PassLevel);
            // One attempt is followed by 60 steps of one second, so each round of the outer loop
            // is a minute.
            for (var i = 0; i < 60; i++) PlayFrame(1);
            if (Player.AdData.InterstitialAdDisplayCount == shown) continue;
            shown++;
            // The pause also applies before the first interstitial. The three are expected in
            // minutes 20 to 21, 40 to 42 and 60 to 63, with one minute of tolerance for each
            // round, and a fourth cannot fall within the 65 minutes.
            Assert.InRange(minute, shown * 20, shown * 21);
        }
        Assert.Equal(3, shown);
    }

    [Fact]
    public void BannerMovesTheBoardUntilItIsRemoved()
    {
        OpenLevel(19);
        var board = LevelMaster.Instance.gamePtr.Node;
        var wheel = LevelMaster.Instance.gamePtr.Wheel.Node;
        var before = (BoardPosition: board.WorldPosition, BoardSize: board.RealSize, WheelPosition: wheel.WorldPosition);
        Assert.Null(Stage.Persistent.Find("Banner"));

        // This raises the level from 19 to 20, which is BannerBeginLevel. Unlike the level for
        // interstitials, this one is included. The event makes the game decide about the banner
        // again.
        Player.LevelData.UnlockedLevel++;
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataLocalInit);
        PlayFrame();
        Assert.NotNull(Stage.Persistent.Find("Banner"));
        Assert.True(wheel.WorldPosition.Y > before.WheelPosition.Y);
        Assert.True(board.RealSize.Y < before.BoardSize.Y);

        EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        Assert.Null(Stage.Persistent.Find("Banner"));
        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        Assert.NotNull(Stage.Persistent.Find("Banner"));

        Player.PlayerData.IsRemoveAd = true;
        EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        PlayFrame();
        Assert.Null(Stage.Persistent.Find("Banner"));
        // The comparison is exact, so removing the banner has to restore the layout completely,
        // without leftover offsets.
        Assert.Equal(before, (board.WorldPosition, board.RealSize, wheel.WorldPosition));
    }

    /// <summary>These maps show a banner although the player's level in the word game is too low for one there.</summary>
    [Theory]
    [InlineData(SceneNames.ButterflyMap, "Pager")]
    [InlineData(SceneNames.HolidayMap, "Help")]
    public void BannerMovesTheMapsOfGardensAndHalloween(string map, string lowestNode)
    {
        OpenLevel(10);
        LoadScene(map);
        PlayUntil(() => Stage.Scenes.Active == map && Stage.Persistent.Find("Banner") is not null);
        var node = Stage.World.FindDeep(lowestNode)!;
        // The height is measured with the banner present, because the test compares it with the
        // lower position after removal.
        var heightAboveBanner = node.WorldPosition.Y;
        Player.PlayerData.IsRemoveAd = true;
        EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        PlayFrame();
        Assert.Null(Stage.Persistent.Find("Banner"));
        Assert.True(node.WorldPosition.Y < heightAboveBanner);
    }

    /// <summary>A tutorial on the map introduces the gardens. The banner must not cover it.</summary>
    [Fact]
    public void BannerIsHiddenDuringTheTutorialOnTheMap()
    {
        OpenLevel();
        LoadScene(SceneNames.Map);
        PlayUntil(static () => Stage.World.FindDeep(nameof(HalloweenGuid))?.FindDeep("Board") is not null);
        Assert.Null(Stage.Persistent.Find("Banner"));
        PlayFor(1);
        // The tap ends the tutorial, and the banner must be back without another frame being
        // played.
        Tap((20, 20));
        Assert.NotNull(Stage.Persistent.Find("Banner"));
    }

    [Theory]
    [InlineData(AdManager.REWARD_GAME, "main_game_video")]
    [InlineData(AdManager.REWARD_SHOP, "main_hint2_video")]
    [InlineData(AdManager.REWARD_WrongWord, "main_wrong_video")]
    [InlineData("Tile_Reward_Undo", "Tile_Reward_Undo_PlayScene1080P")]
    public void ReportsNameThePlaceOfAVideo(string place, string path)
    {
        OpenLevel();
        StoreDialog.Open(StoreDialog.OpenSource.SpecificHint);
        Assert.Equal(path, AdManager.GetVideoEnterPathName(place));
    }

    [Fact]
    public void MessagesOfTheAdLibraryAreParsedLeniently()
    {
        // The values arrive as text: "no" becomes false, "7" becomes a number, and the error code
        // "x", which is no number, becomes 0 while its description is kept.
        var full = AdEvents.ParseParam(
            """{"callback_result":"no","available":"true","adType":"banner","error_code":"x","error_description":"bad","placement_id":"1","placement_name":"a","placement_reward_name":"b","placement_reward_amount":"7"}""");
        Assert.False(full.callbackResult);
        Assert.True(full.available);
        Assert.Equal("banner", full.adType);
        Assert.Equal("", full.platform);
        Assert.Equal(new AdError(0, "bad"), full.error);
        Assert.Equal(new RewardVideoPlacement("a", "b", 7), full.placement);
        Assert.True(AdEvents.ParseParam("").callbackResult);
        // Parsing needs no game, but the callbacks below act on a running one. Neither a message
        // with only an id nor text that is not JSON may throw or count as a watched video.
        StartGame();
        AdEvents.Instance.onUserEarnedReward("{\"placement_id\":\"1\"}");
        AdEvents.Instance.onUserEarnedReward("no text");
        Assert.Equal(0, Player.PlayerData.VideoShowTimes);
    }
}
