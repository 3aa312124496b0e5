namespace Quillet.Game.Postcards;

/// <summary>
/// The rules for pigs in a level of the postcard event: on which squares they appear, how much they count, and when the progress bar is full. The tool
/// that plans the event uses these rules as well.
/// </summary>
/// <param name="spots">All squares of the board.</param>
/// <param name="words">The squares of each word.</param>
/// <param name="drawNumber">Returns a random number from 0 up to, but not including, its argument.</param>
public sealed class GoldPigRules(IPigCounts counts, IReadOnlyList<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> drawNumber)
{
    /// <summary>
    /// The index of the second level, in which a tutorial explains the pigs. The first pigs always appear on the squares that the tutorial needs.
    /// </summary>
    public const int GuidedLevel = 1;

    /// <summary>The last level in which the caught pigs may fill the progress bar twice.</summary>
    private const int LastUnlimitedLevel = 2;

    /// <summary>How many extra pigs can be carried over to the next level if they haven't appeared.</summary>
    private const int MaxLeftOverPigs = 3;

    public required PostCardLevel Level { get; init; }

    /// <summary>The reward for filling the progress bar with caught pigs.</summary>
    public required GoldPigLevelGift Gift { get; init; }

    /// <summary>How much each caught pig adds to the progress bar. Golden pigs add more than ordinary ones.</summary>
    public required int PigValue { get; init; }

    /// <summary>Starts the level and chooses the random number of its extra pigs. Returns false if the level was already started.</summary>
    public bool TryStartLevel()
    {
        if (counts.StartedLevel == Level.AllLevelIndex) return false;
        counts.PigsInBarAtStart = counts.PigsInBar;
        counts.StartedLevel = Level.AllLevelIndex;
        counts.ShownExtraPigs = 0;
        counts.DrawnExtraPigs = DrawExtraPigs(average: Level.ExHammer, maxDifference: Level.ExHammerWeight);
        counts.RemainingExtraPigs = LimitExtraPigs(counts.DrawnExtraPigs + counts.LeftOverExtraPigs);
        return true;
    }

    /// <summary>Puts a pig on a random square, preferably in a word without a pig. Returns the square, or null if none is free.</summary>
    public Spot? PlacePig() => Spot.OccupyRandom(spots, words, drawNumber);

    /// <summary>Reveals the letters on some squares and catches the pigs there. Returns the squares of the caught pigs.</summary>
    /// <param name="fullBars">How often the caught pigs have filled the progress bar.</param>
    public List<Spot> Reveal(IEnumerable<Spot> shown, out int fullBars)
    {
        var caught = new List<Spot>();
        foreach (var spot in shown)
        {
            spot.IsShown = true;
            if (!spot.IsOccupied) continue;
            spot.IsOccupied = false;
            caught.Add(spot);
        }
        fullBars = caught.Count == 0 ? 0 : AddPigs(counts, caught.Count * PigValue, Gift);
        return caught;
    }

    /// <summary>
    /// Called for each found word. Returns whether an extra pig appears. The extra pigs are spread evenly over the remaining words.
    /// </summary>
    /// <param name="foundWords">How many words were found before this one.</param>
    public bool TryTakeExtraPig(int wordsLeft, int foundWords)
    {
        if (wordsLeft <= 0 || counts.RemainingExtraPigs <= 0) return false;
        if (!IsExtraPigDue(wordsLeft, foundWords)) return false;
        counts.RemainingExtraPigs--;
        counts.ShownExtraPigs++;
        return true;
    }

    private bool IsExtraPigDue(int wordsLeft, int foundWords)
    {
        // The tutorial needs the first extra pig when the second word is found.
        var isGuided = Level.AllLevelIndex == GuidedLevel && foundWords < 2;
        return isGuided ? foundWords == 1 : drawNumber(wordsLeft) < counts.RemainingExtraPigs;
    }

    /// <summary>Called after a win. Extra pigs that haven't appeared are added to the next level, up to a limit.</summary>
    public static void EndLevel(IPigCounts counts)
    {
        counts.LeftOverExtraPigs = Math.Clamp(counts.DrawnExtraPigs - counts.ShownExtraPigs, 0, MaxLeftOverPigs);
        counts.RemainingExtraPigs = 0;
        counts.DrawnExtraPigs = 0;
        counts.ShownExtraPigs = 0;
    }

    /// <summary>Adds caught pigs to the progress bar. When the bar is full, it starts again with the remaining pigs.</summary>
    /// <returns>How often the bar was full.</returns>
    public static int AddPigs(IPigCounts counts, int pigs, GoldPigLevelGift gift)
    {
        counts.PigsInBar += pigs;
        var fullBars = 0;
        while (counts.PigsInBar >= counts.BarSize)
        {
            counts.PigsInBar -= counts.BarSize;
            counts.BarSize = Math.Max(gift.PigsToFill, 1);
            counts.PigsInBarAtStart = 0;
            fullBars++;
        }
        return fullBars;
    }

    private int DrawExtraPigs(int average, int maxDifference) => average - maxDifference + drawNumber(2 * maxDifference + 1);

    /// <summary>Reduces the number of extra pigs if the level could otherwise fill the progress bar twice.</summary>
    private int LimitExtraPigs(int extraPigs)
    {
        if (Level.AllLevelIndex <= LastUnlimitedLevel) return extraPigs;
        var pigsAtStart = Level.Hammer;
        var pigsToFillTwice = 2 * counts.BarSize - counts.PigsInBar;
        return Math.Min(extraPigs, pigsToFillTwice - 1 - pigsAtStart);
    }
}
