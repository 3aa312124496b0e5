/*
 * Checks the boards, the solver, the dealer and the clock of the tile games directly, on small
 * layouts built in code. A test creates a board from positions and faces, makes its moves by the
 * index of a place, and compares the tray and the columns as text. The order of the positions
 * gives the index of each place, and the face at the same index belongs to it. No page or passing
 * time is needed, since the moves change the boards at once.
 */
using Quillet.Game.Tiles;

namespace Quillet.Tests;

/// <summary>The rules of the tile games, without their page.</summary>
public class TileRulesTests
{
    /// <summary>
    /// The fixed seed makes failures repeatable. The test framework creates a new instance for each
    /// test, so the sequence doesn't depend on the order of the tests.
    /// </summary>
    private readonly Random random = new(7);

    /// <summary>Creates a layout from the positions of tiles. Higher floors lie on lower ones.</summary>
    private static BoardLayout CreateLayout(params (int X, int Y, int Floor)[] tiles) => new(new DataAsset
    {
        blocks = [.. tiles.Select(static tile => new DataBlock
        {
            isLook = true, x = TileGameUtils.V2ToB2(tile.X, tile.Y).X, y = TileGameUtils.V2ToB2(tile.X, tile.Y).Y, floor = tile.Floor,
        })],
        levels = [new()],
    });

    /// <summary>
    /// Builds rows of eight. A tile is two units wide, so steps of two keep the tiles from
    /// overlapping and all of them are open: index 9 lies at (2, 2).
    /// </summary>
    private static BoardLayout CreateFlatLayout(int count) =>
        CreateLayout([.. Enumerable.Range(0, count).Select(static index => (index % 8 * 2, index / 8 * 2, 1))]);

    private static TrayBoard CreateFlatGame(params int[] cards) => new(CreateFlatLayout(cards.Length), cards);

    private static void Take(TrayBoard game, params int[] places)
    {
        // The numbers are places of the layout and stay valid when other tiles are taken, unlike
        // positions in the shrinking list of tiles.
        foreach (var place in places) game.MoveToTray(game.FindTile(game.Layout.Places[place])!);
    }

    private static string GetTray(TrayBoard game) => string.Join(' ', game.Tray.Select(static tile => tile.Face));
    /// <summary>
    /// The lowest tile of a column comes first. Empty columns leave only their separators, as in
    /// "4|3|2||".
    /// </summary>
    private static string GetRecallColumns(TrayBoard game) =>
        string.Join('|', game.RecallColumns.Select(static column => string.Join(' ', column.Select(static tile => tile.Face))));

    /// <summary>
    /// An id is 50 * |y| + |x|, plus 10000 for a negative x and 20000 for a negative y: (-1, -1)
    /// gives 30000 + 50 + 1. The last two cases are at the limits of 49 and 199, beyond which ids
    /// would run into each other.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(3, 2, 103)]
    [InlineData(-1, 0, 10001)]
    [InlineData(0, -1, 20050)]
    [InlineData(-1, -1, 30051)]
    [InlineData(-49, 199, 19999)]
    [InlineData(49, -199, 29999)]
    public void PositionsAreConvertedToIdsAndBack(int x, int y, int id)
    {
        Assert.Equal(id, TileGameUtils.V2ToId(x, y));
        Assert.Equal((x, y), TileGameUtils.IdToV2(id));
    }

    /// <summary>
    /// Up to 50 a raw value stands for itself. Above that it is 50 minus the value, so 51 gives -1
    /// and 100 gives -50.
    /// </summary>
    [Fact]
    public void RawCoordinatesAboveFiftyAreNegative() =>
        Assert.Equal((50, -1, -50), (TileGameUtils.B2ToV2(50, 0).X, TileGameUtils.B2ToV2(51, 0).X, TileGameUtils.B2ToV2(100, 0).X));

    [Fact]
    public void TileIsOpenIfNoTileLiesOnIt()
    {
        // Two tiles side by side, one on both, another one on top, and two overlapping ones of the same floor, of which the later one is on top.
        var game = new TileBoard(CreateLayout((0, 0, 1), (2, 0, 1), (1, 0, 2), (2, 1, 3), (10, 0, 1), (11, 1, 1)), [0, 0, 0, 0, 0, 0]);
        Assert.Equal([3, 5], game.Tiles.Where(game.IsOpen).Select(static tile => tile.Place!.Index));
    }

    [Fact]
    public void ThreeEqualTilesVanish()
    {
        var game = CreateFlatGame(1, 2, 1, 1, 2, 2);
        Take(game, 0, 1, 2);
        // A tile is placed next to its equals and not at the end, so the second 1 moves in front
        // of the 2.
        Assert.Equal("1 1 2", GetTray(game));
        Take(game, 3);
        Assert.Equal("2", GetTray(game));
        Take(game, 4);
        Assert.False(game.IsWon);
        Take(game, 5);
        Assert.True(game.IsWon);
    }

    [Fact]
    public void SevenTilesWithoutAMatchFillTheTray()
    {
        // Three neighbours share a face, so every third place gives a new one and nothing matches.
        var game = CreateFlatGame([.. Enumerable.Range(0, 24).Select(static index => index / 3)]);
        Take(game, 0, 3, 6, 9, 12, 15);
        Assert.False(game.IsTrayFull);
        Take(game, 18);
        Assert.True(game.IsTrayFull);
        // The board refuses an eighth tile with an exception, so callers have to check the tray
        // first.
        Assert.Throws<InvalidOperationException>(() => Take(game, 21));
    }

    [Fact]
    public void SolverFindsASolutionIfThereIsOne()
    {
        // In a single pile the tiles can be taken in only one order.
        var pile = CreateLayout([.. Enumerable.Range(0, 24).Select(static floor => (0, 0, floor))]);
        // Equal faces are eight floors apart, so the first seven tiles all differ and fill the
        // tray.
        int[] unsolvable = [.. Enumerable.Range(0, 24).Select(static floor => floor % 8)];
        // Six floors at a time alternate between two faces, such as 0 1 0 1 0 1, so both triples
        // vanish before the next group begins.
        int[] solvable = [.. Enumerable.Range(0, 24).Select(static floor => floor / 6 * 2 + floor % 2)];
        Assert.Null(TileSolver.Solve(pile, unsolvable));
        var game = new TrayBoard(pile, solvable);
        Take(game, [.. TileSolver.Solve(pile, solvable)!]);
        Assert.True(game.IsWon);
    }

    [Fact]
    public void UndoFillsTheLowestColumns()
    {
        var game = CreateFlatGame(1, 2, 3, 4, 5, 6, 7, 8);
        Take(game, 0, 1, 2, 3);
        game.Undo();
        Assert.Equal("1", GetTray(game));
        // The last three tiles come back, the latest first, and each goes to the leftmost of the
        // lowest columns.
        Assert.Equal("4|3|2||", GetRecallColumns(game));

        Take(game, 4, 5, 6);
        game.Undo();
        // The 7 and the 6 fill the two empty columns. Then all have the same height, so the 5 goes
        // on top of the 4 in the first.
        Assert.Equal("4 5|3|2|7|6", GetRecallColumns(game));
        var top = game.RecallColumns[0][1];
        var below = game.RecallColumns[0][0];
        Assert.True(game.IsFree(top));
        Assert.False(game.IsFree(below));
        game.MoveToTray(top);
        Assert.True(game.IsFree(below));
    }

    [Fact]
    public void MagnetTakesTilesFromTheTrayFirst()
    {
        var game = new TrayBoard(CreateLayout((0, 0, 1), (4, 0, 1), (8, 0, 1), (12, 0, 1), (0, 0, 2), (4, 0, 2)), [1, 2, 1, 2, 1, 2]);
        Take(game, 2);
        // The three tiles with face 1 are in the tray, at the target, and under the target. The
        // magnet takes the last one although it is covered.
        var pulled = game.UseMagnet(game.FindTile(game.Layout.Places[4])!, random.Next);
        Assert.Equal([1, 1, 1], pulled.Select(static tile => tile.Face));
        Assert.Equal("", GetTray(game));
        Assert.Equal(3, game.RemainingCount);
        // The magnet needs three equal tiles.
        var gameWithTwoTiles = CreateFlatGame(1, 1);
        Assert.Empty(gameWithTwoTiles.UseMagnet(gameWithTwoTiles.Tiles[0], random.Next));
    }

    /// <summary>
    /// With empty columns five of the seven tiles go there and two to the board. If each column
    /// already holds a tile, all seven return to the board.
    /// </summary>
    [Theory]
    [InlineData(false, 5, 2)]
    [InlineData(true, 5, 7)]
    public void ContinuingEmptiesTheTray(bool hasRecalledTiles, int tilesInColumns, int tilesOnBoard)
    {
        var game = CreateFlatGame([.. Enumerable.Range(0, 24)]);
        if (hasRecalledTiles)
        {
            Take(game, 14, 15, 16, 17, 18);
            game.Undo();
            // The second undo finds only two tiles in the tray, which makes five recalled tiles,
            // one for each column.
            game.Undo();
        }
        Take(game, 0, 1, 2, 3, 4, 5, 6);
        var before = game.Tiles.Count;
        game.EmptyTray();
        Assert.Empty(game.Tray);
        Assert.Equal(tilesInColumns, game.RecallColumns.Sum(static column => column.Count));
        Assert.Equal(before + tilesOnBoard, game.Tiles.Count);
    }

    [Fact]
    public void ShuffleKeepsTheFacesAndFreesATileForTheTray()
    {
        // One shuffle could free the right tile by chance, so many seeds are tried.
        for (var seed = 0; seed < 200; seed++)
        {
            var shuffleRandom = new Random(seed);
            // There are nine piles of two. The third tile for the pair in the tray is at the bottom.
            var layout = CreateLayout([.. Enumerable.Range(0, 18).Select(static index => (index % 9 * 2, 0, 1 + index / 9))]);
            var game = new TrayBoard(layout, [1, 2, 2, 2, 3, 3, 3, 4, 4, 1, 1, 4, 5, 5, 5, 6, 6, 6]);
            Take(game, 9, 10);
            var before = game.Tiles.Select(static tile => tile.Face).Order().ToArray();
            game.Shuffle(shuffleRandom.Next);
            Assert.Equal(before, game.Tiles.Select(static tile => tile.Face).Order());
            // Only one tile with face 1 is left, and seven of the 16 tiles are covered. A shuffle
            // by chance alone would bury it for some of the seeds.
            Assert.Contains(game.FreeTiles, static tile => tile.Face == 1);
        }
    }

    [Fact]
    public void TilesOfAPairNeedAFreeSide()
    {
        var game = new PairsBoard(CreateLayout((0, 0, 1), (2, 0, 1), (4, 1, 1), (6, 3, 1)), [1, 1, 1, 1]);
        // The second tile has neighbours on both sides, as half the height of the third is enough
        // to block it. The fourth is two units higher than the third, so those two don't block
        // each other.
        Assert.Equal([true, false, true, true], game.Tiles.Select(game.HasFreeSide));
        Assert.Throws<InvalidOperationException>(() => game.RemovePair(game.Tiles[0], game.Tiles[1]));
        game.RemovePair(game.Tiles[0], game.Tiles[2]);
        Assert.True(game.CanContinue);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DealtPairsCanBeRemovedInTheirOrder(bool waves)
    {
        var layout = CreateLayout(
        [
            .. Enumerable.Range(0, 40).Select(static index => (index % 8 * 2, index / 8 * 2, 1)),
            .. Enumerable.Range(0, 20).Select(static index => (1 + index % 5 * 2, 1 + index / 5 * 2, 2)),
        ]);
        for (var deal = 0; deal < 300; deal++)
        {
            var game = new PairsBoard(layout, FaceDealer.DealPairs(60, 9, random.Next));
            // A pair that isn't free makes RemovePair throw, so this checks each step of the order
            // and not only the empty board at the end.
            foreach (var (first, second) in game.DealFaces(waves, random.Next)) game.RemovePair(first, second);
            Assert.True(game.IsWon);
        }
    }

    /// <summary>
    /// Pairs are spread evenly: 24 tiles are 12 pairs, so of 5 faces three get two pairs and two
    /// get three.
    /// </summary>
    [Theory]
    [InlineData(24, 5, "4 4 4 6 6")]
    [InlineData(30, 10, "2 2 2 2 2 4 4 4 4 4")]
    [InlineData(30, 5, "6 6 6 6 6")]
    public void FacesAreDealtInPairs(int tiles, int faces, string counts) =>
        Assert.Equal(counts,
            string.Join(' ', FaceDealer.DealPairs(tiles, faces, random.Next).CountBy(static card => card).Select(static face => face.Value).Order()));

    /// <summary>
    /// The first length belongs to the end of the countdown: stage 0 covers the last 30 seconds,
    /// stage 1 the 20 before, stage 2 the first 10. At exactly 50 or 30 seconds the lower stage has
    /// been reached.
    /// </summary>
    [Theory]
    [InlineData(55, 2)]
    [InlineData(50, 1)]
    [InlineData(40, 1)]
    [InlineData(30, 0)]
    [InlineData(10, 0)]
    public void StageOfTheClockFollowsFromTheTimeLeft(float secondsLeft, int stage)
    {
        var clock = new MemoryClock([30, 20, 10]);
        clock.Advance(60 - secondsLeft);
        Assert.Equal(stage, clock.ReachedStage);
    }

    [Fact]
    public void TurnedTilesStayIfTheyDoNotMatch()
    {
        var game = new MemoryBoard(CreateFlatLayout(4), [1, 2, 1, 2]);
        var tiles = game.Tiles.ToArray();
        // After two different tiles the next one counts as a first tile again, even if it was one
        // of them. Only the matching pair leaves the board.
        Assert.Equal([FlipResult.First, FlipResult.Different, FlipResult.First, FlipResult.Pair],
            new[] { 0, 1, 0, 2 }.Select(place => game.Flip(tiles[place])));
        Assert.Equal([2, 2], game.Tiles.Select(static tile => tile.Face));
    }
}
