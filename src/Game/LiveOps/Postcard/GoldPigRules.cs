namespace Quillet.Game.Postcards;

/// <summary>
/// The numbers of pigs that the player has caught, and that can still appear in the level. Some pigs are there from the start. Extra pigs appear
/// while the player finds words.
/// </summary>
public interface IPigCounts
{
    /// <summary>The number of pigs in the progress bar.</summary>
    int PigsInBar { get; set; }

    /// <summary>How many pigs fill the progress bar.</summary>
    int BarSize { get; set; }

    /// <summary>How many pigs were in the progress bar when the level began; 0 if the bar has been full since.</summary>
    int PigsInBarAtStart { get; set; }

    /// <summary>The level that was started last.</summary>
    int StartedLevel { get; set; }

    /// <summary>How many extra pigs were drawn for the level.</summary>
    int DrawnExtraPigs { get; set; }

    /// <summary>How many extra pigs have appeared in the level.</summary>
    int ShownExtraPigs { get; set; }

    /// <summary>How many extra pigs can still appear in the level.</summary>
    int RemainingExtraPigs { get; set; }

    /// <summary>How many extra pigs of the previous level haven't appeared. They are added to this level.</summary>
    int LeftOverExtraPigs { get; set; }
}

/// <summary>
/// The rules for pigs in a level, without any display: on which squares pigs appear, how much they count, and when the progress bar is full. The tool
/// that plans the journey uses this class as well.
/// </summary>
/// <param name="spots">All squares.</param>
/// <param name="words">The squares of each word.</param>
/// <param name="drawNumber">Returns a random number from 0 up to, but not including, its argument.</param>
public sealed class GoldPigRules(IPigCounts counts, IReadOnlyList<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> drawNumber)
{
    /// <summary>
    /// The second level, in which a tutorial explains the pigs. Its first pigs always appear on the same squares, to fit the tutorial.
    /// </summary>
    public const int GuidedLevel = 1;

    /// <summary>After this level, the number of extra pigs is limited, so that one level can't fill the progress bar twice.</summary>
    private const int LastUnlimitedLevel = 2;

    /// <summary>How many extra pigs that haven't appeared can be added to the next level.</summary>
    private const int MaxLeftOverPigs = 3;

    public required PostCardLevel Level { get; init; }

    /// <summary>The reward for a full progress bar.</summary>
    public required GoldPigLevelGift Gift { get; init; }

    /// <summary>How many ordinary pigs each caught one counts for.</summary>
    public required int PigValue { get; init; }

    /// <summary>Starts the level and draws the number of its extra pigs. Returns false, and changes nothing, if the level was started before.</summary>
    public bool TryStartLevel()
    {
        if (counts.StartedLevel == Level.AllLevelIndex) return false;
        counts.PigsInBarAtStart = counts.PigsInBar;
        counts.StartedLevel = Level.AllLevelIndex;
        counts.ShownExtraPigs = 0;
        var averageExtraPigs = Level.ExHammer;
        var maxDifference = Level.ExHammerWeight;
        counts.DrawnExtraPigs = averageExtraPigs - maxDifference + drawNumber(2 * maxDifference + 1);
        var extraPigs = counts.DrawnExtraPigs + counts.LeftOverExtraPigs;
        if (Level.AllLevelIndex > LastUnlimitedLevel)
        {
            var pigsAtStart = Level.Hammer;
            var pigsToFillTwice = 2 * counts.BarSize - counts.PigsInBar;
            extraPigs = Math.Min(extraPigs, pigsToFillTwice - 1 - pigsAtStart);
        }
        counts.RemainingExtraPigs = extraPigs;
        return true;
    }

    /// <summary>Puts a pig on a random square, preferably of a word without a pig. Returns null if no square is free.</summary>
    public Spot? PlacePig() => Spot.OccupyRandom(spots, words, drawNumber);

    /// <summary>Marks squares as shown and catches the pigs on them. Returns the squares of the caught pigs.</summary>
    /// <param name="fullBars">How often this has filled the bar.</param>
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
    /// Called for each found word. Returns whether an extra pig appears. The extra pigs are spread evenly over the words that are left.
    /// </summary>
    /// <param name="foundWords">How many words were found before this one.</param>
    public bool TryTakeExtraPig(int wordsLeft, int foundWords)
    {
        if (wordsLeft <= 0 || counts.RemainingExtraPigs <= 0) return false;
        // The tutorial needs the first extra pig when the second word is found.
        var isGuided = Level.AllLevelIndex == GuidedLevel && foundWords < 2;
        var appears = isGuided ? foundWords == 1 : drawNumber(wordsLeft) < counts.RemainingExtraPigs;
        if (!appears) return false;
        counts.RemainingExtraPigs--;
        counts.ShownExtraPigs++;
        return true;
    }

    /// <summary>Called after a win. Some of the extra pigs that haven't appeared are added to the next level.</summary>
    public static void EndLevel(IPigCounts counts)
    {
        counts.LeftOverExtraPigs = Math.Clamp(counts.DrawnExtraPigs - counts.ShownExtraPigs, 0, MaxLeftOverPigs);
        counts.RemainingExtraPigs = 0;
        counts.DrawnExtraPigs = 0;
        counts.ShownExtraPigs = 0;
    }

    /// <summary>Adds pigs to the progress bar. A full bar starts again with the pigs that don't fit.</summary>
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
}
