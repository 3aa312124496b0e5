/*
 * Plays levels on the tile page with simulated time and checks what the player ends up with:
 * coins, hearts, levels, props, pages and tiles in their places. Most tests call OpenLevel, tap
 * the tiles chosen by Solve, FillTray, PlayMemory or TakePair, and use PlayFor to let animations
 * and countdowns run. The rules change the board with the tap itself while the page follows later,
 * so checks before and after PlayFor test different things. OpenLevel sets 1000 coins but gives no
 * props, so a test adds those that it uses.
 */
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Tests;

/// <summary>The page of the tile games: tiles, pairs and memory.</summary>
public class TilePageTests : SideGameTest
{
    private const int FlatLevel = 10;

    /// <summary>
    /// Looked up on each use. The result is null while another page such as UITileGameFail covers
    /// this one, so it can't be used then.
    /// </summary>
    private static UITileGameMain2 Page => (UITileGameMain2)Pages.FindOpenPage(nameof(UITileGameMain2))!;
    private static TrayBoard Game => (TrayBoard)Page.Rule.Board;

    private static void OpenLevel(int playMode, int level)
    {
        EnterPuzzleGame(playMode);
        ReachLevel(level);
        SkipLevelTutorials();
        Coins = 1000;
        EnterLevel(level);
    }

    /// <summary>
    /// Presses the block itself, whatever lies in front of it on the screen. Tests that depend on
    /// the pointer use the inherited Tap with a position.
    /// </summary>
    private static void Tap(Tile tile) => Page.Blocks[tile].Press();

    /// <summary>Takes the tiles in the order of a solution, except for the last ones.</summary>
    private static void Solve(int tilesLeft = 0)
    {
        var places = Game.Layout.Places;
        // The solver takes the faces in the order of the places and returns indices of places. It
        // needs a tile on each place, so it has to run before the first tap.
        var solution = TileSolver.Solve(Game.Layout, [.. places.Select(static place => Game.FindTile(place)!.Face)])!;
        foreach (var place in solution.SkipLast(tilesLeft)) Tap(Game.FindTile(places[place])!);
    }

    /// <summary>Fills the tray with different tiles, so that none of them match.</summary>
    private static void FillTray()
    {
        var different = Game.FreeTiles.Where(static tile => Game.CountInTray(tile.Face) == 0).DistinctBy(static tile => tile.Face);
        // The count stops at the size of the tray, because a board refuses a tile when the tray is
        // full. The array keeps the choice fixed while the taps change the free tiles.
        foreach (var tile in different.Take(TrayBoard.SlotCount - Game.Tray.Count).ToArray()) Tap(tile);
    }

    /// <summary>Describes the tiles on the board, in the tray and in the columns above it.</summary>
    private static string Describe() => string.Join('|',
        string.Join(' ', Game.Tiles.OrderBy(static tile => tile.Place!.Index).Select(static tile => $"{tile.Place!.Index}:{tile.Face}")),
        string.Join(' ', Game.Tray.Select(static tile => tile.Face)),
        string.Join(';', Game.RecallColumns.Select(static column => string.Join(' ', column.Select(static tile => tile.Face)))));

    [Fact]
    public void WinIsStoredWithTheLastTap()
    {
        OpenLevel(Tiles, 1);
        Solve();
        // The win is stored while the tiles still fly. The display adds the coins only on the page of the win.
        Assert.Equal(2, Hub.CurLevel);
        // The 15 coins of the win are in the balance at once. HiddenCoins holds the same 15 back
        // from the display until they have been shown arriving.
        Assert.Equal(1015, Coins);
        Assert.False(Hearts.IsHeartAtStake);
        Assert.Equal(15, CoinFlight.HiddenCoins);
        // The board is already won, but the page still has blocks that are on their way.
        Assert.NotEmpty(Page.Blocks);
        PlayFor(6);
        Assert.Equal("UITileGameSuccess", CurrentPage);
        Assert.Equal(1015, Coins);
        Assert.Equal(0, CoinFlight.HiddenCoins);
    }

    [Fact]
    public void DoubleClickTakesOnlyOneTile()
    {
        OpenLevel(Tiles, 1);
        // How often another free tile was under the pointer at the second click.
        var uncovered = 0;
        for (var taken = 1; taken <= 4; taken++)
        {
            // A tile on the highest floor is the most likely to have another one below it, which
            // the second click could hit.
            var position = GetScreenPosition(Page.Blocks[Game.FreeTiles.MaxBy(static tile => tile.Place!.Floor)!]);
            Tap(position);
            // Looks between the two clicks at what the first one has uncovered. Only a free tile
            // there could be taken by mistake.
            if (Picking.FindFrontMost(position) is BaseBlock below && Game.IsFree(below.Tile)) uncovered++;
            Tap(position);
            // One tile per round may leave the board, so after the third round exactly 3 places
            // are empty.
            Assert.Equal(taken, Game.Layout.Places.Count - Game.Tiles.Count);
            // Separates the rounds, so that the next first click isn't taken for a part of this
            // double click.
            PlayFor(0.5f);
        }
        // Guards the test itself: if no free tile had ever been under the pointer, the second
        // click could not have done any harm.
        Assert.NotEqual(0, uncovered);
    }

    [Fact]
    public void MagnetThatTakesTheLastTilesWinsOnce()
    {
        OpenLevel(Tiles, 1);
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_MAGNETITE_ID);
        // Three tiles are left, which is as many as the magnet takes, so that its use is also the
        // winning move.
        Solve(tilesLeft: 3);
        // The tiles that were taken before still fly.
        Page.Rule.Props[1].Press();
        Tap(Game.FreeTiles.First());
        Assert.Equal(2, Hub.CurLevel);
        Assert.Equal(1015, Coins);
        Assert.Equal(0, CountProps(TileGamePropId.TILE_MAGNETITE_ID));
        // The tiles taken earlier and those of the magnet land during this time. If each landing
        // could report the win, the level would rise above 2 and the coins above 1015.
        PlayFor(6);
        Assert.Equal("UITileGameSuccess", CurrentPage);
        Assert.Equal(2, Hub.CurLevel);
        Assert.Equal(1015, Coins);
    }

    [Fact]
    public void FullTrayLosesWhenTheLastTileHasLanded()
    {
        OpenLevel(Tiles, FlatLevel);
        FillTray();
        // The tray is full as soon as the tile is tapped, but the run goes on until that tile has
        // landed.
        Assert.True(CurrentRun.IsPlaying && Game.IsTrayFull);
        PlayFor(3);
        Assert.Equal("UITileSlotFull", CurrentPage);

        // Continuing costs 100 coins the first time and 150 the second. Each round ends with a new
        // loss, which the next one needs in order to continue.
        foreach (var price in new[] { 100, 150 })
        {
            var before = Coins;
            var tilesOnBoard = Game.Tiles.Count;
            Assert.True(CurrentRun.TryPlayOn(CurrentRun.PlayOnPrice.rewardId, CurrentRun.PlayOnPrice.rewardCount));
            Assert.Equal(before - price, Coins);
            Assert.Empty(Game.Tray);
            // Of the seven tiles, five go to the columns, one to each, and two back to the board.
            // The second time the columns may still hold tiles, so the split differs and isn't
            // checked.
            if (price == 100) Assert.Equal((5, tilesOnBoard + 2), (Game.RecallColumns.Sum(static column => column.Count), Game.Tiles.Count));
            PlayFor(1);
            FillTray();
            // The player pauses the level while the last tile flies. The loss is shown after the pause.
            Page.CloseButton();
            // The last tile would have landed by now, so a run that is still being played shows
            // that the pause holds back the loss.
            PlayFor(3);
            Assert.True(CurrentRun.IsPlaying);
            CurrentRun.CancelLeave();
            PlayFor(3);
        }
    }

    [Fact]
    public void CoveredBoardIsRestored()
    {
        OpenLevel(Tiles, FlatLevel);
        // Two pieces are added and one is used, so the single one left also shows that reopening
        // the page doesn't use another.
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_REVOCATION_ID, 2);
        foreach (var tile in Game.FreeTiles.Take(4).ToArray()) Tap(tile);
        Page.Rule.Props[0].Press();
        // With a tile taken after the undo, the board, the tray and the columns can all hold tiles
        // when they are described.
        Tap(Game.FreeTiles.First());
        PlayFor(1);
        var before = Describe();
        Assert.Equal(1, CountProps(TileGamePropId.TILE_REVOCATION_ID));

        Pages.OpenUI("UITileGameFail");
        WaitForPages();
        Assert.Null(Pages.FindOpenPage(nameof(UITileGameMain2)));
        Pages.CloseCurrentPage();
        WaitForPages();
        Assert.Equal(before, Describe());
        // One block for each remaining tile, so none was lost or created twice when the page came
        // back.
        Assert.Equal(Game.RemainingCount, Page.Blocks.Count);
    }

    [Fact]
    public void MissingPropsAreOfferedAndCostNothing()
    {
        OpenLevel(Tiles, FlatLevel);
        // With a tile in the tray the undo would have something to do, so only the missing piece
        // keeps it from working.
        Tap(Game.FreeTiles.First());
        PlayFor(1);
        var before = Describe();
        // The player owns none of the props here, so each press has to lead to the offer and leave
        // the board as it was.
        foreach (var prop in Page.Rule.Props)
        {
            prop.Press();
            WaitForPages();
            Assert.Equal("UITilePropPack", CurrentPage);
            Pages.CloseCurrentPage();
            WaitForPages();
        }
        Assert.Equal(before, Describe());
        Assert.Equal(1000, Coins);
    }

    /// <param name="winsAtOnce">Whether the first game is won at once, or after half a minute.</param>
    /// <param name="firstCoins">Coins for the first win.</param>
    /// <param name="replayCoins">Additional coins for a faster win in a replay.</param>
    [Theory]
    [InlineData(true, 15, 0)]
    [InlineData(false, 5, 10)]
    public void FasterWinsBringMoreCoins(bool winsAtOnce, int firstCoins, int replayCoins)
    {
        OpenLevel(Memory, 1);
        // A win at once brings 15 coins, one after half a minute 5. A replay pays only what is
        // missing to the better result: 1000 + 5 + 10 = 1015.
        PlayMemory(winsAtOnce ? 0 : 30);
        Assert.Equal(1000 + firstCoins, Coins);
        PlayFor(5);
        Hub.EnterLevel(1, checkHeart: false);
        WaitForPages();
        PlayMemory(0);
        Assert.Equal(1000 + firstCoins + replayCoins, Coins);
    }

    [Fact]
    public void LostMemoryGameCostsAHeartAndSlowsTheClock()
    {
        OpenLevel(Memory, 1);
        // Expected speed of the clock and hearts after each loss. The speed falls in steps to 0.9
        // and stays there, as the fourth loss shows.
        foreach (var (scale, hearts) in new[] { (0.97f, 4), (0.93f, 3), (0.9f, 2), (0.9f, 1) })
        {
            // Long enough for the countdown to run out without a tap.
            PlayFor(60);
            Assert.Equal("UITileSlotFull", CurrentPage);
            Assert.Equal(hearts, Hearts.Count);
            Assert.True(CurrentRun.TryPlayOn(CurrentRun.PlayOnPrice.rewardId, CurrentRun.PlayOnPrice.rewardCount));
            PlayFor(1);
            Assert.Equal(scale, TileGameArchive.GetTimeScale());
        }
        // The fifth loss happens with one heart left. The run is given up this time, and the count
        // ends at 0.
        PlayFor(60);
        CurrentRun.Leave();
        Assert.Equal(0, Hearts.Count);
    }

    /// <summary>Waits, and then finds all pairs except for some.</summary>
    private static void PlayMemory(float delay, int pairsLeft = 0)
    {
        // Waits for the opening of the level to pass before the player's own time begins, which is
        // the delay.
        PlayFor(6);
        PlayFor(delay);
        var game = (MemoryBoard)Page.Rule.Board;
        // A face can occur on more than one pair, so its tiles are split into twos: four equal
        // tiles give two pairs. The array is made before the taps, which remove tiles from the
        // board.
        foreach (var pair in game.Tiles.GroupBy(static tile => tile.Face).SelectMany(static face => face.Chunk(2)).Skip(pairsLeft).ToArray())
            foreach (var tile in pair) Tap(tile);
    }

    /// <summary>
    /// Two missing pairs are four tiles, which are counted and shown. With three pairs, or six
    /// tiles, only the general text appears and no tile is shown.
    /// </summary>
    [Theory]
    [InlineData(2, "Only 4 tiles left", 4)]
    [InlineData(3, "tiles left", 0)]
    public void GivingUpShowsTheMissingTiles(int pairs, string text, int shownTiles)
    {
        OpenLevel(Memory, 1);
        PlayMemory(0, pairsLeft: pairs);
        PlayFor(60);
        CurrentRun.Leave();
        WaitForPages();
        var missing = Pages.Current!.Node.FindDeep("Missing")!;
        Assert.Contains(missing.Children.OfType<Label>(), label => label.Text == text);
        // Without a node for the tiles the number shown counts as 0.
        Assert.Equal(shownTiles, missing.FindDeep("Things")?.Children.Count ?? 0);
    }

    [Fact]
    public void LevelWithFewTilesLeftIsWon()
    {
        OpenLevel(Pairs, 2);
        var game = (PairsBoard)Page.Rule.Board;
        // The last six tiles can't be taken, as all their faces differ.
        while (game.Tiles.Count > 8) TakePair(game);
        // Gives the eight tiles the faces 0 to 7, so that no two are equal.
        foreach (var (index, tile) in game.Tiles.Index()) tile.Face = index;
        var last = game.FreeTiles.Take(2).ToArray();
        // Face 30 is outside that range, so these two are the only pair on the board.
        last[0].Face = last[1].Face = 30;
        foreach (var tile in last) Tap(tile);
        // The level counts as won although six tiles are still there.
        Assert.Equal(6, game.Tiles.Count);
        Assert.Equal(3, Hub.CurLevel);
        Assert.Equal(1015, Coins);

        PlayFor(6);
        Assert.Equal("UITileGameSuccess", CurrentPage);
        Assert.Equal(1015, Coins);
    }

    /// <summary>A board with the faces of its file may be impossible to clear. The tutorial of the first level needs them in their places.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void FixedFacesStayInPlaceOnlyInTheFirstLevel(int level, bool stay)
    {
        EnterPuzzleGame(Pairs);
        var rows = AppFacade.Instance.ConfigManager.TileLevelConfigs;
        // Gives the second level the board of the first, so that both cases use the same faces and
        // differ only in the number of the level.
        rows[1].Chessboard = rows[0].Chessboard;
        rows[1].IconNumber = 0;
        ReachLevel(level);
        SkipLevelTutorials();
        EnterLevel(level);
        var game = (PairsBoard)Page.Rule.Board;
        Assert.Equal(stay, game.Tiles.Select(static tile => tile.Face).SequenceEqual(game.Layout.Asset.Faces));
        // Whether the faces stay or are dealt anew, the player must have a pair to take.
        Assert.True(game.CanContinue);
    }

    [Fact]
    public void ContinuingABoardWithoutPairsDealsNewFaces()
    {
        OpenLevel(Pairs, 12);
        var game = (PairsBoard)Page.Rule.Board;
        while (game.Tiles.Count > 20) TakePair(game);
        PlayFor(2);
        // Each face exists twice, but no pair is free.
        var free = game.FreeTiles.ToArray();
        var others = game.Tiles.Except(game.FreeTiles).ToArray();
        foreach (var (index, tile) in free.Index()) tile.Face = index;
        // The covered tiles repeat the faces of the free ones in turn: with 5 free tiles they get
        // 0 1 2 3 4 0 1 and so on. The maximum avoids a division by zero if no tile is free.
        foreach (var (index, tile) in others.Index()) tile.Face = index % Math.Max(free.Length, 1);
        // Sets up the rule again with the changed board, which leads to the loss because no free
        // pair is left.
        Page.Rule.Init(isNewLevel: false);
        PlayFor(3);
        Assert.Equal("UITileSlotFull", CurrentPage);
        Assert.True(CurrentRun.TryPlayOn(CurrentRun.PlayOnPrice.rewardId, CurrentRun.PlayOnPrice.rewardCount));
        PlayFor(2);
        // Taking tiles back would not help here, so continuing has to deal faces that give a free
        // pair.
        Assert.True(game.CanContinue && CurrentRun.IsPlaying);
    }

    [Fact]
    public void RemovedPairCanBeRestored()
    {
        OpenLevel(Pairs, 2);
        var rule = (TileGameMajiangRule)Page.Rule;
        var game = (PairsBoard)rule.Board;
        // Refused because no pair has been removed yet. The second refusal has a pair but no prop,
        // and only with both does it work.
        Assert.False(rule.TryReturnLastPair());

        var before = game.Tiles.Count;
        TakePair(game);
        PlayFor(1);
        Assert.False(rule.TryReturnLastPair());

        TilePropManager.Instance.AddProp(TileGamePropId.TILE_RESTORE_ID);
        Assert.True(rule.TryReturnLastPair());
        PlayFor(1);
        Assert.Equal(before, game.Tiles.Count);
        Assert.Equal(before, Page.Blocks.Count);
        Assert.Equal(0, CountProps(TileGamePropId.TILE_RESTORE_ID));
        // The restored board must be playable, so a pair is taken from it once more.
        TakePair(game);
    }

    /// <summary>The countdown of the memory game stops for props, pages, dialogs, ads, and in the background, and continues afterwards.</summary>
    [Theory]
    [InlineData("freeze")]
    [InlineData("show")]
    [InlineData("pause")]
    [InlineData("offer")]
    [InlineData("shop")]
    [InlineData("minimised")]
    [InlineData("behind")]
    [InlineData("ad")]
    public void CountdownStopsWhileThePlayerCannotPlay(string reason)
    {
        OpenLevel(Memory, 1);
        PlayFor(6);
        var rule = (TileGameFlipRule)Page.Rule;
        if (reason is "freeze" or "show")
            TilePropManager.Instance.AddProp($"{TileGamePropId.TILE_TIMEFREEZE_ID},1;{TileGamePropId.TILE_FLIPSHOWBLOCK_ID},1;");
        // The same press has two results: with a piece in stock it freezes the clock, without one
        // it opens the offer.
        if (reason is "freeze" or "offer") rule.Props[1].Press();
        if (reason == "show") rule.Props[2].Press();
        if (reason == "pause") Page.CloseButton();
        if (reason == "shop") Dialogs.ShowDialog(DialogType.Shop);
        if (reason == "minimised") Stage.SetPaused(true);
        if (reason == "behind") Stage.SetFocused(false);
        if (reason == "ad")
        {
            TestAdLibrary.PauseMinutes = 0;
            TestAdLibrary.Show(AdKind.interstitial);
        }
        // Read after the interruption has begun, so that the time before it doesn't count.
        var left = rule.TimeLeft;
        PlayFor(2.3f);
        Assert.Equal(left, rule.TimeLeft, 0.05f);

        if (reason == "pause") CurrentRun.CancelLeave();
        // After the offer of a pack, that of a video has to be closed, too.
        for (var page = 0; reason == "offer" && page < 2; page++)
        {
            Pages.CloseCurrentPage();
            WaitForPages();
        }
        if (reason == "shop") Dialogs.CloseCurrentDialog();
        if (reason == "minimised") Stage.SetPaused(false);
        if (reason == "behind") Stage.SetFocused(true);
        // An ad closes by itself.
        PlayFor(5);
        // The freeze, the showing of tiles and the ad end by themselves during the five seconds,
        // so only half a second of the countdown is required.
        Assert.True(rule.TimeLeft < left - 0.5f);
    }

    /// <summary>The time for which a prop freezes the countdown doesn't pass while another window is in front.</summary>
    [Fact]
    public void FrozenCountdownStaysFrozenInTheBackground()
    {
        OpenLevel(Memory, 1);
        PlayFor(6);
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_TIMEFREEZE_ID);
        var rule = (TileGameFlipRule)Page.Rule;
        rule.Props[1].Press();
        var left = rule.TimeLeft;
        Stage.SetFocused(false);
        PlayFor(10);
        Stage.SetFocused(true);
        // The ten seconds in the background must not use up the freeze, so the clock still stands
        // after four in front.
        PlayFor(4);
        Assert.Equal(left, rule.TimeLeft);
        PlayFor(3);
        // Of the seven seconds in front, between 1 and 3 count, so the freeze covers about 4 to 6
        // of them.
        Assert.InRange(rule.TimeLeft, left - 3, left - 1);
    }

    /// <summary>The window is resized during an animation. In the end each tile must be in its place.</summary>
    [Theory]
    [InlineData(Memory, "looks", 1.5f), InlineData(Memory, "gathers", 3), InlineData(Memory, "turns", 0.1f)]
    [InlineData(Tiles, "whirls", 0.6f), InlineData(Tiles, "flies", 0.1f), InlineData(Pairs, "shakes", 0.1f), InlineData(Pairs, "meets", 0.2f)]
    public void TilesReachTheirPlacesAfterTheWindowWasResized(int playMode, string animation, float delay)
    {
        OpenLevel(playMode, 12);
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_SHUFFLE_ID);
        // Restarting plays the opening again, and the resize has to fall into it. The other
        // animations start from a board at rest.
        if (animation is "looks" or "gathers") Page.Restart();
        else PlayFor(5);
        if (animation == "whirls") Page.Rule.Props[2].Press();
        if (animation is "flies" or "turns") Tap(Page.Rule.Board.Tiles.First(Page.Rule.Board.IsOpen));
        // A tile that reacts to a tap but has no free side can't be taken, so it only shakes.
        if (animation == "shakes")
            Tap(Page.Rule.Board.Tiles.First(tile => Page.Rule.CanTap(tile) && !((PairsBoard)Page.Rule.Board).HasFreeSide(tile)));
        if (animation == "meets") TakePair((PairsBoard)Page.Rule.Board);
        PlayFor(delay);
        Stage.Screen.Resize((1280, 800));
        PlayFor(5);
        foreach (var tile in Page.Rule.Board.Tiles)
        {
            // Asked for after the resize, so the target is the place in the new window and not the
            // one at which the animation once aimed.
            var (_, position, scale) = Page.GetBoardPlacement(tile);
            var block = Page.Blocks[tile];
            Assert.True(Vec2.Distance(position, block.Position) < 0.1f && Vec2.Distance((scale, scale), block.Scale) < 0.01f,
                $"{block.Position} x {block.Scale} for {position} x {scale}");
        }
    }

    /// <summary>Tiles with a height of 600 units are placed in a space of 1000.</summary>
    /// <param name="above">Percentage of the free height above the tiles.</param>
    /// <param name="offset">Distance from the middle, upwards.</param>
    [Theory]
    [InlineData(50, 0, 50, 0)]
    [InlineData(25, 0, 75, 100)]
    [InlineData(100, 0, 0, -200)]
    [InlineData(0, 0, 0, 0)]
    public void FreeHeightIsDividedByTheConfiguration(int above, int between, int below, float offset)
    {
        var layout = new DataAsset
        {
            spacePercent = [above, between, below],
            blocks = [new() { isLook = true }, new() { isLook = true, y = 4 }],
            levels = [new()],
        };
        // The tiles are 200 high and the rows 0 and 4 are two tiles apart, which gives 400 + 200 =
        // 600. The maximum scale keeps them from growing into the free space.
        var board = new BlockCreate(new Dictionary<Tile, BaseBlock>(), new(layout), (200, 200), floorOffset: 0) { maxScale = 1 };
        // With 25 percent above, 100 of the free 400 are above the tiles and 300 below, so the
        // middle moves up by 100. If all percentages are zero the tiles are centred.
        board.Fit((1000, 1000));
        Assert.Equal(offset, board.VerticalOffset, 0.01f);
    }

    [Theory]
    [InlineData(Tiles)]
    [InlineData(Pairs)]
    public void IdlePageAllocatesNoMemory(int playMode)
    {
        OpenLevel(playMode, 12);
        // The opening animation has to end first, because only the idle page is measured.
        PlayFor(3);
        Allocations.AssertNone(static () => PlayFor(1));
    }

    /// <summary>
    /// Brings the rule for two cards onto the tile page: the game has the mode of the pairs, but
    /// CreateRule returns a TileGameTwoCardRule.
    /// </summary>
    private sealed class TwoCardsGame : TileSideGame
    {
        public override int PlayMode => Pairs;
        public override string Name => "two";
        public override string LevelSheet => "TileLevelConfig_Flip";
        public override Picture MapButtonPicture => "ui/icon-puzzle";
        public override int RulesTextId => 95076;
        public override int StartTextId => 95027;
        public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameTwoCardRule(page);
    }

    /// <summary>
    /// Enters a level of pairs first and leaves it again, then starts the game of two cards through
    /// the hub. The board may be read only after the page has opened.
    /// </summary>
    private static TwoCardBoard OpenTwoCards()
    {
        OpenLevel(Pairs, 2);
        CurrentRun.Leave();
        WaitForPages();
        Hub.Play(new TwoCardsGame(), new(AppFacade.Instance.ConfigManager.GetTileLevelConfigById(1)));
        WaitForPages();
        return (TwoCardBoard)Page.Rule.Board;
    }

    [Fact]
    public void TwoOpenCardsWithTheSameFaceVanish()
    {
        var game = OpenTwoCards();
        while (!game.IsWon)
        {
            // First fails if no two open tiles are equal, so a board that is stuck ends the test
            // with an error.
            var sameFace = game.Tiles.Where(game.IsOpen).GroupBy(static tile => tile.Face).First(static face => face.Count() > 1);
            foreach (var tile in sameFace.Take(2).ToArray()) Tap(tile);
        }
        PlayFor(5);
        Assert.Equal("UITileGameSuccess", CurrentPage);
    }

    [Fact]
    public void GameOfTwoCardsHasPropsAndCanBeSolved()
    {
        var game = OpenTwoCards();
        var props = Page.Rule.Props;
        var tiles = game.Tiles.Count;
        foreach (var prop in props)
        {
            TilePropManager.Instance.AddProp(prop.propIndex);
            prop.Press();
            // Props with an aim do nothing until a tile is chosen, so they need a second tap.
            if (prop.Aim is not null) Tap(game.Tiles.First(game.IsOpen));
            PlayFor(2);
        }
        // All props together remove one pair, and each has used up the piece it was given.
        Assert.Equal(tiles - 2, game.Tiles.Count);
        Assert.Equal(0, props.Sum(static prop => CountProps(prop.propIndex)));
        game.LevelTest(UITileGameMain2.GetRandomIndex);
        Assert.True(game.IsWon);
    }

    private static void TakePair(PairsBoard game)
    {
        // Without a free pair the search below would fail, so new faces are dealt first.
        if (!game.CanContinue) game.DealFaces(inWaves: true, UITileGameMain2.GetRandomIndex);
        var pair = game.FreeTiles.GroupBy(static tile => tile.Face).First(static face => face.Count() > 1).Take(2);
        // The array holds both tiles before the first tap, as the query reads the free tiles anew
        // each time it runs.
        foreach (var tile in pair.ToArray()) Tap(tile);
    }
}
