namespace Quillet.Engine;

/// <summary>The game's only source of time: frame time, the player's local time and the server's time.</summary>
public sealed class Clock
{
    /// <summary>The time of day when <see cref="RealTime"/> was 0. Only used by a deterministic clock.</summary>
    private DateTimeOffset startTime;

    /// <summary>Difference to the computer's clock. Only used by a clock that isn't deterministic.</summary>
    private TimeSpan systemOffset;

    private TimeSpan serverOffset;
    private DateTimeOffset lastFrameTime;

    /// <summary>What <see cref="UtcNow"/> returns during <see cref="RunInPast"/>; null otherwise.</summary>
    private DateTimeOffset? pastTime;

    /// <param name="start">The time of day to start with; null for the computer's.</param>
    /// <param name="isDeterministic">Whether the time of day advances with the frames only, so that tests and robots always run the same.</param>
    public Clock(DateTimeOffset? start = null, bool isDeterministic = false)
    {
        IsDeterministic = isDeterministic;
        startTime = (start ?? DateTimeOffset.UtcNow).ToUniversalTime();
        systemOffset = startTime - DateTimeOffset.UtcNow;
        lastFrameTime = UtcNow;
    }

    public bool IsDeterministic { get; }

    /// <summary>Seconds of game time since the last frame.</summary>
    public float Delta { get; private set; }

    /// <summary>Seconds since the last frame, regardless of <see cref="Scale"/>.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds since the start, regardless of <see cref="Scale"/>.</summary>
    public double RealTime { get; private set; }

    /// <summary>The number of the current frame.</summary>
    public long Frame { get; private set; }

    /// <summary>How fast game time passes: 1 is normal, 0 stops it.</summary>
    public float Scale { get; set; } = 1;

    public TimeZoneInfo TimeZone { get; set; } = TimeZoneInfo.Local;

    public DateTimeOffset UtcNow
    {
        get
        {
            if (pastTime is { } time) return time;
            return IsDeterministic ? startTime + TimeSpan.FromSeconds(RealTime) : DateTimeOffset.UtcNow + systemOffset;
        }
    }

    /// <summary>The player's local time.</summary>
    public DateTime Now => TimeZoneInfo.ConvertTime(UtcNow, TimeZone).DateTime;

    /// <summary>
    /// The server's time, set whenever the server reports it. Until then it equals the computer's time. It also advances while there are no frames,
    /// in a minimised window or while the computer sleeps.
    /// </summary>
    public DateTimeOffset ServerNow
    {
        get => UtcNow + serverOffset;
        set => serverOffset = value - UtcNow;
    }

    /// <summary>Changes the time of day. Unlike <see cref="SkipAhead"/>, this doesn't look as if the player had been away.</summary>
    public void SetNow(DateTimeOffset now)
    {
        lastFrameTime += now - UtcNow;
        SkipAhead(now - UtcNow);
    }

    /// <summary>Lets time pass without a frame, as if the computer had slept. With a negative time, the clock is put back.</summary>
    public void SkipAhead(TimeSpan time)
    {
        startTime += time;
        systemOffset += time;
    }

    internal TimeSpan TimeSinceLastFrame => UtcNow - lastFrameTime;

    internal void RestartFrameTimer() => lastFrameTime = UtcNow;

    /// <summary>
    /// Updates <see cref="TimeZone"/>, in case the computer has moved to another time zone. .NET caches the zone, and reading it anew can take longer
    /// than a frame, so this happens in the background.
    /// </summary>
    internal void RefreshTimeZone()
    {
        if (IsDeterministic) return;
        Task.Run(() =>
        {
            TimeZoneInfo.ClearCachedData();
            var zone = TimeZoneInfo.Local;
            Stage.Post(() => TimeZone = zone);
        });
    }

    /// <summary>Runs an action while <see cref="UtcNow"/> and the times derived from it are set back.</summary>
    internal void RunInPast(TimeSpan timeAgo, Action action)
    {
        pastTime = UtcNow - timeAgo;
        try { action(); }
        finally { pastTime = null; }
    }

    /// <summary>Begins a new frame.</summary>
    internal void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        Delta = seconds * Scale;
        RealTime += RealDelta;
        Time += Delta;
        RestartFrameTimer();
    }
}
