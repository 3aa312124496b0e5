/*
 * Tests the counting of pigs with plain objects in place of the saved game and the board.
 * CreateRules joins a Counts object, which the rules read and change, with the spots of a level
 * and a fixed draw instead of chance. The tests then call the rules in the order of a level and
 * check the counts after each step.
 */
using Quillet.Game.Postcards;

namespace Quillet.Tests.Postcards;

/// <summary>The rules of the postcard levels, in which words catch pigs, without their board.</summary>
public sealed class GoldPigRulesTests
{
    private sealed class Counts : IPigCounts
    {
        public int PigsInBar { get; set; }
        public int BarSize { get; set; } = 10;
        public int PigsInBarAtStart { get; set; }
        /// <summary>
        /// No level has this number, so the first TryStartLevel sees a level that hasn't been
        /// started.
        /// </summary>
        public int StartedLevel { get; set; } = -1;
        public int DrawnExtraPigs { get; set; }
        public int ShownExtraPigs { get; set; }
        public int RemainingExtraPigs { get; set; }
        public int LeftOverExtraPigs { get; set; }
    }

    /// <summary>
    /// The default draw returns the highest number below the limit, so results that depend on
    /// chance are the same in each run.
    /// </summary>
    private static GoldPigRules CreateRules(Counts counts, Spot[] spots, int level = 5, int pigValue = 1, Func<int, int>? draw = null) =>
        new(counts, spots, [spots], draw ?? (static limit => limit - 1))
        {
            Level = new(new() { Hammer = 3, ExHammer = 4, ExHammerWeight = 2 }, 0, level, 0), Gift = new() { PigsToFill = 10, Coins = 20 }, PigValue = pigValue,
        };

    /// <summary>
    /// For bars of 10: 9 + 3 = 12 fills one and leaves 2, 9 + 1 fills one exactly and leaves 0, and
    /// 9 + 12 = 21 fills two and leaves 1.
    /// </summary>
    [Theory]
    [InlineData(9, 3, 1, 2)]
    [InlineData(3, 3, 0, 6)]
    [InlineData(9, 1, 1, 0)]
    [InlineData(9, 12, 2, 1)]
    public void PigsBeyondAFullBarStartTheNext(int before, int pigs, int filledBars, int after)
    {
        var counts = new Counts { PigsInBar = before };
        Assert.Equal(filledBars, GoldPigRules.AddPigs(counts, pigs, new() { PigsToFill = 10 }));
        Assert.Equal(after, counts.PigsInBar);
    }

    [Fact]
    public void PigsOfALevelAreDrawnOnceAndThreeAtMostAreLeftForTheNext()
    {
        var counts = new Counts { PigsInBar = 4, LeftOverExtraPigs = 2 };
        var rules = CreateRules(counts, [new(), new(), new()]);
        Assert.True(rules.TryStartLevel());
        Assert.Equal(4, counts.PigsInBarAtStart);
        Assert.Equal(5, counts.StartedLevel);
        Assert.Equal(6, counts.DrawnExtraPigs);
        // The 6 drawn pigs and the 2 left over from before.
        Assert.Equal(8, counts.RemainingExtraPigs);
        // StartedLevel is 5 by now, so the same level doesn't draw again.
        Assert.False(rules.TryStartLevel());
        // An additional pig appears for sure if there are fewer words than pigs left, and otherwise by chance.
        Assert.True(rules.TryTakeExtraPig(3, 2));

        // With 2 pigs left, neither 3 nor 2 is below their number, so a pig is no longer certain.
        counts.RemainingExtraPigs = 2;
        Assert.False(rules.TryTakeExtraPig(3, 2));
        Assert.False(rules.TryTakeExtraPig(0, 5));
        GoldPigRules.EndLevel(counts);
        Assert.Equal(3, counts.LeftOverExtraPigs);
        Assert.Equal(0, counts.DrawnExtraPigs);
        Assert.Equal(0, counts.ShownExtraPigs);
        Assert.Equal(0, counts.RemainingExtraPigs);
    }

    [Fact]
    public void RevealedPigsAreCaughtWithTheirValue()
    {
        var counts = new Counts { PigsInBar = 8 };
        Spot[] spots = [new(), new(), new() { IsShown = true }];
        var rules = CreateRules(counts, spots, pigValue: 2);
        // Two spots are hidden and one is shown already, so the third call finds no place and
        // returns null.
        Assert.Equal([true, true, false], [rules.PlacePig() is not null, rules.PlacePig() is not null, rules.PlacePig() is not null]);
        Assert.Equal(2, rules.Reveal(spots, out var full).Count);
        Assert.Equal(1, full);
        // Two pigs worth 2 each raise 8 to 12, which fills one bar of 10 and leaves 2.
        Assert.Equal(2, counts.PigsInBar);
        // Pigs that were caught are gone, so revealing the same spots again must not count them
        // twice.
        Assert.Empty(rules.Reveal(spots, out _));
    }
}
