using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>A bowl under its page, played by hand.</summary>
public class BowlPageTests : SideGameTest
{
    private const int Bowls = 3;

    private static UITile3DGameLevel Page => (UITile3DGameLevel)Pages.GetCurrentFullPage()!;
    private static Tile3dController Game => Page.Controller;

    private static void Open(int level)
    {
        EnterPuzzleGame(Bowls);
        (Hub.CanGuideTile3DRules, Hub.CanGuideTile3DProps) = (false, false);
        (Hub.CurLevel, Hub.MaxReachLevel) = (level, level);
        EnterLevel(level);
        PlayFor(5);
    }

    private static void Tap(TileEntity tile)
    {
        var spot = Page.Board.GetScreenPosition(new VisibilityMap().FindVisibleTiles(Game.ChessboradItems).Find(seen => seen.Tile == tile));
        Press(spot);
        Assert.True(tile.IsHeld);
        Release();
        Assert.False(tile.IsHeld);
    }

    /// <summary>Seven of which no three are equal.</summary>
    private static void FillTray()
    {
        var pairs = Game.ChessboradItems.GroupBy(static tile => tile.Id).SelectMany(static kind => kind.Take(2));
        foreach (var tile in pairs.Take(Tile3dConst.Capacity).ToArray()) Game.MoveToEliminate(tile);
    }

    [Fact]
    public void AWinIsThePlayersInTheFrameOfTheLastMatch()
    {
        Open(1);
        var (coins, goals) = (Coins, Game.GoalCards.Keys.ToArray());
        foreach (var tile in Game.ChessboradItems.Where(tile => goals.Contains(tile.Id)).ToArray())
        {
            Assert.Equal((1, coins), (Hub.CurLevel, Coins));
            Tap(tile);
        }
        Assert.Equal((2, coins + 15, 5), (Hub.CurLevel, Coins, Hearts.Count));
        PlayFor(4);
        Assert.Equal("UITileGameSuccess", Pages.GetCurrentUIName());
    }

    [Fact]
    public void InASlowFrameATapTakesWhatItWasLetGoOn()
    {
        Open(4);
        var seen = new VisibilityMap().FindVisibleTiles(Game.ChessboradItems).OrderByDescending(static one => one.VisibleShare).ToArray();
        var (tapped, passed) = (seen[0], seen.First(one => one.Tile.Id != seen[0].Tile.Id));
        Stage.Input.Press(Page.Board.GetScreenPosition(tapped));
        Stage.Input.Release(Page.Board.GetScreenPosition(tapped));
        Stage.Input.Move(Page.Board.GetScreenPosition(passed));
        PlayFrame(0.2f);
        PlayFrame(0.2f);
        Assert.Same(tapped.Tile, Assert.Single(Game.eliminateAreaItems));
    }

    [Fact]
    public void TheSecondClickOfADoubleClickTakesNothing()
    {
        Open(4);
        var behind = 0;
        for (var taken = 1; taken <= 5; taken++)
        {
            var spot = Page.Board.GetScreenPosition(new VisibilityMap().FindVisibleTiles(Game.ChessboradItems).MaxBy(static seen => seen.VisibleShare));
            Tap(spot);
            PlayFor(0.1f);
            if (Page.Board.FindTile(spot) is not null) behind++;
            Tap(spot);
            Assert.Equal(taken, Game.AllTiles.Count - Game.ChessboradItems.Count);
            PlayFor(0.5f);
        }
        Assert.NotEqual(0, behind);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void NothingIsSpentOnADecidedLevel(bool wins)
    {
        Open(4);
        int[] props = [TileGamePropId.TILE3D_MAGNET, TileGamePropId.TILE3D_REVERT, TileGamePropId.TILE3D_SHUFFLE, TileGamePropId.TILE3D_FROZEN];
        foreach (var prop in props[1..]) TilePropManager.Instance.AddProp(prop, 3);
        var goals = Game.GoalCards.Keys.ToArray();
        if (wins) foreach (var tile in Game.ChessboradItems.Where(tile => goals.Contains(tile.Id)).ToArray()) Game.MoveToEliminate(tile);
        else Game.RemainTime = 0.02f;
        PlayFor(0.1f);
        Assert.True(Game.IsDecided);
        foreach (var prop in props)
        {
            Tap(Page.Node.FindDeep($"{prop}")!);
            PlayFor(0.1f);
        }
        Assert.Equal([0, 3, 3, 3], props.Select(static prop => TilePropManager.Instance.GetPropCount(prop)));
        PlayFor(3);
        Assert.Equal(wins ? "UITileGameSuccess" : "UITileSlotFull", Pages.GetCurrentUIName());
    }

    [Fact]
    public void GoingOnIsPaidOnceEmptiesTheTrayAndBringsTime()
    {
        Open(4);
        Coins = 1000;
        Game.RemainTime = 3;
        FillTray();
        PlayFor(2);
        Assert.Equal("UITileSlotFull", Pages.GetCurrentUIName());
        var button = Pages.Current!.Node.FindDeep("RightBtn")!;
        for (var click = 0; click < 5; click++)
        {
            Tap(button);
            PlayFor(0.15f);
        }
        PlayFor(6);
        Assert.Equal((900, 0, Game.AllTiles.Count, GameState.Ongoing), (Coins, Game.GetEliminateAreaItmeCount(), Game.ChessboradItems.Count, Game.gameState));
        Assert.True(Game.RemainTime > Tile3dConst.Tile3DTimeRemain - 7);
        Tap(new VisibilityMap().FindVisibleTiles(Game.ChessboradItems).MaxBy(static seen => seen.VisibleShare).Tile);
        Assert.Equal(1, Game.GetEliminateAreaItmeCount());
    }

    [Fact]
    public void WhereAPropPaysForGoingOnItTakesOneThingBack()
    {
        Open(4);
        AppFacade.Instance.ActivityManager.TileGameActivity!.TileOpenConfig.UseProp = 1;
        TilePropManager.Instance.AddProp(TileGamePropId.TILE3D_REVERT);
        FillTray();
        PlayFor(2);
        Assert.True(CurrentRun.TryPlayOn(TileGamePropId.TILE3D_REVERT, 1));
        PlayFor(3);
        Assert.Equal((0, Tile3dConst.Capacity - 1, GameState.Ongoing),
            (TilePropManager.Instance.GetPropCount(TileGamePropId.TILE3D_REVERT), Game.GetEliminateAreaItmeCount(), Game.gameState));
    }

    /// <summary>The free "Continue" of one question lies where the next one's costs coins.</summary>
    [Fact]
    public void WhoStaysSeesTheBoardBeforeTheNextQuestion()
    {
        Open(4);
        FillTray();
        Page.CloseButton();
        PlayFor(3);
        Assert.False(CurrentRun.CanPlayOn);
        Tap(Pages.Current!.Node.FindDeep("RightBtn")!);
        PlayFor(0.5f);
        Assert.Same(Page, Pages.Current);
        PlayFor(1);
        Assert.True(CurrentRun.CanPlayOn);
    }

    [Fact]
    public void WhenTheTimeIsOverAnotherMinuteCanBeBought()
    {
        Open(4);
        Coins = 1000;
        Game.RemainTime = 0.5f;
        PlayFor(3);
        Assert.False(CurrentRun.IsPlaying);
        Assert.True(CurrentRun.TryPlayOn(CurrentRun.PlayOnPrice.rewardId, CurrentRun.PlayOnPrice.rewardCount));
        PlayFor(2);
        Assert.InRange(Game.RemainTime, Tile3dConst.Tile3DTimeRemain - 2, Tile3dConst.Tile3DTimeRemain);
        Assert.Equal(GameState.Ongoing, Game.gameState);
    }

    [Fact]
    public void WhateverLiesOverTheLevelHoldsClockAndTaps()
    {
        Open(4);
        Action[] openers =
        [
            static () => Page.CloseButton(),
            static () => Pages.OpenUI(SideGame.Current!.OfferPage, TileGamePropId.TILE3D_MAGNET),
            static () => DialogController.instance!.ShowDialog(DialogType.Shop),
        ];
        foreach (var open in openers)
        {
            open();
            PlayFor(1.5f);
            var clock = Game.RemainTime;
            PlayFor(3);
            Assert.Equal((clock, GameState.Pause), (Game.RemainTime, Game.gameState));
            DialogController.instance!.current?.Close();
            for (; Pages.Current is not UITile3DGameLevel; PlayFor(0.5f)) Pages.Current!.CloseButton();
            PlayFor(2);
            Assert.True(Game.RemainTime < clock);
            Tap(new VisibilityMap().FindVisibleTiles(Game.ChessboradItems).MaxBy(static seen => seen.VisibleShare).Tile);
        }
        Assert.Equal(openers.Length, Game.AllTiles.Count - Game.ChessboradItems.Count);
    }

    [Fact]
    public void LayoutsOfTheServiceAreTakenWholeOrNotAtAll()
    {
        StartGame();
        var data = new Tile3DLevelMapData();
        Assert.True(data.OnLoadSuccess(
            """{"20004":{"cardsLayout":[{"id":"duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"duck","count":3}]}}"""));
        var known = data.Tile3dlevelMapDatas;
        Assert.Equal([20004], known.Keys);
        string[] answers =
        [
            "", "{", """{"20005":null}""",
            """{"20004":{"cardsLayout":[{"id":"../duck","posInfos":[115456100,115456101,115456102]}],"goalCards":[{"id":"../duck","count":3}]}}""",
        ];
        foreach (var broken in answers) Assert.False(data.OnLoadSuccess(broken));
        Assert.Same(known, data.Tile3dlevelMapDatas);
    }

    [Fact]
    public void TheFirstLevelsTeachRulesAndProps()
    {
        EnterPuzzleGame(Bowls);
        EnterLevel(1);
        PlayFor(1);
        var tiles = Game.ChessboradItems.Count;
        for (var step = 0; step < 5; step++)
        {
            Assert.NotNull(Pages.Guide);
            var light = Pages.Guide.FindDeep("Mask")!;
            // First the three things, then the tray, whatever shape the window has.
            Stage.Screen.Resize(step % 2 == 0 ? (1280, 800) : (590, 1280));
            PlayFor(0.1f);
            if (step < 3) Assert.Contains(Game.ChessboradItems, tile => Vec2.Distance(Page.Board.GetScreenPosition(tile), GetScreenPosition(light)) < 1);
            else if (step == 3) Assert.Equal(0, Vec2.Distance(Picking.LocalToScreen(Page.Node.FindDeep("Tray")!, Vec2.Zero), GetScreenPosition(light)), 1f);
            Tap(light);
            PlayFor(0.8f);
        }
        Assert.Null(Pages.Guide);
        Assert.Equal(tiles - 3, Game.ChessboradItems.Count);
        CurrentRun.Win();
        PlayFor(4);
        EnterLevel(2);
        PlayFor(1);
        Assert.NotNull(Pages.Guide);
        Assert.Equal(2, TilePropManager.Instance.GetPropCount(TileGamePropId.TILE3D_SHUFFLE));
    }
}
