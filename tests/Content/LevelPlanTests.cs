/*
 * Takes the wins that the plan itself sets for each level and feeds them to its check, once
 * untouched and once with a single level changed.
 */
using Quillet.Tools.Puzzles;

namespace Quillet.Tests.Content;

/// <summary>The plan with the intended difficulty of each level, which all puzzle games share.</summary>
public class LevelPlanTests
{
    private static int[] GetPlannedWins(int levelCount) =>
        [.. Enumerable.Range(1, levelCount).Select(level => LevelPlan.GetTargetWins(level, levelCount).Target)];

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void LevelsMadeByThePlanPassItsCheck(int count)
    {
        Assert.Empty(LevelPlan.FindErrors(GetPlannedWins(count)));
        // With 30 levels, index 28 is level 29, the last but one, whose target must lie from 59 to
        // 61.
        Assert.InRange(GetPlannedWins(count)[count - 2], 59, 61);
    }

    [Theory]
    [InlineData(4, 94, "level 4 is won 94 times, and not 95")]
    [InlineData(12, 0, "level 12 can't be won")]
    [InlineData(14, 95, "level 14 is a hard one")]
    [InlineData(15, 89, "level 15 brings a gift")]
    [InlineData(17, 50, "level 17 is won less often than the hard level 19")]
    public void DeviationsFromThePlanAreReported(int level, int winCount, string expected)
    {
        var wins = GetPlannedWins(30);
        // Levels count from 1 and the array from 0, so level 4 is wins[3].
        wins[level - 1] = winCount;
        Assert.Contains(LevelPlan.FindErrors(wins), error => error.StartsWith(expected));
    }
}
