namespace Quillet.Game.Blocks;

/// <summary>Numbers that several parts of the game of blocks share.</summary>
public static class CommonConstant
{
    // A square, and the gap to the next one
    public const int CELL_SIZE = 95, CELL_SPACING = 5, CELL_INTERVAL = CELL_SIZE + CELL_SPACING;
    /// <summary>How far above the pointer a piece hangs: seen whole, and so near that the pointer is about where the piece is.</summary>
    public const float PUZZLE_MOVE_OFFSET = 10;

    // From when on rounds come that nobody could survive
    public const int mustUnlockScore = 30000, mustDieUnlockCellsCount = 30, defaultCriticalScore = 3000;
    /// <summary>With so many squares filled a hard level turns to riddles.</summary>
    public const int riddleDieUnlcokCellsCount = 32;
    /// <summary>Rounds of easy pieces in a row.</summary>
    public const int continuousFillUpRoundCount = 3;
    // From when on who plays in long streaks gets other pieces
    public const int convertComboTimes = 11, convertScore = 3000;
}
