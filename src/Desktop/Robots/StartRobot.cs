namespace Quillet.Desktop.Robots;

/// <summary>Waits until the title can be clicked, says so and leaves.</summary>
internal sealed class StartRobot : Robot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the title", static () => Stage.World.FindDeep("Play") is Button play && Picking.FrontMost(Place(play)) == play));
        yield return Wait.FrameEnd;
        Say("the title can be clicked");
        yield return Wait.For(Shoot("title"));
    }
}
