/*
 * Plays the bowl game through its page, with taps sent as pointer input at screen positions and
 * results read from the controller, the coins and the props. Most tests begin with OpenLevel,
 * which enters the level with its tutorials skipped and waits until taps are accepted. Time then
 * moves on through PlayFor or PlayFrame, so what is asserted right after a tap has happened
 * without waiting for animations. Page and Game look up the current level page at each use and
 * work only while one is open.
 */
using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The page of the bowl game, played with taps.</summary>
public class BowlPageTests : SideGameTest
{
    /// <summary>
    /// Still finds the level while an offer or dialog lies over it, because it asks for the full
    /// page and not for Pages.Current. The cast fails if another full page has taken over.
    /// </summary>
    private static UITile3DGameLevel Page => (UITile3DGameLevel)Pages.GetCurrentFullPage()!;
    private static Tile3dController Game => Page.Controller;

    /// <summary>
    /// Leaves the level ready for taps. Layouts other than the tutorial one refuse them just after
    /// the start, as BowlRulesTests shows, and five seconds are enough to get past that.
    /// </summary>
    private static void OpenLevel(int level)
    {
        EnterPuzzleGame(Bowl);
        // Must come before EnterLevel, as a level with a tutorial otherwise opens with a guide
        // over the page.
        SkipLevelTutorials();
        ReachLevel(level);
        EnterLevel(level);
        PlayFor(5);
    }

    /// <summary>
    /// Builds a new map for each call, because things move and uncover each other between taps.
    /// </summary>
    private static VisibleTile FindMostVisible() =>
        new VisibilityMap().FindVisibleTiles(Game.ChessboradItems).MaxBy(static visible => visible.VisibleShare);

    /// <summary>
    /// Aims by the visibility map, so some of the tile must be visible. The check between press and
    /// release proves that the pointer hit this very tile and not a neighbour.
    /// </summary>
    private static void Tap(TileEntity tile)
    {
        var visibleTile = new VisibilityMap().FindVisibleTiles(Game.ChessboradItems).Find(visible => visible.Tile == tile);
        Press(Page.Board.GetScreenPosition(visibleTile));
        Assert.True(tile.IsHeld);
        Release();
        Assert.False(tile.IsHeld);
    }

    /// <summary>Fills the tray with seven things of which no three are equal.</summary>
    private static void FillTray()
    {
        // At most two of each kind, such as AABBCCD, means that no match can free places, so the
        // seventh thing loses the level. This needs at least four kinds in the bowl.
        var pairs = Game.ChessboradItems.GroupBy(static tile => tile.Id).SelectMany(static kind => kind.Take(2));
        foreach (var tile in pairs.Take(Tile3dConst.Capacity).ToArray()) Game.MoveToEliminate(tile);
    }

    /// <summary>
    /// The next level and the 15 coins must be there right after the last tap, before any time
    /// passes, while the success page only follows within four seconds. The checks before each tap
    /// show that nothing is credited early, so the goal things must be exactly as many as the level
    /// needs.
    /// </summary>
    [Fact]
    public void WinIsCreditedWithTheLastMatch()
    {
        OpenLevel(1);
        var coins = Coins;
        var goals = Game.GoalCards.Keys.ToArray();
        // The copy is needed because each tap removes a thing from the list that the query reads.
        foreach (var tile in Game.ChessboradItems.Where(tile => goals.Contains(tile.Id)).ToArray())
        {
            Assert.Equal(1, Hub.CurLevel);
            Assert.Equal(coins, Coins);
            Tap(tile);
        }
        Assert.Equal(2, Hub.CurLevel);
        Assert.Equal(coins + 15, Coins);
        Assert.Equal(5, Hearts.Count);
        PlayFor(4);
        Assert.Equal("UITileGameSuccess", CurrentPage);
    }

    /// <summary>
    /// Press, release and a further move all arrive before the same frame. When the frame handles
    /// them, the pointer is already over another thing, so the game has to use the position of the
    /// release and not the latest one.
    /// </summary>
    [Fact]
    public void TapInASlowFrameTakesTheThingWhereThePointerWasReleased()
    {
        OpenLevel(4);
        var visibleTiles = new VisibilityMap().FindVisibleTiles(Game.ChessboradItems)
            .OrderByDescending(static visible => visible.VisibleShare).ToArray();
        var tapped = visibleTiles[0];
        var hoveredLater = visibleTiles.First(visible => visible.Tile.Id != tapped.Tile.Id);
        Stage.Input.Press(Page.Board.GetScreenPosition(tapped));
        Stage.Input.Release(Page.Board.GetScreenPosition(tapped));
        Stage.Input.Move(Page.Board.GetScreenPosition(hoveredLater));
        PlayFrame(0.2f);
        PlayFrame(0.2f);
        Assert.Same(tapped.Tile, Assert.Single(Game.eliminateAreaItems));
    }

    /// <summary>
    /// The second tap comes 0.1 seconds after the first at the same place and must not take what
    /// lay below. After another half second taps count again, so each round takes exactly one
    /// thing. Five rounds can't fill the tray of seven.
    /// </summary>
    [Fact]
    public void DoubleClickTakesOnlyOneThing()
    {
        OpenLevel(4);
        // How often another thing was under the pointer at the second click.
        var uncovered = 0;
        for (var taken = 1; taken <= 5; taken++)
        {
            var position = Page.Board.GetScreenPosition(FindMostVisible());
            Tap(position);
            PlayFor(0.1f);
            // Asked before the second tap, since the test proves something only if that tap had a
            // thing to hit at least once.
            if (Page.Board.FindTile(position) is not null) uncovered++;
            Tap(position);
            Assert.Equal(taken, Game.AllTiles.Count - Game.ChessboradItems.Count);
            PlayFor(0.5f);
        }
        Assert.NotEqual(0, uncovered);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void NoPropsAreSpentAfterTheLevelIsDecided(bool isWon)
    {
        OpenLevel(4);
        int[] props = [TileGamePropId.TILE3D_MAGNET, TileGamePropId.TILE3D_REVERT, TileGamePropId.TILE3D_SHUFFLE, TileGamePropId.TILE3D_FROZEN];
        // The magnet is left out, so the taps below cover both a prop that the player lacks and
        // props that he owns.
        foreach (var prop in props[1..]) TilePropManager.Instance.AddProp(prop, 3);
        var goals = Game.GoalCards.Keys.ToArray();
        if (isWon)
        {
            // Moves the things directly, without taps and their waiting times. The loss comes from
            // a clock that runs out within the next 0.1 seconds.
            foreach (var tile in Game.ChessboradItems.Where(tile => goals.Contains(tile.Id)).ToArray()) Game.MoveToEliminate(tile);
        }
        else Game.RemainTime = 0.02f;
        PlayFor(0.1f);
        Assert.True(Game.IsDecided);

        foreach (var prop in props)
        {
            Tap(Page.Node.FindDeep($"{prop}")!);
            PlayFor(0.1f);
        }
        Assert.Equal([0, 3, 3, 3], props.Select(static prop => CountProps(prop)));
        PlayFor(3);
        // Running out of time leads to the same page as a full tray. Ending there also shows that
        // no tap on a prop left another page on top.
        Assert.Equal(isWon ? "UITileGameSuccess" : "UITileSlotFull", CurrentPage);
    }

    /// <summary>
    /// Five quick clicks on the same button cost 100 coins once, not 500.
    /// </summary>
    [Fact]
    public void ContinuingIsPaidOnceEmptiesTheTrayAndAddsTime()
    {
        OpenLevel(4);
        Coins = 1000;
        // Three seconds outlast the wait of two, so it is the full tray that ends the level. The
        // small rest also makes the added time visible later.
        Game.RemainTime = 3;
        FillTray();
        PlayFor(2);
        Assert.Equal("UITileSlotFull", CurrentPage);

        var button = Pages.Current!.Node.FindDeep("RightBtn")!;
        for (var click = 0; click < 5; click++)
        {
            Tap(button);
            PlayFor(0.15f);
        }
        PlayFor(6);
        Assert.Equal(900, Coins);
        Assert.Equal(0, Game.GetTrayTileCount());
        Assert.Equal(Game.AllTiles.Count, Game.ChessboradItems.Count);
        Assert.Equal(GameState.Ongoing, Game.gameState);
        // The pauses after the clicks take 0.75 seconds and the play after them 6, hence the
        // margin of 7.
        Assert.True(Game.RemainTime > Tile3dConst.Tile3DTimeRemain - 7);
        Tap(FindMostVisible().Tile);
        Assert.Equal(1, Game.GetTrayTileCount());
    }

    /// <summary>
    /// With UseProp set, a revert prop pays for going on instead of coins. Only one thing goes
    /// back, so six of seven places stay taken, which is enough to play on.
    /// </summary>
    [Fact]
    public void ContinuingWithAPropTakesOneThingBack()
    {
        OpenLevel(4);
        AppFacade.Instance.ActivityManager.TileGameActivity!.TileOpenConfig.UseProp = 1;
        TilePropManager.Instance.AddProp(TileGamePropId.TILE3D_REVERT);
        FillTray();
        PlayFor(2);
        Assert.True(CurrentRun.TryPlayOn(TileGamePropId.TILE3D_REVERT, 1));
        PlayFor(3);
        Assert.Equal(0, CountProps(TileGamePropId.TILE3D_REVERT));
        Assert.Equal(Tile3dConst.Capacity - 1, Game.GetTrayTileCount());
        Assert.Equal(GameState.Ongoing, Game.gameState);
    }

    /// <summary>
    /// The player closes the level, but then stays. As the tray is full, the next dialog offers to continue for coins, with its button in the same
    /// place. A moment in between keeps a double click from paying.
    /// </summary>
    [Fact]
    public void BoardIsShownForAMomentBeforeTheNextOffer()
    {
        OpenLevel(4);
        FillTray();
        Page.CloseButton();
        PlayFor(3);
        // The dialog on top only asks about leaving, so there is nothing to pay for yet.
        Assert.False(CurrentRun.CanPlayOn);
        Tap(Pages.Current!.Node.FindDeep("RightBtn")!);
        PlayFor(0.5f);
        // Half a second after staying, the level itself is on top. The offer must follow within
        // the next second.
        Assert.Same(Page, Pages.Current);
        PlayFor(1);
        Assert.True(CurrentRun.CanPlayOn);
    }

    [Fact]
    public void MoreTimeCanBeBoughtWhenItIsOver()
    {
        OpenLevel(4);
        Coins = 1000;
        Game.RemainTime = 0.5f;
        PlayFor(3);
        Assert.False(CurrentRun.IsPlaying);
        Assert.True(CurrentRun.TryPlayOn(CurrentRun.PlayOnPrice.rewardId, CurrentRun.PlayOnPrice.rewardCount));
        PlayFor(2);
        // The bought time replaces the clock that ran out, and up to two seconds of it may already
        // have been played.
        Assert.InRange(Game.RemainTime, Tile3dConst.Tile3DTimeRemain - 2, Tile3dConst.Tile3DTimeRemain);
        Assert.Equal(GameState.Ongoing, Game.gameState);
    }

    /// <summary>
    /// Each way to cover the level must stop its clock, and uncovering must start it again and
    /// allow a tap. The one thing taken per round is counted at the end.
    /// </summary>
    [Fact]
    public void PagesAndDialogsOverTheLevelPauseIt()
    {
        OpenLevel(4);
        Action[] openers =
        [
            static () => Page.CloseButton(),
            static () => Pages.OpenUI(SideGame.Current!.OfferPage, TileGamePropId.TILE3D_MAGNET),
            static () => Dialogs.ShowDialog(DialogType.Shop),
        ];
        foreach (var open in openers)
        {
            open();
            // Gives the page time to open and the pause to begin before the clock is read.
            PlayFor(1.5f);
            var clock = Game.RemainTime;
            PlayFor(3);
            Assert.Equal(clock, Game.RemainTime);
            Assert.Equal(GameState.Pause, Game.gameState);
            CurrentDialog?.Close();
            // Closing one page may reveal another, so this goes on until the level is on top.
            while (Pages.Current is not UITile3DGameLevel)
            {
                Pages.Current!.CloseButton();
                PlayFor(0.5f);
            }
            PlayFor(2);
            Assert.True(Game.RemainTime < clock);
            Tap(FindMostVisible().Tile);
        }
        Assert.Equal(openers.Length, Game.AllTiles.Count - Game.ChessboradItems.Count);
    }

    /// <summary>
    /// A rejected response must leave the known levels as they are, down to the same dictionary
    /// object. The last response uses the known key 20004, so accepting it would replace a good
    /// level.
    /// </summary>
    [Fact]
    public void InvalidLayoutsFromTheServiceAreIgnored()
    {
        StartGame();
        var data = new Tile3DLevelMapData();
        Assert.True(data.OnLoadSuccess(
            """{"20004":{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"duck","count":3}]}}"""));
        var known = data.Tile3dlevelMapDatas;
        Assert.Equal([20004], known.Keys);
        string[] invalidResponses =
        [
            "", "{", """{"20005":null}""",
            """{"20004":{"cardsLayout":[{"id":"../duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"../duck","count":3}]}}""",
        ];
        foreach (var response in invalidResponses) Assert.False(data.OnLoadSuccess(response));
        Assert.Same(known, data.Tile3dlevelMapDatas);
    }

    /// <summary>
    /// Enters the level without OpenLevel, which would skip the tutorials. Five taps on the
    /// spotlight end the guide, and exactly three things have then left the bowl.
    /// </summary>
    [Fact]
    public void FirstLevelsHaveTutorialsForRulesAndProps()
    {
        EnterPuzzleGame(Bowl);
        EnterLevel(1);
        PlayFor(1);
        var tiles = Game.ChessboradItems.Count;
        for (var step = 0; step < 5; step++)
        {
            Assert.NotNull(Pages.Guide);
            var spotlight = Pages.Guide.FindDeep("Mask")!;
            // The spotlight shows three things and then the tray, and must follow a change of the window's size.
            Stage.Screen.Resize(step % 2 == 0 ? (1280, 800) : (590, 1280));
            PlayFor(0.1f);
            var spotlightPosition = GetScreenPosition(spotlight);
            // Compares with the positions after the resize, within one pixel, so a spotlight that
            // kept its old place would fail.
            if (step < 3) Assert.Contains(Game.ChessboradItems, tile => Vec2.Distance(Page.Board.GetScreenPosition(tile), spotlightPosition) < 1);
            else if (step == 3)
            {
                var trayPosition = Picking.LocalToScreen(Page.Node.FindDeep("Tray")!, Vec2.Zero);
                Assert.Equal(0, Vec2.Distance(trayPosition, spotlightPosition), 1f);
            }
            Tap(spotlight);
            PlayFor(0.8f);
        }
        Assert.Null(Pages.Guide);
        Assert.Equal(tiles - 3, Game.ChessboradItems.Count);

        // Wins directly to unlock level 2, whose tutorial comes with two shuffle props.
        CurrentRun.Win();
        PlayFor(4);
        EnterLevel(2);
        PlayFor(1);
        Assert.NotNull(Pages.Guide);
        Assert.Equal(2, CountProps(TileGamePropId.TILE3D_SHUFFLE));
    }
}
