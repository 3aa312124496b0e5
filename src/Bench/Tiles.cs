using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Bench;

/// <summary>Measures taps on tiles in the puzzle games, on the largest board of each game. The time includes saving the game.</summary>
internal static class Tiles
{
    private static UITileGameMain2 Page => (UITileGameMain2)PageManager.Instance!.GetCurrentFullPage()!;
    private static TileBoard Board => Page.Rule.Board;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        MeasureTaps("tiles-60", static () =>
            TileSolver.Solve(Board.Layout, Board.Layout.Asset.Faces)!.Select(static place => Board.FindTile(Board.Layout.Places[place])!));
        MeasureTaps("flip-30", static () => Board.Tiles.OrderBy(static tile => tile.Face));
        MeasureTaps("majiang-30", static () =>
            ((PairsBoard)Board).DealFaces(inWaves: true, UITileGameMain2.GetRandomIndex).SelectMany(static pair => new[] { pair.First, pair.Second }));
        MeasureDeals((PairsBoard)Board);
    });

    /// <summary>Opens a level and taps all tiles except for the last two, which would win the level.</summary>
    /// <param name="getTiles">Returns the tiles in the order in which they are tapped.</param>
    private static void MeasureTaps(string level, Func<IEnumerable<Tile>> getTiles)
    {
        AppFacade.Instance.AdditionalGameManager.CurrentRun?.Leave();
        HeadlessGame.PlayFrames(100);
        TestLevel.Open(level);
        HeadlessGame.PlayFrames(600);
        while (PageManager.Instance!.Guide is { } guide) guide.DestroyNow();
        var blocks = getTiles().Select(static tile => Page.Blocks[tile]).ToArray();
        var times = blocks.SkipLast(2).Select(static block =>
        {
            var time = Measurement.GetDuration(block.Press);
            HeadlessGame.PlayFrames(10);
            return time;
        }).ToArray();
        Measurement.Print(level, $"{times.Median():0.00} ms a tap, {times.Max():0.0} ms at most, of {blocks.Length} tiles");
    }

    private static void MeasureDeals(PairsBoard game)
    {
        var times = Enumerable.Range(0, 50).Select(_ => Measurement.GetDuration(DealNewFaces)).ToArray();
        Measurement.Print("new faces", $"{times.Median():0.00} ms for {game.Layout.Places.Count} tiles");

        void DealNewFaces()
        {
            var faces = FaceDealer.DealPairs(game.Layout.Places.Count, 20, UITileGameMain2.GetRandomIndex);
            new PairsBoard(game.Layout, faces).DealFaces(inWaves: true, UITileGameMain2.GetRandomIndex);
        }
    }
}
