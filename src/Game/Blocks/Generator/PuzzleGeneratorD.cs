namespace Quillet.Game.Blocks;

/// <summary>What a round is like.</summary>
public enum GenerateBType { Normal, Riddle, MustDie, RiddleDiff, CannotErase, Random, HeapUp, FillUp, ContinuousFillUp }

/// <summary>
/// Chooses the pieces of each round: some that pile up, some that clean up, by score, streaks and the room that is left. How often,
/// and which, says the table of <see cref="BlockGenerateLogic_Data"/>.
/// </summary>
public sealed partial class PuzzleGeneratorD(GameManager game)
{
    private readonly Random random = game.Random;
    private readonly PuzzleData[] pool = game.Tables.Puzzles.UnlockPuzzle;

    private BlockGenerateLogic_Data? mCurrentLogicConfig;
    private int mMaxPlace3x3Count;
    private int mResidueFillUpRound;

    /// <summary>Whether the player has shown to play in long streaks. Then pieces pile up only.</summary>
    public bool IsComboMode { get; private set; }
    /// <summary>What the last round was meant to be, and what it became.</summary>
    public GenerateBType mStartBType { get; private set; }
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
        mStartBType = mEndBType = GetGenerateType();
        var pieces = mStartBType switch
        {
            GenerateBType.Riddle or GenerateBType.RiddleDiff => RiddleD.GetPuzzlesHard(Cells, pool, random) ?? HeapUpInstead(),
            GenerateBType.MustDie => MustDieD.GetPuzzles(Cells, pool, game.PuzzleHolderData.PuzzleItemData.OriginalPuzzle, random) ?? NoEraseInstead(),
            GenerateBType.CannotErase => GetCannotErasePuzzles(),
            GenerateBType.HeapUp => GetHeapUpPuzzles(),
            GenerateBType.FillUp or GenerateBType.ContinuousFillUp => GetFillUpPuzzles(),
            _ => GetRandomPuzzles(),
        };
        Log.Info($"Generate: Round {game.BaseData.Round} — {mStartBType}{(mEndBType == mStartBType ? "" : $", {mEndBType}")}");
        return pieces;
    }

    private PuzzleData[] HeapUpInstead()
    {
        mEndBType = GetGenerateTypeNew(GenerateBType.HeapUp, stopFillUp: true);
        return GetHeapUpPuzzles();
    }

    private PuzzleData[] NoEraseInstead()
    {
        mEndBType = GenerateBType.CannotErase;
        return GetCannotErasePuzzles();
    }

    private GenerateBType GetGenerateType()
    {
        if (game.CurrentScore < CommonConstant.mustUnlockScore && game.BaseData.RebirthScore < CommonConstant.defaultCriticalScore)
        {
            if (GetGenerateTypeDie() is var type and not GenerateBType.Normal) return type == GenerateBType.HeapUp ? GetGenerateTypeNew(type) : type;
        }
        else if (game.ChessboardData.FilledCellsCount >= CommonConstant.mustDieUnlockCellsCount) return GenerateBType.MustDie;
        return GetGenerateTypeNew(GenerateBType.Normal);
    }

    /// <summary>A level turns hard when the player has come far.</summary>
    private GenerateBType GetGenerateTypeDie()
    {
        if (game.CurrentGameMode.Progress <= game.HardFromProgress) return GenerateBType.Normal;
        if (game.ChessboardData.FilledCellsCount >= CommonConstant.riddleDieUnlcokCellsCount) return GenerateBType.RiddleDiff;
        return game.StreakTimes < 2 ? GenerateBType.CannotErase : GenerateBType.HeapUp;
    }

    private GenerateBType GetGenerateTypeNew(GenerateBType proposed, bool stopFillUp = false)
    {
        var result = proposed;
        if (game.ChessboardData.FilledCellsCount == 0) (result, mResidueFillUpRound) = (GenerateBType.HeapUp, 0);
        else if (IsComboMode || proposed == GenerateBType.HeapUp || stopFillUp)
            (result, mResidueFillUpRound) = (IsComboMode ? GenerateBType.HeapUp : proposed, 0);
        else if (mResidueFillUpRound > 0) (result, mResidueFillUpRound) = (GenerateBType.ContinuousFillUp, mResidueFillUpRound - 1);

        var rows = game.Tables.GetBlockGenerateLogicByMode(IsComboMode ? 1 : 0);
        mCurrentLogicConfig = GetCurrentLogicConfig(rows) ?? rows[0];
        if (result is GenerateBType.HeapUp or GenerateBType.FillUp or GenerateBType.ContinuousFillUp) return result;
        if (random.NextDouble() >= mCurrentLogicConfig.fillUpProbability) return GenerateBType.HeapUp;
        if (random.NextDouble() >= mCurrentLogicConfig.continuousFillUpProbability) return GenerateBType.FillUp;
        mResidueFillUpRound = CommonConstant.continuousFillUpRoundCount - 1;
        return GenerateBType.ContinuousFillUp;
    }

    private BlockGenerateLogic_Data? GetCurrentLogicConfig(IReadOnlyList<BlockGenerateLogic_Data> rows)
    {
        const int line = 5;
        mMaxPlace3x3Count = SimulateData.GetMaxPlace3x3Count(Cells);
        var fits = mMaxPlace3x3Count == 0 && pool.Any(puzzle => puzzle.ID == line && SimulateData.IsCanPlace(puzzle, Cells));
        foreach (var row in rows)
            if (row.scoreMin <= game.CurrentScore && game.CurrentScore < row.scoreMax
                && row.cellsCountMin <= mMaxPlace3x3Count && mMaxPlace3x3Count < row.cellsCountMax && row.isCanPlace == fits) return row;
        return null;
    }
}
