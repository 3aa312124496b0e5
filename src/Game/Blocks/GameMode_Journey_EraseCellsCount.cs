using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>
/// A level in which the player must clear a number of cells with fixed pieces. The target "24_10-0,5-1" means 24 cells, with a piece of shape 10 and one
/// of shape 5 that is rotated once.
/// </summary>
public sealed class GameMode_Journey_EraseCellsCount(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    /// <summary>The pieces that the player gets in the next rounds.</summary>
    private List<PuzzleData> undealtPieces = [];

    public int Target { get; private set; }
    public int Current { get; private set; }

    /// <summary>The pieces that the player can still place, grouped by round. The current round comes first.</summary>
    public IEnumerable<PuzzleData[]> RemainingRounds
    {
        get
        {
            PuzzleData[] currentRound = [.. Game.GetCurrentPuzzles().Select(static slot => slot.PuzzleData!)];
            return undealtPieces.Chunk(PuzzlesRootData.PUZZLES_COUNT).Prepend(currentRound);
        }
    }

    /// <summary>The number of pieces that the player can still place, in this round and all later ones.</summary>
    public int ResiduePuzzles => undealtPieces.Count + Game.GetCurrentPuzzles().Count();

    /// <summary>
    /// How many more pieces the player should rotate at most. This number is only stored. The game doesn't prevent the player from rotating more
    /// pieces.
    /// </summary>
    public int RotationsLeft { get; private set; } = row.rotateCount;

    /// <summary>How many more cells the player must clear to win.</summary>
    private int MissingCells => Target - Current;

    public override GameModeType ModeType => GameModeType.Journey_EraseCellsCount;
    public override double Progress => Current / (double)Target;
    public override bool HasFixedPieces => true;
    public override int? PieceColor => Game.ChessboardData.ColorsId;
    public override LossSummary LossSummary => new([], "square to go", "squares to go") { Count = MissingCells };

    /// <summary>
    /// Whether the player could still win after a bomb has cleared the board. During the game, this is only false if a win is certainly impossible. After a
    /// loss, it is only true if a solution was found.
    /// </summary>
    public override bool CanPlayOn
    {
        get
        {
            // The solver ignores covers on cells. Its result would be wrong for a board with covers.
            if (Game.ChessboardData.HasCoveredCells) return true;
            return Game.GameStart ? CanBeWon(0) : BlockSolver.Solve(0, RemainingRounds).Erased >= MissingCells;
        }
    }

    public override bool IsGameSuccess() => Current >= Target;

    public override bool IsGameFailed()
    {
        var isRoundOver = !Game.GetCurrentPuzzles().Any();
        return isRoundOver ? undealtPieces.Count == 0 : !Game.CheckCanPlace();
    }

    public override bool CanBeWon(ulong cells)
    {
        var pieces = RemainingRounds.SelectMany(static round => round);
        return TargetCheck.CanErase(cells, [.. pieces], MissingCells);
    }

    public override IReadOnlyList<PuzzleData> GeneratePuzzles(PuzzleGeneratorD generator)
    {
        var next = undealtPieces.Take(PuzzlesRootData.PUZZLES_COUNT).ToArray();
        undealtPieces.RemoveRange(0, next.Length);
        return next;
    }

    public override void OnPuzzleItemPlaced(EraseInfo erased, bool isRotated)
    {
        Current += erased.eraseCellsCount;
        if (isRotated) RotationsLeft--;
    }

    public override bool DeserializeProgress(string text)
    {
        if (PuzzleText.ParseNumbers(text, ',') is not [var current, var piecesLeft, var rotationsLeft]) return false;
        if (piecesLeft < 0 || piecesLeft > undealtPieces.Count) return false;
        Current = current;
        RotationsLeft = rotationsLeft;
        undealtPieces = undealtPieces[^piecesLeft..];
        return true;
    }

    protected override string SerializeProgress() => $"{Current},{undealtPieces.Count},{RotationsLeft}";

    protected override bool ParseTargetParams(string text)
    {
        if (text.Split('_') is not [var cells, var shapes]) return false;
        if (!int.TryParse(cells, CultureInfo.InvariantCulture, out var target) || target < 1) return false;
        Target = target;
        foreach (var shape in shapes.Split(','))
        {
            if (PuzzleText.ParseNumbers(shape, '-') is not [var id, var rotations]) return false;
            if (Game.Tables.Puzzles.GetPuzzle(id, rotations) is not { } piece) return false;
            undealtPieces.Add(piece);
        }
        return true;
    }
}
