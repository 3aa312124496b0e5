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
}
