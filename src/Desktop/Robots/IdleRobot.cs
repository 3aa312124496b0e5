namespace Quillet.Desktop.Robots;

/// <summary>Lets the game run without input for some seconds, and takes a screenshot at the end.</summary>
internal sealed class IdleRobot(float seconds) : Robot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.FrameEnd;
        Print("the first frame is drawn");
        yield return Wait.RealSeconds(seconds);
        yield return Wait.For(TakeScreenshot("idle"));
        Print($"watched {Stage.Clock.Frame} frames");
    }
}
