using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

public sealed class BlockPageTests : SideGameTest
{
    private const int Blocks = 4;

    private static GamePage Page => (GamePage)Pages.GetCurrentFullPage()!;
    private static GameManager Game => Page.Rules;

    /// <summary>On each square of the board: the piece hangs over it just above the pointer, and lies where its ghost lay, or is back in its row.</summary>
    [Theory]
    [InlineData(540, 1170)]
    [InlineData(900, 900)]
    [InlineData(1600, 900)]
    public void APieceFallsWhereItsGhostLies(int width, int height)
    {
        Stage.Screen.Resize((width, height), 1);
        EnterEndless();
        var (item, board) = (Game.PuzzlesRootData.PuzzleItemsData[1], Page.Node.FindDeep("Chessboard")!);
        for (var cell = 0; cell < 64; cell++)
        {
            Game.ChessboardData.Deserialize("1-0-0-0-0-3_27,36");
            item.SetItemData(Game.Tables.Puzzles.GetPuzzle(70)!, 0);
            Game.PuzzlesRootData.CheckPuzzleCanPlace(Game.ChessboardData);
            PlayFrame();
            var before = Game.ChessboardData.FilledCells;
            Press(GetScreenPosition(Page.PuzzlesRoot.Items[1]));
            Assert.Null(Game.ChessboardData.Preview);
            Move(Page.GetDropPosition(new(item.PuzzleData!, cell % 8, cell / 8, 0)));
            var ghost = Game.ChessboardData.Preview;
            Assert.InRange(Chessboard.GetCellPosition(cell + 8).Y - Picking.ScreenToLocal(board, Stage.Input.PointerPosition).Y, Chessboard.CellStep / 2, Chessboard.CellStep);
            var fits = cell % 8 < 7 && cell / 8 < 7 && Game.ChessboardData.GetCanPlaceCells(cell % 8, cell / 8, item.PuzzleData!) is not null;
            Assert.Equal(fits, ghost is not null);
            Release();
            Assert.Equal(ghost is null, !item.IsEmpty);
            Assert.Equal(before | (ghost?.Cells ?? 0), Game.ChessboardData.FilledCells);
            PlayFor(0.3f);
        }
    }

    [Fact]
    public void TheFirstPieceFallsWhereThePointerShowsIt()
    {
        EnterPuzzleGame(Blocks);
        EnterLevel(1);
        PlayUntil(static () => Pages.Guide is not null && !Stage.Input.IsLocked);
        Tap(Pages.Guide!.FindDeep("Mask")!);
        Drag(GetScreenPosition(Page.PuzzlesRoot.Items[0]), Picking.LocalToScreen(Page.Node.FindDeep("Chessboard")!, Chessboard.GetCellPosition(3 + 2 * 8)));
        Assert.True(Game.PuzzlesRootData.PuzzleItemsData[0].IsEmpty);
    }

    /// <summary>Only a piece that was dragged somewhere and let go there is laid down.</summary>
    [Theory]
    [InlineData("click", 540, 1170), InlineData("click", 900, 900), InlineData("click", 1600, 900)]
    [InlineData("there and back", 540, 1170), InlineData("Escape", 540, 1170), InlineData("a dialog", 540, 1170), InlineData("a dialog", 1600, 900)]
    [InlineData("turning", 540, 1170)]
    public void WhatIsNotPlacedGoesHome(string how, int width, int height)
    {
        Stage.Screen.Resize((width, height), 1);
        EnterEndless();
        foreach (var item in Game.PuzzlesRootData.PuzzleItemsData) item.SetItemData(Game.Tables.Puzzles.GetPuzzle(40)!, 0);
        Game.PuzzlesRootData.CheckPuzzleCanPlace(Game.ChessboardData);
        if (how == "turning") Game.Rotate();
        foreach (var piece in Page.PuzzlesRoot.Items)
        {
            var home = GetScreenPosition(piece);
            Press(home);
            if (how != "click") Move(Page.GetDropPosition(new(Game.Tables.Puzzles.GetPuzzle(40)!, 2, 3, 0)));
            if (how == "there and back") Move(home);
            else if (how == "turning") Move((5, 5));
            else if (how == "Escape") Stage.Input.KeyDown(Key.Escape);
            else if (how == "a dialog") DialogController.instance!.ShowDialog(DialogType.Shop);
            PlayFor(DoubleClickGuard.Duration);
            Release();
            Stage.Input.KeyUp(Key.Escape);
            PlayFor(0.5f);
            Assert.False(piece.IsHeld);
            Assert.Equal((0ul, 3), (Game.ChessboardData.FilledCells, Game.GetCurrentPuzzles().Count()));
            DialogController.instance!.current?.Close();
            if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.ShowSetting(false, true);
            PlayFor(1);
        }
    }

    [Fact]
    public void TheEndlessGameGoesOnFromItsLastMove()
    {
        EnterEndless();
        for (var i = 0; i < 5; i++)
        {
            var item = Game.GetCurrentPuzzles().First();
            var place = item.PuzzleData!.Places.First(static place => (place.Cells & Game.ChessboardData.FilledCells) == 0);
            Assert.True(Game.TryPlace(item, place.PosX, place.PosY));
        }
        var kept = Game.Archive();
        Restart();
        EnterEndless();
        Assert.Equal(kept, Game.Archive());
        Assert.Null(CurrentRun.LevelConfig);
    }

    [Fact]
    public void EachNewGameCountsAndCelebratesItsOwnBest()
    {
        UPlayerPrefs.SetInt(PrefKeys.BlockBestScore, 10);
        EnterEndless();
        for (var game = 0; game < 2; game++)
        {
            Assert.Equal(("0", $"{UPlayerPrefs.GetInt(PrefKeys.BlockBestScore)}"), (Shown("Score"), Shown("Best")));
            // One line, and in the next game two at once.
            var board = new ChessboardData();
            for (var i = 0; i < 8 * (game + 1); i++)
                if (i % 8 > 2) board.CellsData[i].SetState(CellState.Filled);
            Game.ChessboardData.Deserialize(board.Serialize());
            var item = Game.PuzzlesRootData.PuzzleItemsData[0];
            item.SetItemData(Game.Tables.Puzzles.GetPuzzle(180)!, 0);
            Assert.True(Game.TryPlace(item, 0, 0));
            PlayFor(0.4f);
            // First without what the line brings.
            Assert.Equal("9", Shown("Score"));
            Assert.Contains(Page.Node.FindDeep("Effects")!.Children, static praise =>
                praise.Children.OfType<Row>().Any(static row => row.Children.OfType<Caption>().Any(static word => word.Text == "New best score!")));
            PlayFor(1.5f);
            Assert.Equal($"{Game.CurrentScore}", Shown("Score"));
            Tap(Page.Node.FindDeep("Restart")!);
            PlayFor(1);
            Tap(Pages.Current!.Node.FindDeep("Yes")!);
            PlayFor(1);
        }

        static string Shown(string plate) => ((Label)Page.Node.FindDeep(plate)!).Text;
    }

    /// <summary>One for each, however often its button is tapped. The last one stays with the game in play, until another one is bought.</summary>
    [Fact]
    public void ALevelBeginsAnewForAnotherHeart()
    {
        EnterPuzzleGame(Blocks);
        Hub.CanGuideBlockProps = false;
        Hub.CurLevel = Hub.MaxReachLevel = 4;
        EnterLevel(4);
        PlayFor(3);
        var first = Game.ChessboardData.Serialize();
        for (var left = Hearts.Count - 1; left >= 1; left--)
        {
            Ask();
            Agree();
            Assert.Equal((first, left, true), (Game.ChessboardData.Serialize(), Hearts.Count, Hearts.IsHeartAtStake));
        }
        var played = Ask();
        Assert.Equal("UITileStamina", Pages.GetCurrentUIName());
        Assert.Equal((played, 1, true), (Game.ChessboardData.Serialize(), Hearts.Count, Hearts.IsHeartAtStake));
        Coins = HeartManager.Price;
        // A slow double click at the place where "New game" comes.
        var buy = GetScreenPosition(Pages.Current!.Node.FindDeep("Buy")!) - (60, 0);
        Tap(buy);
        PlayFor(0.55f);
        Tap(buy);
        PlayFor(1);
        Assert.Equal((played, 2, "UIBlockRestart"), (Game.ChessboardData.Serialize(), Hearts.Count, Pages.GetCurrentUIName()));
        Agree();
        Assert.Equal((first, 1, true), (Game.ChessboardData.Serialize(), Hearts.Count, Hearts.IsHeartAtStake));

        static void Agree()
        {
            var yes = Pages.Current!.Node.FindDeep("Yes")!;
            Tap(yes);
            Tap(yes);
            PlayFor(3);
        }

        static string Ask()
        {
            var item = Game.GetCurrentPuzzles().First(static item => item.CanPlace);
            var place = item.PuzzleData!.Places.First(static place => (place.Cells & Game.ChessboardData.FilledCells) == 0);
            Assert.True(Game.TryPlace(item, place.PosX, place.PosY));
            var played = Game.ChessboardData.Serialize();
            Tap(Page.Node.FindDeep("Restart")!);
            PlayFor(1);
            return played;
        }
    }

    /// <summary>Those that fly when a level is begun anew land nowhere.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void GemsCountWhenTheyHaveLanded(bool beginsAnew)
    {
        EnterPuzzleGame(Blocks);
        Hub.CanGuideBlockRulesGem = false;
        Hub.CurLevel = Hub.MaxReachLevel = 2;
        EnterLevel(2);
        PlayFor(2);
        if (beginsAnew)
        {
            PlaceFirst();
            PlayFor(0.3f);
            Page.Restart();
            PlayFor(3);
        }
        PlaceFirst();
        var count = (Label)Page.Node.FindDeep("CollectProp")!.FindDeep("Count")!;
        PlayFor(0.9f);
        Assert.Equal("3", count.Text);
        PlayFor(0.6f);
        Assert.Equal("2", count.Text);

        // The lesson's piece at the lesson's place.
        static void PlaceFirst() => Assert.True(Game.TryPlace(Game.PuzzlesRootData.PuzzleItemsData[0], 0, 3));
    }

    /// <summary>The question comes a moment after the last piece, and by then there may be a new game.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyAGameThatIsStillThereAsksToGoOn(bool beginsAnew)
    {
        EnterEndless();
        for (var i = 0; i < 64; i++)
            if ((i + i / 8) % 2 == 0) Game.ChessboardData.CellsData[i].SetState(CellState.Filled);
        Game.ChessboardData.Deserialize(Game.ChessboardData.Serialize());
        var (pieces, row) = (Game.Tables.Puzzles.UnlockPuzzle, Game.PuzzlesRootData.PuzzleItemsData);
        foreach (var item in row) item.SetItemData(pieces.First(static piece => piece is { Width: 3, Height: 3 }), 0);
        row[0].SetItemData(pieces.First(static piece => piece is { Width: 1, Height: 1 }), 0);
        Assert.True(Game.TryPlace(row[0], 1, 0));
        Assert.False(Game.GameStart);
        if (beginsAnew) Page.Restart();
        PlayFor(2);
        Assert.Equal((beginsAnew, beginsAnew ? nameof(GamePage) : "UITileSlotFull"), (CurrentRun.IsPlaying, Pages.Current!.GetType().Name));
    }

    [Fact]
    public void PropsAreSpentOnlyForWhatTheyDo()
    {
        EnterEndless();
        int[] ids = [TileGamePropId.BLOCK_SHUFFLE, TileGamePropId.BLOCK_ROTATE, TileGamePropId.BLOCK_BOMB];
        foreach (var id in ids) TilePropManager.Instance.AddProp(id, 2);
        Game.ChessboardData.Reset();

        // Nothing to blow up, and a turn that isn't placed.
        TapProp(2);
        TapProp(1);
        Assert.True(Game.RotateMode);
        TapProp(1);
        Assert.False(Game.RotateMode);
        Assert.Equal([2, 2, 2], Left());

        TapProp(0);
        Assert.Equal([1, 2, 2], Left());
        var item = Game.PuzzlesRootData.PuzzleItemsData[0];
        item.SetItemData(Game.Tables.Puzzles.GetPuzzle(40)!, 0);
        TapProp(1);
        Tap(Page.PuzzlesRoot.Items[0]);
        Assert.Equal(1, item.PuzzleData!.Width);
        Assert.True(Game.TryPlace(item, 0, 0));
        Assert.Equal([1, 1, 2], Left());
        TapProp(2);
        Assert.Equal([1, 1, 1], Left());
        Assert.True(Game.ChessboardData.IsAllCellsEmpty());

        int[] Left() => [.. ids.Select(static id => TilePropManager.Instance.GetPropCount(id))];
    }

    /// <summary>Its four pieces can't reach the target without what lies there.</summary>
    [Theory]
    [InlineData(0), InlineData(2)]
    public void ABombThatLosesTheLevelIsNeitherSoldNorUsed(int bombs)
    {
        EnterPuzzleGame(Blocks);
        Hub.CurLevel = Hub.MaxReachLevel = 6;
        TilePropManager.Instance.AddProp($"{TileGamePropId.BLOCK_BOMB},{bombs};");
        EnterLevel(6);
        PlayFor(2);
        TapProp(2);
        Assert.Equal("No bomb here: on an empty board, the pieces that are left can't reach the target.", Toast.instance!.currentAToast?.msg);
        Assert.Equal((bombs, false, Page),
            (TilePropManager.Instance.GetPropCount(TileGamePropId.BLOCK_BOMB), Game.ChessboardData.IsAllCellsEmpty(), Pages.Current));
    }

    /// <summary>Its four pieces are fixed, and the board has room for more.</summary>
    [Fact]
    public void WhoRunsOutOfPiecesIsNotToldOfRoom()
    {
        EnterPuzzleGame(Blocks);
        Hub.CurLevel = Hub.MaxReachLevel = 3;
        EnterLevel(3);
        PlayFor(2);
        while (Game.GameStart)
        {
            var item = Game.GetCurrentPuzzles().First();
            var place = item.PuzzleData!.Places.Last(static place => (place.Cells & Game.ChessboardData.FilledCells) == 0);
            Assert.True(Game.TryPlace(item, place.PosX, place.PosY));
        }
        PlayUntil(static () => Pages.Current is UITileSlotFull { isOpened: true });
        Assert.Equal("No moves left!", Pages.Current!.Node.FindDeep<Card>()!.Title);
        Assert.Null(Pages.Current.Node.FindDeep("RightBtn"));
    }

    private static void EnterEndless()
    {
        EnterPuzzleGame(Blocks);
        Hub.Play(SideGame.Current!, new LevelRun(null));
        WaitForPages();
    }

    private static void TapProp(int index)
    {
        Tap(Page.Node.FindDeep("Props")!.Children[index].Children[0]);
        PlayFor(DoubleClickGuard.Duration);
    }
}
