namespace Quillet.Game;

/// <summary>Base class of activities that begin and end at a certain time.</summary>
public abstract class IActivity
{
    /// <summary>Whether the activity has ended. An ended activity doesn't start again, even if the clock is set back.</summary>
    public bool IsOver { get; private set; }

    public TimeComponent Time { get; init; } = new("", "", 0);

    /// <summary>Checks whether the activity has ended, and stores the result in <see cref="IsOver"/>.</summary>
    public bool CheckEnd(DateTime now)
    {
        IsOver |= Time.IsOver(now);
        return IsOver;
    }
}

/// <summary>When an activity begins and ends.</summary>
public sealed class TimeComponent
{
    private readonly DateTime startTime = DateTime.UnixEpoch;
    private readonly DateTime latestStartTime = DateTime.UnixEpoch;

    /// <summary>Parses the dates on which the activity begins and ends. If one of them is invalid, the activity counts as over.</summary>
    /// <param name="minOpenSeconds">The activity can't start any more if it would end within this number of seconds.</param>
    public TimeComponent(string start, string end, int minOpenSeconds)
    {
        if (!DateTime.TryParse(start, out var parsedStart) || !DateTime.TryParse(end, out var parsedEnd)) return;
        startTime = parsedStart;
        endTime = parsedEnd;
        latestStartTime = endTime.AddSeconds(-minOpenSeconds);
    }

    public DateTime endTime { get; } = DateTime.UnixEpoch;

    /// <summary>Returns whether the activity can start now.</summary>
    public bool IsInStartupTime(DateTime now) => startTime <= now && now < latestStartTime;

    public bool IsOver(DateTime now) => now > endTime;
}
