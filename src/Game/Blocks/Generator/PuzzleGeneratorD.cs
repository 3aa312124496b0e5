namespace Quillet.Game.Blocks;

/// <summary>The types of rounds, by how the pieces are chosen.</summary>
public enum GenerateBType { Normal, Riddle, MustDie, RiddleDiff, CannotErase, Random, HeapUp, FillUp, ContinuousFillUp }

/// <summary>
/// Chooses the pieces of each round. Some rounds fill the board up and others help to clear it, depending on the score, streaks and the free space.
/// The table of <see cref="BlockGenerateLogic_Data"/> configures the probabilities.
/// </summary>
public sealed partial class PuzzleGeneratorD(GameManager game)
{
    private readonly Random random = game.Random;
    private readonly PuzzleData[] pool = game.Tables.Puzzles.UnlockPuzzle;

    private BlockGenerateLogic_Data? mCurrentLogicConfig;
    private int mMaxPlace3x3Count;
    private int mResidueFillUpRound;

    /// <summary>Whether the player has had long streaks. From then on, all normal rounds are of the type <see cref="GenerateBType.HeapUp"/>.</summary>
    public bool IsComboMode { get; private set; }
    /// <summary>The type that was chosen for the last round.</summary>
    public GenerateBType mStartBType { get; private set; }
    /// <summary>The type that was used for the last round, because no pieces for <see cref="mStartBType"/> were found.</summary>
    public GenerateBType mEndBType { get; private set; }

    private ulong Cells => game.ChessboardData.FilledCells;

    public PuzzleData[] GetNextRoundPuzzles()
    {
        if (!IsComboMode && game.CurrentScore >= CommonConstant.convertScore
            && game.BaseData.StreakMaxTimes >= CommonConstant.convertComboTimes)
        {
            IsComboMode = true;
        }
        if (game.BaseData.IsRebirthRound)
        {
            mStartBType = GenerateBType.FillUp;
            mEndBType = GetGenerateTypeNew(GenerateBType.FillUp, stopFillUp: true);
            return GetFillUpPuzzles();
        }
        mStartBType = GetGenerateType();
        mEndBType = mStartBType;
        var pieces = mStartBType switch
        {
            GenerateBType.Riddle or GenerateBType.RiddleDiff => RiddleD.GetPuzzlesHard(Cells, pool, random) ?? FallBackToHeapUp(),
            GenerateBType.MustDie => MustDieD.GetPuzzles(Cells, pool, game.PuzzleHolderData.PuzzleItemData.OriginalPuzzle, random) ?? FallBackToCannotErase(),
            GenerateBType.CannotErase => GetCannotErasePuzzles(),
            GenerateBType.HeapUp => GetHeapUpPuzzles(),
            GenerateBType.FillUp or GenerateBType.ContinuousFillUp => GetFillUpPuzzles(),
            _ => GetRandomPuzzles(),
        };
        Log.Info($"Generate: Round {game.BaseData.Round} — {mStartBType}{(mEndBType == mStartBType ? "" : $", {mEndBType}")}");
        return pieces;
    }

    private PuzzleData[] FallBackToHeapUp()
    {
        mEndBType = GetGenerateTypeNew(GenerateBType.HeapUp, stopFillUp: true);
        return GetHeapUpPuzzles();
    }

    private PuzzleData[] FallBackToCannotErase()
    {
        mEndBType = GenerateBType.CannotErase;
        return GetCannotErasePuzzles();
    }

    private GenerateBType GetGenerateType()
    {
        if (game.CurrentScore < CommonConstant.mustUnlockScore && game.BaseData.RebirthScore < CommonConstant.defaultCriticalScore)
        {
            var type = GetGenerateTypeDie();
            if (type == GenerateBType.HeapUp) return GetGenerateTypeNew(type);
            if (type != GenerateBType.Normal) return type;
        }
        else if (game.ChessboardData.FilledCellsCount >= CommonConstant.mustDieUnlockCellsCount) return GenerateBType.MustDie;
        return GetGenerateTypeNew(GenerateBType.Normal);
    }

    /// <summary>Returns a hard type if the player is close to winning a level, or else <see cref="GenerateBType.Normal"/>.</summary>
    private GenerateBType GetGenerateTypeDie()
    {
        if (game.CurrentGameMode.Progress <= game.HardPiecesFromProgress) return GenerateBType.Normal;
        if (game.ChessboardData.FilledCellsCount >= CommonConstant.riddleDieUnlcokCellsCount) return GenerateBType.RiddleDiff;
        return game.StreakTimes < 2 ? GenerateBType.CannotErase : GenerateBType.HeapUp;
    }

    /// <summary>Chooses the type of a normal round, and the row of the table for its pieces.</summary>
    /// <param name="proposed">The type to use, or <see cref="GenerateBType.Normal"/> to choose one at random.</param>
    /// <param name="stopFillUp">Whether to end a series of rounds with easy pieces.</param>
    private GenerateBType GetGenerateTypeNew(GenerateBType proposed, bool stopFillUp = false)
    {
        var result = proposed;
        if (game.ChessboardData.FilledCellsCount == 0)
        {
            result = GenerateBType.HeapUp;
            mResidueFillUpRound = 0;
        }
        else if (IsComboMode || proposed == GenerateBType.HeapUp || stopFillUp)
        {
            result = IsComboMode ? GenerateBType.HeapUp : proposed;
            mResidueFillUpRound = 0;
        }
        else if (mResidueFillUpRound > 0)
        {
            result = GenerateBType.ContinuousFillUp;
            mResidueFillUpRound--;
        }

        var rows = game.Tables.GetLogic(IsComboMode ? 1 : 0);
        mCurrentLogicConfig = GetCurrentLogicConfig(rows) ?? rows[0];
        if (result is GenerateBType.HeapUp or GenerateBType.FillUp or GenerateBType.ContinuousFillUp) return result;
        if (random.NextDouble() >= mCurrentLogicConfig.fillUpProbability) return GenerateBType.HeapUp;
        if (random.NextDouble() >= mCurrentLogicConfig.continuousFillUpProbability) return GenerateBType.FillUp;
        mResidueFillUpRound = CommonConstant.continuousFillUpRoundCount - 1;
        return GenerateBType.ContinuousFillUp;
    }

    /// <summary>Returns the row for the current score and free space.</summary>
    private BlockGenerateLogic_Data? GetCurrentLogicConfig(IReadOnlyList<BlockGenerateLogic_Data> rows)
    {
        mMaxPlace3x3Count = SimulateData.GetMaxPlace3x3Count(Cells);
        var onlyLineFits = mMaxPlace3x3Count == 0 && pool.Any(puzzle => puzzle.ID == LineOfFive && SimulateData.IsCanPlace(puzzle, Cells));
        foreach (var row in rows)
            if (row.scoreMin <= game.CurrentScore && game.CurrentScore < row.scoreMax
                && row.cellsCountMin <= mMaxPlace3x3Count && mMaxPlace3x3Count < row.cellsCountMax && row.isCanPlace == onlyLineFits) return row;
        return null;
    }
}
