using System.Numerics;

namespace Quillet.Game.Tiles;

/// <summary>
/// Searches for a way to clear a board of the tile game, with a beam search: of all states that can be reached with a number of moves, only
/// the most promising ones are continued. The tray's content depends only on the removed tiles, so the set of remaining tiles identifies a state.
/// </summary>
public static class TileSolver
{
    /// <summary>How many states are continued after each move. The larger number is tried if the smaller one finds no solution.</summary>
    private const int SmallBeamWidth = 60, LargeBeamWidth = 1500;

    /// <summary>A state of the game, and how the search got there.</summary>
    /// <param name="Remaining">A bit for each place that still has a tile.</param>
    /// <param name="TrayCount">The number of tiles in the tray.</param>
    /// <param name="PreviousIndex">The index of the state before, among those with one move less.</param>
    /// <param name="Move">The place whose tile was taken last.</param>
    private readonly record struct State(UInt128 Remaining, int TrayCount, int PreviousIndex, int Move);

    /// <summary>Returns the places in the order in which their tiles have to be taken; null if no solution was found.</summary>
    /// <param name="cards">The face of the tile at each place; -1 for an empty place. The tray is assumed to be empty.</param>
    public static IReadOnlyList<int>? Solve(BoardLayout layout, IReadOnlyList<int> cards) =>
        Solve(layout, cards, SmallBeamWidth) ?? Solve(layout, cards, LargeBeamWidth);

    private static int[]? Solve(BoardLayout layout, IReadOnlyList<int> cards, int beamWidth)
    {
        var placeCount = layout.Places.Count;
        // For each place, a bit for each place above it, and for each place with the same face.
        var above = layout.Places.Select(static place => CombineBits(place.Above.Select(static other => other.Index))).ToArray();
        var sameFace = cards.Take(placeCount).Select(card => CombineBits(FindPlaces(other => other == card))).ToArray();
        var allTiles = CombineBits(FindPlaces(static card => card >= 0));
        var moveCount = CountBits(allTiles);
        // The continued states after each move.
        List<State[]> steps = [[new(allTiles, TrayCount: 0, PreviousIndex: 0, Move: -1)]];
        while (steps.Count <= moveCount)
        {
            var nextStates = new Dictionary<UInt128, (State State, int Score)>();
            foreach (var (index, state) in steps[^1].Index())
                for (var move = 0; move < placeCount; move++)
                {
                    var canTake = (state.Remaining & Bit(move)) != 0 && (state.Remaining & above[move]) == 0;
                    if (!canTake) continue;
                    // A face always has a multiple of three tiles, so this is the third tile of a match if one more than a multiple is left.
                    var isMatch = CountBits(state.Remaining & sameFace[move]) % NormalGame.MatchSize == 1;
                    var trayCount = state.TrayCount + (isMatch ? 1 - NormalGame.MatchSize : 1);
                    var remaining = state.Remaining & ~Bit(move);
                    if (trayCount < NormalGame.SlotCount && !nextStates.ContainsKey(remaining))
                        nextStates[remaining] = (new(remaining, trayCount, index, move), GetScore(remaining, trayCount));
                }
            if (nextStates.Count == 0) return null;
            steps.Add([.. nextStates.Values.OrderByDescending(static next => next.Score).Take(beamWidth).Select(static next => next.State)]);
        }
        return GetMoves(steps);

        IEnumerable<int> FindPlaces(Func<int, bool> hasFace) =>
            cards.Take(placeCount).Index().Where(place => hasFace(place.Item)).Select(static place => place.Index);

        // States with few tiles in the tray and many tiles that can be taken are the most promising.
        int GetScore(UInt128 remaining, int trayCount)
        {
            var openTiles = 0;
            for (var place = 0; place < placeCount; place++)
                if ((remaining & Bit(place)) != 0 && (remaining & above[place]) == 0) openTiles++;
            return openTiles - 3 * trayCount;
        }
    }

    /// <summary>Follows the best final state back to the start.</summary>
    private static int[] GetMoves(List<State[]> steps)
    {
        var moves = new int[steps.Count - 1];
        var index = 0;
        for (var step = moves.Length; step > 0; step--)
        {
            var state = steps[step][index];
            moves[step - 1] = state.Move;
            index = state.PreviousIndex;
        }
        return moves;
    }

    private static UInt128 CombineBits(IEnumerable<int> indices) => indices.Aggregate(UInt128.Zero, static (bits, index) => bits | Bit(index));
    private static UInt128 Bit(int index) => UInt128.One << index;
    private static int CountBits(UInt128 set) => BitOperations.PopCount((ulong)set) + BitOperations.PopCount((ulong)(set >> 64));
}
