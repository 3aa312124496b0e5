using Quillet.Desktop.Robots;

namespace Quillet.Tests.Desktop;

/// <summary>Plays for a fortnight without closing the game. <c>./play --robot fortnight</c> prints what happens.</summary>
public sealed class FortnightTests : GameTest
{
    [Fact]
    public void RewardsAndEventsComeOnceWithoutARestart()
    {
        Boot.Start();
        Stage.Web.IsOffline = false;
        Assert.Null(new FortnightRobot().PlayHeadless());
    }
}
