using System.Globalization;

namespace Quillet.Tests;

public class ClockTests : StageTest
{
    [Fact]
    public void GameTimeIsScaledAndTheTimeOfDayIsNot()
    {
        var clock = Stage.Clock;
        var start = clock.UtcNow;
        clock.SetServer(start.AddHours(1));
        clock.Scale = 0.5f;
        Play(4);
        Assert.Equal(2, clock.Time, 0.001);
        Assert.Equal(4, (clock.UtcNow - start).TotalSeconds, 0.001);

        // Whoever sets the computer's clock doesn't move the server's.
        clock.SetNow(start.AddDays(3));
        Assert.Equal(start.AddDays(3), clock.UtcNow);
        Assert.Equal(3604, (clock.Server!.Value - start).TotalSeconds, 0.001);
    }

    [Fact]
    public void TheSameSeedGivesTheSameChances()
    {
        static int[] Draw(Chance chance) => [.. Enumerable.Range(0, 20).Select(_ => chance.Between(0, 1000))];
        Assert.Equal(Draw(new Chance(7)), Draw(new Chance(7)));
        Assert.NotEqual(Draw(new Chance(7)), Draw(new Chance(8)));
    }

    [Fact]
    public void NumbersAreWrittenInOneWayWhereverThePlayerLives()
    {
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        Restart();
        Assert.Equal("1.5", $"{1.5}");
        var other = "";
        var thread = new Thread(() => other = $"{1.5}");
        thread.UnsafeStart();
        thread.Join();
        Assert.Equal("1.5", other);
    }
}
