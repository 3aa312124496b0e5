using System.Numerics;

namespace Quillet.Game.Tiles;

/// <summary>
/// Searches for a way to win a level of the tile game. This is a beam search: after each move, only the most promising states are continued.
/// </summary>
public sealed class TileSolver
{
    // How many states are continued after each move. If the small number finds no solution, the search is repeated with the large one.
    private const int SmallBeamWidth = 60, LargeBeamWidth = 1500;

    /// <summary>How much worse a state is for each tile in the tray. Each tile that can be taken makes it better by 1.</summary>
    private const int TrayPenalty = 3;

    private readonly int placeCount;

    /// <summary>For each place, a bit set of the places that cover it.</summary>
    private readonly UInt128[] placesAbove;

    /// <summary>For each place, a bit set of the places whose tiles have the same face.</summary>
    private readonly UInt128[] placesWithSameFace;

    /// <summary>A bit set of the places that have a tile at the start.</summary>
    private readonly UInt128 allTiles;

    private TileSolver(BoardLayout layout, IReadOnlyList<int> faces)
    {
        placeCount = layout.Places.Count;
        placesAbove = [.. layout.Places.Select(static place => CombineBits(place.Above.Select(static other => other.Index)))];
        placesWithSameFace = [.. faces.Take(placeCount).Select(face => FindPlaces(other => other == face))];
        allTiles = FindPlaces(static face => face != TileBoard.NoTile);

        UInt128 FindPlaces(Func<int, bool> isWantedFace) =>
            CombineBits(Enumerable.Range(0, placeCount).Where(place => isWantedFace(faces[place])));
    }

    /// <summary>A state of the game during the search.</summary>
    /// <param name="Remaining">
    /// A bit set of the places that still have a tile. It identifies the state, because the content of the tray only depends on which tiles were taken.
    /// </param>
    /// <param name="TrayCount">The number of tiles in the tray.</param>
    /// <param name="PreviousIndex">The index of the state before the last move, in the list of states with one move less.</param>
    /// <param name="Move">The place whose tile was taken in the last move.</param>
    private readonly record struct State(UInt128 Remaining, int TrayCount, int PreviousIndex, int Move);

    /// <summary>Returns the order in which to take the tiles, as indices of their places. Returns null if no solution was found.</summary>
    /// <param name="faces">The face of the tile at each place. Empty places contain <see cref="TileBoard.NoTile"/>.</param>
    public static IReadOnlyList<int>? Solve(BoardLayout layout, IReadOnlyList<int> faces)
    {
        var solver = new TileSolver(layout, faces);
        return solver.FindMoves(SmallBeamWidth) ?? solver.FindMoves(LargeBeamWidth);
    }

    private int[]? FindMoves(int beamWidth)
    {
        // The most promising states after each move.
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

    /// <summary>Returns all states that the player can reach with one more move. If several moves lead to the same state, only the first is kept.</summary>
    private Dictionary<UInt128, State>.ValueCollection FindNextStates(State[] states)
    {
        var nextStates = new Dictionary<UInt128, State>();
        for (var index = 0; index < states.Length; index++)
        {
            var state = states[index];
            for (var place = 0; place < placeCount; place++)
            {
                if (!CanTake(place, state.Remaining)) continue;
                // At the start, the number of tiles with each face is a multiple of three. If one more than such a multiple is left, two are in the tray, and
                // this tile completes the match.
                var isMatch = CountBits(state.Remaining & placesWithSameFace[place]) % TrayBoard.MatchSize == 1;
                var trayCount = state.TrayCount + 1;
                if (isMatch) trayCount -= TrayBoard.MatchSize;
                if (trayCount >= TrayBoard.SlotCount) continue;
                var remaining = state.Remaining & ~ToBit(place);
                nextStates.TryAdd(remaining, new(remaining, trayCount, index, place));
            }
        }
        return nextStates.Values;
    }

    private bool CanTake(int place, UInt128 remaining) =>
        (remaining & ToBit(place)) != 0 && (remaining & placesAbove[place]) == 0;

    /// <summary>Returns how promising a state is. It is better with few tiles in the tray, and with many tiles that can be taken.</summary>
    private int GetScore(State state)
    {
        var openTiles = 0;
        for (var place = 0; place < placeCount; place++)
            if (CanTake(place, state.Remaining)) openTiles++;
        return openTiles - TrayPenalty * state.TrayCount;
    }

    /// <summary>Returns the moves that led to the best final state.</summary>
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

    private static UInt128 CombineBits(IEnumerable<int> indices) =>
        indices.Aggregate(UInt128.Zero, static (bits, index) => bits | ToBit(index));

    private static UInt128 ToBit(int index) => UInt128.One << index;

    private static int CountBits(UInt128 set) =>
        BitOperations.PopCount((ulong)set) + BitOperations.PopCount((ulong)(set >> 64));
}
