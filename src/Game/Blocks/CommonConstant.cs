namespace Quillet.Game.Blocks;

/// <summary>Constants of the blocks.</summary>
public static class CommonConstant
{
    // In units of the layout: the size of a cell, the gap to the next one, and the distance from one cell to the next
    public const int CELL_SIZE = 95, CELL_SPACING = 5, CELL_INTERVAL = CELL_SIZE + CELL_SPACING;

    /// <summary>The gap between the pointer and the dragged piece above it, which keeps the whole piece visible.</summary>
    public const float PUZZLE_MOVE_OFFSET = 10;

    // From this score on, the player gets pieces that can't all be placed as soon as so many cells are filled.
    public const int mustUnlockScore = 30000, mustDieUnlockCellsCount = 30;

    /// <summary>Players who have continued a lost game with at least this score get such pieces too, whatever their score is now.</summary>
    public const int defaultCriticalScore = 3000;

    /// <summary>The number of filled cells from which a hard level deals riddles, see <see cref="RiddleD"/>.</summary>
    public const int riddleDieUnlcokCellsCount = 32;

    /// <summary>The number of consecutive rounds with easy pieces.</summary>
    public const int continuousFillUpRoundCount = 3;

    // From this score on, players who have had a streak of this length get fewer easy pieces, see PuzzleGeneratorD.IsComboMode.
    public const int convertComboTimes = 11, convertScore = 3000;
}
