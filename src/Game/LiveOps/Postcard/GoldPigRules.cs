namespace Quillet.Game.Postcards;

/// <summary>The number of pigs in the bar, and how many more can appear in the level.</summary>
public interface IPigCounts
{
    /// <summary>The number of pigs in the bar.</summary>
    int CurCount { get; set; }

    /// <summary>How many pigs fill the bar.</summary>
    int TargetCount { get; set; }

    /// <summary>How many pigs were in the bar when the level began; 0 if the bar has been full since.</summary>
    int BeginCount { get; set; }

    /// <summary>The level that was started last.</summary>
    int LevelNum { get; set; }

    // Extra pigs appear during a level.

    /// <summary>How many extra pigs were drawn for the level.</summary>
    int ConfigExtraCount { get; set; }

    /// <summary>How many extra pigs have appeared in the level.</summary>
    int ProduceExtraCount { get; set; }

    /// <summary>How many extra pigs can still appear in the level.</summary>
    int LevelRemainExt { get; set; }

    /// <summary>How many extra pigs of the previous level haven't appeared. They are added to this level.</summary>
    int LastStateRemainedExtra { get; set; }
}

/// <summary>
/// The rules for pigs in a level, without any display: on which squares pigs appear, how much they count, and when the bar is full. The tool that plans
/// the journey uses this class as well.
/// </summary>
/// <param name="spots">All squares.</param>
/// <param name="words">The squares of each word.</param>
/// <param name="drawNumber">Returns a random number from 0 up to, but not including, its argument.</param>
public sealed class GoldPigRules(IPigCounts counts, IReadOnlyList<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> drawNumber)
{
    /// <summary>The second level, in which a guide explains the pigs. Its first pigs and words are always the same, to fit the guide.</summary>
    public const int GuidedLevel = 1;

    /// <summary>In later levels, the number of extra pigs is limited, so that one level can't fill the bar twice.</summary>
    private const int LastUnlimitedLevel = 2;

    /// <summary>How many extra pigs that haven't appeared can be added to the next level.</summary>
    private const int MaxLeftOver = 3;

    public required PostCardLevel Level { get; init; }

    /// <summary>The reward for a full bar.</summary>
    public required GoldPigLevelGift Gift { get; init; }

    /// <summary>How many pigs each caught one counts for.</summary>
    public required int PigValue { get; init; }

    /// <summary>Starts the level and draws the number of its extra pigs. Returns false, and changes nothing, if the level was started before.</summary>
    public bool TryStartLevel()
    {
        if (counts.LevelNum == Level.AllLevelIndex) return false;
        counts.BeginCount = counts.CurCount;
        counts.LevelNum = Level.AllLevelIndex;
        counts.ProduceExtraCount = 0;
        counts.ConfigExtraCount = Level.ExHammer - Level.ExHammerWeight + drawNumber(2 * Level.ExHammerWeight + 1);
        var extraPigs = counts.ConfigExtraCount + counts.LastStateRemainedExtra;
        // One level mustn't fill the bar twice.
        if (Level.AllLevelIndex > LastUnlimitedLevel)
            extraPigs = Math.Min(extraPigs, 2 * counts.TargetCount - Level.Hammer - 1 - counts.CurCount);
        counts.LevelRemainExt = extraPigs;
        return true;
    }

    /// <summary>Puts a pig on a random square, in a word without one if possible. Returns null if no square is free.</summary>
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
        if (wordsLeft <= 0 || counts.LevelRemainExt <= 0) return false;
        // The guide needs the first extra pig with the second word.
        var isGuided = Level.AllLevelIndex == GuidedLevel && foundWords < 2;
        var appears = isGuided ? foundWords == 1 : drawNumber(wordsLeft) < counts.LevelRemainExt;
        if (!appears) return false;
        counts.LevelRemainExt--;
        counts.ProduceExtraCount++;
        return true;
    }

    /// <summary>Called after a win. Keeps some of the extra pigs that haven't appeared for the next level.</summary>
    public static void EndLevel(IPigCounts counts)
    {
        counts.LastStateRemainedExtra = Math.Clamp(counts.ConfigExtraCount - counts.ProduceExtraCount, 0, MaxLeftOver);
        counts.ProduceExtraCount = counts.ConfigExtraCount = counts.LevelRemainExt = 0;
    }

    /// <summary>Adds pigs to the bar. When it is full, it starts again with the pigs that are left over.</summary>
    /// <returns>How often the bar was full.</returns>
    public static int AddPigs(IPigCounts counts, int pigs, GoldPigLevelGift gift)
    {
        counts.CurCount += pigs;
        var fullBars = 0;
        while (counts.CurCount >= counts.TargetCount)
        {
            counts.CurCount -= counts.TargetCount;
            counts.TargetCount = Math.Max(gift.PigsToFill, 1);
            counts.BeginCount = 0;
            fullBars++;
        }
        return fullBars;
    }
}
