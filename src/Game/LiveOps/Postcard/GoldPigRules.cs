namespace Quillet.Game.Postcards;

/// <summary>How full the bar of pigs is, and how many of them a level still has in store.</summary>
public interface IPigCounts
{
    int CurCount { get; set; }
    /// <summary>So many fill the bar.</summary>
    int TargetCount { get; set; }
    /// <summary>How full it was when the level began.</summary>
    int BeginCount { get; set; }
    /// <summary>The level that was entered last.</summary>
    int LevelNum { get; set; }
    // Pigs that may join those of the start: drawn, come, still to come, and left over from the level before
    int ConfigExtraCount { get; set; }
    int ProduceExtraCount { get; set; }
    int LevelRemainExt { get; set; }
    int LastStateRemainedExtra { get; set; }
}

/// <summary>
/// The rules of a level with pigs, apart from everything that is seen: where they hide, what a catch counts, and when the bar is full.
/// The tool that plans the journey travels by the same rules.
/// </summary>
/// <param name="spots">All squares.</param>
/// <param name="words">The squares of each word.</param>
/// <param name="draw">A chance from 0 up to a limit that is never drawn.</param>
public sealed class GoldPigRules(IPigCounts counts, IReadOnlyList<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> draw)
{
    private const int Guided = 1, FirstSteps = 2, MostLeftOver = 3;

    public required PostCardLevel Level { get; init; }
    /// <summary>For a full bar.</summary>
    public required GoldPigLevelGift Gift { get; init; }
    /// <summary>What a pig counts.</summary>
    public required int PigValue { get; init; }

    /// <summary>The level begins, unless it was begun before: then it goes on with the pigs that it has.</summary>
    public bool TryStartLevel()
    {
        if (counts.LevelNum == Level.AllLevelIndex) return false;
        (counts.BeginCount, counts.LevelNum, counts.ProduceExtraCount) = (counts.CurCount, Level.AllLevelIndex, 0);
        counts.ConfigExtraCount = Level.ExHammer - Level.ExHammerWeight + draw(2 * Level.ExHammerWeight + 1);
        var more = counts.ConfigExtraCount + counts.LastStateRemainedExtra;
        // No level fills the bar twice by itself.
        if (Level.AllLevelIndex > FirstSteps) more = Math.Min(more, 2 * counts.TargetCount - Level.Hammer - 1 - counts.CurCount);
        counts.LevelRemainExt = more;
        return true;
    }

    /// <summary>One more pig hides, in a word of its own if there is one. None if no square is left.</summary>
    public Spot? PlacePig() => Spot.OccupyRandom(spots, words, draw);

    /// <summary>Squares are shown, and the pigs on them are caught. Answers where they sat.</summary>
    /// <param name="full">How often that has filled the bar.</param>
    public List<Spot> Reveal(IEnumerable<Spot> shown, out int full)
    {
        var caught = new List<Spot>();
        foreach (var spot in shown)
        {
            spot.IsShown = true;
            if (!spot.IsOccupied) continue;
            spot.IsOccupied = false;
            caught.Add(spot);
        }
        full = caught.Count == 0 ? 0 : AddPigs(counts, caught.Count * PigValue, Gift);
        return caught;
    }

    /// <summary>
    /// A word was found: whether another pig comes for it. Those that are left spread over the words that are left; in the guided level the
    /// first comes with the second word.
    /// </summary>
    /// <param name="before">How many words were found before it.</param>
    public bool TryTakeExtraPig(int wordsLeft, int before)
    {
        if (wordsLeft <= 0 || counts.LevelRemainExt <= 0) return false;
        if (Level.AllLevelIndex == Guided && before < 2 ? before == 0 : draw(wordsLeft) >= counts.LevelRemainExt) return false;
        counts.LevelRemainExt--;
        counts.ProduceExtraCount++;
        return true;
    }

    /// <summary>The level is won. A few of the pigs that didn't come will in the next one.</summary>
    public static void EndLevel(IPigCounts counts)
    {
        counts.LastStateRemainedExtra = Math.Clamp(counts.ConfigExtraCount - counts.ProduceExtraCount, 0, MostLeftOver);
        counts.ProduceExtraCount = counts.ConfigExtraCount = counts.LevelRemainExt = 0;
    }

    /// <summary>Puts pigs into the bar, and answers how often it was full. What is too much stays for the next time.</summary>
    public static int AddPigs(IPigCounts counts, int pigs, GoldPigLevelGift gift)
    {
        counts.CurCount += pigs;
        var full = 0;
        while (counts.CurCount >= counts.TargetCount)
        {
            counts.CurCount -= counts.TargetCount;
            (counts.TargetCount, counts.BeginCount) = (Math.Max(gift.full, 1), 0);
            full++;
        }
        return full;
    }
}
