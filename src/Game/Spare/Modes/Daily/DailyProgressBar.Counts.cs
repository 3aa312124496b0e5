namespace Quillet.Game;

// What the player has reached in the daily puzzle.
public sealed partial class DailyProgressBar
{
    /// <summary>Returns the number of stars for the flowers that the player has caught.</summary>
    public int GetCurrentCatchedNums() => DailyPuzzle.CalculateStars(DailyPuzzle.CaughtFlowers, wordCount);

    /// <summary>Returns the number of flowers that the player has caught.</summary>
    public int getLengthA() => DailyPuzzle.CaughtFlowers;
}
