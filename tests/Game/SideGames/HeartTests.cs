/*
 * Moves a clock held by the test across restarts and checks how many hearts the waiting time has
 * earned. Each test starts the game, brings the count to a known value through Consume and
 * Recover, then lets RestartAfter shift the clock and reopen the game before it reads
 * HeartManager.
 */
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Hearts of the puzzle games. One comes back every half hour, up to five, also while the game is closed.</summary>
public class HeartTests : GameTest
{
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Built anew on each read, so a stage opened after the clock has moved gets the new time.
    /// </summary>
    protected override StageOptions Options => base.Options with { Now = now };

    private static HeartManager Hearts => HeartManager.Instance;

    private void RestartAfter(int minutes)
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
    public void HeartsComeBackWhileTheGameIsClosed(int before, int minutes, int after)
    {
        StartGame();
        SetHearts(before);
        RestartAfter(minutes);
        Assert.Equal(after, Hearts.Count);
        // Another restart adds no more hearts.
        RestartAfter(0);
        Assert.Equal(after, Hearts.Count);
    }

    [Fact]
    public void RemainingMinutesCountForTheNextHeart()
    {
        StartGame();
        SetHearts(0);
        // Minutes add up across restarts: after 20, 40, 50, 62 and 122 in all, whole half hours
        // give 0, 1, 1, 2 and 4 hearts.
        foreach (var (minutes, hearts) in new[] { (20, 0), (20, 1), (10, 1), (12, 2), (60, 4) })
        {
            RestartAfter(minutes);
            Assert.Equal(hearts, Hearts.Count);
        }
    }

    [Fact]
    public void WaitStartsWhenThereAreFewerThanFiveHearts()
    {
        StartGame();
        SetHearts(7);
        Hearts.Consume();
        Hearts.Consume();
        Assert.True(Hearts.HeartIsMax);
        // Five are left of seven, so this hour earns nothing, and the next Consume starts a full
        // wait.
        RestartAfter(60);
        Hearts.Consume();
        Assert.Equal(4, Hearts.Count);
        Assert.Equal(30, (Hearts.GetRewardTime - AppFacade.Instance.ActivityManager.ServerTime).TotalMinutes, 0.1);
    }

    [Fact]
    public void SettingTheClockBackDelaysAHeartByHalfAnHourAtMost()
    {
        StartGame();
        SetHearts(0);
        // If the old start of the wait were kept, the next heart would be almost a week away.
        RestartAfter(-10_000);
        RestartAfter(31);
        Assert.Equal(1, Hearts.Count);
    }

    /// <summary>Uses or adds hearts until there are so many.</summary>
    private static void SetHearts(int count)
    {
        while (Hearts.Count > count) Hearts.Consume();
        if (Hearts.Count < count) Hearts.Recover(count - Hearts.Count);
    }
}
