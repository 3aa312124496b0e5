namespace Quillet.Game;

/// <summary>An activity with a beginning and an end.</summary>
public abstract class IActivity
{
    /// <summary>Whether the activity has ended. Stays true from then on, even if the clock is set back.</summary>
    public bool IsOver { get; private set; }

    public TimeComponent Time { get; init; } = new("", "", 0);

    /// <summary>Updates <see cref="IsOver"/> and returns it.</summary>
    public bool CheckEnd(DateTime now)
    {
        IsOver |= Time.IsOver(now);
        return IsOver;
    }
}

/// <summary>
/// The time between the beginning and the end of an activity. An activity can't start any more during the last <c>minOpenTime</c> seconds. If a date
/// can't be parsed, the time is in the past.
/// </summary>
public sealed class TimeComponent
{
    private readonly int minOpenTime;

    public TimeComponent(string start, string end, int minOpenTime)
    {
        this.minOpenTime = minOpenTime;
        if (!DateTime.TryParse(start, out var parsedStart) || !DateTime.TryParse(end, out var parsedEnd)) return;
        startTime = parsedStart;
        endTime = parsedEnd;
    }

    public DateTime startTime { get; } = DateTime.UnixEpoch;
    public DateTime endTime { get; } = DateTime.UnixEpoch;
    public DateTime latestStartTime => endTime.AddSeconds(-minOpenTime);

    public bool IsInStartupTime(DateTime now) => startTime <= now && now < latestStartTime;
    public bool IsOver(DateTime now) => now > endTime;
}
