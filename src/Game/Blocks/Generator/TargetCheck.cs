using System.Numerics;

namespace Quillet.Game.Blocks;

/// <summary>Checks whether the target of a level with fixed pieces is out of reach.</summary>
public static class TargetCheck
{
    /// <summary>The search ends after this number of boards.</summary>
    private const int MaxTries = 30_000;

    private static readonly ulong[] Lines = [
        .. Enumerable.Range(0, ChessboardData.CHESSBOARD_SIZE).SelectMany(static i => new[] { SimulateData.GetRowMask(i), SimulateData.GetColumnMask(i) }),
    ];

    /// <summary>
    /// Numbers of cells that no series of moves can clear exactly. If a move clears r rows and c columns, these are 8r + 8c - rc cells, because the lines
    /// cross. No sum of such numbers is 9, for example.
    /// </summary>
    private static readonly int[] ImpossibleSums = [1, 2, 3, 4, 5, 6, 7, 9, 10, 11, 12, 13, 14, 17, 18, 19, 20, 21, 25, 26, 27, 33, 35, 41];

    /// <summary>
    /// Returns false if the pieces certainly can't clear this number of cells, in any order and rotation, even with a bomb. Returns true if they can, or if
    /// the search takes too long.
    /// </summary>
    public static bool CanErase(ulong cells, PuzzleData[] pieces, int count)
    {
        var triesLeft = MaxTries;
        return CanErase(cells, pieces, count, ref triesLeft);
    }

    private static bool CanErase(ulong cells, PuzzleData[] pieces, int count, ref int triesLeft)
    {
        if (count <= 0 || triesLeft <= 0) return true;
        triesLeft--;
        if (GetMaxErased(cells, pieces.Sum(static piece => piece.Area)) < count) return false;
        for (var i = 0; i < pieces.Length; i++)
        {
            var wasEqualPieceTried = Array.IndexOf(pieces, pieces[i]) < i;
            if (wasEqualPieceTried) continue;
            PuzzleData[] others = [.. pieces[..i], .. pieces[(i + 1)..]];
            for (var rotations = 0; rotations < pieces[i].TotalLayoutCount; rotations++)
                foreach (var place in pieces[i].Rotate(rotations).Places)
                {
                    if ((place.Cells & cells) != 0) continue;
                    var (after, erased) = SimulateData.PlacePiece(cells, place);
                    if (CanErase(after, others, count - erased, ref triesLeft)) return true;
                }
        }
        // Tries again with an empty board, because the player could clear it with a bomb.
        return cells != 0 && CanErase(0, pieces, count, ref triesLeft);
    }

    /// <summary>Returns the number of cells that could be cleared in the best case.</summary>
    /// <param name="newCells">The number of cells of all remaining pieces. Each cell is treated as if it could be placed anywhere.</param>
    private static int GetMaxErased(ulong cells, int newCells)
    {
        var clearable = 0ul;
        foreach (var line in Lines)
            if (BitOperations.PopCount(line & ~cells) <= newCells) clearable |= line;
        if (clearable == 0) return 0;
        var max = BitOperations.PopCount(cells & clearable) + newCells;
        while (ImpossibleSums.Contains(max)) max--;
        return max;
    }
}
