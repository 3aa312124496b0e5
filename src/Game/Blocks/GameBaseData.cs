using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>The points of a game, and what they came from.</summary>
public sealed class GameBaseData
{
    private const int ClearedBonus = 300, ClearedFrom = 200, MostInRow = 4, RebirthFeedRoundCount = 5, Values = 15;
    /// <summary>What the first lines of a streak bring, by how many go at once.</summary>
    private static readonly int[] first = [0, 0, 20, 60, 120, 240, 480];

    /// <summary>Which game it is.</summary>
    public long LevelID { get; private set; }
    public int CurrentScore { get; set; }
    public int LastTimeScore { get; private set; }
    public int BestScoreWhenStart { get; private set; }
    public int Round { get; private set; }
    /// <summary>Pieces that were placed turned.</summary>
    public int RotateCount { get; private set; }

    /// <summary>The lines of the last placement, if there were several.</summary>
    public int ComboTimes { get; private set; }
    public int ComboCount { get; private set; }
    public int ComboMaxTimes { get; private set; }
    /// <summary>Placements in a row that erased something; a round without one ends it.</summary>
    public int StreakTimes { get; private set; }
    public int StreakCount { get; private set; }
    public int StreakMaxTimes { get; private set; }

    public int RebirthCount { get; private set; }
    public int ResidueRebirthRound { get; private set; }
    public int RebirthShowTimes { get; private set; }
    public int RebirthScore { get; private set; }
    public int LastStreakRound { get; private set; }
    /// <summary>Whether easy pieces are dealt after a rebirth.</summary>
    public bool IsRebirthRound => ResidueRebirthRound >= 0;

    // Of the last placement
    public int AddScore { get; private set; }
    public int AddScoreWhenErase { get; private set; }
    public int AddScoreWhenEraseAll { get; private set; }

    public void Start(long id, int last, int best) => (LevelID, LastTimeScore, BestScoreWhenStart) = (id, last, best);

    /// <summary>A round is dealt.</summary>
    public void StartNewRound()
    {
        Round++;
        if (IsRebirthRound) ResidueRebirthRound--;
        if (StreakTimes != 0 && Round - LastStreakRound > 1) AbortStreakTimes();
    }

    /// <param name="filled">How many squares are filled now.</param>
    public void OnPuzzleItemPlaced(int area, EraseInfo erased, bool turned, int filled)
    {
        if (turned) RotateCount++;
        var lines = erased.eraseLinesCount;
        ComboTimes = lines > 1 ? lines : 0;
        if (lines > 0) (StreakTimes, LastStreakRound) = (StreakTimes + 1, Round);
        if (lines > 1) ComboCount++;
        (ComboMaxTimes, StreakMaxTimes) = (Math.Max(ComboMaxTimes, ComboTimes), Math.Max(StreakMaxTimes, StreakTimes));

        AddScoreWhenErase = lines switch
        {
            0 => 0,
            > 1 when StreakTimes <= 1 => lines < first.Length ? first[lines] : 10,
            _ => Factorial(Math.Min(ComboTimes, MostInRow)) * StreakTimes * 10,
        };
        AddScoreWhenEraseAll = filled == 0 && CurrentScore > ClearedFrom ? ClearedBonus : 0;
        AddScore = area + AddScoreWhenErase + AddScoreWhenEraseAll;
        CurrentScore += AddScore;
    }

    public void OnGameOver()
    {
        if (StreakTimes > 1) AbortStreakTimes();
    }

    /// <summary>A lost game goes on, and the next rounds are easy.</summary>
    public void RebirthNewRound()
    {
        (RebirthCount, ResidueRebirthRound, RebirthScore) = (RebirthCount + 1, RebirthFeedRoundCount, CurrentScore);
        AbortStreakTimes();
    }

    public void AddRebirthShowTimes() => RebirthShowTimes++;

    public string Serialize() => string.Concat(new long[]
    {
        LevelID, CurrentScore, LastTimeScore, BestScoreWhenStart, Round, ComboTimes, ComboCount, ComboMaxTimes, StreakTimes, StreakCount, StreakMaxTimes,
        RebirthCount, ResidueRebirthRound, RebirthShowTimes, RebirthScore, LastStreakRound,
    }.Select(static value => $"{value},"));

    /// <summary>None when the text is none.</summary>
    public static GameBaseData? Deserialize(string text)
    {
        var values = text.Split(',').SkipLast(1)
            .Select(static part => long.TryParse(part, CultureInfo.InvariantCulture, out var value) ? value : long.MinValue).ToArray();
        if (values.Length < Values || values.Skip(1).Any(static value => value is < -1 or > int.MaxValue)) return null;
        return new()
        {
            LevelID = values[0], CurrentScore = (int)values[1], LastTimeScore = (int)values[2], BestScoreWhenStart = (int)values[3], Round = (int)values[4],
            ComboTimes = (int)values[5], ComboCount = (int)values[6], ComboMaxTimes = (int)values[7],
            StreakTimes = (int)values[8], StreakCount = (int)values[9], StreakMaxTimes = (int)values[10],
            RebirthCount = (int)values[11], ResidueRebirthRound = (int)values[12], RebirthShowTimes = (int)values[13], RebirthScore = (int)values[14],
            // Older versions didn't keep it: there a streak goes on in the round in which it was left.
            LastStreakRound = (int)values[values.Length > Values ? Values : 4],
        };
    }

    private void AbortStreakTimes() => (StreakCount, StreakTimes, LastStreakRound) = (StreakCount + 1, 0, 0);

    private static int Factorial(int number) => number < 2 ? 1 : number * Factorial(number - 1);
}
