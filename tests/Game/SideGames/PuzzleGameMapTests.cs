/*
 * Plays through the map of the puzzle games: its levels, gifts, plane, hearts and shop, and the
 * pages that lead into and out of a level. Most tests enter a game, skip the tutorials and set the
 * progress in Hub directly. The map doesn't notice such changes by itself, so RebuildMap has to
 * follow before its buttons or plane are checked. Payments are tested by pressing a button several
 * times without a frame in between, and then comparing coins, hearts or props. Restarting the game
 * shows what was really saved.
 */
using Quillet.Game.SideGames;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The map of the puzzle games with its levels and gifts, and the dialogs around a level.</summary>
public class PuzzleGameMapTests : SideGameTest
{
    /// <summary>
    /// Searched anew at each use, because the map may have been built again in the meantime.
    /// </summary>
    private static JourneyMap Map => Pages.Node.FindDeep<JourneyMap>()!;

    private static Button FindButton(string name) => (Button)Pages.Current!.Node.FindDeep(name)!;

    /// <summary>
    /// The current level can go back, but the highest one reached can't. After 8 and then 5,
    /// CurLevel is 5 and MaxReachLevel stays 8.
    /// </summary>
    private static void SetLevel(int level)
    {
        Hub.CurLevel = level;
        Hub.MaxReachLevel = Math.Max(Hub.MaxReachLevel, level);
    }

    private static void RebuildMap() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);

    /// <summary>
    /// The progress seen after this comes from what the game has saved.
    /// </summary>
    private void RestartAndEnter(int playMode = Tiles)
    {
        Restart();
        EnterPuzzleGame(playMode);
    }

    /// <summary>The player can leave during the first tutorial, without having to play a level.</summary>
    [Fact]
    public void EscapeLeavesTheMapDuringATutorial()
    {
        EnterPuzzleGame();
        // Waits for the unlocked input as well, since a key pressed during the lock could be lost.
        PlayUntil(static () => Pages.Guide is not null && !Stage.Input.IsLocked);
        // The tutorial lies over the map, so one press is needed for each of the two.
        for (var layer = 0; layer < 2; layer++)
        {
            PressEscape();
        }
        PlayUntilScene(SceneNames.Map);
    }

    /// <summary>Opens the pages around a level, and leaves each of them with its button or with the back key.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EachPageCanBeOpenedAndLeft(bool usesBackKey)
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        SkipLevelTutorials();
        // A guide may be open already, and turning off the tutorials doesn't close that one.
        Pages.Guide?.Skip();
        // The shop opens together with the games, and the page that sells hearts only if some are missing.
        SetNewestLevel(21);
        Hearts.SetCount(3);
        OpenAndLeave("Rules", "UITileRules", "GotIt");
        OpenAndLeave("Hearts", "UITileStamina", "Close");
        OpenAndLeave("Shop", "UITilePropShop", "Close");

        EnterLevel(1);
        CurrentRun.Lose(SlotFullPageMode.Failed, 3);
        WaitForPages();
        // The page of a loss isn't left straight to the map. Its left button leads to another
        // page, and that one returns to the map.
        OpenAndLeave("LeftBtn", "UITileGameFail", "Claim");

        EnterLevel(1);
        CurrentRun.Win();
        WaitForPages();
        Leave("UITileGameSuccess", "Claim");
        Assert.Equal("UITileGameStart", CurrentPage);

        ReachLevel(Hub.EndLevelId + 1);
        // A gift that is still closed opens by itself on the map and would get in the way of the
        // button.
        Hub.OpenedGifts = [.. Enumerable.Range(1, Hub.EndLevelId)];
        TapButton("Play");
        // With all levels finished there is no map of the game to return to, so this page leaves
        // the puzzle games altogether. That is why OpenAndLeave isn't used here.
        Leave("UITileGameAllLevelFinish", "Level");
        PlayUntilScene(SceneNames.Map);

        void OpenAndLeave(string openButton, string page, string closeButton)
        {
            TapButton(openButton);
            Leave(page, closeButton);
            Assert.Equal("UITileGameStart", CurrentPage);
        }

        void Leave(string page, string button)
        {
            Assert.Equal(page, CurrentPage);
            if (usesBackKey) PressEscape();
            else TapButton(button);
            WaitForPages();
        }

        static void TapButton(string name)
        {
            // Pages lock the input while they change, and a tap in that time would be lost.
            PlayUntil(static () => !Stage.Input.IsLocked);
            Tap(FindButton(name));
            WaitForPages();
        }
    }

    [Fact]
    public void GiftIsPaidOnceHoweverOftenItIsTapped()
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        Hub.OpenedGifts = [];
        // At level 6 the gift of level 5 is due.
        SetLevel(6);
        var coins = Coins;
        RebuildMap();
        // All 20 calls come in the same frame, before the map can hide or replace the gift.
        for (var i = 0; i < 20; i++) (Map.FindLevelButton(5) as UIMapItemCheck)!.OpenGift();
        // The expected coins are read from the reward of level 5, so the test holds for other
        // amounts too.
        var gift = TileRewardItemData.ParsePrizes(AppFacade.Instance.ConfigManager.GetTileLevelConfigById(5)!.CheckpointReward)
            .Find(static prize => prize.Kind == PrizeKind.Coins).Count;
        Assert.Equal(coins + gift, Coins);
        Assert.Equal(5, Assert.Single(Hub.OpenedGifts));

        // The game is restarted while the gift opens.
        RestartAndEnter();
        SkipMapTutorials();
        PlayFor(4);
        Assert.Equal(coins + gift, Coins);
        // After the restart no gift is waiting, so the opened one can't be paid a second time.
        Assert.Empty(Hub.CheckPointGifts());
        // Level 10 isn't reached yet at level 6, so its gift stays closed.
        Assert.False(Hub.TryOpenGift(10, out _));
    }

    /// <summary>In the memory game the player can earn missing stars in this way.</summary>
    [Fact]
    public void LevelWithAnOpenedGiftCanBePlayedAgain()
    {
        EnterPuzzleGame(Memory);
        SkipMapTutorials();
        Hub.OpenedGifts = [];
        SetLevel(6);
        RebuildMap();
        // The gift of level 5 opens without a tap once the map is rebuilt. Its page has to be
        // closed before the level can be pressed.
        PlayUntil(static () => CurrentPage == "UITileGameReward");
        WaitForPages();
        Pages.Current!.CloseButton();
        WaitForPages();
        Map.FindLevelButton(5)!.Press();
        WaitForPages();
        Assert.Equal("UITileMapReplayPopup", CurrentPage);
    }

    [Fact]
    public void TutorialLeadsToALevelWithMissingStars()
    {
        EnterPuzzleGame(Memory);
        SkipMapTutorials();
        // Turned on after SkipMapTutorials, which would switch it off again.
        Hub.CanGuideRepeatPlay = true;
        // Level 1 is passed but lacks stars, which is what the tutorial looks for.
        Hub.RewardsAlreadyGet = new() { [1] = 2 };
        SetLevel(2);
        EnterLevel(2);
        Hub.OpenGameStartPage(new(OpenReason.LevelPass));
        PlayUntil(static () => Pages.Guide is not null && !Stage.Input.IsLocked);
        // A real tap is used instead of Press, so the guide has to let it through to the level.
        Tap(Map.FindLevelButton(1)!);
        WaitForPages();
        Assert.Equal("UITileMapReplayPopup", CurrentPage);
    }

    [Fact]
    public void PlaneFliesBackToTheLastGiftAfterALoss()
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        Hub.OpenedGifts = [5];
        // Level 5 is the last gift that was reached, and thus the place to which a loss leads
        // back.
        Hub.CurCheckLevel = 5;
        SetLevel(8);
        RebuildMap();
        PlayFor(4);
        // The plane needs a few seconds to fly, so its level is checked after the wait.
        Assert.Equal(8, JourneyMap.PlaneLevel);

        SetLevel(5);
        RebuildMap();
        PlayFor(4);
        Assert.Equal(5, JourneyMap.PlaneLevel);
        // Falling back to 5 doesn't lock the levels up to 8 again, and the gift of level 5 isn't
        // offered anew.
        Assert.Equal(8, JourneyMap.LastUnlockedLevel);
        Assert.False(Hub.HasGift(5));
        Assert.False(Stage.Input.IsLocked);
    }

    /// <summary>The service decides how many levels there are. The map is also rebuilt while the plane flies.</summary>
    [Theory]
    [InlineData(7)]
    [InlineData(25)]
    [InlineData(30)]
    [InlineData(60)]
    public void MapOfAnyLengthCanBeScrolledToBothEnds(int count)
    {
        // A play mode without shipped levels. The rows of a shipped game would be merged with its
        // own levels, and the map wouldn't have exactly the wanted length.
        const int newPlayMode = 6;
        StartGame(prepare: () =>
        {
            GoOnline();
            LocalService.Faults["/TileConfig/tile_version.txt"] = Fault.RespondWith("""{"1":4}""");
            // Each fifth level is a checkpoint with a gift, so 7 levels have one and 30 have six.
            var levels = Enumerable.Range(1, count)
                .Select(static id => $$"""{"Id":{{id}},"Chessboard":"1","Checkpoint":{{(id % 5 == 0 ? 1 : 0)}},"CheckpointReward":"10000,50;"}""");
            LocalService.Faults["/TileConfig/tile_level_config.txt"] =
                Fault.RespondWith($$"""{"{{newPlayMode}}":[{{string.Join(",", levels)}}]}""");
        });
        // The table has to arrive before the week opens and the map asks for its length.
        PlayFor(2);
        // The week finds its game by play mode, so the game has to be in the list first.
        SideGame.All.Add(new SixthGame(newPlayMode));
        AppFacade.Instance.ActivityManager.OpenTestWeek(newPlayMode);
        OpenStartPage();
        SkipMapTutorials();
        Assert.Equal(count, Hub.EndLevelId);

        // The plane flies to the last level first and then all the way back to the first.
        foreach (var level in new[] { count, 1 })
        {
            ReachLevel(level);
            Hub.OpenedGifts = [.. Enumerable.Range(1, count)];
            RebuildMap();
            // The map is rebuilt 1.2 seconds after the first time, while the plane is still on its
            // way. It has to arrive nevertheless and release the input.
            PlayFor(1.2f);
            RebuildMap();
            PlayFor(3);
            Assert.Equal(level, JourneyMap.PlaneLevel);
            Assert.False(Stage.Input.IsLocked);
            var scroll = Map.FindDeep<Scroller>()!;
            for (var share = 0f; share <= 1; share += 0.05f)
            {
                scroll.ScrollProgress = share;
                PlayFrame();
                PlayFrame();
                // The visible levels must follow each other without a gap: 3, 4, 5 and 6 equal a
                // range of four from 3. If none were visible, reading the first one would fail the
                // test.
                var visibleLevels = Enumerable.Range(1, count).Where(id => Map.FindLevelButton(id) is { ActiveInHierarchy: true }).ToArray();
                Assert.Equal(Enumerable.Range(visibleLevels[0], visibleLevels.Length), visibleLevels);
            }
        }
    }

    /// <summary>
    /// Provides just what the map needs. It takes the name of the tile game and opens no page for a
    /// level.
    /// </summary>
    private sealed class SixthGame(int playMode) : SideGame
    {
        public override int PlayMode => playMode;
        public override string Name => "tiles";
        public override string LevelSheet => "";
        public override int RulesTextId => 95018;
        public override int StartTextId => 95027;
        public override void OpenLevelPage(LevelRun run) { }
    }

    [Theory]
    [InlineData(199, 199, 0)]
    [InlineData(200, 0, 1)]
    public void HeartCostsTwoHundredCoins(int coins, int coinsAfter, int hearts)
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        Hearts.SetCount(0);
        Coins = coins;
        Hub.EnterLevel();
        WaitForPages();
        Assert.Equal("UITileStamina", CurrentPage);
        var buyButton = FindButton("Buy");
        // Three presses in a row buy one heart at most. With 200 coins the first takes them all,
        // and with 199 the shop opens instead.
        for (var i = 0; i < 3; i++) buyButton.Press();
        WaitForPages();
        Assert.Equal(coinsAfter, Coins);
        Assert.Equal(hearts, Hearts.Count);
        Assert.Equal(coins < 200 ? DialogType.Shop : null, CurrentDialog?.dialogType);
    }

    /// <summary>A heart comes back while the page that sells hearts is open. All displays of hearts are updated.</summary>
    [Fact]
    public void RecoveredHeartIsShownEverywhere()
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        while (Hearts.Count > 0) TilePropManager.Instance.UseProp(TileGamePropId.TILE_HEART_ID, 1);
        Hub.EnterLevel();
        WaitForPages();
        // Two displays are found, one on the map and one on the page that sells hearts.
        Assert.Equal(["0", "0"], GetHeartTexts(Pages.Node));
        // Plays 31 frames of a minute each, just over the half hour in which a heart returns.
        for (var minutes = 0; minutes < 31; minutes++) PlayFrame(60);
        Assert.Equal(["1", "1"], GetHeartTexts(Pages.Node));
        // No frames are played while the window is minimised.
        Stage.Clock.SkipAhead(TimeSpan.FromMinutes(61));
        // Together 92 minutes have passed, enough for three hearts. A second of play lets the game
        // notice the time that was skipped.
        PlayFor(1);
        Assert.Equal(["3", "3"], GetHeartTexts(Pages.Node));
    }

    /// <summary>
    /// Goes down the tree and stops at a display of hearts, taking its first caption. Other nodes
    /// pass on what their children find, in order.
    /// </summary>
    private static IEnumerable<string> GetHeartTexts(Node node) => node is UITileHeart hearts
        ? [hearts.FindDeep<Caption>()!.Text]
        : node.Children.SelectMany(GetHeartTexts);

    [Fact]
    public void ContinuingIsPaidOnceAndTheShopReturnsToTheOffer()
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        EnterLevel(1);
        var price = 0;
        void Lose()
        {
            CurrentRun.Lose(SlotFullPageMode.Failed, 3, static () => { });
            WaitForPages();
            // Remembered while the offer is open, to be compared after the payment.
            price = CurrentRun.PlayOnPrice.rewardCount;
        }
        Coins = 0;
        Lose();
        FindButton("RightBtn").Press();
        WaitForPages();
        Assert.Equal(DialogType.Shop, CurrentDialog?.dialogType);

        CurrentDialog!.Close();
        WaitForPages();
        // Another dialog may follow when the shop closes. All of them are closed, until the offer
        // must be in front again.
        while (CurrentDialog is { } video)
        {
            video.Close();
            WaitForPages();
        }
        Assert.Equal("UITileSlotFull", CurrentPage);

        Coins = 1000;
        var button = FindButton("RightBtn");
        // Five presses before a frame is played must cost the price once.
        for (var i = 0; i < 5; i++) button.Press();
        WaitForPages();
        Assert.Equal(1000 - price, Coins);
        Assert.True(CurrentRun.IsPlaying);
        Assert.Null(CurrentDialog);
    }

    /// <summary>The page of a lost level shows up to two levels before and two after it.</summary>
    [Theory]
    [InlineData(1, "1 2 3")]
    [InlineData(2, "1 2 3 4")]
    [InlineData(9, "7 8 9 10 11")]
    [InlineData(60, "58 59 60")]
    [InlineData(0, "")]
    public void LostLevelIsShownWithItsNeighbours(int level, string expected)
    {
        // Level 0 marks a run without a row of the level table, played in the block game. Its page
        // has no neighbours to show.
        EnterPuzzleGame(level == 0 ? Blocks : Tiles);
        SkipMapTutorials();
        if (level == 0) Hub.Play(SideGame.Current!, new LevelRun(null));
        else
        {
            SetLevel(level);
            Hub.EnterLevel();
        }
        WaitForPages();
        // No action for going on is passed, so the button that sells it has to be hidden.
        CurrentRun.Lose(SlotFullPageMode.Failed, 0);
        WaitForPages();
        Assert.False(Pages.Current!.Node.FindDeep("RightBtn", includeInactive: true)!.Active);

        // The strip itself is hidden for a run without a level, so inactive nodes are searched
        // too.
        var strip = Pages.Current!.Node.FindDeep("Strip", includeInactive: true)!;
        // Places without a level are hidden and skipped. At level 60, the last one, "58 59 60"
        // remains.
        var levels = strip.Children.Where(static item => item.Active)
            .Select(static item => item.Children.OfType<Label>().First().Text.Replace("Lv.", ""));
        Assert.Equal(expected, !strip.Active ? "" : string.Join(" ", levels));
    }

    /// <summary>A pack is credited in the frame in which the payment is confirmed, whatever happens to the page.</summary>
    [Theory]
    [InlineData("UITilePropShop", "Tile_LevelMap")]
    [InlineData("UITilePropPack", TileGamePropId.TILE_REVOCATION_ID)]
    public void PackIsCreditedAsSoonAsItIsPaid(string page, object param)
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        // The first case opens the whole shop, the second a page with packs for one prop.
        Pages.OpenUI(page, param);
        WaitForPages();
        var before = CountProps(TileGamePropId.TILE_REVOCATION_ID);
        var row = Pages.Current!.Node.FindDeep<UITileShopItem>()!;
        ((Button)row.FindDeep("Buy")!).Press();
        ((Button)Stage.Persistent.FindDeep<TestPurchase>()!.Node.FindDeep("Buy")!).Press();
        // Counted right after the confirmation, with no frame played. The credit can't depend on
        // the page or its animation.
        var after = CountProps(TileGamePropId.TILE_REVOCATION_ID);
        Assert.True(after > before);
        Assert.Equal(98, UPlayerPrefs.GetInt(row.Name));

        WaitForPages();
        Assert.Equal("UITileGameReward", CurrentPage);
        // The game starts again while the page of the reward is open, and the count has to come
        // back from the saved data.
        Restart();
        StartGame();
        Assert.Equal(after, CountProps(TileGamePropId.TILE_REVOCATION_ID));
    }

    /// <summary>The video is offered once a day for each prop. The level continues afterwards, even if the video fails.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void DecliningAPackOffersAVideoOncePerDay(bool fails, int props)
    {
        EnterPuzzleGame();
        SkipMapTutorials();
        EnterLevel(3);
        var before = CountProps(TileGamePropId.TILE3D_MAGNET);
        var continued = 0;
        // A level waits for this event to go on. It has to come once for each declined pack.
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameContinue, () => continued++);
        TestAdLibrary.ShouldFail = fails;
        // The first time a video is offered. The second time on the same day the level goes on
        // without one, so the event has come twice by then.
        foreach (var (isOffered, expectedContinued) in new[] { (true, 1), (false, 2) })
        {
            Pages.OpenUI("UITilePropPack", TileGamePropId.TILE3D_MAGNET);
            WaitForPages();
            Pages.Current!.CloseButton();
            WaitForPages();
            Assert.Equal(isOffered, CurrentPage == "UITileWatchAds");
            if (isOffered) FindButton("Watch").Press();
            PlayFor(8);
            // This page appears if the video gave a prop. After a failed video there is nothing to
            // close.
            if (CurrentPage == "UITileGameReward") Pages.Current!.CloseButton();
            WaitForPages();
            // Holds in both rounds, since the second one offers no video and adds nothing.
            Assert.Equal(before + props, CountProps(TileGamePropId.TILE3D_MAGNET));
            Assert.Equal(expectedContinued, continued);
        }
    }

    [Fact]
    public void ReplayOfAPassedLevelIsPaidOnce()
    {
        EnterPuzzleGame(Memory);
        SkipMapTutorials();
        // With level 4 as the newest, level 2 counts as passed.
        SetLevel(4);
        Coins = 1000;
        Pages.OpenUI("UITileMapReplayPopup", new UIMapReplayPopupParam(2, 50));
        WaitForPages();
        var confirmButton = FindButton("Confirm");
        for (var i = 0; i < 5; i++) confirmButton.Press();
        WaitForPages();
        // Five presses take 50 coins once, and 1000 - 50 leaves 950.
        Assert.Equal(950, Coins);
        Assert.Equal(2, CurrentRun.Level);
        Assert.True(CurrentRun.IsReplay);
        // Playing level 2 again doesn't move the player back on the map.
        Assert.Equal(4, Hub.CurLevel);
    }

    [Fact]
    public void ButtonOnTheMapOpensAnotherGameEachWeekFromLevelTwentyOne()
    {
        var games = new List<string>();
        // One week is enough to see that the button is missing at level 20. At level 21 five weeks
        // follow each other.
        foreach (var (level, weeks) in new[] { (20, 1), (21, 5) })
        {
            for (var week = 0; week < weeks; week++)
            {
                // The clock is set to the same day first, so the time played in earlier rounds
                // doesn't add up. The weeks are counted from there.
                Stage.Clock.SetNow(new(2026, 11, 30, 12, 0, 0, TimeSpan.Zero));
                Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(7 * week));
                StartGame();
                // Set before the map scene loads, because the button is looked at once the map is
                // there.
                SetNewestLevel(level);
                AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
                PlayFor(6);
                // At level 20 the button exists but is hidden, so inactive nodes are included.
                var button = (SideButton)Stage.World.FindDeep("Journey", includeInactive: true)!;
                Assert.Equal(level > 20, button.Active);
                // The picture on the button tells the games apart. Level 20 adds none, so the five
                // names come from the five weeks.
                if (button.Active) games.Add(button.DiscIcon!.Name);
                Restart();
            }
        }
        Assert.Equal(5, games.Distinct().Count());
    }
}
