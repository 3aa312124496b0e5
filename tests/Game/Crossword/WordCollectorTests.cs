/*
 * Feeds words to a new WordCollector under a given configuration and compares what it keeps. Each
 * test goes through Collect, which stores the three texts, initialises the collector and, for each
 * word, advances its time before handing the word over.
 */
namespace Quillet.Tests;

/// <summary>Collection of words for reports, in the levels, days and hours of the configuration. The tests run at noon on 4 March 2026.</summary>
public sealed class WordCollectorTests : DataTest
{
    /// <summary>
    /// Each case that collects nothing breaks a single condition. Both ends of the hours count: at
    /// 12:00, 11:00-12:00 and 12:00-13:00 match, but 12:01-23:59 doesn't. The last day counts too.
    /// </summary>
    [Theory]
    [InlineData("1,5", "20260301-20260304", "11:00-12:00", true)]
    [InlineData("7,9| 1,2 ", "20260304-20260304", "08:00-09:00,12:00-13:00", true)]
    [InlineData("1,1", "20260301-20260331", "00:00-23:59", false)]
    [InlineData("2,5", "20260301-20260331", "00:00-23:59", false)]
    [InlineData("1,5", "20260301-20260303", "00:00-23:59", false)]
    [InlineData("1,5", "20260301-20260331", "12:01-23:59", false)]
    [InlineData("1,5", "", "00:00-23:59", false)]
    public void WordsAreCollectedInTheConfiguredLevelsAndTimes(string levels, string days, string hours, bool isCollected)
    {
        Assert.Equal(isCollected ? ["cat"] : [], Collect(levels, days, hours, ("cat", 1)));
    }

    [Theory]
    [InlineData("x|1,5", "20260301-20260331", true)]
    [InlineData("1,5", "soon-later", false)]
    public void InvalidConfigurationIsLoggedAndSkipped(string levels, string days, bool isCollected)
    {
        // Entries between bars are judged singly: x is skipped, and 1,5 still collects the word.
        Assert.Equal(isCollected ? 1 : 0, Collect(levels, days, "00:00-23:59", ("cat", 1)).Count);
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void FastShortAndRepeatedWordsAreLeftOut()
    {
        // The first word needs no delay. After 0.4 seconds tac is dropped, after 0.5 act is kept;
        // at is too short, and the second cat is a repeat.
        Assert.Equal(["cat", "act", "cats"], Collect("1,5", "20260301-20260331", "00:00-23:59",
            ("cat", 0), ("tac", 0.4f), ("act", 0.5f), ("at", 1), ("cat", 1), ("cats", 1)));
    }

    /// <summary>Swipes words, and returns those that were collected.</summary>
    /// <param name="words">Words, each with the seconds since the one before.</param>
    private static IReadOnlyList<string> Collect(string levels, string days, string hours, params (string Word, float Delay)[] words)
    {
        Player.ReportWordData = new() { ReportWordlistAbslevel = levels, ReprotWordlistDate = days, ReportWordlstsHour = hours };
        var collector = new WordCollector();
        collector.OnInit();
        foreach (var (word, delay) in words)
        {
            collector.Update(delay);
            collector.CollectReportWord(word);
        }
        return collector.Words;
    }
}
