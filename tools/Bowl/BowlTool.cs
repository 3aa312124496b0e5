/*
 * Tries out bowl levels built from random seeds and prints one report for each. The arguments give
 * the number of triples, the number of kinds and the number of seeds. For each seed it fills a
 * map, steps a first game until its heap rests, and prints timings and the resulting layout. A
 * CarefulPlayer then plays the same map in a second game, which draws on the same random
 * generator.
 */
using System.Diagnostics;
using Quillet.Game.Bowl;

namespace Quillet.Tools.Bowl;

internal static class BowlTool
{
    public static int Run(string[] args)
    {
        var toys = new Toys(".");
        // Sorted so that a seed's shuffle doesn't depend on the order in which the kinds are
        // listed.
        var kinds = toys.Kinds.Order().ToArray();
        var (threes, number) = (int.Parse(args[0]), int.Parse(args[1]));
        for (var i = 0; i < int.Parse(args[2]); i++)
        {
            var chance = new Random(i);
            var map = new Tile3dLevelData();
            var chosen = kinds.ToArray();
            chance.Shuffle(chosen);
            // Gives each three neighbours one kind and cycles through the first kinds, so every
            // count is a multiple of three. With two kinds, n = 0 to 2 takes chosen[0], 3 to 5
            // chosen[1] and 6 to 8 chosen[0] again.
            var all = Enumerable.Range(0, threes * 3).Select(n => chosen[n / 3 % number]).ToArray();
            chance.Shuffle(all);
            for (var n = 0; n < all.Length; n++)
            {
                // Items start in layers of twelve, each a spiral from the centre outwards. The
                // integer division n / 12 keeps a layer level: item 13 starts at height 2.1 and
                // radius 0.61.
                var a = n * 2.4f;
                var r = MathF.Sqrt(n % 12 / 12f) * 2.1f;
                map.AddItem(all[n], Tile3dLevelData.Pack(new(MathF.Cos(a) * r, 1 + n / 12 * 1.1f, MathF.Sin(a) * r)));
            }
            foreach (var kind in chosen.Take(Math.Min(3, number))) map.AddGoalCard(new(kind, all.Count(k => k == kind)));
            var watch = Stopwatch.StartNew();
            using (var game = toys.NewGame(chance))
            {
                game.Init(20002, map, 9999);
                var t = 0;
                var worst = 0.0;
                // Gives up after 1200 steps, 20 simulated seconds, in case the heap never rests.
                while (!game.Heap.Resting && t < 1200) { var w = Stopwatch.StartNew(); game.Step(1 / 60f); t++; worst = Math.Max(worst, w.Elapsed.TotalMilliseconds); }
                var look = Stopwatch.StartNew();
                var seen = new Sight().Look(game.ChessboradItems);
                Console.WriteLine($"rest after {t / 60f:0.0} s, {watch.ElapsedMilliseconds} ms, worst step {worst:0.0} ms, fetched {game.Heap.Fetched}, highest {game.ChessboradItems.Max(x => x.Place.Y):0.0}, outside {game.ChessboradItems.Count(x => Heap.IsOutside(x.Place))}, open {seen.Count(s => s.Share > 0.35)} of {all.Length}, look {look.Elapsed.TotalMilliseconds:0.0} ms");
            }
            watch.Restart();
            using (var game = toys.NewGame(chance))
            {
                var result = new CarefulPlayer(chance).Play(game, map, 20002, 9999);
                Console.WriteLine($"  played {result} in {watch.ElapsedMilliseconds} ms");
            }
        }
        return 0;
    }
}
