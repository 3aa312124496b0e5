namespace Quillet.Game;

/// <summary>A timed activity.</summary>
public abstract class IActivity
{
    /// <summary>Once over it stays over, whatever the clock says.</summary>
    public bool IsEnd { get; private set; }
    public TimeComponent Time { get; init; } = new("", "", 0);

    public bool CheckEnd(DateTime now) => IsEnd |= Time.IsEnd(now);
}

/// <summary>From when to when something lasts, and how long at least for whoever comes late. Texts that are no dates make it never begin.</summary>
public sealed class TimeComponent
{
    private readonly int minOpenTime;

    public TimeComponent(string start, string end, int minOpenTime)
    {
        this.minOpenTime = minOpenTime;
        if (DateTime.TryParse(start, out var from) && DateTime.TryParse(end, out var to)) (startTime, endTime) = (from, to);
    }

    public DateTime startTime { get; } = DateTime.UnixEpoch;
    public DateTime endTime { get; } = DateTime.UnixEpoch;
    public DateTime startTimeAtLatest => endTime.AddSeconds(-minOpenTime);

    public bool IsInStartupTime(DateTime now) => startTime <= now && now < startTimeAtLatest;
    public bool IsEnd(DateTime now) => now > endTime;
}
