using Quillet.Desktop.Robots;

namespace Quillet.Tests.Desktop;

/// <summary>The game that is never closed; <c>./play --robot fortnight</c> tells of it.</summary>
public sealed class FortnightTests : GameTest
{
    [Fact]
    public void AllThatIsOwedComesOnceWithoutANewStart()
    {
        Boot.Start();
        Stage.Web.Offline = false;
        Assert.Null(new FortnightRobot().PlayHeadless());
    }
}
