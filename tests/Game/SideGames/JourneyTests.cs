/*
 * Drives the level map of the puzzle games and the pages around it through real button presses,
 * and compares coins, props, hearts and the page that ends up on top. A test usually enters a
 * game, switches the guides off with KnowAll, puts the saved state in Hub where it wants it, and
 * rebuilds the map or opens a page. It must then let frames pass, with WaitForPages or PlayFor,
 * before it looks at the result. Several tests press a button repeatedly without a frame in
 * between, to show that a payment or gift is settled at the first press.
 */
using Quillet.Game.SideGames;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The islands, their gifts, the questions over a level, and what is sold around them.</summary>
public class JourneyTests : SideGameTest
{
    /// <summary>
    /// Searched for at each read, so that after a rebuild or restart the tests don't hold on to an
    /// old map.
    /// </summary>
    private static JourneyMap Map => Pages.Node.FindDeep<JourneyMap>()!;
    private static Dialog? Shown => DialogController.instance?.current;

    private static Button Find(string name) => (Button)Pages.Current!.Node.FindDeep(name)!;
    private static int Props(int id) => TilePropManager.Instance.GetPropCount(id);

    /// <summary>
    /// The highest level reached only rises: after StandAt(8), StandAt(5) gives a current level of
    /// 5 and still 8 reached. The test of the map that rolls back depends on this.
    /// </summary>
    private static void StandAt(int level) => (Hub.CurLevel, Hub.MaxReachLevel) = (level, Math.Max(Hub.MaxReachLevel, level));

    /// <summary>
    /// The tests write to Hub directly, so the map has to be told to show the new values.
    /// </summary>
    private static void Rebuild() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshLevelMap);

    /// <summary>Nobody explains anything.</summary>
    private static void KnowAll() =>
        Hub.CanGuideActivityOpen = Hub.CanGuideQuickEnterLevel = Hub.CanGuideCheckPointGift = Hub.CanGuideLevelPass = Hub.CanGuideRepeatPlay = false;

    /// <summary>
    /// Goes on with what was saved, so a test sees just what would have survived if the game had
    /// been closed at that moment.
    /// </summary>
    private void ComeBack(int playMode = 0)
    {
        Restart();
        EnterPuzzleGame(playMode);
    }

    /// <summary>Whoever only looks in needn't play to get out again.</summary>
    [Fact]
    public void EscapeLeadsPastTheGuideBackToTheWords()
    {
        EnterPuzzleGame();
        PlayUntil(static () => Pages.Guide is not null && !Stage.Input.IsLocked);
        // Two presses have to be enough, one for the guide and one for the page below it. A frame
        // passes after each key down and each key up, so that they count as separate presses.
        for (var layer = 0; layer < 2; layer++)
        {
            Stage.Input.KeyDown(Key.Escape);
            PlayFrame();
            Stage.Input.KeyUp(Key.Escape);
            PlayFrame();
        }
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
    }

    [Fact]
    public void AGiftIsPaidOnceHoweverOftenItIsTouched()
    {
        EnterPuzzleGame();
        KnowAll();
        Hub.OpenedGifts = [];
        // Level 5 is now passed and its gift still closed, the state in which it can be opened.
        StandAt(6);
        var coins = Coins;
        Rebuild();
        // No frame runs between these calls, so the first one must already mark the gift as
        // opened, or the coins would be paid up to twenty times.
        for (var i = 0; i < 20; i++) (Map.GetMapItemByLevelId(5) as UIMapItemCheck)!.OpenGift();
        var gift = TileRewardItemData.ParsePrizes(AppFacade.Instance.ConfigManager.GetTileLevelConfigById(5)!.CheckpointReward)
            .Find(static prize => prize.Kind == PrizeKind.Coins).Count;
        Assert.Equal((coins + gift, 5), (Coins, Assert.Single(Hub.OpenedGifts)));
        // Killed while it opens.
        ComeBack();
        KnowAll();
        PlayFor(4);
        // The restart comes before the reward page was dealt with. Unchanged coins and no waiting
        // gift mean that both the payment and the mark were already saved.
        Assert.Equal((coins + gift, 0), (Coins, Hub.CheckPointGifts().Count));
        // Only level 6 was reached, so the gift of level 10 must be refused.
        Assert.False(Hub.TryOpenGift(10, out _));
    }

    /// <summary>In the memory game that is how missing stars are earned.</summary>
    [Fact]
    public void ALevelWhoseGiftIsOpenCanBePlayedAgain()
    {
        EnterPuzzleGame(1);
        KnowAll();
        Hub.OpenedGifts = [];
        StandAt(6);
        Rebuild();
        // The rebuilt map opens the gift of level 5 by itself. Its reward page has to be closed
        // before the level below can be pressed.
        PlayUntil(static () => Pages.GetCurrentUIName() == "UITileGameReward");
        WaitForPages();
        Pages.Current!.CloseButton();
        WaitForPages();
        Map.GetMapItemByLevelId(5)!.Press();
        WaitForPages();
        Assert.Equal("UITileMapReplayPopup", Pages.GetCurrentUIName());
    }

    [Fact]
    public void TheHandAtALevelWithoutAllStarsLeadsIntoIt()
    {
        EnterPuzzleGame(1);
        // Must come before the next assignment, which turns one of these guides on again.
        KnowAll();
        (Hub.CanGuideRepeatPlay, Hub.RewardsAlreadyGet) = (true, new() { [1] = 2 });
        StandAt(2);
        EnterLevel(2);
        Hub.OpenGameStartPage(new(OpenReason.LevelPass));
        // The guide alone is not enough to wait for, since a tap is of no use while input is still
        // locked.
        PlayUntil(static () => Pages.Guide is not null && !Stage.Input.IsLocked);
        Tap(Map.GetMapItemByLevelId(1)!);
        WaitForPages();
        Assert.Equal("UITileMapReplayPopup", Pages.GetCurrentUIName());
    }

    [Fact]
    public void WhereAMapRollsBackThePlaneFliesToTheLastGift()
    {
        EnterPuzzleGame();
        KnowAll();
        (Hub.OpenedGifts, Hub.CurCheckLevel) = ([5], 5);
        StandAt(8);
        Rebuild();
        PlayFor(4);
        Assert.Equal(8, JourneyMap.showingLevelId);
        // Current level falls from 8 to 5 while 8 stays the highest reached, as on a map that
        // sends the player back to the last checkpoint.
        StandAt(5);
        Rebuild();
        PlayFor(4);
        // The plane is back at 5, the map still reaches up to 8, and the gift at 5 isn't offered
        // again because it was in the opened list from the start.
        Assert.Equal((5, 8, false), (JourneyMap.showingLevelId, JourneyMap.showingMaxLevelId, Hub.HasGift(5)));
        Assert.False(Stage.Input.IsLocked);
    }

    /// <summary>The levels come from the service, as many as it says, while the plane is in the air.</summary>
    [Theory]
    [InlineData(7)]
    [InlineData(25)]
    [InlineData(30)]
    [InlineData(60)]
    public void AMapOfAnyLengthCanBeScrolledToBothEnds(int count)
    {
        const int sixth = 6;
        // The answers of the service are set in the prepare step, so that they are in place when
        // the game asks for its levels.
        StartGame(prepare: () =>
        {
            GoOnline();
            ServiceConnection.LocalService!.Faults["/TileConfig/tile_version.txt"] = Fault.RespondWith("""{"1":4}""");
            // Every fifth level is a checkpoint with a gift. A map of 25, 30 or 60 levels
            // therefore ends on a checkpoint, and one of 7 ends two levels after its only one.
            var levels = Enumerable.Range(1, count)
                .Select(static id => $$"""{"Id":{{id}},"Chessboard":"1","Checkpoint":{{(id % 5 == 0 ? 1 : 0)}},"CheckpointReward":"10000,50;"}""");
            ServiceConnection.LocalService.Faults["/TileConfig/tile_level_config.txt"] = Fault.RespondWith($$"""{"{{sixth}}":[{{string.Join(",", levels)}}]}""");
        });
        PlayFor(2);
        // The game has to be in the list before its week is opened and the start page looks for
        // it.
        SideGame.All.Add(new SixthGame(sixth));
        AppFacade.Instance.ActivityManager.OpenTestWeek(sixth);
        OpenStartPage();
        KnowAll();
        Assert.Equal(count, Hub.EndLevelId);
        // Starts at the far end and then goes back to the first level, so the plane also has to
        // fly the whole way in reverse.
        foreach (var level in new[] { count, 1 })
        {
            Hub.CurLevel = Hub.MaxReachLevel = level;
            // With all gifts marked as opened no reward page can come up over the map while it is
            // scrolled.
            Hub.OpenedGifts = [.. Enumerable.Range(1, count)];
            Rebuild();
            PlayFor(1.2f);
            // This second rebuild comes during the flight that the first one started. The plane
            // must still arrive, and input must be unlocked again.
            Rebuild();
            PlayFor(3);
            Assert.Equal((level, false), (JourneyMap.showingLevelId, Stage.Input.IsLocked));
            var scroll = Map.FindDeep<Scroller>()!;
            for (var share = 0f; share <= 1; share += 0.05f)
            {
                scroll.ScrollProgress = share;
                PlayFrame();
                PlayFrame();
                var seen = Enumerable.Range(1, count).Where(at => Map.GetMapItemByLevelId(at) is { ActiveInHierarchy: true }).ToArray();
                // The visible levels must follow each other without a gap: 4, 5, 6 is compared
                // with three numbers from 4 on. If no level were visible, seen[0] would throw, so
                // an empty stretch fails too.
                Assert.Equal(Enumerable.Range(seen[0], seen.Length), seen);
            }
        }
    }

    /// <summary>
    /// Gives the play mode a class, which the start page needs. Its levels are never entered here,
    /// so opening one does nothing.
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
    public void AHeartCostsTwoHundredCoins(int coins, int left, int hearts)
    {
        EnterPuzzleGame();
        KnowAll();
        // Without a heart EnterLevel leads to the page that sells one instead of into the level.
        Hearts.SetCount(0);
        Coins = coins;
        Hub.EnterLevel();
        WaitForPages();
        Assert.Equal("UITileStamina", Pages.GetCurrentUIName());
        var buy = Find("Buy");
        // With 200 coins the first press takes them all and the other two must change nothing.
        // With 199 no press buys anything, and the shop opens.
        for (var i = 0; i < 3; i++) buy.Press();
        WaitForPages();
        Assert.Equal((left, hearts, coins < 200 ? DialogType.Shop : null), (Coins, Hearts.Count, Shown?.dialogType));
    }

    /// <summary>It comes by itself while the page that sells one is open, and all that show hearts count it.</summary>
    [Fact]
    public void AHeartThatComesByItselfIsSeenEverywhere()
    {
        EnterPuzzleGame();
        KnowAll();
        while (Hearts.Count > 0) TilePropManager.Instance.UseProp(TileGamePropId.TILE_HEART_ID, 1);
        Hub.EnterLevel();
        WaitForPages();
        // Two counters are in the tree at this point, and both have to agree after each step
        // below.
        Assert.Equal(["0", "0"], HeartsShown(Pages.Node));
        // Each frame lasts a minute, so 31 of them pass the half hour once and leave one minute
        // over.
        for (var minutes = 0; minutes < 31; minutes++) PlayFrame(60);
        Assert.Equal(["1", "1"], HeartsShown(Pages.Node));
        // While the window is minimised no frame comes.
        Stage.Clock.SkipAhead(TimeSpan.FromMinutes(61));
        PlayFor(1);
        // The minute left over and the 61 skipped ones make two more half hours, so one heart
        // becomes three although hardly any frame was played.
        Assert.Equal(["3", "3"], HeartsShown(Pages.Node));
    }

    /// <summary>
    /// Returns one text for each heart counter, in the order of the tree. The search stops at a
    /// counter and takes its first caption, and other nodes pass on what their children yield.
    /// </summary>
    private static IEnumerable<string> HeartsShown(Node node) => node is UITileHeart hearts
        ? [hearts.FindDeep<Caption>()!.Text]
        : node.Children.SelectMany(HeartsShown);

    [Fact]
    public void PlayingOnIsPaidOnceAndTheShopLeadsBackToTheQuestion()
    {
        EnterPuzzleGame();
        KnowAll();
        EnterLevel(1);
        var price = 0;
        // Notes the price right after the loss, because paying to play on raises it for the next
        // time.
        void Lose()
        {
            CurrentRun.Lose(SlotFullPageMode.Failed, 3, static () => { });
            WaitForPages();
            price = CurrentRun.PlayOnPrice.rewardCount;
        }
        Coins = 0;
        Lose();
        Find("RightBtn").Press();
        WaitForPages();
        Assert.Equal(DialogType.Shop, Shown?.dialogType);
        Shown!.Close();
        WaitForPages();
        // Other dialogs may follow when the shop closes. They must all be gone before the question
        // is on top again.
        while (Shown is { } video)
        {
            video.Close();
            WaitForPages();
        }
        Assert.Equal("UITileSlotFull", Pages.GetCurrentUIName());
        Coins = 1000;
        var button = Find("RightBtn");
        // Pressed five times without a frame between, yet the price may be taken only once.
        for (var i = 0; i < 5; i++) button.Press();
        WaitForPages();
        Assert.Equal((1000 - price, true, null), (Coins, CurrentRun.IsPlaying, Shown));
    }

    /// <summary>Two before the level that was lost, and two after it, as far as there are any.</summary>
    [Theory]
    [InlineData(1, "1 2 3")]
    [InlineData(2, "1 2 3 4")]
    [InlineData(9, "7 8 9 10 11")]
    [InlineData(60, "58 59 60")]
    [InlineData(0, "")]
    public void TheStripShowsTheLevelsAround(int level, string shown)
    {
        // A game in this play mode has no levels, so its run is created with null. Level 0 in the
        // data stands for this case.
        const int blocks = 4;
        EnterPuzzleGame(level == 0 ? blocks : 0);
        KnowAll();
        if (level == 0) Hub.Play(SideGame.Current!, new LevelRun(null));
        else
        {
            StandAt(level);
            Hub.EnterLevel();
        }
        WaitForPages();
        // No callback for playing on is passed, so the button that offers it must stay inactive.
        // The searches below include hidden nodes, or they would not find it.
        CurrentRun.Lose(SlotFullPageMode.Failed, 0);
        WaitForPages();
        Assert.False(Pages.Current!.Node.FindDeep("RightBtn", hidden: true)!.Active);
        var beads = Pages.Current!.Node.FindDeep("Strip", hidden: true)!;
        var levels = beads.Children.Where(static bead => bead.Active)
            .Select(static bead => bead.Children.OfType<Label>().First().Text.Replace("Lv.", ""));
        // A hidden strip counts as empty whatever its beads contain. Otherwise the numbers are
        // joined in order, so level 60, the last one, gives "58 59 60".
        Assert.Equal(shown, !beads.Active ? "" : string.Join(" ", levels));
    }

    /// <summary>In the frame in which a pack is paid for it is the player's, whatever becomes of the page.</summary>
    [Theory]
    [InlineData("UITilePropShop", "Tile_LevelMap")]
    [InlineData("UITilePropPack", TileGamePropId.TILE_REVOCATION_ID)]
    public void APackIsThePlayersAsSoonAsItIsPaidFor(string page, object param)
    {
        EnterPuzzleGame();
        KnowAll();
        Pages.OpenUI(page, param);
        WaitForPages();
        var before = Props(TileGamePropId.TILE_REVOCATION_ID);
        var row = Pages.Current!.Node.FindDeep<UITileShopItem>()!;
        ((Button)row.FindDeep("Buy")!).Press();
        ((Button)Stage.Persistent.FindDeep<TestPurchase>()!.Node.FindDeep("Buy")!).Press();
        // Read without a frame since the purchase was confirmed, so the props can't depend on the
        // reward page or its animation.
        var after = Props(TileGamePropId.TILE_REVOCATION_ID);
        Assert.True(after > before);
        Assert.Equal(98, UPlayerPrefs.GetInt(row.Name));
        WaitForPages();
        Assert.Equal("UITileGameReward", Pages.GetCurrentUIName());
        Restart();
        StartGame();
        // The game was restarted with the reward page still open, so the props must have been
        // saved before the player claimed them.
        Assert.Equal(after, Props(TileGamePropId.TILE_REVOCATION_ID));
    }

    /// <summary>Once a day, for each prop; and play goes on once, also after a video that fails.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void WhoBuysNothingMayWatchAVideoForAProp(bool fails, int props)
    {
        EnterPuzzleGame();
        KnowAll();
        EnterLevel(3);
        var (before, goesOn) = (Props(TileGamePropId.TILE3D_MAGNET), 0);
        // Counts over both rounds, which is why the second one expects 2 and not 1.
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameContinue, () => goesOn++);
        TestAdLibrary.ShouldFail = fails;
        // The first round offers the video, the second doesn't, even if the first video failed.
        // Props are compared with the count before both rounds, so nothing may be added in the
        // second.
        foreach (var (offered, on) in new[] { (true, 1), (false, 2) })
        {
            Pages.OpenUI("UITilePropPack", TileGamePropId.TILE3D_MAGNET);
            WaitForPages();
            Pages.Current!.CloseButton();
            WaitForPages();
            Assert.Equal(offered, Pages.GetCurrentUIName() == "UITileWatchAds");
            if (offered) Find("Watch").Press();
            PlayFor(8);
            if (Pages.GetCurrentUIName() == "UITileGameReward") Pages.Current!.CloseButton();
            WaitForPages();
            Assert.Equal((before + props, on), (Props(TileGamePropId.TILE3D_MAGNET), goesOn));
        }
    }

    [Fact]
    public void APassedLevelIsPlayedAgainForItsPriceOnce()
    {
        const int memory = 1;
        EnterPuzzleGame(memory);
        KnowAll();
        StandAt(4);
        Coins = 1000;
        // Asks about level 2 for 50 coins, which takes 1000 down to 950.
        Pages.OpenUI("UITileMapReplayPopup", new UIMapReplayPopupParam(2, 50));
        WaitForPages();
        var confirm = Find("Confirm");
        for (var i = 0; i < 5; i++) confirm.Press();
        WaitForPages();
        // The replay runs level 2, while the player's own progress stays at level 4.
        Assert.Equal((950, 2, true, 4), (Coins, CurrentRun.Level, CurrentRun.IsReplay, Hub.CurLevel));
    }

    [Fact]
    public void EachMondayAnotherGameIsBehindTheDoorFromLevelTwentyOneOn()
    {
        var games = new List<string>();
        // One week is enough to see that the door is closed at level 20. At level 21 five weeks
        // are played, one for each game expected.
        foreach (var (level, weeks) in new[] { (20, 1), (21, 5) })
        {
            for (var week = 0; week < weeks; week++)
            {
                Stage.Clock.SetNow(new(2026, 11, 30 + 0, 12, 0, 0, TimeSpan.Zero));
                // Counted from the same Monday in each round, so whole weeks always lead to a
                // Monday again: week 2 adds 14 days.
                Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(7 * week));
                StartGame();
                // Progress is set before the map scene loads, so the map already sees it when it
                // decides about the door.
                var levels = AppFacade.Instance.GetDataManager.LevelData;
                (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
                AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
                PlayFor(6);
                // Hidden nodes are included, because at level 20 the door exists but is inactive.
                var door = (SideButton)Stage.World.FindDeep("Journey", hidden: true)!;
                Assert.Equal(level > 20, door.Active);
                if (door.Active) games.Add(door.DiscIcon!.Name);
                Restart();
            }
        }
        Assert.Equal(5, games.Distinct().Count());
    }
}
