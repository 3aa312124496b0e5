namespace Quillet.Game.Blocks;

/// <summary>Constants of the block puzzle.</summary>
public static class CommonConstant
{
    // The size of a cell, the gap between two cells, and the distance from one cell to the next, in layout units
    public const int CELL_SIZE = 95, CELL_SPACING = 5, CELL_INTERVAL = CELL_SIZE + CELL_SPACING;

    /// <summary>The dragged piece is this far above the pointer, so that the pointer doesn't hide it.</summary>
    public const float PUZZLE_MOVE_OFFSET = 10;

    // Players with at least this score get three pieces that can't all be placed, if at least this number of the board's cells is filled.
    public const int mustUnlockScore = 30000, mustDieUnlockCellsCount = 30;

    /// <summary>
    /// From this <see cref="GameBaseData.RebirthScore"/> on, players would also get three pieces that can't all be placed. This never happens, because
    /// only code in src/Game/Spare sets that score.
    /// </summary>
    public const int defaultCriticalScore = 3000;

    /// <summary>If this number of cells is filled in a hard level, the player gets pieces that form a riddle, see <see cref="RiddleD"/>.</summary>
    public const int riddleDieUnlcokCellsCount = 32;

    /// <summary>The number of rounds in a series of easy rounds, in which the player gets pieces that fit well on the board.</summary>
    public const int continuousFillUpRoundCount = 3;

    // Players with at least this score and this streak get fewer easy pieces, see `PuzzleGeneratorD.IsComboMode`. The names call a streak "combo".
    public const int convertComboTimes = 11, convertScore = 3000;
}
