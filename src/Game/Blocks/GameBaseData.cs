namespace Quillet.Game.Blocks;

/// <summary>
/// The score of a game, and the numbers from which it is calculated. Here, a combo is several lines that one piece clears at once, and a streak is a
/// series of pieces that clear lines.
/// </summary>
public sealed partial class GameBaseData
{
    /// <summary>The bonus for clearing the whole board. The player only gets it with a score above <see cref="EmptyBoardMinScore"/>.</summary>
    private const int EmptyBoardBonus = 300;

    private const int EmptyBoardMinScore = 200;

    /// <summary>The points for clearing one line. They are multiplied during a streak, or if several lines are cleared at once.</summary>
    private const int PointsPerLine = 10;

    /// <summary>The points for clearing several lines at once with the first piece of a streak. The index is the number of lines.</summary>
    private static readonly int[] FirstComboScores = [0, 0, 20, 60, 120, 240, 480];

    /// <summary>
    /// The factors for clearing several lines at once later in a streak. The index is the number of lines. More than four lines count like four.
    /// </summary>
    private static readonly int[] ComboFactors = [1, 1, 2, 6, 24];

    /// <summary>The id of the game, from <see cref="GameManager.Id"/>.</summary>
    public long GameId { get; private set; }

    public int CurrentScore { get; set; }

    public int BestScoreWhenStart { get; private set; }
    public int Round { get; private set; }

    /// <summary>How many pieces the player has placed after rotating them.</summary>
    public int RotateCount { get; private set; }

    /// <summary>How many lines the last piece has cleared at once. 0 if it has cleared only one line or none.</summary>
    public int ComboTimes { get; private set; }

    /// <summary>The highest value of <see cref="ComboTimes"/> in this game.</summary>
    public int LargestCombo { get; private set; }

    /// <summary>The number of pieces that have cleared several lines at once.</summary>
    public int ComboPieceCount { get; private set; }

    /// <summary>The length of the current streak: how many pieces have cleared lines. A round without a cleared line ends the streak.</summary>
    public int StreakTimes { get; private set; }

    /// <summary>The number of streaks that have already ended in this game.</summary>
    public int EndedStreakCount { get; private set; }

    /// <summary>The length of the longest streak in this game.</summary>
    public int StreakMaxTimes { get; private set; }

    // Only code in src/Game/Spare sets the values from RebirthCount to RebirthScore when the player continues a lost game. The game doesn't use that
    // code, so the player gets no easy rounds then.

    /// <summary>How often the player has continued a lost game.</summary>
    public int RebirthCount { get; private set; }

    /// <summary>How many more rounds with easy pieces follow this one. -1 if this round has no easy pieces.</summary>
    public int EasyRoundsLeft { get; private set; }

    public int RebirthShowTimes { get; private set; }

    /// <summary>The player's score when they last continued a lost game.</summary>
    public int RebirthScore { get; private set; }

    /// <summary>The last round in which a piece of the current streak has cleared a line. 0 if there is no streak.</summary>
    public int LastStreakRound { get; private set; }

    /// <summary>Whether the player gets easy pieces in this round because they have continued a lost game.</summary>
    public bool IsRebirthRound => EasyRoundsLeft >= 0;

    // The points for the last piece: in total, for the cleared lines, and for clearing the whole board
    public int AddScore { get; private set; }
    public int AddScoreWhenErase { get; private set; }
    public int AddScoreWhenEraseAll { get; private set; }

    public void Start(long id, int bestScore)
    {
        GameId = id;
        BestScoreWhenStart = bestScore;
    }

    /// <summary>Updates the counters at the start of a round, before the player gets new pieces.</summary>
    public void StartNewRound()
    {
        Round++;
        if (IsRebirthRound) EasyRoundsLeft--;
        if (StreakTimes != 0 && Round - LastStreakRound > 1) EndStreak();
    }

    /// <param name="area">The number of cells of the placed piece.</param>
    /// <param name="filledCells">The number of filled cells on the board after full lines were cleared.</param>
    public void OnPuzzleItemPlaced(int area, EraseInfo erased, bool isRotated, int filledCells)
    {
        if (isRotated) RotateCount++;
        var lines = erased.eraseLinesCount;
        CountClearedLines(lines);
        AddScoreWhenErase = GetLinePoints(lines);
        AddScoreWhenEraseAll = filledCells == 0 && CurrentScore > EmptyBoardMinScore ? EmptyBoardBonus : 0;
        AddScore = area + AddScoreWhenErase + AddScoreWhenEraseAll;
        CurrentScore += AddScore;
    }

    public void OnGameOver()
    {
        if (StreakTimes > 1) EndStreak();
    }

    private void CountClearedLines(int lines)
    {
        ComboTimes = lines > 1 ? lines : 0;
        if (lines > 0)
        {
            StreakTimes++;
            LastStreakRound = Round;
        }
        if (lines > 1) ComboPieceCount++;
        LargestCombo = Math.Max(LargestCombo, ComboTimes);
        StreakMaxTimes = Math.Max(StreakMaxTimes, StreakTimes);
    }

    private int GetLinePoints(int lines)
    {
        if (lines == 0) return 0;
        var isFirstCombo = lines > 1 && StreakTimes <= 1;
        if (isFirstCombo) return lines < FirstComboScores.Length ? FirstComboScores[lines] : PointsPerLine;
        return ComboFactors[Math.Min(lines, ComboFactors.Length - 1)] * StreakTimes * PointsPerLine;
    }

    private void EndStreak()
    {
        EndedStreakCount++;
        StreakTimes = 0;
        LastStreakRound = 0;
    }
}
