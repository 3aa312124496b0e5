using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>One heart comes back for each half hour, however the time passes.</summary>
public class HeartTests : GameTest
{
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    protected override StageOptions Options => base.Options with { Now = now };

    private static HeartManager Hearts => HeartManager.Instance;

    private void ComeBackAfter(int minutes)
    {
        now = now.AddMinutes(minutes);
        Restart();
        StartGame();
    }

    [Theory]
    [InlineData(0, 10, 0)]
    [InlineData(0, 31, 1)]
    [InlineData(0, 75, 2)]
    [InlineData(0, 160, 5)]
    [InlineData(0, 100_000, 5)]
    [InlineData(3, 31, 4)]
    [InlineData(5, 600, 5)]
    [InlineData(7, 600, 7)]
    public void TimeAwayBringsHearts(int before, int minutes, int after)
    {
        StartGame();
        Spend(before);
        ComeBackAfter(minutes);
        Assert.Equal(after, Hearts.Count);
        // They count once.
        ComeBackAfter(0);
        Assert.Equal(after, Hearts.Count);
    }

    [Fact]
    public void WhatIsLeftOfAnHourCountsToo()
    {
        StartGame();
        Spend(0);
        foreach (var (minutes, hearts) in new[] { (20, 0), (20, 1), (10, 1), (12, 2), (60, 4) })
        {
            ComeBackAfter(minutes);
            Assert.Equal(hearts, Hearts.Count);
        }
    }

    [Fact]
    public void TheWaitBeginsWhenTheCountLeavesFive()
    {
        StartGame();
        Spend(7);
        Hearts.Consume();
        Hearts.Consume();
        Assert.True(Hearts.HeartIsMax);
        ComeBackAfter(60);
        Hearts.Consume();
        Assert.Equal(4, Hearts.Count);
        Assert.Equal(30, (Hearts.GetRewardTime - AppFacade.Instance.ActivityManager.ServerTime).TotalMinutes, 0.1);
    }

    [Fact]
    public void AClockThatWasSetBackCostsHalfAnHourAtMost()
    {
        StartGame();
        Spend(0);
        ComeBackAfter(-10_000);
        ComeBackAfter(31);
        Assert.Equal(1, Hearts.Count);
    }

    /// <summary>From the five that everybody has at first.</summary>
    private static void Spend(int left)
    {
        while (Hearts.Count > left) Hearts.Consume();
        if (Hearts.Count < left) Hearts.Recover(left - Hearts.Count);
    }
}
