namespace Quillet.Tests;

/// <summary>At noon of the 4th of March 2026.</summary>
public sealed class WordCollectorTests : DataTest
{
    [Theory]
    [InlineData("1,5", "20260301-20260304", "11:00-12:00", true)]
    [InlineData("7,9| 1,2 ", "20260304-20260304", "08:00-09:00,12:00-13:00", true)]
    [InlineData("1,1", "20260301-20260331", "00:00-23:59", false)]
    [InlineData("2,5", "20260301-20260331", "00:00-23:59", false)]
    [InlineData("1,5", "20260301-20260303", "00:00-23:59", false)]
    [InlineData("1,5", "20260301-20260331", "12:01-23:59", false)]
    [InlineData("1,5", "", "00:00-23:59", false)]
    public void WordsAreCollectedWhereTheReportsAskForThem(string levels, string days, string hours, bool collected)
    {
        Assert.Equal(collected ? ["cat"] : [], Try(levels, days, hours, ("cat", 1)));
    }

    [Theory]
    [InlineData("x|1,5", "20260301-20260331", true)]
    [InlineData("1,5", "soon-later", false)]
    public void WhatCanTBeReadIsToldAndLeftOut(string levels, string days, bool collected)
    {
        Assert.Equal(collected ? 1 : 0, Try(levels, days, "00:00-23:59", ("cat", 1)).Count);
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void HastyShortAndRepeatedWordsAreLeftOut()
    {
        Assert.Equal(["cat", "act", "cats"], Try("1,5", "20260301-20260331", "00:00-23:59",
            ("cat", 0), ("tac", 0.4f), ("act", 0.5f), ("at", 1), ("cat", 1), ("cats", 1)));
    }

    /// <summary>Tries words, each after a time.</summary>
    private static IReadOnlyList<string> Try(string levels, string days, string hours, params (string Word, float After)[] words)
    {
        GameData.ReportWordData = new() { ReportWordlistAbslevel = levels, ReprotWordlistDate = days, ReportWordlstsHour = hours };
        var collector = new WordCollector();
        collector.OnInit();
        foreach (var (word, after) in words)
        {
            collector.Update(after);
            collector.CollectReportWord(word);
        }
        return collector.Words;
    }
}
