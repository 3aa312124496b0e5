namespace Quillet.Desktop.Robots;

/// <summary>Shows one example or all in turn; with nowhere to put pictures it leaves the last one to the player.</summary>
internal sealed class ShowRobot(string name, bool stay) : Robot
{
    protected override IEnumerator<Wait> Play()
    {
        var canvas = Stage.World.Add(new Canvas("Examples"));
        foreach (var (each, make) in Examples.All)
        {
            if (name != "all" && name != each) continue;
            canvas.DestroyChildren();
            yield return Wait.Frame;
            canvas.Add(make());
            Print(each);
            // Long enough for entrances to come to rest.
            yield return Wait.Seconds(1.5f);
            yield return Wait.For(TakeScreenshot(each));
        }
        if (stay) yield return Wait.Until(static () => Stage.IsQuitting);
    }
}
