namespace Quillet.Engine;

/// <summary>The one clock: the frame's time, the computer's local time and the server's.</summary>
public sealed class Clock
{
    private DateTimeOffset origin;
    private TimeSpan shift, serverAhead;
    /// <summary>The time of day in the last frame.</summary>
    private DateTimeOffset seen;
    private DateTimeOffset? held;

    /// <param name="start">What time it is now; the computer's own time if left out.</param>
    /// <param name="steady">The time of day moves only with the frames, as tests and robots want it.</param>
    public Clock(DateTimeOffset? start = null, bool steady = false)
    {
        IsDeterministic = steady;
        origin = (start ?? DateTimeOffset.UtcNow).ToUniversalTime();
        shift = origin - DateTimeOffset.UtcNow;
        seen = UtcNow;
    }

    public bool IsDeterministic { get; }

    /// <summary>Seconds of game time since the last frame.</summary>
    public float Delta { get; private set; }
    /// <summary>The same, whatever the time scale.</summary>
    public float RealDelta { get; private set; }
    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }
    public double RealTime { get; private set; }
    public long Frame { get; private set; }
    public float Scale { get; set; } = 1;

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;
    public DateTimeOffset UtcNow => held is { } moment ? moment : IsDeterministic ? origin + TimeSpan.FromSeconds(RealTime) : DateTimeOffset.UtcNow + shift;
    /// <summary>The time on the player's wall.</summary>
    public DateTime Now => TimeZoneInfo.ConvertTime(UtcNow, Zone).DateTime;

    /// <summary>
    /// The server's time as it was told last; the computer's until then. Like that it goes on while no frame comes, in a minimised window or on
    /// a computer that sleeps.
    /// </summary>
    public DateTimeOffset ServerNow
    {
        get => UtcNow + serverAhead;
        set => serverAhead = value - UtcNow;
    }

    /// <summary>Moves the time of day, as a player does who sets the computer's clock.</summary>
    public void SetNow(DateTimeOffset now)
    {
        seen += now - UtcNow;
        SkipAhead(now - UtcNow);
    }

    /// <summary>Lets time pass without a frame.</summary>
    public void SkipAhead(TimeSpan time)
    {
        origin += time;
        shift += time;
    }

    /// <summary>How long no frame has come.</summary>
    internal TimeSpan TimeSinceLastFrame => UtcNow - seen;

    internal void RestartFrameTimer() => seen = UtcNow;

    /// <summary>
    /// A computer that travels changes its zone, and the framework remembers the one of the start.
    /// To look again can take longer than a frame.
    /// </summary>
    internal void RefreshTimeZone()
    {
        if (!IsDeterministic) Task.Run(() =>
        {
            TimeZoneInfo.ClearCachedData();
            var zone = TimeZoneInfo.Local;
            Stage.Post(() => Zone = zone);
        });
    }

    /// <summary>Calls something as if it were still so long ago.</summary>
    internal void RunInPast(TimeSpan time, Action call)
    {
        held = UtcNow - time;
        try { call(); }
        finally { held = null; }
    }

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
