using Quillet.Game.Tiles;

namespace Quillet.Tests;

/// <summary>The rules of the games with tiles, without a page.</summary>
public class TileRulesTests
{
    private readonly Random chance = new(7);

    /// <summary>Tiles as x, y and floor.</summary>
    private static BoardLayout HeapOf(params (int X, int Y, int Floor)[] tiles) => new(new DataAsset
    {
        blocks = [.. tiles.Select(static tile => new DataBlock
        {
            isLook = true, x = TileGameUtils.V2ToB2(tile.X, tile.Y).X, y = TileGameUtils.V2ToB2(tile.X, tile.Y).Y, floor = tile.Floor,
        })],
        levels = [new()],
    });

    private static BoardLayout RowOf(int count) => HeapOf([.. Enumerable.Range(0, count).Select(static index => (index % 8 * 2, index / 8 * 2, 1))]);

    private static NormalGame Row(params int[] cards) => new(RowOf(cards.Length), cards);

    private static void Take(NormalGame game, params int[] places)
    {
        foreach (var place in places) game.MoveToTray(game.FindTile(game.Layout.Places[place])!);
    }

    private static string Tray(NormalGame game) => string.Join(' ', game.Tray.Select(static tile => tile.Card));
    private static string Columns(NormalGame game) =>
        string.Join('|', game.Recall.Select(static column => string.Join(' ', column.Select(static tile => tile.Card))));

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(3, 2, 103)]
    [InlineData(-1, 0, 10001)]
    [InlineData(0, -1, 20050)]
    [InlineData(-1, -1, 30051)]
    [InlineData(-49, 199, 19999)]
    [InlineData(49, -199, 29999)]
    public void EachPlaceHasANumber(int x, int y, int id)
    {
        Assert.Equal(id, TileGameUtils.V2ToId(x, y));
        Assert.Equal((x, y), TileGameUtils.IdToTable2(id));
    }

    [Fact]
    public void RawNumbersAboveFiftyCountBelowZero() =>
        Assert.Equal((50, -1, -50), (TileGameUtils.B2ToV2(50, 0).X, TileGameUtils.B2ToV2(51, 0).X, TileGameUtils.B2ToV2(100, 0).X));

    [Fact]
    public void ATileLiesOpenWhenNothingTouchesItFromAbove()
    {
        // Two that only touch, one over both, one more on that, and two of one floor that overlap: the later one is on top.
        var game = new TileBoard(HeapOf((0, 0, 1), (2, 0, 1), (1, 0, 2), (2, 1, 3), (10, 0, 1), (11, 1, 1)), [0, 0, 0, 0, 0, 0]);
        Assert.Equal([3, 5], game.Tiles.Where(game.IsOpen).Select(static tile => tile.Place!.Index));
    }

    [Fact]
    public void ThreeEqualTilesAreGone()
    {
        var game = Row(1, 2, 1, 1, 2, 2);
        Take(game, 0, 1, 2);
        Assert.Equal("1 1 2", Tray(game));
        Take(game, 3);
        Assert.Equal("2", Tray(game));
        Take(game, 4);
        Assert.False(game.IsWon);
        Take(game, 5);
        Assert.True(game.IsWon);
    }

    [Fact]
    public void SevenThatDontMatchEndIt()
    {
        var game = Row([.. Enumerable.Range(0, 24).Select(static index => index / 3)]);
        Take(game, 0, 3, 6, 9, 12, 15);
        Assert.False(game.IsFull);
        Take(game, 18);
        Assert.True(game.IsFull);
        Assert.Throws<InvalidOperationException>(() => Take(game, 21));
    }

    [Fact]
    public void TheSolverFindsAWayWhereThereIsOne()
    {
        // In a single pile the order is given.
        var pile = HeapOf([.. Enumerable.Range(0, 24).Select(static floor => (0, 0, floor))]);
        int[] lost = [.. Enumerable.Range(0, 24).Select(static floor => floor % 8)];
        int[] won = [.. Enumerable.Range(0, 24).Select(static floor => floor / 6 * 2 + floor % 2)];
        Assert.Null(TileSolver.Solve(pile, lost));
        var game = new NormalGame(pile, won);
        Take(game, [.. TileSolver.Solve(pile, won)!]);
        Assert.True(game.IsWon);
    }

    [Fact]
    public void TheUndoFillsTheLowestColumns()
    {
        var game = Row(1, 2, 3, 4, 5, 6, 7, 8);
        Take(game, 0, 1, 2, 3);
        game.Undo();
        Assert.Equal(("1", "4|3|2||"), (Tray(game), Columns(game)));
        Take(game, 4, 5, 6);
        game.Undo();
        Assert.Equal("4 5|3|2|7|6", Columns(game));
        var (top, below) = (game.Recall[0][1], game.Recall[0][0]);
        Assert.Equal((true, false), (game.IsFree(top), game.IsFree(below)));
        game.MoveToTray(top);
        Assert.True(game.IsFree(below));
    }

    [Fact]
    public void TheMagnetTakesFromTheTrayFirstAndThenFromBelow()
    {
        var game = new NormalGame(HeapOf((0, 0, 1), (4, 0, 1), (8, 0, 1), (12, 0, 1), (0, 0, 2), (4, 0, 2)), [1, 2, 1, 2, 1, 2]);
        Take(game, 2);
        var pulled = game.Magnet(game.FindTile(game.Layout.Places[4])!, chance.Next);
        Assert.Equal([1, 1, 1], pulled.Select(static tile => tile.Card));
        Assert.Equal(("", 3), (Tray(game), game.RemainingCount));
        // Two of a face are no three.
        var two = Row(1, 1);
        Assert.Empty(two.Magnet(two.Tiles[0], chance.Next));
    }

    [Theory]
    [InlineData(false, 5, 2)]
    [InlineData(true, 5, 7)]
    public void WhoPlaysOnGetsAnEmptyTray(bool recalled, int inColumns, int back)
    {
        var game = Row([.. Enumerable.Range(0, 24)]);
        if (recalled)
        {
            Take(game, 14, 15, 16, 17, 18);
            game.Undo();
            game.Undo();
        }
        Take(game, 0, 1, 2, 3, 4, 5, 6);
        var before = game.Tiles.Count;
        game.PlayOn();
        Assert.Equal((0, inColumns, before + back), (game.Tray.Count, game.Recall.Sum(static column => column.Count), game.Tiles.Count));
    }

    [Fact]
    public void AShuffleKeepsFacesAndBringsWhatTheTrayWaitsFor()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var draw = new Random(seed);
            // Nine places with another tile on each; the third of the pair lies below.
            var heap = HeapOf([.. Enumerable.Range(0, 18).Select(static index => (index % 9 * 2, 0, 1 + index / 9))]);
            var game = new NormalGame(heap, [1, 2, 2, 2, 3, 3, 3, 4, 4, 1, 1, 4, 5, 5, 5, 6, 6, 6]);
            Take(game, 9, 10);
            var before = game.Tiles.Select(static tile => tile.Card).Order().ToArray();
            game.Shuffle(draw.Next);
            Assert.Equal(before, game.Tiles.Select(static tile => tile.Card).Order());
            Assert.Contains(game.FreeTiles, static tile => tile.Card == 1);
        }
    }

    [Fact]
    public void APairNeedsAFreeSide()
    {
        var game = new MajiangGame(HeapOf((0, 0, 1), (2, 0, 1), (4, 1, 1), (6, 3, 1)), [1, 1, 1, 1]);
        Assert.Equal([true, false, true, true], game.Tiles.Select(game.HasFreeSide));
        Assert.Throws<InvalidOperationException>(() => game.RemovePair(game.Tiles[0], game.Tiles[1]));
        game.RemovePair(game.Tiles[0], game.Tiles[2]);
        Assert.True(game.CanGoOn);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheOrderOfADealClearsTheBoard(bool waves)
    {
        var heap = HeapOf(
        [
            .. Enumerable.Range(0, 40).Select(static index => (index % 8 * 2, index / 8 * 2, 1)),
            .. Enumerable.Range(0, 20).Select(static index => (1 + index % 5 * 2, 1 + index / 5 * 2, 2)),
        ]);
        for (var deal = 0; deal < 300; deal++)
        {
            var game = new MajiangGame(heap, CardDeal.DealPairs(60, 9, chance.Next));
            foreach (var (first, second) in game.DealFaces(waves, chance.Next)) game.RemovePair(first, second);
            Assert.True(game.IsWon);
        }
    }

    [Theory]
    [InlineData(24, 5, "4 4 4 6 6")]
    [InlineData(30, 10, "2 2 2 2 2 4 4 4 4 4")]
    [InlineData(30, 5, "6 6 6 6 6")]
    public void ChanceDealsInPairs(int tiles, int kinds, string counts) =>
        Assert.Equal(counts,
            string.Join(' ', CardDeal.DealPairs(tiles, kinds, chance.Next).CountBy(static card => card).Select(static face => face.Value).Order()));

    [Theory]
    [InlineData(55, 2)]
    [InlineData(50, 1)]
    [InlineData(40, 1)]
    [InlineData(30, 0)]
    [InlineData(10, 0)]
    public void TheClockHoldsAStageForEachReward(float left, int stage)
    {
        var clock = new FlipClock([30, 20, 10]);
        clock.Advance(60 - left);
        Assert.Equal(stage, clock.Stage);
    }

    [Fact]
    public void TurnedTilesThatDontMatchStay()
    {
        var game = new FlipGame(RowOf(4), [1, 2, 1, 2]);
        var tiles = game.Tiles.ToArray();
        Assert.Equal([FlipResult.First, FlipResult.Different, FlipResult.First, FlipResult.Pair], new[] { 0, 1, 0, 2 }.Select(place => game.Flip(tiles[place])));
        Assert.Equal([2, 2], game.Tiles.Select(static tile => tile.Card));
    }
}
