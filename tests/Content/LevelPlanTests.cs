using Quillet.Tools.Puzzles;

namespace Quillet.Tests.Content;

/// <summary>The plan that tells how hard the levels of all puzzle games are.</summary>
public class LevelPlanTests
{
    private static int[] Planned(int count) => [.. Enumerable.Range(1, count).Select(level => LevelPlan.GetTargetWins(level, count).Target)];

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void WhatIsMadeByThePlanKeepsIt(int count)
    {
        Assert.Empty(LevelPlan.FindErrors(Planned(count)));
        Assert.InRange(Planned(count)[count - 2], 59, 61);
    }

    [Theory]
    [InlineData(4, 94, "level 4 is won 94 times, and not 95")]
    [InlineData(12, 0, "level 12 can't be won")]
    [InlineData(14, 95, "level 14 is a hard one")]
    [InlineData(15, 89, "level 15 brings a gift")]
    [InlineData(17, 50, "level 17 is won less often than the hard level 19")]
    public void WhatLeavesItIsNamed(int level, int won, string fault)
    {
        var wins = Planned(30);
        wins[level - 1] = won;
        Assert.Contains(LevelPlan.FindErrors(wins), text => text.StartsWith(fault));
    }
}
