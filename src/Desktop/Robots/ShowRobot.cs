namespace Quillet.Desktop.Robots;

/// <summary>Shows one example, or all of them in turn, for the option <c>--show</c>.</summary>
/// <param name="staysOpen">Whether the last example stays open until the player closes the window.</param>
internal sealed class ShowRobot(string selectedName, bool staysOpen) : Robot
{
    protected override IEnumerator<Wait> Play()
    {
        var canvas = Stage.World.Add(new Canvas("Examples"));
        foreach (var (exampleName, create) in Examples.All)
        {
            if (selectedName != "all" && selectedName != exampleName) continue;
            canvas.DestroyChildren();
            yield return Wait.Frame;
            canvas.Add(create());
            Print(exampleName);
            // Wait until the animations with which an example appears have ended.
            yield return Wait.For(TakeScreenshot(exampleName, delay: 1.5f));
        }
        if (staysOpen) yield return Wait.Until(static () => Stage.IsQuitting);
    }
}
