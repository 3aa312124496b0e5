namespace Quillet.Game.Blocks;

/// <summary>The types of rounds. The type decides which pieces the player gets.</summary>
public enum GenerateBType
{
    /// <summary>Not decided yet: will be replaced by <see cref="HeapUp"/>, <see cref="FillUp"/> or <see cref="ContinuousFillUp"/>.</summary>
    Normal,

    Riddle,

    /// <summary>The player can't place all pieces of the round, see <see cref="MustDieD"/>.</summary>
    MustDie,

    /// <summary>One piece only fits after the player has placed the two others correctly, see <see cref="RiddleD"/>.</summary>
    RiddleDiff,

    /// <summary>The pieces fit on the board, but none of them can complete a line.</summary>
    CannotErase,

    Random,

    /// <summary>Most pieces can't complete a line, so the board fills up.</summary>
    HeapUp,

    /// <summary>An easy round: the pieces fit well on the board.</summary>
    FillUp,

    /// <summary>One of several easy rounds in a row.</summary>
    ContinuousFillUp,
}

/// <summary>
/// Chooses the pieces that the player gets in each round. Some pieces fill the board up, others help to clear it. The choice depends on the player's
/// score, the streaks and the free space. <see cref="BlockGenerateLogic_Data"/> contains the probabilities.
/// </summary>
public sealed partial class PuzzleGeneratorD(GameManager game)
{
    private readonly Random random = game.Random;
    private readonly PuzzleData[] pool = game.Tables.Puzzles.UnlockPuzzle;

    /// <summary>The configuration for the current round. It depends on the score and the free space.</summary>
    private BlockGenerateLogic_Data? logic;

    /// <summary>A measure of the free space: how many squares of 3×3 cells fit on the board.</summary>
    private int freeSquareCount;

    private int easyRoundsLeft;
    private GenerateBType actualType;

    /// <summary>Whether the player was so successful that the pieces of all normal rounds now fill the board up (<see cref="GenerateBType.HeapUp"/>).</summary>
    public bool IsComboMode { get; private set; }

    /// <summary>The type that was chosen for the current round.</summary>
    public GenerateBType ChosenType { get; private set; }

    /// <summary>The actual type of the current round. It differs from <see cref="ChosenType"/> if there were no pieces for the chosen type.</summary>
    public GenerateBType mEndBType => actualType;

    private ulong Cells => game.ChessboardData.FilledCells;

    public PuzzleData[] GetNextRoundPuzzles()
    {
        IsComboMode |= game.CurrentScore >= CommonConstant.convertScore && game.BaseData.StreakMaxTimes >= CommonConstant.convertComboTimes;
        if (game.BaseData.IsRebirthRound)
        {
            ChosenType = GenerateBType.FillUp;
            actualType = ChooseNormalType(GenerateBType.FillUp, stopsEasyRounds: true);
            return GetFillUpPuzzles();
        }
        ChosenType = ChooseType();
        actualType = ChosenType;
        var pieces = ChosenType switch
        {
            GenerateBType.Riddle or GenerateBType.RiddleDiff => RiddleD.GetPuzzlesHard(Cells, pool, random) ?? FallBackToHeapUp(),
            GenerateBType.MustDie => MustDieD.GetPuzzles(Cells, pool, game.PuzzleHolderData.PuzzleItemData.OriginalPuzzle, random) ?? FallBackToCannotErase(),
            GenerateBType.CannotErase => GetCannotErasePuzzles(),
            GenerateBType.HeapUp => GetHeapUpPuzzles(),
            GenerateBType.FillUp or GenerateBType.ContinuousFillUp => GetFillUpPuzzles(),
            _ => GetRandomPuzzles(),
        };
        var substitute = actualType == ChosenType ? "" : $", {actualType}";
        Log.Info($"Generate: Round {game.BaseData.Round} — {ChosenType}{substitute}");
        return pieces;
    }

    private PuzzleData[] FallBackToHeapUp()
    {
        actualType = ChooseNormalType(GenerateBType.HeapUp, stopsEasyRounds: true);
        return GetHeapUpPuzzles();
    }

    private PuzzleData[] FallBackToCannotErase()
    {
        actualType = GenerateBType.CannotErase;
        return GetCannotErasePuzzles();
    }

    private GenerateBType ChooseType()
    {
        var hasHighScore = game.CurrentScore >= CommonConstant.mustUnlockScore || game.BaseData.RebirthScore >= CommonConstant.defaultCriticalScore;
        if (hasHighScore)
        {
            var isBoardCrowded = game.ChessboardData.FilledCellsCount >= CommonConstant.mustDieUnlockCellsCount;
            return isBoardCrowded ? GenerateBType.MustDie : ChooseNormalType(GenerateBType.Normal);
        }
        var type = ChooseHardType();
        return type is GenerateBType.Normal or GenerateBType.HeapUp ? ChooseNormalType(type) : type;
    }

    /// <summary>Returns a hard type of round if the player has nearly won the level. Otherwise returns <see cref="GenerateBType.Normal"/>.</summary>
    private GenerateBType ChooseHardType()
    {
        if (game.CurrentGameMode.Progress <= game.HardPiecesFromProgress) return GenerateBType.Normal;
        if (game.ChessboardData.FilledCellsCount >= CommonConstant.riddleDieUnlcokCellsCount) return GenerateBType.RiddleDiff;
        return game.StreakTimes < 2 ? GenerateBType.CannotErase : GenerateBType.HeapUp;
    }

    /// <summary>Chooses the type of a normal round, and the configuration for its pieces.</summary>
    /// <param name="proposed">The type to use, or <see cref="GenerateBType.Normal"/> to choose one at random.</param>
    /// <param name="stopsEasyRounds">Whether to end a series of easy rounds.</param>
    private GenerateBType ChooseNormalType(GenerateBType proposed, bool stopsEasyRounds = false)
    {
        var result = proposed;
        if (game.ChessboardData.FilledCellsCount == 0 || IsComboMode)
        {
            result = GenerateBType.HeapUp;
            easyRoundsLeft = 0;
        }
        else if (proposed == GenerateBType.HeapUp || stopsEasyRounds)
        {
            easyRoundsLeft = 0;
        }
        else if (easyRoundsLeft > 0)
        {
            result = GenerateBType.ContinuousFillUp;
            easyRoundsLeft--;
        }

        var rows = game.Tables.GetLogic(IsComboMode ? 1 : 0);
        logic = FindLogic(rows) ?? rows[0];
        return result == GenerateBType.Normal ? ChooseTypeAtRandom(logic) : result;
    }

    private GenerateBType ChooseTypeAtRandom(BlockGenerateLogic_Data probabilities)
    {
        if (random.NextDouble() >= probabilities.fillUpProbability) return GenerateBType.HeapUp;
        if (random.NextDouble() >= probabilities.continuousFillUpProbability) return GenerateBType.FillUp;
        easyRoundsLeft = CommonConstant.continuousFillUpRoundCount - 1;
        return GenerateBType.ContinuousFillUp;
    }

    /// <summary>Returns the configuration for the current score and the free space on the board.</summary>
    private BlockGenerateLogic_Data? FindLogic(IReadOnlyList<BlockGenerateLogic_Data> rows)
    {
        freeSquareCount = SimulateData.GetMaxPlace3x3Count(Cells);
        var onlyLineFits = freeSquareCount == 0 && pool.Any(puzzle => puzzle.ID == LineOfFive && SimulateData.IsCanPlace(puzzle, Cells));
        return rows.FirstOrDefault(IsForCurrentBoard);

        bool IsForCurrentBoard(BlockGenerateLogic_Data row) =>
            row.scoreMin <= game.CurrentScore && game.CurrentScore < row.scoreMax
                && row.cellsCountMin <= freeSquareCount && freeSquareCount < row.cellsCountMax
                && row.isCanPlace == onlyLineFits;
    }
}
