using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>Lets the game run without input for some seconds (one by default), and takes a screenshot at the end.</summary>
internal sealed class IdleRobot(string seconds) : Robot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.FrameEnd;
        Print("the first frame is drawn");
        yield return Wait.RealSeconds(float.TryParse(seconds, CultureInfo.InvariantCulture, out var time) ? time : 1);
        yield return Wait.For(TakeScreenshot("idle"));
        Print($"watched {Stage.Clock.Frame} frames");
    }
}
