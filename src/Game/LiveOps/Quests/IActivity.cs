namespace Quillet.Game;

/// <summary>An activity with a beginning and an end.</summary>
public abstract class IActivity
{
    /// <summary>Stays true once the activity was over, even if the clock is set back.</summary>
    public bool IsOver { get; private set; }
    public TimeComponent Time { get; init; } = new("", "", 0);

    public bool CheckEnd(DateTime now) => IsOver |= Time.IsOver(now);
}

/// <summary>
/// The time between two dates. Nothing starts during its last <c>minOpenTime</c> seconds, since too little time would be left. If a date can't
/// be parsed, the time is in the past.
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
