namespace Quillet.Tools.Puzzles;

/// <summary>
/// How hard the levels of all puzzle games should be, as the number of careful players out of a hundred who win. Every fifth level has a gift
/// and is easy. From there the levels get harder, up to the hard level just before the next gift.
/// </summary>
public static class LevelPlan
{
    public const int Tries = 100;

    private const int GiftInterval = 5, EasyLevels = 5, FirstHardLevel = 9;

    /// <summary>The minimum wins of the first levels, and of levels with a gift.</summary>
    private const int EasyWins = 95, GiftWins = 90;

    /// <summary>The intended wins of the first and the last hard level.</summary>
    private const int FirstHardWins = 90, LastHardWins = 60;

    /// <summary>How far the wins of a hard level may be from the intended ones.</summary>
    private const int HardTolerance = 5;

    /// <summary>Each group of ten levels must be harder than the one before.</summary>
    private const int GroupSize = 10;

    public static bool HasGift(int level) => level % GiftInterval == 0;
    public static bool IsHard(int level) => level >= FirstHardLevel && HasGift(level + 1);

    /// <summary>Returns how often a new level should be won: at least, ideally, and at most.</summary>
    /// <param name="count">How many levels the game has.</param>
    public static (int Min, int Target, int Max) GetTargetWins(int level, int count)
    {
        if (level <= EasyLevels) return (EasyWins, 99, Tries);
        if (HasGift(level)) return (GiftWins + 3, 96, Tries);
        var nextHardLevel = level + GiftInterval - 1 - level % GiftInterval;
        var hard = GetHardWins(nextHardLevel, count);
        if (IsHard(level)) return (hard - 2, hard, hard + 1);
        // Each level is a little harder than the one before, so that the hard one doesn't come as a surprise.
        var target = hard + (GiftWins + 3 - hard) * (GiftInterval - level % GiftInterval) / (double)GiftInterval;
        return (hard + 2, Math.Max(hard + 2, (int)Math.Round(target)), GiftWins + 3);
    }

    /// <summary>Returns a sentence for each level that doesn't fit the plan.</summary>
    /// <param name="wins">The wins of each level, from the first on.</param>
    public static IEnumerable<string> FindErrors(IReadOnlyList<int> wins)
    {
        var count = wins.Count;
        for (var level = 1; level <= count; level++)
        {
            var won = wins[level - 1];
            if (won == 0) yield return $"level {level} can't be won";
            else if (level <= EasyLevels && won < EasyWins) yield return $"level {level} is won {won} times, and not {EasyWins} like the first ones";
            else if (HasGift(level) && won < GiftWins) yield return $"level {level} brings a gift and is won {won} times, not {GiftWins}";
            else if (IsHard(level) && Math.Abs(won - GetHardWins(level, count)) > HardTolerance)
                yield return $"level {level} is a hard one and is won {won} times, not about {GetHardWins(level, count)}";
            if (!IsHard(level)) continue;
            for (var other = level - GiftInterval + 2; other < level; other++)
                if (wins[other - 1] < won) yield return $"level {other} is won less often than the hard level {level}";
        }
        for (var group = 1; (group + 1) * GroupSize <= count; group++)
            if (SumOfGroup(wins, group) >= SumOfGroup(wins, group - 1))
                yield return $"the levels from {group * GroupSize + 1} to {(group + 1) * GroupSize} aren't harder than the {GroupSize} before";
    }

    private static int SumOfGroup(IReadOnlyList<int> wins, int group) => wins.Skip(group * GroupSize).Take(GroupSize).Sum();

    /// <summary>Returns the intended wins of a hard level, which fall evenly from the first one to the last.</summary>
    private static int GetHardWins(int hard, int count) =>
        (int)Math.Round(FirstHardWins - (FirstHardWins - LastHardWins) * (hard - FirstHardLevel) / (double)Math.Max(count - 1 - FirstHardLevel, 1));
}
