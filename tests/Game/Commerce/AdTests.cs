namespace Quillet.Tests;

/// <summary>Videos and ads, by the rules and by mistake.</summary>
public sealed class AdTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;
    private static DialogType? Showing => DialogController.instance?.current?.dialogType;

    private static readonly UserConfigADs Rules = new()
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

    private static void Enter(int level = 30)
    {
        (TestAdLibrary.PauseMinutes, TestAdLibrary.HasBanner) = (0, true);
        StartGame();
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig { ConfigADs = Rules });
        TestLevel.Open($"{level}");
        PlayFor(5);
        DialogController.instance!.CloseCurrentDialog();
        LevelMaster.instance.userGuide!.InitUserGuide(UserGuid.GuideType.None);
        PlayFor(1);
    }

    private static void Watch(Func<bool> show)
    {
        Assert.True(show());
        PlayFor(6);
    }

    /// <summary>In turn: "w" a video is watched, "60" seconds pass, "+4" hours too, "-4" the clock is set back, "c" somebody asks for a video.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("w", false)]
    [InlineData("w 50", false)]
    [InlineData("w 60", true)]
    // The pause doesn't care for the clock.
    [InlineData("w +4", false)]
    [InlineData("w -4 60", true)]
    [InlineData("w 60 w 60 w 60", false)]
    [InlineData("w 60 w 60 w 60 +4", true)]
    // Over midnight, and after a clock that was set back: a period lasts as long as ever.
    [InlineData("w 60 w 60 w 60 +3", false)]
    [InlineData("w 60 w 60 w 60 -30 +3", false)]
    [InlineData("w 60 w 60 w 60 -30 c +4", true)]
    public void APlaceHasItsPauseAndAllTogetherACap(string events, bool offered)
    {
        Stage.Clock.SetNow(new DateTimeOffset(2026, 12, 24, 22, 0, 0, TimeSpan.Zero));
        Enter();
        foreach (var one in events.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (one == "w") Watch(Ads.ShowGameRewardVideo);
            else if (one == "c") Ads.NormalVideoIsAvailable();
            else if (one[0] is '+' or '-') Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(int.Parse(one)));
            else PlayFor(int.Parse(one));
        }
        DialogController.instance!.CloseCurrentDialog();
        Assert.Equal(offered, Ads.GameVideoIsAvailable());
    }

    [Fact]
    public void WrongWordsBringHelpUntilItIsRefusedTooOften()
    {
        Enter();
        var offers = new List<int>();
        for (var wrong = 1; wrong <= 9; wrong++)
        {
            LevelMaster.instance.gamePtr.AnswerCheckQueue("XXX");
            PlayFor(0.6f);
            if (Showing != DialogType.WrongWordRewardVideoDialog) continue;
            offers.Add(wrong);
            DialogController.instance!.current!.CloseButton();
            PlayFor(0.6f);
        }
        Assert.Equal([3, 5], offers);
        Player.PlayerData.WrongWordVideoShowTimesOneLevel = 0;
        Player.PlayerData.WordWrongTimes = 7;
        Assert.True(Ads.WrongWordVideoIsAvailable());
        PlatformUtil.ForceOffline = true;
        Assert.False(Ads.WrongWordVideoIsAvailable());
        PlatformUtil.ForceOffline = false;
        Player.CurrencyData.CreditBalance(1);
        Assert.False(Ads.WrongWordVideoIsAvailable());
    }

    [Fact]
    public void ANetworkThatGoesWhileAnOfferIsOpenBringsAWordAndCountsNothing()
    {
        Enter();
        DialogController.instance!.ShowDialog(DialogType.WrongWordRewardVideoDialog);
        PlayFor(1);
        PlatformUtil.ForceOffline = true;
        Tap(Stage.World.FindDeep("Watch")!);
        PlayFor(6);
        Assert.Equal((0, false), (Player.PlayerData.VideoShowTimes, TestAdLibrary.IsShowing));
        PlatformUtil.ForceOffline = false;
        Assert.True(Ads.GameVideoIsAvailable());

        TestAdLibrary.ShouldFail = true;
        Ads.ShowGameRewardVideo();
        PlayFor(6);
        Assert.Equal((0, 1, false), (Player.PlayerData.VideoShowTimes, Player.PlayerData.VideoShowFailTimes, TestAdLibrary.IsShowing));
    }

    [Fact]
    public void WhatAVideoBringsIsThePlayersBeforeItIsShown()
    {
        Enter();
        var (coins, hidden) = (Player.CurrencyData.CurrentBalance, LevelMaster.instance.gamePtr.GetUnShowedCells().Count);
        var seen = new List<string>();
        AdEvents.OnAdDisplayedEvent += (_, _, _, _) => seen.Add("displayed");
        AdEvents.OnVideoAdRewardedEvent += (_, _, _) => seen.Add($"rewarded {Player.CurrencyData.CurrentBalance - coins}");
        AdEvents.OnAdClosedEvent += (_, _, _, _) => seen.Add("closed");
        Ads.ShowGameRewardVideo();
        Assert.Empty(seen);
        PlayFor(5.3f);
        Assert.Equal(["displayed", "rewarded 25", "closed"], seen);
        Assert.Equal(DialogType.Gift, Showing);
        DialogController.instance!.CloseCurrentDialog();
        PlayFor(1);

        Watch(() => Ads.ShowWrongWordRewardVideo(null));
        Assert.Equal(hidden - 1, LevelMaster.instance.gamePtr.GetUnShowedCells().Count);
        Assert.Equal((coins + 25, 25), (Player.CurrencyData.CurrentBalance, Player.PropStatisticsData.Reward.coin));
    }

    /// <summary>The computer has slept over its last seconds, and the game has begun anew at the title.</summary>
    [Theory]
    [InlineData(AdManager.REWARD_Bee, 2)]
    [InlineData(AdManager.REWARD_WrongWord, 1)]
    [InlineData(AdManager.REWARD_HalloweenLife, 1)]
    public void WhatAVideoBringsComesAlsoWhereItsSceneHasGone(string place, int count)
    {
        Enter();
        Assert.True(place switch
        {
            AdManager.REWARD_Bee => Ads.ShowBeeRewardVideo(),
            AdManager.REWARD_WrongWord => Ads.ShowWrongWordRewardVideo(null),
            _ => Ads.ShowHalloweenLifeRewardVideo(),
        });
        PlayFor(1);
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
        Assert.True(TestAdLibrary.IsShowing);
        Player.PlayerData.HalloweenLifeCount = 0;
        var before = CUtils.GetRemainAllHint();
        PlayFor(6);
        Assert.Equal(count, CUtils.GetRemainAllHint() - before + Player.PlayerData.HalloweenLifeCount);
    }

    /// <summary>The newest level, visits to the shop, whether ads were bought off, and what comes after a level.</summary>
    [Theory]
    [InlineData(29, 0, false, false)]
    [InlineData(30, 0, false, false)]
    [InlineData(31, 0, false, true)]
    [InlineData(10, 3, false, true)]
    [InlineData(31, 3, true, false)]
    public void AdsComeBetweenLevelsByTheRules(int level, int visits, bool removed, bool comes)
    {
        Enter(level);
        (Player.PlayerData.OpenShopTimes, Player.PlayerData.IsRemoveAd) = (visits, removed);
        Ads.ShowInterstitial(AdManager.Location_PassLevel);
        PlayFor(1);
        Assert.Equal(comes, TestAdLibrary.IsShowing);
        Assert.Equal(comes ? 1 : 0, Player.AdData.InterstitialAdDisplayCount);
        PlayFor(6);
        Assert.True(Ads.NormalVideoIsAvailable());
    }

    /// <summary>Such as that a quest is done.</summary>
    [Fact]
    public void ANoticeWaitsForTheEndOfAVideo()
    {
        Enter();
        TestAdLibrary.Show(AdKind.rewardVideo);
        Notice.instance!.ShowMessage("a", "LEVEL", "");
        var notice = Stage.World.FindDeep("Notice")!;
        for (; TestAdLibrary.IsShowing; PlayFrame()) Assert.True(notice.Y > 0);
        PlayUntil(() =>
        {
            DialogController.instance!.CloseCurrentDialog();
            return notice.Y < 0;
        });
    }

    [Fact]
    public void AnAdThatNobodyAskedForComesOnceInTwentyMinutesAndNoBanner()
    {
        Enter(40);
        (TestAdLibrary.PauseMinutes, TestAdLibrary.HasBanner) = (20, false);
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataLocalInit);
        Assert.Equal((null, false), (Stage.Persistent.Find("Banner"), Ads.IsBannerAvailable()));
        var seen = 0;
        for (var minute = 0; minute < 65; minute++)
        {
            Ads.ShowInterstitial(AdManager.Location_PassLevel);
            for (var i = 0; i < 60; i++) PlayFrame(1);
            if (Player.AdData.InterstitialAdDisplayCount == seen) continue;
            Assert.InRange(minute, ++seen * 20, seen * 21);
        }
        Assert.Equal(3, seen);
    }

    [Fact]
    public void TheBannerTakesRoomAndGivesItBack()
    {
        Enter(19);
        var (board, wheel) = (LevelMaster.instance.gamePtr.Node, LevelMaster.instance.gamePtr._pan.Node);
        var before = (board.WorldPosition, board.RealSize, wheel.WorldPosition);
        Assert.Null(Stage.Persistent.Find("Banner"));

        Player.LevelData.UnlockedLevel++;
        EventDispatcher.TriggerEvent(GlobalEvents.BusinessConfigDataLocalInit);
        PlayFrame();
        Assert.NotNull(Stage.Persistent.Find("Banner"));
        Assert.True(wheel.WorldPosition.Y > before.Item3.Y && board.RealSize.Y < before.RealSize.Y);
        EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        Assert.Null(Stage.Persistent.Find("Banner"));
        EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        Assert.NotNull(Stage.Persistent.Find("Banner"));

        Player.PlayerData.IsRemoveAd = true;
        EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        PlayFrame();
        Assert.Null(Stage.Persistent.Find("Banner"));
        Assert.Equal(before, (board.WorldPosition, board.RealSize, wheel.WorldPosition));
    }

    /// <summary>They count levels of their own. On the road there is none yet.</summary>
    [Theory]
    [InlineData(SceneNames.ButterflyMap, "Pager")]
    [InlineData(SceneNames.HolidayMap, "Help")]
    public void TheBannerTakesRoomOnTheMapsOfTheGardensAndTheNights(string map, string lowest)
    {
        Enter(10);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(map);
        PlayUntil(() => Stage.Scenes.Active == map && Stage.Persistent.Find("Banner") is not null);
        var place = Stage.World.FindDeep(lowest)!;
        var lifted = place.WorldPosition.Y;
        Player.PlayerData.IsRemoveAd = true;
        EventDispatcher.TriggerEvent(GlobalEvents.RemoveAd);
        PlayFrame();
        Assert.Null(Stage.Persistent.Find("Banner"));
        Assert.True(place.WorldPosition.Y < lifted);
    }

    /// <summary>The first visit to the map shows where they are.</summary>
    [Fact]
    public void TheBannerIsAwayWhileTheGardensAreShown()
    {
        Enter();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => Stage.World.FindDeep(nameof(HalloweenGuid))?.FindDeep("Board") is not null);
        Assert.Null(Stage.Persistent.Find("Banner"));
        PlayFor(1);
        Tap((20, 20));
        Assert.NotNull(Stage.Persistent.Find("Banner"));
    }

    [Theory]
    [InlineData(AdManager.REWARD_GAME, "main_game_video")]
    [InlineData(AdManager.REWARD_SHOP, "main_hint2_video")]
    [InlineData(AdManager.REWARD_WrongWord, "main_wrong_video")]
    [InlineData("Tile_Reward_Undo", "Tile_Reward_Undo_PlayScene1080P")]
    public void ReportsNameTheWayToAVideo(string place, string path)
    {
        Enter();
        StoreDialog.Open(StoreDialog.OpenSource.SpecificHint);
        Assert.Equal(path, AdManager.GetVideoEnterPathName(place));
    }

    [Fact]
    public void WhatTheLibrarySendsIsReadAsFarAsItCanBe()
    {
        var full = AdEvents.ParseParam(
            """{"callback_result":"no","available":"true","adType":"banner","error_code":"x","error_description":"bad","placement_id":"1","placement_name":"a","placement_reward_name":"b","placement_reward_amount":"7"}""");
        Assert.Equal((false, true, "banner", "", new AdError(0, "bad"), new RewardVideoPlacement("a", "b", 7)),
            (full.callbackResult, full.available, full.adType, full.platform, full.error, full.placement));
        Assert.True(AdEvents.ParseParam("").callbackResult);
        StartGame();
        AdEvents.Instance.onUserEarnedReward("{\"placement_id\":\"1\"}");
        AdEvents.Instance.onUserEarnedReward("no text");
        Assert.Equal(0, Player.PlayerData.VideoShowTimes);
    }
}
