namespace Quillet.Tools.Puzzles;

/// <summary>
/// How hard the levels of every puzzle game are, by how many of a hundred careful tries win them. The way from gift to gift climbs to
/// a hard level, which lies just before the next gift; with the gift comes a rest.
/// </summary>
public static class LevelPlan
{
    public const int Tries = 100;

    private const int GiftEvery = 5, FirstLevels = 5, FirstHard = 9;
    private const int EasyWins = 95, RestWins = 90, FirstHardWins = 90, LastHardWins = 60;
    /// <summary>How far a hard level may lie from the line that leads from the first to the last.</summary>
    private const int Leeway = 5;
    private const int Ten = 10;

    public static bool HasGift(int level) => level % GiftEvery == 0;
    public static bool IsHard(int level) => level >= FirstHard && HasGift(level + 1);

    /// <summary>What to make it for: the fewest and the most wins, and which of them are best.</summary>
    /// <param name="count">How many levels the game has.</param>
    public static (int Least, int Best, int Most) GetTargetWins(int level, int count)
    {
        if (level <= FirstLevels) return (EasyWins, 99, Tries);
        if (HasGift(level)) return (RestWins + 3, 96, Tries);
        // That of the hard level to which this one leads.
        var hard = Line(level + GiftEvery - 1 - level % GiftEvery, count);
        if (IsHard(level)) return (hard - 2, hard, hard + 1);
        // Each a little harder than the one before, so that the hard one doesn't come as a surprise.
        var best = hard + (RestWins + 3 - hard) * (GiftEvery - level % GiftEvery) / (double)GiftEvery;
        return (hard + 2, Math.Max(hard + 2, (int)Math.Round(best)), RestWins + 3);
    }

    /// <summary>What leaves the plan, by name.</summary>
    /// <param name="wins">Those of each level, from the first on.</param>
    public static IEnumerable<string> FindErrors(IReadOnlyList<int> wins)
    {
        var count = wins.Count;
        for (var level = 1; level <= count; level++)
        {
            var won = wins[level - 1];
            if (won == 0) yield return $"level {level} can't be won";
            else if (level <= FirstLevels && won < EasyWins) yield return $"level {level} is won {won} times, and not {EasyWins} like the first ones";
            else if (HasGift(level) && won < RestWins) yield return $"level {level} brings a gift and is won {won} times, not {RestWins}";
            else if (IsHard(level) && Math.Abs(won - Line(level, count)) > Leeway)
                yield return $"level {level} is a hard one and is won {won} times, not about {Line(level, count)}";
            if (!IsHard(level)) continue;
            for (var other = level - GiftEvery + 2; other < level; other++)
                if (wins[other - 1] < won) yield return $"level {other} is won less often than the hard level {level}";
        }
        for (var ten = 1; (ten + 1) * Ten <= count; ten++)
            if (Sum(wins, ten) >= Sum(wins, ten - 1)) yield return $"the levels from {ten * Ten + 1} to {(ten + 1) * Ten} are won as often as the ten before";
    }

    private static int Sum(IReadOnlyList<int> wins, int ten) => wins.Skip(ten * Ten).Take(Ten).Sum();

    /// <summary>How often a hard level is won: fewer times from one to the next.</summary>
    private static int Line(int hard, int count) =>
        (int)Math.Round(FirstHardWins - (FirstHardWins - LastHardWins) * (hard - FirstHard) / (double)Math.Max(count - 1 - FirstHard, 1));
}
