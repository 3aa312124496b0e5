namespace Quillet.Desktop.Robots;

// Taps, swipes, presses keys and takes screenshots.
internal abstract partial class Robot
{
    /// <summary>If a robot clicks on the same node more often than this in a row, it is caught in an endless loop.</summary>
    private const int MaxRepeatedClicks = 200;

    /// <summary>The node that was clicked last, and how often it was clicked in a row. Static, so that clicks of helper robots count too.</summary>
    private static (Node? Node, int Count) repeatedClicks;

    private int screenshotCount;

    /// <summary>Waits until the game accepts a press on the node, and taps the middle of the node.</summary>
    /// <param name="pause">How long to wait after the tap, in seconds.</param>
    protected IEnumerator<Wait> Tap(Node node, float pause = 0) => Tap(GetScreenPosition(node), pause);

    protected IEnumerator<Wait> Tap(Vec2 position, float pause = 0)
    {
        while (!CanPress(position)) yield return Wait.Frame;
        yield return Wait.For(TapImmediately(position));
        if (pause > 0) yield return Wait.Seconds(pause);
    }

    /// <summary>
    /// Whether the game accepts a press at this position. Shortly after a click, it ignores a second one there, to prevent unwanted double clicks.
    /// </summary>
    private static bool CanPress(Vec2 position) =>
        Picking.FindFrontMost(position) is not Game.DoubleClickGuard && !Stage.Input.ShouldIgnorePress(position);

    /// <summary>Taps without waiting until the game accepts input, like a player who clicks very fast.</summary>
    protected IEnumerator<Wait> TapImmediately(Vec2 position)
    {
        var node = Picking.FindFrontMost(position);
        repeatedClicks = (node, node == repeatedClicks.Node ? repeatedClicks.Count + 1 : 1);
        if (repeatedClicks.Count > MaxRepeatedClicks) Fail($"{MaxRepeatedClicks} clicks on {node?.Path} led nowhere");
        input.SimulatePointer(position);
        yield return Wait.Frame;
        input.SimulateButton(true);
        yield return Wait.Frame;
        input.SimulateButton(false);
        yield return Wait.Frame;
    }

    /// <summary>Presses the pointer at the first point, moves it along the path, and releases it at the end.</summary>
    /// <param name="screenshotName">If set, takes a screenshot of each frame with this name.</param>
    protected IEnumerator<Wait> Swipe(IReadOnlyList<Vec2> path, int framesBetween = 4, string? screenshotName = null)
    {
        while (!CanPress(path[0])) yield return Wait.Frame;
        repeatedClicks = default;
        input.SimulatePointer(path[0]);
        yield return Wait.Frame;
        input.SimulateButton(true);
        yield return Wait.Frame;
        for (var i = 1; i < path.Count; i++)
        {
            for (var step = 1; step <= framesBetween; step++)
            {
                input.SimulatePointer(Vec2.Lerp(path[i - 1], path[i], step / (float)framesBetween));
                yield return screenshotName is null ? Wait.Frame : Wait.For(TakeScreenshot(screenshotName));
            }
        }
        input.SimulateButton(false);
        yield return Wait.Frame;
    }

    /// <param name="pause">How long to wait after the key press, in seconds.</param>
    protected IEnumerator<Wait> Press(Key key, float pause = 0)
    {
        repeatedClicks = default;
        input.SimulateKey(key, true);
        yield return Wait.Frame;
        input.SimulateKey(key, false);
        yield return Wait.Frame;
        if (pause > 0) yield return Wait.Seconds(pause);
    }

    /// <summary>Returns the centre of a node in screen coordinates, in pixels.</summary>
    protected static Vec2 GetScreenPosition(Node node) => Picking.LocalToScreen(node, node.Rect.Center);

    /// <summary>Takes a screenshot. Does nothing if the program was started without a folder for screenshots.</summary>
    /// <param name="delay">How long to wait before the screenshot, in seconds. Waits even if none is taken.</param>
    protected IEnumerator<Wait> TakeScreenshot(string name, float delay = 0)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (screenshotFolder is null) yield break;
        screenshotCount++;
        input.TakeScreenshot(Path.Combine(screenshotFolder, $"{screenshotCount:000}-{name}.png"));
        yield return Wait.Frame;
    }

    /// <summary>Takes a series of screenshots of an animation.</summary>
    /// <param name="pause">The time between two screenshots, in seconds.</param>
    protected IEnumerator<Wait> Film(string name, int frames = 10, float pause = 0.07f)
    {
        for (var frame = 0; frame < frames; frame++) yield return Wait.For(TakeScreenshot(name, delay: pause));
    }

    /// <summary>Takes screenshots at regular intervals, named after the time, such as "1m20".</summary>
    /// <param name="interval">The time between two screenshots, in seconds.</param>
    /// <param name="duration">How long to take screenshots, in seconds. By default, until the game is closed.</param>
    protected IEnumerator<Wait> FilmAtIntervals(float interval, float duration = float.PositiveInfinity)
    {
        for (var time = interval; time <= duration; time += interval)
        {
            yield return Wait.Until(() => Stage.Clock.Time >= time);
            yield return Wait.For(TakeScreenshot(FormatTime(time)));
        }
    }

    /// <summary>Returns a time in minutes and seconds, such as "1m20".</summary>
    protected static string FormatTime(double seconds) => $"{(int)seconds / 60}m{(int)seconds % 60:00}";
}
