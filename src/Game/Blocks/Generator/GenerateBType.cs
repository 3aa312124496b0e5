namespace Quillet.Game.Blocks;

/// <summary>The types of rounds. The type decides which pieces the player gets.</summary>
public enum GenerateBType
{
    /// <summary>The player can't place all pieces of the round, see <see cref="MustDieD"/>.</summary>
    MustDie,

    /// <summary>One piece only fits after the player has placed the two others correctly, see <see cref="RiddleD"/>.</summary>
    RiddleDiff,

    /// <summary>The pieces fit on the board, but none of them can complete a line.</summary>
    CannotErase,

    /// <summary>Most pieces can't complete a line, so the board fills up.</summary>
    HeapUp,

    /// <summary>An easy round: the pieces fit well on the board.</summary>
    FillUp,

    /// <summary>One of several easy rounds in a row.</summary>
    ContinuousFillUp,

    /// <summary>At least one piece is chosen at random, because too few suitable ones fit on the board.</summary>
    Random,
}
