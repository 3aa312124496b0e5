/*
 * Prints one row for each drawing to compare ways of dealing: the win rates of careful simulated
 * players at six spreads, then the solver's time in milliseconds and whether it found a way.
 */
using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

internal static class TilesTool
{
    public static int Run(string[] _)
    {
        foreach (var (level, drawing) in Drawing.Read(".", "heaps.txt").Index())
        {
            var heap = new Heap(drawing.Layout);
            var line = $"{level + 1,2} {drawing.Name,-16} {heap.Places.Count,3}";
            var faces = Math.Min(heap.Places.Count / 3, 3 + level / 2);
            foreach (var spread in new[] { 0, 0.1, 0.2, 0.4, 0.7, 1 })
            {
                var wins = new List<int>();
                for (var deal = 0; deal < 6; deal++)
                {
                    // The seed settles the removal order and the shuffled faces before the spread
                    // has any effect, so all columns compare the same six orders.
                    var cards = TileDealer.Deal(heap, faces, spread, new(deal));
                    var won = 0;
                    for (var i = 0; i < 50; i++) if (new TilePlayer(new(heap, cards), true, new(i)).Play()) won++;
                    // Doubling turns wins out of 50 into percent.
                    wins.Add(won * 2);
                }
                line += $" | {spread}: {string.Join(' ', wins.Order())}";
            }
            var clock = System.Diagnostics.Stopwatch.StartNew();
            var way = TileSolver.Solve(heap, TileDealer.Deal(heap, faces, 0.4, new(1)));
            Console.WriteLine(line + $" solve {clock.ElapsedMilliseconds} {way is not null}");
        }
        return 0;
    }
}
