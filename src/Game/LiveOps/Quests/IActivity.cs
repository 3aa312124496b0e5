namespace Quillet.Game;

/// <summary>An activity with a beginning and an end.</summary>
public abstract class IActivity
{
    /// <summary>Whether the activity has ended. Once true, this stays true, even if the clock is set back.</summary>
    public bool IsOver { get; private set; }

    public TimeComponent Time { get; init; } = new("", "", 0);

    /// <summary>Updates <see cref="IsOver"/> and returns the new value.</summary>
    public bool CheckEnd(DateTime now)
    {
        IsOver |= Time.IsOver(now);
        return IsOver;
    }
}

/// <summary>The time between the beginning and the end of an activity.</summary>
public sealed class TimeComponent
{
    private readonly DateTime startTime = DateTime.UnixEpoch;
    private readonly DateTime latestStartTime = DateTime.UnixEpoch;

    /// <summary>Parses the two dates. If one of them is invalid, the activity is over.</summary>
    /// <param name="minOpenSeconds">An activity can't start any more if it would end within this time.</param>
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
