using System.Diagnostics;
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Bench;

/// <summary>Measures taps in the games with tiles, including what they save, on the largest board of each.</summary>
internal static class Tiles
{
    private static UITileGameMain2 Page => (UITileGameMain2)PageManager.Instance!.GetCurrentFullPage()!;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        Measure("tiles-60", static () => TileSolver.Solve(Page.Rule.Board.Layout, Page.Rule.Board.Layout.Asset.Faces)!
            .Select(static place => Page.Rule.Board.FindTile(Page.Rule.Board.Layout.Places[place])!));
        Measure("flip-30", static () => Page.Rule.Board.Tiles.OrderBy(static tile => tile.Face));
        Measure("majiang-30", static () => ((MajiangGame)Page.Rule.Board).DealFaces(inWaves: true, UITileGameMain2.GetRandomIndex)
            .SelectMany(static pair => new[] { pair.First, pair.Second }));

        var game = (MajiangGame)Page.Rule.Board;
        var times = Enumerable.Range(0, 50).Select(_ => Time(DealNewFaces)).ToArray();
        Console.WriteLine($"new faces          {times.Median():0.00} ms for {game.Layout.Places.Count} tiles");

        void DealNewFaces()
        {
            var cards = FaceDealer.DealPairs(game.Layout.Places.Count, 20, UITileGameMain2.GetRandomIndex);
            new MajiangGame(game.Layout, cards).DealFaces(inWaves: true, UITileGameMain2.GetRandomIndex);
        }
    });

    private static void Measure(string level, Func<IEnumerable<Tile>> getTiles)
    {
        AppFacade.Instance.AdditionalGameManager.CurrentRun?.Leave();
        for (var i = 0; i < 100; i++) HeadlessGame.PlayFrame();
        TestLevel.Open(level);
        for (var i = 0; i < 600; i++) HeadlessGame.PlayFrame();
        while (PageManager.Instance!.Guide is { } guide) guide.DestroyNow();
        var taps = getTiles().Select(static tile => Page.Blocks[tile]).ToArray();
        var times = taps.SkipLast(2).Select(static block =>
        {
            var time = Time(block.Press);
            for (var i = 0; i < 10; i++) HeadlessGame.PlayFrame();
            return time;
        }).ToArray();
        Console.WriteLine($"{level,-18} {times.Median():0.00} ms a tap, {times.Max():0.0} ms at most, of {taps.Length} tiles");
    }

    private static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
