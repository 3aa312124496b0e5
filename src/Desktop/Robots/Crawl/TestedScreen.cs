namespace Quillet.Desktop.Robots;

/// <summary>A scene, level, page or dialog that <see cref="CrawlRobot"/> tests.</summary>
/// <param name="Open">Lets the robot open the screen, wherever it is.</param>
/// <param name="StartEvent">
/// Starts an event, such as midnight or the last word of a level. The robot calls this just before each press, to test both together.
/// </param>
internal sealed record TestedScreen(string Name, Func<CrawlRobot, IEnumerator<Wait>> Open, Action? StartEvent = null)
{
    /// <summary>Whether the short test, which the argument "short" selects, includes this screen.</summary>
    public bool IsShort { get; init; }

    /// <summary>
    /// Whether the screen belongs to another one, such as a dialog or the page after a won level. If so, closing it means that the robot has left the screen.
    /// </summary>
    public bool IsPopup { get; init; }

    /// <summary>
    /// Returns whether the event that <see cref="StartEvent"/> starts has had its effect. It must always have one, whatever the robot presses.
    /// </summary>
    public Func<bool>? HasExpectedResult { get; init; }
}
