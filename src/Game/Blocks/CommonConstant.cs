namespace Quillet.Game.Blocks;

/// <summary>Constants of the block puzzle.</summary>
public static class CommonConstant
{
    // The size of a cell, the gap between two cells, and the distance from one cell to the next, in layout units
    public const int CELL_SIZE = 95, CELL_SPACING = 5, CELL_INTERVAL = CELL_SIZE + CELL_SPACING;

    /// <summary>The dragged piece is this far above the pointer, so that the pointer doesn't hide it.</summary>
    public const float PUZZLE_MOVE_OFFSET = 10;

    // If the player has this score and this number of cells is filled, the player gets three pieces that can't all be placed.
    public const int mustUnlockScore = 30000, mustDieUnlockCellsCount = 30;

    /// <summary>
    /// Players who have continued a lost game with this score or more also get pieces that can't all be placed, even with a low score.
    /// </summary>
    public const int defaultCriticalScore = 3000;

    /// <summary>If this number of cells is filled in a hard level, the player gets pieces that form a riddle, see <see cref="RiddleD"/>.</summary>
    public const int riddleDieUnlcokCellsCount = 32;

    /// <summary>In a series of easy rounds, the player gets easy pieces for this number of rounds.</summary>
    public const int continuousFillUpRoundCount = 3;

    // Players who have reached this score and a streak of this length get fewer easy pieces, see `PuzzleGeneratorD.IsComboMode`.
    public const int convertComboTimes = 11, convertScore = 3000;
}
