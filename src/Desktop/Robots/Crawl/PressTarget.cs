namespace Quillet.Desktop.Robots;

/// <summary>The ways in which <see cref="CrawlRobot"/> presses a target, in the order in which it tries them.</summary>
internal enum PressPattern
{
    Once,

    /// <summary>A double click.</summary>
    Twice,

    /// <summary>A click, followed by the Escape key.</summary>
    ThenEscape,

    /// <summary>A click, followed by a click on another target.</summary>
    ThenAnother,
}

/// <summary>
/// A button, or anything else that can be pressed. Nodes whose names differ only by numbers, such as the rows of a list, are one target.
/// </summary>
internal sealed class PressTarget(string name)
{
    public string Name => name;

    /// <summary>The number of patterns in which the robot has already pressed this target. It tries them in the order of the enum.</summary>
    public int TriedPatterns { get; set; }

    /// <summary>How often the robot has pressed this target only to reach the screen that it opens.</summary>
    public int Visits { get; set; }

    /// <summary>Why the target couldn't be pressed when it was last out of reach. Null if it was always in reach.</summary>
    public Obstacle? LastObstacle { get; set; }

    /// <summary>The last obstacle that is probably a mistake in the layout, or null.</summary>
    public Obstacle? LayoutMistake { get; set; }

    /// <summary>The names of the screens on which the target could be pressed.</summary>
    public HashSet<string> ReachableAt { get; } = [];

    /// <summary>The names of the screens that opened when the target was pressed.</summary>
    public HashSet<string> LeadsTo { get; } = [];
}

/// <summary>The reason why a target can't be pressed.</summary>
internal sealed record Obstacle(string Description, bool IsLayoutMistake = false);
