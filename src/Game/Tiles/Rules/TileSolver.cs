using System.Numerics;

namespace Quillet.Game.Tiles;

/// <summary>
/// Searches for a way to clear a board of the tile game, with a beam search: of all states that can be reached with a number of moves, only
/// the most promising ones are continued. The tray's content depends only on the removed tiles, so the set of remaining tiles identifies a state.
/// </summary>
public sealed class TileSolver
{
    /// <summary>How many states are continued after each move. The larger number is tried if the smaller one finds no solution.</summary>
    private const int SmallBeamWidth = 60, LargeBeamWidth = 1500;

    private readonly int placeCount;

    /// <summary>For each place, a bit for each place above it.</summary>
    private readonly UInt128[] placesAbove;

    /// <summary>For each place, a bit for each place whose tile has the same face.</summary>
    private readonly UInt128[] placesWithSameFace;

    /// <summary>A bit for each place that has a tile at the start.</summary>
    private readonly UInt128 allTiles;

    private TileSolver(BoardLayout layout, IReadOnlyList<int> faces)
    {
        placeCount = layout.Places.Count;
        placesAbove = [.. layout.Places.Select(static place => CombineBits(place.Above.Select(static other => other.Index)))];
        placesWithSameFace = [.. faces.Take(placeCount).Select(face => FindPlaces(other => other == face))];
        allTiles = FindPlaces(static face => face != TileBoard.NoTile);

        UInt128 FindPlaces(Func<int, bool> hasFace) =>
            CombineBits(faces.Take(placeCount).Index().Where(place => hasFace(place.Item)).Select(static place => place.Index));
    }

    /// <summary>A state of the game, and how the search got there.</summary>
    /// <param name="Remaining">A bit for each place that still has a tile.</param>
    /// <param name="TrayCount">The number of tiles in the tray.</param>
    /// <param name="PreviousIndex">The index of the state before, among those with one move less.</param>
    /// <param name="Move">The place whose tile was taken last.</param>
    private readonly record struct State(UInt128 Remaining, int TrayCount, int PreviousIndex, int Move);

    /// <summary>Returns the places in the order in which their tiles have to be taken; null if no solution was found.</summary>
    /// <param name="faces">The face of the tile at each place, or <see cref="TileBoard.NoTile"/>. The tray is assumed to be empty.</param>
    public static IReadOnlyList<int>? Solve(BoardLayout layout, IReadOnlyList<int> faces)
    {
        var solver = new TileSolver(layout, faces);
        return solver.FindMoves(SmallBeamWidth) ?? solver.FindMoves(LargeBeamWidth);
    }

    private int[]? FindMoves(int beamWidth)
    {
        // The continued states after each move.
        List<State[]> steps = [[new(allTiles, TrayCount: 0, PreviousIndex: 0, Move: -1)]];
        var moveCount = CountBits(allTiles);
        while (steps.Count <= moveCount)
        {
            var nextStates = FindNextStates(steps[^1]);
            if (nextStates.Count == 0) return null;
            steps.Add([.. nextStates.OrderByDescending(GetScore).Take(beamWidth)]);
        }
        return GetMoves(steps);
    }

    /// <summary>Returns all states that can be reached with one more move. If several moves lead to the same state, the first one counts.</summary>
    private Dictionary<UInt128, State>.ValueCollection FindNextStates(State[] states)
    {
        var nextStates = new Dictionary<UInt128, State>();
        for (var index = 0; index < states.Length; index++)
        {
            var state = states[index];
            for (var place = 0; place < placeCount; place++)
            {
                if (!CanTake(place, state.Remaining)) continue;
                // A face always has a multiple of three tiles, so this is the third tile of a match if one more than a multiple is left.
                var isMatch = CountBits(state.Remaining & placesWithSameFace[place]) % NormalGame.MatchSize == 1;
                var trayCount = state.TrayCount + (isMatch ? 1 - NormalGame.MatchSize : 1);
                if (trayCount >= NormalGame.SlotCount) continue;
                var remaining = state.Remaining & ~ToBit(place);
                nextStates.TryAdd(remaining, new(remaining, trayCount, index, place));
            }
        }
        return nextStates.Values;
    }

    private bool CanTake(int place, UInt128 remaining) => (remaining & ToBit(place)) != 0 && (remaining & placesAbove[place]) == 0;

    /// <summary>States with few tiles in the tray and many tiles that can be taken are the most promising.</summary>
    private int GetScore(State state)
    {
        var openTiles = 0;
        for (var place = 0; place < placeCount; place++)
            if (CanTake(place, state.Remaining)) openTiles++;
        return openTiles - 3 * state.TrayCount;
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

    private static UInt128 CombineBits(IEnumerable<int> indices) => indices.Aggregate(UInt128.Zero, static (bits, index) => bits | ToBit(index));
    private static UInt128 ToBit(int index) => UInt128.One << index;
    private static int CountBits(UInt128 set) => BitOperations.PopCount((ulong)set) + BitOperations.PopCount((ulong)(set >> 64));
}
