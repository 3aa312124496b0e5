using System.Numerics;

namespace Quillet.Game.Tiles;

/// <summary>
/// Sees everything and looks for a way to clear a board of tiles. What lies in the tray follows from what is gone, so a set of
/// tiles is a whole position; of all that can be reached with so many taps, the best ones are followed.
/// </summary>
public static class TileSolver
{
    private const int Narrow = 60, Wide = 1500;

    private readonly record struct Position(UInt128 Left, int Tray, int Before, int Move);

    /// <param name="cards">The face for each place; -1 for those that are empty already, with nothing in the tray.</param>
    /// <returns>The places in the order in which they are tapped; none if no way was found.</returns>
    public static IReadOnlyList<int>? Solve(BoardLayout heap, IReadOnlyList<int> cards) => Solve(heap, cards, Narrow) ?? Solve(heap, cards, Wide);

    private static int[]? Solve(BoardLayout heap, IReadOnlyList<int> cards, int width)
    {
        var count = heap.Places.Count;
        var above = heap.Places.Select(static place => place.Above.Aggregate(UInt128.Zero, static (all, other) => all | Bit(other.Index))).ToArray();
        var equals = cards.Take(count).Select(card =>
            cards.Take(count).Index().Where(other => other.Item == card).Aggregate(UInt128.Zero, static (all, other) => all | Bit(other.Index))).ToArray();
        var all = cards.Index().Take(count).Where(static place => place.Item >= 0).Aggregate(UInt128.Zero, static (all, place) => all | Bit(place.Index));
        var taps = Count(all);
        List<Position[]> steps = [[new(all, 0, 0, -1)]];
        while (steps.Count <= taps)
        {
            var next = new Dictionary<UInt128, (Position Position, int Worth)>();
            foreach (var (index, position) in steps[^1].Index())
                for (var move = 0; move < count; move++)
                {
                    if ((position.Left & Bit(move)) == 0 || (position.Left & above[move]) != 0) continue;
                    var clears = Count(position.Left & equals[move]) % NormalGame.MatchSize == 1;
                    var tray = position.Tray + (clears ? 1 - NormalGame.MatchSize : 1);
                    var left = position.Left & ~Bit(move);
                    if (tray < NormalGame.SlotCount && !next.ContainsKey(left)) next[left] = (new(left, tray, index, move), Worth(left, tray));
                }
            if (next.Count == 0) return null;
            steps.Add([.. next.Values.OrderByDescending(static one => one.Worth).Take(width).Select(static one => one.Position)]);
        }
        var way = new int[taps];
        for (var (step, at) = (taps, 0); step > 0; step--) (way[step - 1], at) = (steps[step][at].Move, steps[step][at].Before);
        return way;

        // An empty tray, and much to choose from.
        int Worth(UInt128 left, int tray)
        {
            var open = 0;
            for (var place = 0; place < count; place++)
                if ((left & Bit(place)) != 0 && (left & above[place]) == 0) open++;
            return open - 3 * tray;
        }
    }

    private static UInt128 Bit(int index) => UInt128.One << index;
    private static int Count(UInt128 set) => BitOperations.PopCount((ulong)set) + BitOperations.PopCount((ulong)(set >> 64));
}
