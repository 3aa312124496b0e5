using Quillet.Game.Blocks;
using Quillet.Tools.Blocks;

namespace Quillet.Tests;

/// <summary>The rules of the block puzzle, without its page.</summary>
public sealed class BlockRulesTests
{
    /// <summary>Start of a serialised board, before the indices of its plain filled squares.</summary>
    private const string PlainCells = "1-0-0-0-0-3_";

    /// <summary>Ids of pieces. The last digit is the rotation, the others are the number of the shape.</summary>
    private const int SingleSquare = 10, RowOfFour = 40;

    private static readonly BlockFiles files = new(Quillet.Tests.Content.ContentTests.Root);

    [Theory]
    // Squares of the piece, lines completed at once, length of the streak with them, and the points.
    [InlineData(4, 0, 0, 4)]
    [InlineData(3, 1, 1, 13)]
    [InlineData(5, 3, 1, 65)]
    [InlineData(5, 3, 2, 125)]
    [InlineData(5, 5, 2, 485)]
    [InlineData(9, 7, 1, 19)]
    public void LinesAndStreaksBringPoints(int area, int lines, int streak, int points)
    {
        var score = new GameBaseData();
        var oneLine = new EraseInfo();
        oneLine.eraseLinesHorizontal.Add(0);
        for (var i = 1; i < streak; i++) score.OnPuzzleItemPlaced(1, oneLine, false, 1);
        var erased = new EraseInfo();
        erased.eraseLinesHorizontal.AddRange(Enumerable.Range(0, lines));
        score.OnPuzzleItemPlaced(area, erased, false, 1);
        Assert.Equal(points, score.AddScore);
    }

    [Fact]
    public void CrossingLinesAreErasedAndOverlaysHit()
    {
        // The first row and column are filled except for their corner. The row contains a batten that takes three hits, and a gem on top of another.
        var (game, item) = StartLevelWithPiece("500", GameModeType.Journey_AchieveScore,
            PlainCells + "8,16,24,32,40,48,56,3-7&3073-2-1-1-1-3_1&2049-0-0-1-3-3_2", SingleSquare);
        Assert.True(game.TryPlace(item, 0, 0));
        Assert.Equal(15, game.ChessboardData.Erased.eraseCellsCount);
        Assert.Equal(0b110ul, game.ChessboardData.FilledCells);
        Assert.Equal(2, game.ChessboardData[2, 0].OverlayCount);
        Assert.Equal(CellAnnexe.Gem2, game.ChessboardData[1, 0].AnnexeID);
        Assert.False(game.ChessboardData.Erased.HasGems);
    }

    /// <summary>The check whether any piece still fits must ignore the piece that was just placed, which fits only when it is rotated.</summary>
    [Fact]
    public void PlacingTheLastPieceRotatedDoesNotLoseTheGame()
    {
        // Only a column of four squares is free, and a few single squares that keep the lines incomplete.
        var board = new ChessboardData();
        for (var i = 0; i < 64; i++)
            if (i is not (3 or 11 or 19 or 27) && (i / 8 + i) % 7 != 0) board.CellsData[i].SetState(CellState.Filled);
        var (game, item) = StartLevelWithPiece("5000", GameModeType.Journey_AchieveScore, board.Serialize(), RowOfFour);
        foreach (var other in game.PuzzlesRootData.PuzzleItemsData.Skip(1)) other.SetEmpty();
        game.Rotate();
        Assert.True(game.Rotate(item));
        Assert.True(game.TryPlace(item, 3, 0));
        Assert.Equal(3, game.GetCurrentPuzzles().Count());
    }

    [Theory]
    [InlineData("8_3-0,3-0,2-0,1-0", true)]
    [InlineData("16_3-0,3-0,2-0,1-0", false)]
    public void FourFixedPiecesComeInTwoRoundsAndTheLastDecides(string target, bool isWon)
    {
        var game = StartLevel(target, GameModeType.Journey_EraseCellsCount, PlainCells + "60");
        bool? result = null;
        game.GameOver += hasWon => result = hasWon;
        Assert.False(game.ForceStartNewRound());
        Assert.Equal(3, game.GetCurrentPuzzles().Count());
        var items = game.PuzzlesRootData.PuzzleItemsData;
        // The pieces fill the last row together with the square that is there from the start.
        Assert.True(game.TryPlace(items[0], 0, 7) && game.TryPlace(items[1], 5, 7) && game.TryPlace(items[2], 0, 0));
        Assert.Null(result);
        Assert.True(game.TryPlace(Assert.Single(game.GetCurrentPuzzles()), 3, 7));
        Assert.Equal(isWon, result);
        Assert.False(game.CanPlayOn && !isWon);
    }

    [Fact]
    public void HardRoundsCanBeSolvedWithBothOtherPieces()
    {
        var pool = files.Tables.Puzzles.UnlockPuzzle;
        var found = 0;
        for (var seed = 0; found < 1000; seed++)
        {
            var random = new Random(seed);
            var cells = Enumerable.Range(0, 64).Where(_ => random.Next(100) < 62).Aggregate(0ul, static (all, cell) => all | 1ul << cell);
            if (RiddleD.GetPuzzlesHard(cells, pool, random) is not [var stuck, var first, var second]) continue;
            found++;
            Assert.False(SimulateData.IsCanPlace(stuck, cells));
            Assert.DoesNotContain(GetBoardsAfter(cells, first), after => SimulateData.IsCanPlace(stuck, after));
            Assert.Contains(GetBoardsAfter(cells, first).SelectMany(after => GetBoardsAfter(after, second)), after => SimulateData.IsCanPlace(stuck, after));
        }
    }

    [Fact]
    public void HeldPieceCanBePlacedLater()
    {
        var game = new GameManager(files.Tables, new Random(5));
        game.StartNewGame();
        var row = game.PuzzlesRootData.PuzzleItemsData;
        var holder = game.PuzzleHolderData.PuzzleItemData;
        Assert.False(game.TryHold(row[0]));

        game.PuzzleHolderData.Locked = false;
        var piece = row[0].PuzzleData!;
        Assert.True(game.TryHold(row[0]));
        Assert.False(game.TryHold(row[1]));
        Assert.Equal(piece, holder.PuzzleData);
        Assert.True(row[0].IsEmpty);
        Assert.True(game.TryPlace(holder, 0, 0));
        Assert.True(holder.IsEmpty);

        // When the last piece is put aside, the next round begins.
        foreach (var i in new[] { 1, 2 }) game.PuzzlesRootData.PuzzleItemsData[i].SetEmpty();
        row[0].SetItemData(piece, 0);
        Assert.True(game.TryHold(row[0]));
        Assert.Equal(4, game.GetCurrentPuzzles().Count());
    }

    [Fact]
    public void GameCanBeSavedAndLoadedAfterAnyRound()
    {
        var random = new Random(5);
        var game = new GameManager(files.Tables, random);
        game.StartNewGame();
        for (var round = 1; game.GameStart && round < 12; round++)
        {
            BlockPlayer.Simple.Play(game, random, round);
            var loadedGame = new GameManager(files.Tables, random);
            Assert.True(loadedGame.LoadArchive(game.Archive()));
            Assert.Equal(game.Archive(), loadedGame.Archive());
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("1-0-0-0-0-3_70|||1,0,0,0,1,0,0,0,0,0,0,0,-1,0,0,|True|")]
    [InlineData("|9_1_0~||1,0,0,0,1,0,0,0,0,0,0,0,-1,0,0,|True|")]
    [InlineData("|0_77_0~||1,0,0,0,1,0,0,0,0,0,0,0,-1,0,0,|True|")]
    [InlineData("|||1,99999999999,0,0,1,0,0,0,0,0,0,0,-1,0,0,|True|")]
    [InlineData("|||1,2,3|True|")]
    public void InvalidArchivesAreRejected(string archive)
    {
        var game = new GameManager(files.Tables, new Random(1));
        Assert.False(game.LoadArchive(archive));
        Assert.True(game.ChessboardData.IsAllCellsEmpty());
        Assert.Empty(game.GetCurrentPuzzles());
    }

    /// <summary>New pieces need no gems if the board contains all of them.</summary>
    [Theory]
    [InlineData("1-3_0,2", true), InlineData("1-3_0,0", true), InlineData("1-3_2,1", false), InlineData("1-3", false),
        InlineData("6-3_1,2", false), InlineData(null, false)]
    public void GemTargetsAreValidated(string? target, bool isRead)
    {
        var row = new BlockJourneyLevel_Data { ID = 7, levelID = 7, target = (int)GameModeType.Journey_CollectProp, targetParams = target! };
        Assert.Equal(isRead, new GameManager(files.CreateTables([row], static _ => PlainCells + "0"), new Random(3)).StartNewGame(row));
    }

    /// <summary>The target of a level could hardly be reached on an empty board.</summary>
    [Fact]
    public void LevelWithoutABoardCannotBePlayed()
    {
        var row = new BlockJourneyLevel_Data { ID = 7, levelID = 7, target = (int)GameModeType.Journey_AchieveScore, targetParams = "100" };
        var game = new GameManager(files.CreateTables([row], static _ => ""), new Random(3));
        Assert.False(game.CanPlay(row) || game.StartNewGame(row));
    }

    /// <summary>
    /// In the first two cases the last row lacks two squares, and the piece completes it. In the third a piece finds no room, but a bomb can make some.
    /// </summary>
    [Theory]
    [InlineData("8_2-0", "56,57,58,59,60,61", true), InlineData("9_2-0", "56,57,58,59,60,61", false),
        InlineData("8_4-0,4-0", "0,9,18,27,36,45,54,63,4,13,22,31,32,41,50,59", true)]
    public void LevelThatCannotBeWonCannotBePlayed(string target, string board, bool canPlay)
    {
        var row = new BlockJourneyLevel_Data { ID = 7, levelID = 7, target = (int)GameModeType.Journey_EraseCellsCount, targetParams = target };
        Assert.Equal(canPlay, new GameManager(files.CreateTables([row], _ => PlainCells + board), new Random(3)).CanPlay(row));
    }

    /// <summary>
    /// Whether the pieces can erase so many squares on an empty board. Two pieces of four squares complete no line, and 27 squares can't erase 28.
    /// A solution that is hard to find counts, too.
    /// </summary>
    [Theory]
    [InlineData("6-0,6-0", 3, false), InlineData("4-0,4-1", 8, true), InlineData("4-0,8-1,13-1,5-0,4-1", 19, true), InlineData("8-1,13-1,5-0,4-1", 19, false)]
    public void SolverFindsWhetherPiecesCanEraseEnoughSquares(string shapes, int squareCount, bool canErase)
    {
        PuzzleData[] pieces = [.. shapes.Split(',').Select(static shape => files.Tables.Puzzles.GetPuzzle(int.Parse(shape.Replace("-", "")))!)];
        Assert.Equal(canErase, TargetCheck.CanErase(0, pieces, squareCount));
    }

    /// <summary>
    /// No piece fits on the board. In both cases the pieces might reach the target on an empty board, but a bomb is offered only if a solution is known.
    /// </summary>
    [Theory]
    [InlineData("14_11-2,13-2,4-1,10-3,11-0,2-1", true), InlineData("28_11-2,2-0,5-0,6-0,10-2,13-2,8-0", false)]
    public void BombIsOfferedOnlyIfTheLevelCanStillBeWon(string target, bool isOffered)
    {
        var game = StartLevel(target, GameModeType.Journey_EraseCellsCount,
            PlainCells + string.Join(',', Enumerable.Range(0, 64).Where(static i => (i + i / 8) % 2 == 0)));
        Assert.False(game.GameStart);
        Assert.True(((GameMode_Journey)game.CurrentGameMode).CanBeWon(0));
        Assert.Equal(isOffered, game.CanPlayOn);
    }

    [Fact]
    public void PiecesThatEraseLinesAreSortedWithTheBestLast()
    {
        // The first two rows lack their last two squares, so one piece can complete both.
        var game = StartLevel("5000", GameModeType.Journey_AchieveScore, PlainCells + "0-5,8-13");
        var chooser = new PieceChooser(game.Tables.Puzzles.UnlockPuzzle, game.ChessboardData.FilledCells, game.Random);
        var lines = chooser.ChooseClearingPieces()
            .Select(piece => SimulateData.PuzzleCanEraseMaxCount(piece, game.ChessboardData.FilledCells, onlyOneDirection: false)).ToArray();
        Assert.True(lines is [> 0, > 0, 2], string.Join(' ', lines));
    }

    /// <summary>Returns the boards after each possible move with a piece.</summary>
    private static IEnumerable<ulong> GetBoardsAfter(ulong cells, PuzzleData puzzle) =>
        puzzle.Places.Where(place => (place.Cells & cells) == 0).Select(place => SimulateData.FillBlock(cells, place.Cells));

    private static GameManager StartLevel(string target, GameModeType mode, string board)
    {
        var row = new BlockJourneyLevel_Data { ID = 7, levelID = 7, target = (int)mode, targetParams = target };
        var game = new GameManager(files.CreateTables([row], _ => board), new Random(3));
        Assert.True(game.StartNewGame(row));
        return game;
    }

    /// <summary>Starts a level, and replaces its first piece with a given shape.</summary>
    private static (GameManager Game, PuzzleItemData Item) StartLevelWithPiece(string target, GameModeType mode, string board, int shape)
    {
        var game = StartLevel(target, mode, board);
        var item = game.PuzzlesRootData.PuzzleItemsData[0];
        item.SetItemData(game.Tables.Puzzles.GetPuzzle(shape)!, 0);
        game.PuzzlesRootData.CheckPuzzleCanPlace(game.ChessboardData);
        return (game, item);
    }
}
