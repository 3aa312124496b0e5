using Quillet.Game.Postcards;

namespace Quillet.Tests.Postcards;

/// <summary>The rules of the postcard levels, in which words catch pigs, without their board.</summary>
public sealed class GoldPigRulesTests
{
    private sealed class Counts : IPigCounts
    {
        public int CurCount { get; set; }
        public int TargetCount { get; set; } = 10;
        public int BeginCount { get; set; }
        public int LevelNum { get; set; } = -1;
        public int ConfigExtraCount { get; set; }
        public int ProduceExtraCount { get; set; }
        public int LevelRemainExt { get; set; }
        public int LastStateRemainedExtra { get; set; }
    }

    private static GoldPigRules CreateRules(Counts counts, Spot[] spots, int level = 5, int pigValue = 1, Func<int, int>? draw = null) =>
        new(counts, spots, [spots], draw ?? (static limit => limit - 1))
        {
            Level = new(new() { Hammer = 3, ExHammer = 4, ExHammerWeight = 2 }, 0, level, 0), Gift = new() { PigsToFill = 10, Coins = 20 }, PigValue = pigValue,
        };

    [Theory]
    [InlineData(9, 3, 1, 2)]
    [InlineData(3, 3, 0, 6)]
    [InlineData(9, 1, 1, 0)]
    [InlineData(9, 12, 2, 1)]
    public void PigsBeyondAFullBarStartTheNext(int before, int pigs, int filledBars, int after)
    {
        var counts = new Counts { CurCount = before };
        Assert.Equal((filledBars, after), (GoldPigRules.AddPigs(counts, pigs, new() { PigsToFill = 10 }), counts.CurCount));
    }

    [Fact]
    public void PigsOfALevelAreDrawnOnceAndThreeAtMostAreLeftForTheNext()
    {
        var counts = new Counts { CurCount = 4, LastStateRemainedExtra = 2 };
        var rules = CreateRules(counts, [new(), new(), new()]);
        Assert.True(rules.TryStartLevel());
        Assert.Equal((4, 5, 6, 8), (counts.BeginCount, counts.LevelNum, counts.ConfigExtraCount, counts.LevelRemainExt));
        Assert.False(rules.TryStartLevel());
        // An additional pig appears for sure if there are fewer words than pigs left, and otherwise by chance.
        Assert.True(rules.TryTakeExtraPig(3, 2));
        counts.LevelRemainExt = 2;
        Assert.False(rules.TryTakeExtraPig(3, 2));
        Assert.False(rules.TryTakeExtraPig(0, 5));
        GoldPigRules.EndLevel(counts);
        Assert.Equal((3, 0, 0, 0), (counts.LastStateRemainedExtra, counts.ConfigExtraCount, counts.ProduceExtraCount, counts.LevelRemainExt));
    }

    [Fact]
    public void RevealedPigsAreCaughtWithTheirValue()
    {
        var counts = new Counts { CurCount = 8 };
        Spot[] spots = [new(), new(), new() { IsShown = true }];
        var rules = CreateRules(counts, spots, pigValue: 2);
        Assert.Equal([true, true, false], [rules.PlacePig() is not null, rules.PlacePig() is not null, rules.PlacePig() is not null]);
        Assert.Equal((2, 1), (rules.Reveal(spots, out var full).Count, full));
        Assert.Equal((2, 0), (counts.CurCount, rules.Reveal(spots, out _).Count));
    }
}
