using Quillet.Desktop.Robots;

namespace Quillet.Tests.Desktop;

/// <summary>Presses what there is to press in some rooms; <c>./play --robot crawl</c> goes through all.</summary>
public sealed class CrawlTests : GameTest
{
    [Fact]
    public void NoButtonDoesHarm()
    {
        Boot.Start();
        Assert.Null(new CrawlRobot("short").PlayHeadless());
    }
}
