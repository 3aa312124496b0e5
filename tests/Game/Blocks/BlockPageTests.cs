using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The page of the block puzzle: pieces are dragged from their row to the board.</summary>
public sealed class BlockPageTests : SideGameTest
{
    /// <summary>Ids of pieces. The last digit is the rotation, the others are the number of the shape.</summary>
    private const int RowOfFour = 40, SquareOfFour = 70, SquareOfNine = 180;

    /// <summary>Positions of the props on the page.</summary>
    private const int Shuffle = 0, Rotate = 1, Bomb = 2;

    private static GamePage Page => (GamePage)Pages.GetCurrentFullPage()!;
    private static GameManager Game => Page.Rules;

    /// <summary>
    /// Drags a piece over each square of the board. It must hang just above the pointer, and be placed where its preview was shown,
    /// or return to its row where it doesn't fit.
    /// </summary>
    [Theory]
    [InlineData(540, 1170)]
    [InlineData(900, 900)]
    [InlineData(1600, 900)]
    public void PieceIsPlacedWhereItsPreviewIsShown(int width, int height)
    {
        Stage.Screen.Resize((width, height), 1);
        EnterEndless();
        var item = Game.PuzzlesRootData.PuzzleItemsData[1];
        var board = Page.Node.FindDeep("Chessboard")!;
        for (var cell = 0; cell < 64; cell++)
        {
            Game.ChessboardData.Deserialize("1-0-0-0-0-3_27,36");
            item.SetItemData(Game.Tables.Puzzles.GetPuzzle(SquareOfFour)!, 0);
            Game.PuzzlesRootData.CheckPuzzleCanPlace(Game.ChessboardData);
            PlayFrame();
            var before = Game.ChessboardData.FilledCells;
            Press(GetScreenPosition(Page.PuzzlesRoot.Items[1]));
            Assert.Null(Game.ChessboardData.Preview);
            Move(Page.GetDropPosition(new(item.PuzzleData!, cell % 8, cell / 8, 0)));
            var preview = Game.ChessboardData.Preview;
            var distanceToPointer = Chessboard.GetCellPosition(cell + 8).Y - Picking.ScreenToLocal(board, Stage.Input.PointerPosition).Y;
            Assert.InRange(distanceToPointer, Chessboard.CellStep / 2, Chessboard.CellStep);
            var isInsideBoard = cell % 8 < 7 && cell / 8 < 7;
            var fits = isInsideBoard && Game.ChessboardData.GetCanPlaceCells(cell % 8, cell / 8, item.PuzzleData!) is not null;
            Assert.Equal(fits, preview is not null);
            Release();
            Assert.Equal(preview is null, !item.IsEmpty);
            Assert.Equal(before | (preview?.Cells ?? 0), Game.ChessboardData.FilledCells);
            PlayFor(0.3f);
        }
    }

    [Fact]
    public void TutorialPieceIsPlacedWhereThePointerShows()
    {
        EnterPuzzleGame(Blocks);
        EnterLevel(1);
        PlayUntil(static () => Pages.Guide is not null && !Stage.Input.IsLocked);
        Tap(Pages.Guide!.FindDeep("Mask")!);
        var target = Picking.LocalToScreen(Page.Node.FindDeep("Chessboard")!, Chessboard.GetCellPosition(3 + 2 * 8));
        Drag(GetScreenPosition(Page.PuzzlesRoot.Items[0]), target);
        Assert.True(Game.PuzzlesRootData.PuzzleItemsData[0].IsEmpty);
    }

    /// <summary>A piece is only placed if it was dragged to a place and released there.</summary>
    [Theory]
    [InlineData("click", 540, 1170), InlineData("click", 900, 900), InlineData("click", 1600, 900)]
    [InlineData("there and back", 540, 1170), InlineData("Escape", 540, 1170), InlineData("a dialog", 540, 1170), InlineData("a dialog", 1600, 900)]
    [InlineData("turning", 540, 1170)]
    public void PieceReturnsToItsRowUnlessPlaced(string action, int width, int height)
    {
        Stage.Screen.Resize((width, height), 1);
        EnterEndless();
        foreach (var item in Game.PuzzlesRootData.PuzzleItemsData) item.SetItemData(Game.Tables.Puzzles.GetPuzzle(RowOfFour)!, 0);
        Game.PuzzlesRootData.CheckPuzzleCanPlace(Game.ChessboardData);
        if (action == "turning") Game.Rotate();
        foreach (var piece in Page.PuzzlesRoot.Items)
        {
            var home = GetScreenPosition(piece);
            Press(home);
            if (action != "click") Move(Page.GetDropPosition(new(Game.Tables.Puzzles.GetPuzzle(RowOfFour)!, 2, 3, 0)));
            if (action == "there and back") Move(home);
            else if (action == "turning") Move((5, 5));
            else if (action == "Escape") Stage.Input.KeyDown(Key.Escape);
            else if (action == "a dialog") Dialogs.ShowDialog(DialogType.Shop);
            PlayFor(DoubleClickGuard.Duration);
            Release();
            Stage.Input.KeyUp(Key.Escape);
            PlayFor(0.5f);
            Assert.False(piece.IsDragged);
            Assert.Equal(0ul, Game.ChessboardData.FilledCells);
            Assert.Equal(3, Game.GetCurrentPuzzles().Count());
            CurrentDialog?.Close();
            if (StaticUI.Instance.IsSettingShowing()) CloseSettings();
            PlayFor(1);
        }
    }

    [Fact]
    public void EndlessGameContinuesAfterARestartOfTheGame()
    {
        EnterEndless();
        for (var i = 0; i < 5; i++)
        {
            var item = Game.GetCurrentPuzzles().First();
            var place = item.PuzzleData!.Places.First(static place => (place.Cells & Game.ChessboardData.FilledCells) == 0);
            Assert.True(Game.TryPlace(item, place.PosX, place.PosY));
        }
        var savedGame = Game.Archive();
        Restart();
        EnterEndless();
        Assert.Equal(savedGame, Game.Archive());
        Assert.Null(CurrentRun.LevelConfig);
    }

    [Fact]
    public void NewBestScoreIsCelebratedInEachGame()
    {
        UPlayerPrefs.SetInt(PrefKeys.BlockBestScore, 10);
        EnterEndless();
        for (var game = 0; game < 2; game++)
        {
            Assert.Equal("0", GetText("Score"));
            Assert.Equal($"{UPlayerPrefs.GetInt(PrefKeys.BlockBestScore)}", GetText("Best"));
            // Completes one line, and two at once in the second game.
            var board = new ChessboardData();
            for (var i = 0; i < 8 * (game + 1); i++)
                if (i % 8 > 2) board.CellsData[i].SetState(CellState.Filled);
            Game.ChessboardData.Deserialize(board.Serialize());
            var item = Game.PuzzlesRootData.PuzzleItemsData[0];
            item.SetItemData(Game.Tables.Puzzles.GetPuzzle(SquareOfNine)!, 0);
            Assert.True(Game.TryPlace(item, 0, 0));
            PlayFor(0.4f);
            // The score first shows the points of the piece, and those of the lines a moment later.
            Assert.Equal("9", GetText("Score"));
            Assert.Contains(Page.Node.FindDeep("Effects")!.Children, static praise =>
                praise.Children.OfType<Row>().Any(static row => row.Children.OfType<Caption>().Any(static word => word.Text == "New best score!")));
            PlayFor(1.5f);
            Assert.Equal($"{Game.CurrentScore}", GetText("Score"));
            Tap(Page.Node.FindDeep("Restart")!);
            PlayFor(1);
            Tap(Pages.Current!.Node.FindDeep("Yes")!);
            PlayFor(1);
        }

        static string GetText(string plate) => ((Label)Page.Node.FindDeep(plate)!).Text;
    }

    /// <summary>
    /// Each restart costs one heart, even if its button is tapped twice. The last heart is needed for the present game, so restarting then requires
    /// to buy another one.
    /// </summary>
    [Fact]
    public void RestartingALevelCostsAHeart()
    {
        EnterPuzzleGame(Blocks);
        Hub.CanGuideBlockProps = false;
        ReachLevel(4);
        EnterLevel(4);
        // Hard pieces only come shortly before the target is reached.
        Assert.InRange(Game.HardPiecesFromProgress, 0.5, 1);
        PlayFor(3);
        var first = Game.ChessboardData.Serialize();
        for (var heartsLeft = Hearts.Count - 1; heartsLeft >= 1; heartsLeft--)
        {
            PlayAndRequestRestart();
            Confirm();
            Assert.Equal(first, Game.ChessboardData.Serialize());
            Assert.Equal(heartsLeft, Hearts.Count);
            Assert.True(Hearts.IsHeartAtStake);
        }

        var played = PlayAndRequestRestart();
        Assert.Equal("UITileStamina", CurrentPage);
        Assert.Equal(played, Game.ChessboardData.Serialize());
        Assert.Equal(1, Hearts.Count);
        Assert.True(Hearts.IsHeartAtStake);

        Coins = HeartManager.Price;
        // The second click of a slow double click hits the place where "New game" appears, and must not start one.
        var buyButton = GetScreenPosition(Pages.Current!.Node.FindDeep("Buy")!) - (60, 0);
        Tap(buyButton);
        PlayFor(0.55f);
        Tap(buyButton);
        PlayFor(1);
        Assert.Equal(played, Game.ChessboardData.Serialize());
        Assert.Equal(2, Hearts.Count);
        Assert.Equal("UIBlockRestart", CurrentPage);

        Confirm();
        Assert.Equal(first, Game.ChessboardData.Serialize());
        Assert.Equal(1, Hearts.Count);
        Assert.True(Hearts.IsHeartAtStake);

        static void Confirm()
        {
            var yes = Pages.Current!.Node.FindDeep("Yes")!;
            Tap(yes);
            Tap(yes);
            PlayFor(3);
        }

        // Places a piece, and taps the button for a new game. Returns the board.
        static string PlayAndRequestRestart()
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

    /// <summary>Gems that still fly when the level is restarted don't count for the new game.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void GemsCountWhenTheirAnimationEnds(bool restarts)
    {
        EnterPuzzleGame(Blocks);
        Hub.CanGuideBlockRulesGem = false;
        ReachLevel(2);
        EnterLevel(2);
        PlayFor(2);
        if (restarts)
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

        // Places the piece of the level's tutorial where the tutorial wants it.
        static void PlaceFirst() => Assert.True(Game.TryPlace(Game.PuzzlesRootData.PuzzleItemsData[0], 0, 3));
    }

    /// <summary>The offer to continue opens a moment after the game was lost. It must not open if a new game has been started by then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ContinueIsOfferedOnlyForTheLostGame(bool restarts)
    {
        EnterEndless();
        // Fills every other square.
        for (var i = 0; i < 64; i++)
            if ((i + i / 8) % 2 == 0) Game.ChessboardData.CellsData[i].SetState(CellState.Filled);
        Game.ChessboardData.Deserialize(Game.ChessboardData.Serialize());
        var pieces = Game.Tables.Puzzles.UnlockPuzzle;
        var row = Game.PuzzlesRootData.PuzzleItemsData;
        foreach (var item in row) item.SetItemData(pieces.First(static piece => piece is { Width: 3, Height: 3 }), 0);
        row[0].SetItemData(pieces.First(static piece => piece is { Width: 1, Height: 1 }), 0);
        Assert.True(Game.TryPlace(row[0], 1, 0));
        Assert.False(Game.GameStart);

        if (restarts) Page.Restart();
        PlayFor(2);
        Assert.Equal(restarts, CurrentRun.IsPlaying);
        Assert.Equal(restarts ? nameof(GamePage) : "UITileSlotFull", Pages.Current!.GetType().Name);
    }

    [Fact]
    public void PropsAreSpentOnlyWhenTheyHaveAnEffect()
    {
        EnterEndless();
        int[] ids = [TileGamePropId.BLOCK_SHUFFLE, TileGamePropId.BLOCK_ROTATE, TileGamePropId.BLOCK_BOMB];
        foreach (var id in ids) TilePropManager.Instance.AddProp(id, 2);
        Game.ChessboardData.Reset();

        // A bomb on an empty board and a rotation that is cancelled cost nothing.
        TapProp(Bomb);
        TapProp(Rotate);
        Assert.True(Game.RotateMode);
        TapProp(Rotate);
        Assert.False(Game.RotateMode);
        Assert.Equal([2, 2, 2], GetCounts());

        TapProp(Shuffle);
        Assert.Equal([1, 2, 2], GetCounts());
        var item = Game.PuzzlesRootData.PuzzleItemsData[0];
        item.SetItemData(Game.Tables.Puzzles.GetPuzzle(RowOfFour)!, 0);
        TapProp(Rotate);
        Tap(Page.PuzzlesRoot.Items[0]);
        Assert.Equal(1, item.PuzzleData!.Width);
        Assert.True(Game.TryPlace(item, 0, 0));
        Assert.Equal([1, 1, 2], GetCounts());

        TapProp(Bomb);
        Assert.Equal([1, 1, 1], GetCounts());
        Assert.True(Game.ChessboardData.IsAllCellsEmpty());

        int[] GetCounts() => [.. ids.Select(static id => CountProps(id))];
    }

    /// <summary>The four pieces of this level can't reach the target without the squares on the board, which a bomb would remove.</summary>
    [Theory]
    [InlineData(0), InlineData(2)]
    public void BombThatWouldLoseTheLevelIsNeitherSoldNorUsed(int bombs)
    {
        EnterPuzzleGame(Blocks);
        ReachLevel(6);
        TilePropManager.Instance.AddProp($"{TileGamePropId.BLOCK_BOMB},{bombs};");
        EnterLevel(6);
        PlayFor(2);
        TapProp(Bomb);
        Assert.Equal("No bomb here: on an empty board, the pieces that are left can't reach the target.", Toast.Instance!.currentAToast?.Text);
        Assert.Equal(bombs, CountProps(TileGamePropId.BLOCK_BOMB));
        Assert.False(Game.ChessboardData.IsAllCellsEmpty());
        Assert.Equal(Page, Pages.Current);
    }

    /// <summary>This level has four fixed pieces. When they are used up, the message must not be that there is no room on the board.</summary>
    [Fact]
    public void RunningOutOfPiecesShowsTheRightMessage()
    {
        EnterPuzzleGame(Blocks);
        ReachLevel(3);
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

    private static void TapProp(int position)
    {
        Tap(Page.Node.FindDeep("Props")!.Children[position].Children[0]);
        PlayFor(DoubleClickGuard.Duration);
    }
}
