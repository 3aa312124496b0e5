using Quillet.Desktop.Robots;

namespace Quillet.Tests.Desktop;

/// <summary>Clicks all buttons in some scenes. <c>./play --robot crawl</c> does it in all scenes.</summary>
public sealed class CrawlTests : GameTest
{
    [Fact]
    public void NoButtonCausesAnError()
    {
        Boot.Start();
        Assert.Null(new CrawlRobot("short").PlayHeadless());
    }

    /// <summary>Buttons can end or restart the game. The robot must not take the rest of the test for passed then.</summary>
    [Fact]
    public void ClosedGameIsAFault()
    {
        Boot.Start();
        var error = new CrawlRobot("short").PlayHeadless(static () =>
        {
            if (Stage.Clock.Frame == 10) Stage.Quit();
            return false;
        });
        Assert.Contains("the game has closed", error);
    }
}
