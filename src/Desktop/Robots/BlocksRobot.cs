using Quillet.Game.Blocks;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Plays levels of the blocks game by dragging the pieces onto the board.</summary>
internal class BlocksRobot(int levelCount) : PuzzleRobot("blocks", levelCount)
{
    /// <summary>The weights for rating a board. They prefer moves that complete lines or leave few gaps.</summary>
    private static readonly WeightParam Weights = new(DeadEnds: -3, EmptyRegions: -4, RowTransitions: -2, ColumnTransitions: -2, FullLines: 40);

    protected static GamePage Page => (GamePage)Pages!.GetCurrentFullPage()!;

    internal override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        EnsureBomb();
        yield return Wait.For(TakeScreenshot($"blocks-{run.Level}"));
        for (var moves = 0; run.IsPlaying && ActiveRun == run && Page.Rules.GameStart; moves++)
        {
            if (moves == 4) yield return Wait.For(TakeScreenshot("moves"));
            yield return Wait.For(PlaceBestPiece());
        }
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>Gives the player a bomb if there is none. A bomb can be used to continue a lost game.</summary>
    protected void EnsureBomb()
    {
        if (!IsHelper && TilePropManager.Instance.GetPropCount(TileGamePropId.BLOCK_BOMB) == 0)
            TilePropManager.Instance.AddProp(TileGamePropId.BLOCK_BOMB, 1);
    }

    /// <summary>Drags the best piece to the best place on the board, and checks that the game has accepted the move.</summary>
    protected IEnumerator<Wait> PlaceBestPiece()
    {
        if (FindBestMove(Page.Rules) is not { } best)
        {
            yield return Wait.Seconds(0.1f);
            yield break;
        }
        var (item, place) = best;
        var page = Page;
        var cellsBefore = page.Rules.ChessboardData.FilledCells;
        var piecePosition = GetScreenPosition(page.PuzzlesRoot.Items[item.PuzzleItemNumber]);
        yield return Wait.For(Swipe([piecePosition, page.GetDropPosition(place)], framesBetween: 5));
        var isStillOffered = item.PuzzleData == place.Piece;
        var hasBoardChanged = cellsBefore != page.Rules.ChessboardData.FilledCells;
        if (isStillOffered && !hasBoardChanged && page.Rules.GameStart)
            Fail($"shape {place.Piece.ID} didn't fall at {place.PosX}, {place.PosY}");
        yield return Wait.Seconds(0.25f);
    }

    private static (PuzzleItemData Item, PosBlock Place)? FindBestMove(GameManager game) =>
        game.CurrentGameMode is GameMode_Journey_EraseCellsCount mode ? FindSolvedMove(game, mode) : FindMoveByWeight(game);

    /// <summary>Solves a level whose pieces are all known in advance, and returns the first move of the solution.</summary>
    private static (PuzzleItemData Item, PosBlock Place)? FindSolvedMove(GameManager game, GameMode_Journey_EraseCellsCount mode)
    {
        PuzzleItemData[] offered = [.. game.GetCurrentPuzzles()];
        return BlockSolver.Solve(game.ChessboardData.FilledCells, mode.RemainingRounds).Moves is [var first, ..]
            ? (offered[first.Piece], first.Place)
            : FindMoveByWeight(game);
    }

    /// <summary>
    /// Tries all possible moves and returns the one that leads to the best board, rated by <see cref="Weights"/>. Null if no piece fits.
    /// </summary>
    private static (PuzzleItemData Item, PosBlock Place)? FindMoveByWeight(GameManager game)
    {
        (PuzzleItemData, PosBlock)? best = null;
        var bestValue = int.MinValue;
        foreach (var item in game.GetCurrentPuzzles())
            foreach (var place in item.PuzzleData!.Places)
            {
                if ((place.Cells & game.ChessboardData.FilledCells) != 0 || !item.IsAllowedAt(place.PosX, place.PosY)) continue;
                var value = Weights.Rate(game.ChessboardData.FilledCells | place.Cells);
                if (value <= bestValue) continue;
                bestValue = value;
                best = (item, place);
            }
        return best;
    }
}
