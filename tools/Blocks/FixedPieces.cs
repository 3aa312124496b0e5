using Quillet.Game.Blocks;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Blocks;

/// <summary>Creates levels with a fixed sequence of pieces. The player has to clear a share of the cells that a solver can clear.</summary>
internal static class FixedPieces
{
    private const int MaxDrafts = 60, Colors = 7;

    /// <summary>The goals that are tried for each sequence, as shares of the cells that the solver clears.</summary>
    private static readonly double[] GoalShares = [1, 0.8, 0.6, 0.45];

    /// <summary>The minimum number of cells to clear.</summary>
    private const int MinGoal = 8;

    /// <summary>Tries many sequences of pieces and goals, and returns the level whose number of wins is closest to the plan.</summary>
    /// <param name="targetWins">See <see cref="LevelPlan.GetTargetWins"/>.</param>
    public static BlockBoard CreateBoard(int level, ChessboardData board, (int Min, int Target, int Max) targetWins, Random chance)
    {
        var files = new BlockFiles(".");
        var shapes = files.Tables.Puzzles.UnlockPuzzle.Where(static puzzle => puzzle.Area is > 1 and < 7).ToArray();
        var color = level % Colors;
        foreach (var cell in board.CellsData) cell.OriginalColorID = color;
        var text = board.Serialize();
        var cells = board.CellsData.Where(static cell => cell.IsFilled).Aggregate(0ul, static (all, cell) => all | 1ul << cell.Index);
        (BlockBoard Board, int Deviation)? found = null;
        for (var draft = 0; draft < MaxDrafts && found is not { Deviation: <= 1 }; draft++)
        {
            var pieces = Enumerable.Range(0, 4 + level / 8).Select(_ => shapes[chance.Next(shapes.Length)]).ToArray();
            var maxErased = BlockSolver.Solve(cells, pieces.Chunk(PuzzlesRootData.PUZZLES_COUNT)).Erased;
            foreach (var share in GoalShares)
            {
                var goal = (int)(maxErased * share);
                if (goal < MinGoal) continue;
                var row = BlockBook.CreateRow(level, GameModeType.Journey_EraseCellsCount,
                    $"{goal}_{string.Join(',', pieces.Select(static piece => $"{piece.ID}-{piece.RotateTimes}"))}");
                var candidate = new BlockBoard(files, row, text, hardFromPercent: 100);
                var deviation = Math.Abs(LevelBook.CountWins(candidate) - targetWins.Target);
                if (found is not { } closest || deviation < closest.Deviation) found = (candidate, deviation);
            }
        }
        return found!.Value.Board;
    }

    /// <summary>Plays the solver's moves in a level with fixed pieces. Returns whether the level is won.</summary>
    public static bool PlayBest(GameManager game)
    {
        var won = false;
        game.GameOver += success => won = success;
        var rounds = ((GameMode_Journey_EraseCellsCount)game.CurrentGameMode).RemainingRounds;
        foreach (var (piece, place) in BlockSolver.Solve(game.ChessboardData.FilledCells, rounds).Moves)
        {
            if (won) break;
            if (!game.TryPlace(game.PuzzlesRootData.PuzzleItemsData[piece % PuzzlesRootData.PUZZLES_COUNT], place.PosX, place.PosY)) return false;
        }
        return won;
    }
}
