using Quillet.Game.Blocks;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Blocks;

/// <summary>Levels whose pieces are fixed. A solver finds the way on which most squares go, and part of them is what the player has to reach.</summary>
internal static class FixedPieces
{
    private const int Thoughts = 60, Drafts = 60, Colors = 7;

    /// <summary>Whether such a level is won hangs on its pieces, so many are drawn, and the one that fits the plan best is kept.</summary>
    /// <param name="aim">How often it is to be won.</param>
    public static BlockBoard Draw(int level, (int Least, int Best, int Most) aim, Random chance)
    {
        var files = new BlockFiles(".");
        var shapes = files.Tables.Puzzles.UnlockPuzzle.Where(static puzzle => puzzle.Area is > 1 and < 7).ToArray();
        var board = BlockBook.Picture(level);
        var color = level % Colors;
        foreach (var cell in board.CellsData) cell.OriginalColorID = color;
        var (text, cells) = (board.Serialize(), board.CellsData.Where(static cell => cell.IsFilled).Aggregate(0ul, static (all, cell) => all | 1ul << cell.Index));
        (BlockBoard Board, int Off)? found = null;
        for (var draft = 0; draft < Drafts && found is not { Off: <= 1 }; draft++)
        {
            var pieces = Enumerable.Range(0, 4 + level / 8).Select(_ => shapes[chance.Next(shapes.Length)]).ToArray();
            var most = Solve(cells, pieces).Erased;
            foreach (var share in new[] { 1, 0.8, 0.6, 0.45 })
            {
                var target = (int)(most * share);
                if (target < 8) continue;
                var row = BlockBook.Row(level, GameModeType.Journey_EraseCellsCount, $"{target}_{string.Join(',', pieces.Select(static piece => $"{piece.ID}-{piece.RotateTimes}"))}");
                var drawn = new BlockBoard(files, row, text, 100);
                var off = Math.Abs(LevelBook.Play(drawn) - aim.Best);
                if (found is not { } known || off < known.Off) found = (drawn, off);
            }
        }
        return found!.Value.Board;
    }

    /// <summary>Plays the best way through a level with fixed pieces, and tells whether it is won.</summary>
    public static bool PlayBest(GameManager game)
    {
        var won = false;
        game.GameOver += success => won = success;
        PuzzleData[] pieces = [.. game.GetCurrentPuzzles().Select(static item => item.PuzzleData!), .. ((GameMode_Journey_EraseCellsCount)game.CurrentGameMode).PuzzlesToGenerate];
        foreach (var (piece, place) in Solve(game.ChessboardData.Cells, pieces).Moves)
        {
            if (won) break;
            if (!game.Place(game.PuzzlesRootData.PuzzleItemsData[piece % PuzzlesRootData.PUZZLES_COUNT], place.PosX, place.PosY)) return false;
        }
        return won;
    }

    /// <summary>The moves of the best way that was found, piece by piece as they are on offer.</summary>
    public static (int Erased, IReadOnlyList<(int Piece, PosBlock Place)> Moves) Solve(ulong cells, PuzzleData[] pieces)
    {
        var plans = new List<Plan> { new(cells, 0, []) };
        var best = plans[0];
        for (var from = 0; from < pieces.Length; from += PuzzlesRootData.PUZZLES_COUNT)
        {
            var offered = Enumerable.Range(from, Math.Min(PuzzlesRootData.PUZZLES_COUNT, pieces.Length - from)).ToArray();
            foreach (var _ in offered)
            {
                plans = [.. plans.SelectMany(plan => Next(plan, pieces, offered)).DistinctBy(static plan => (plan.Cells, plan.Erased, plan.Moves.Sum(static move => 1 << move.Piece)))
                    .OrderByDescending(static plan => plan.Worth).Take(Thoughts)];
                if (plans.Count == 0) return (best.Erased, best.Moves);
                if (plans.MaxBy(static plan => plan.Erased) is { } next && next.Erased > best.Erased) best = next;
            }
        }
        return (best.Erased, best.Moves);
    }

    private static IEnumerable<Plan> Next(Plan plan, PuzzleData[] pieces, int[] offered)
    {
        foreach (var piece in offered)
        {
            if (plan.Moves.Exists(move => move.Piece == piece)) continue;
            foreach (var place in pieces[piece].Places)
            {
                if ((place.Cells & plan.Cells) != 0) continue;
                var full = plan.Cells | place.Cells;
                var after = SimulateData.FillBlock(plan.Cells, place.Cells);
                yield return new(after, plan.Erased + System.Numerics.BitOperations.PopCount(full & ~after), [.. plan.Moves, (piece, place)]);
            }
        }
    }

    private sealed record Plan(ulong Cells, int Erased, List<(int Piece, PosBlock Place)> Moves)
    {
        private static readonly WeightParam snug = new(-3, -4, -2, -2, 0);

        public double Worth { get; } = Erased * 2 + snug.Of(Cells);
    }
}
