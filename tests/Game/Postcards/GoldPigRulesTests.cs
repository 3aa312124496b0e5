using Quillet.Game.Postcards;

namespace Quillet.Tests.Postcards;

/// <summary>The rules of the journey, without anything that is seen.</summary>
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

    private static GoldPigRules Hunt(Counts counts, Spot[] spots, int level = 5, int worth = 1, Func<int, int>? draw = null) =>
        new(counts, spots, [spots], draw ?? (static limit => limit - 1))
        {
            Level = new(new() { Hammer = 3, ExHammer = 4, ExHammerWeight = 2 }, 0, level, 0), Gift = new() { full = 10, coin = 20 }, PigValue = worth,
        };

    [Theory]
    [InlineData(9, 3, 1, 2)]
    [InlineData(3, 3, 0, 6)]
    [InlineData(9, 1, 1, 0)]
    [InlineData(9, 12, 2, 1)]
    public void WhatIsTooMuchForTheBarStays(int before, int pigs, int full, int after)
    {
        var counts = new Counts { CurCount = before };
        Assert.Equal((full, after), (GoldPigRules.AddPigs(counts, pigs, new() { full = 10 }), counts.CurCount));
    }

    [Fact]
    public void ALevelDrawsItsPigsOnceAndLeavesThreeAtMostToTheNext()
    {
        var counts = new Counts { CurCount = 4, LastStateRemainedExtra = 2 };
        var hunt = Hunt(counts, [new(), new(), new()]);
        Assert.True(hunt.TryStartLevel());
        Assert.Equal((4, 5, 6, 8), (counts.BeginCount, counts.LevelNum, counts.ConfigExtraCount, counts.LevelRemainExt));
        Assert.False(hunt.TryStartLevel());
        // With fewer words left than pigs one surely comes; with more it is up to chance.
        Assert.True(hunt.TryTakeExtraPig(3, 2));
        counts.LevelRemainExt = 2;
        Assert.False(hunt.TryTakeExtraPig(3, 2));
        Assert.False(hunt.TryTakeExtraPig(0, 5));
        GoldPigRules.EndLevel(counts);
        Assert.Equal((3, 0, 0, 0), (counts.LastStateRemainedExtra, counts.ConfigExtraCount, counts.ProduceExtraCount, counts.LevelRemainExt));
    }

    [Fact]
    public void PigsOnShownSquaresAreCaughtAndCountTheirWorth()
    {
        var (counts, spots) = (new Counts { CurCount = 8 }, new Spot[] { new(), new(), new() { IsShown = true } });
        var hunt = Hunt(counts, spots, worth: 2);
        Assert.Equal([true, true, false], [hunt.PlacePig() is not null, hunt.PlacePig() is not null, hunt.PlacePig() is not null]);
        Assert.Equal((2, 1), (hunt.Reveal(spots, out var full).Count, full));
        Assert.Equal((2, 0), (counts.CurCount, hunt.Reveal(spots, out _).Count));
    }
}
