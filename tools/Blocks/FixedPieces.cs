using Quillet.Game.Blocks;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Blocks;

/// <summary>Levels whose pieces are fixed. A solver finds the way on which most squares go, and part of them is what the player has to reach.</summary>
internal static class FixedPieces
{
    private const int Drafts = 60, Colors = 7;

    /// <summary>Whether such a level is won hangs on its pieces, so many are drawn, and the one that fits the plan best is kept.</summary>
    /// <param name="aim">How often it is to be won.</param>
    public static BlockBoard Draw(int level, ChessboardData board, (int Least, int Best, int Most) aim, Random chance)
    {
        var files = new BlockFiles(".");
        var shapes = files.Tables.Puzzles.UnlockPuzzle.Where(static puzzle => puzzle.Area is > 1 and < 7).ToArray();
        var color = level % Colors;
        foreach (var cell in board.CellsData) cell.OriginalColorID = color;
        var text = board.Serialize();
        var cells = board.CellsData.Where(static cell => cell.IsFilled).Aggregate(0ul, static (all, cell) => all | 1ul << cell.Index);
        (BlockBoard Board, int Off)? found = null;
        for (var draft = 0; draft < Drafts && found is not { Off: <= 1 }; draft++)
        {
            var pieces = Enumerable.Range(0, 4 + level / 8).Select(_ => shapes[chance.Next(shapes.Length)]).ToArray();
            var most = BlockSolver.Solve(cells, pieces.Chunk(PuzzlesRootData.PUZZLES_COUNT)).Erased;
            foreach (var share in new[] { 1, 0.8, 0.6, 0.45 })
            {
                var target = (int)(most * share);
                if (target < 8) continue;
                var row = BlockBook.Row(level, GameModeType.Journey_EraseCellsCount,
                    $"{target}_{string.Join(',', pieces.Select(static piece => $"{piece.ID}-{piece.RotateTimes}"))}");
                var drawn = new BlockBoard(files, row, text, 100);
                var off = Math.Abs(LevelBook.CountWins(drawn) - aim.Best);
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
        foreach (var (piece, place) in BlockSolver.Solve(game.ChessboardData.FilledCells, ((GameMode_Journey_EraseCellsCount)game.CurrentGameMode).RemainingRounds).Moves)
        {
            if (won) break;
            if (!game.TryPlace(game.PuzzlesRootData.PuzzleItemsData[piece % PuzzlesRootData.PUZZLES_COUNT], place.PosX, place.PosY)) return false;
        }
        return won;
    }
}
