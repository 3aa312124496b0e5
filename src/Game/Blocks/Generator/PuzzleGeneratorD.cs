namespace Quillet.Game.Blocks;

/// <summary>
/// Chooses the pieces that the player gets in each round. Some pieces fill the board up, others help to clear it. The type of the round depends on the
/// player's score, the streaks and the free space. <see cref="PieceChooser"/> then finds suitable pieces.
/// </summary>
public sealed class PuzzleGeneratorD(GameManager game)
{
    private readonly Random random = game.Random;
    private readonly PuzzleData[] pool = game.Tables.Puzzles.UnlockPuzzle;

    /// <summary>How many more easy rounds follow in the current series.</summary>
    private int easyRoundsLeft;

    /// <summary>
    /// Whether the player was so successful that the pieces of all normal rounds now fill the board up (<see cref="GenerateBType.HeapUp"/>). This
    /// depends on the score and the longest streak, not on combos.
    /// </summary>
    public bool IsComboMode { get; private set; }

    private ulong Cells => game.ChessboardData.FilledCells;

    public PuzzleData[] GetNextRoundPuzzles()
    {
        IsComboMode |= game.CurrentScore >= CommonConstant.convertScore && game.BaseData.StreakMaxTimes >= CommonConstant.convertComboTimes;
        var chooser = new PieceChooser(pool, Cells, random);
        var settings = FindSettings();
        // Always false here, because nothing calls GameBaseData.RebirthNewRound. For the same reason, RebirthScore is always 0.
        if (game.BaseData.IsRebirthRound)
        {
            easyRoundsLeft = 0;
            return chooser.ChooseFillUpPieces(settings);
        }
        var type = ChooseType(settings);
        if (FindHardPieces(type) is { } hardPieces)
        {
            LogRound(type, type);
            return hardPieces;
        }
        var possibleType = GetPossibleType(type);
        if (possibleType == GenerateBType.HeapUp) easyRoundsLeft = 0;
        var pieces = chooser.Choose(possibleType, settings);
        LogRound(type, chooser.HasRandomPieces ? GenerateBType.Random : possibleType);
        return pieces;
    }

    /// <summary>Returns the pieces for one of the two hardest types of rounds. Returns null for other types, or if there are no such pieces.</summary>
    private PuzzleData[]? FindHardPieces(GenerateBType type) => type switch
    {
        GenerateBType.RiddleDiff => RiddleD.GetPuzzlesHard(Cells, pool, random),
        GenerateBType.MustDie => MustDieD.GetPuzzles(Cells, pool, game.PuzzleHolderData.PuzzleItemData.OriginalPuzzle, random),
        _ => null,
    };

    /// <summary>Returns the type of a round for which <see cref="FindHardPieces"/> has found no pieces. The hardest types are replaced.</summary>
    private static GenerateBType GetPossibleType(GenerateBType type) => type switch
    {
        GenerateBType.RiddleDiff => GenerateBType.HeapUp,
        GenerateBType.MustDie => GenerateBType.CannotErase,
        _ => type,
    };

    private void LogRound(GenerateBType chosenType, GenerateBType actualType)
    {
        var substitute = actualType == chosenType ? "" : $", {actualType}";
        Log.Info($"Generate: Round {game.BaseData.Round} — {chosenType}{substitute}");
    }

    private GenerateBType ChooseType(BlockGenerateLogic_Data settings)
    {
        var filledCells = game.ChessboardData.FilledCellsCount;
        var hasHighScore = game.CurrentScore >= CommonConstant.mustUnlockScore || game.BaseData.RebirthScore >= CommonConstant.defaultCriticalScore;
        if (hasHighScore) return filledCells >= CommonConstant.mustDieUnlockCellsCount ? GenerateBType.MustDie : ChooseNormalType(settings);

        var isNearTarget = game.CurrentGameMode.Progress > game.HardPiecesFromProgress;
        if (!isNearTarget) return ChooseNormalType(settings);
        if (filledCells >= CommonConstant.riddleDieUnlcokCellsCount) return GenerateBType.RiddleDiff;
        return game.StreakTimes < 2 ? GenerateBType.CannotErase : GenerateBType.HeapUp;
    }

    /// <summary>Chooses whether the pieces fill the board up or fit well, at random unless a series of easy rounds continues.</summary>
    private GenerateBType ChooseNormalType(BlockGenerateLogic_Data settings)
    {
        if (game.ChessboardData.FilledCellsCount == 0 || IsComboMode) return GenerateBType.HeapUp;
        if (easyRoundsLeft > 0)
        {
            easyRoundsLeft--;
            return GenerateBType.ContinuousFillUp;
        }
        if (random.NextDouble() >= settings.fillUpProbability) return GenerateBType.HeapUp;
        if (random.NextDouble() >= settings.continuousFillUpProbability) return GenerateBType.FillUp;
        easyRoundsLeft = CommonConstant.continuousFillUpRoundCount - 1;
        return GenerateBType.ContinuousFillUp;
    }

    /// <summary>Returns the configuration for the current score and the free space on the board. If no row matches, returns the first one.</summary>
    private BlockGenerateLogic_Data FindSettings()
    {
        var rows = game.Tables.GetLogic(IsComboMode ? 1 : 0);
        var freeSquares = SimulateData.GetMaxPlace3x3Count(Cells);
        var onlyLineFits = freeSquares == 0 && pool.Any(piece => piece.ID == PieceChooser.LineOfFive && SimulateData.IsCanPlace(piece, Cells));
        return rows.FirstOrDefault(IsForCurrentBoard) ?? rows[0];

        bool IsForCurrentBoard(BlockGenerateLogic_Data row) =>
            row.scoreMin <= game.CurrentScore && game.CurrentScore < row.scoreMax
                && row.cellsCountMin <= freeSquares && freeSquares < row.cellsCountMax
                && row.isCanPlace == onlyLineFits;
    }
}
