namespace Quillet.Engine;

/// <summary>The game's only source of time: frame time, the player's local time and the server's time.</summary>
public sealed class Clock
{
    /// <summary>The difference between <see cref="UtcNow"/> and the <see cref="BaseTime"/>.</summary>
    private TimeSpan offset;

    /// <summary>The difference between <see cref="ServerNow"/> and <see cref="UtcNow"/>.</summary>
    private TimeSpan serverOffset;

    /// <summary>The date and time at which the last frame began.</summary>
    private DateTimeOffset lastFrameTime;

    /// <summary>The time that <see cref="UtcNow"/> returns during <see cref="RunInPast"/>; null at all other times.</summary>
    private DateTimeOffset? pastTime;

    /// <param name="start">The date and time to start with; null for the computer's.</param>
    /// <param name="isDeterministic">Whether the date and time advance with the frames only, so that tests and robots always run the same.</param>
    public Clock(DateTimeOffset? start = null, bool isDeterministic = false)
    {
        IsDeterministic = isDeterministic;
        offset = (start ?? DateTimeOffset.UtcNow).ToUniversalTime() - BaseTime;
        lastFrameTime = UtcNow;
    }

    public bool IsDeterministic { get; }

    // ---- frame time ----

    /// <summary>Seconds of game time since the last frame.</summary>
    public float Delta { get; private set; }

    /// <summary>Seconds of real time since the last frame. <see cref="Scale"/> has no influence on them.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds of real time since the start. <see cref="Scale"/> has no influence on them.</summary>
    public double RealTime { get; private set; }

    /// <summary>The number of the current frame.</summary>
    public long Frame { get; private set; }

    /// <summary>How fast game time passes: 1 is normal, 0 stops it.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Begins a new frame and advances the time.</summary>
    internal void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        Delta = seconds * Scale;
        RealTime += RealDelta;
        Time += Delta;
        RestartFrameTimer();
    }

    // ---- date and time ----

    public TimeZoneInfo TimeZone { get; set; } = TimeZoneInfo.Local;

    public DateTimeOffset UtcNow => pastTime ?? BaseTime + offset;

    /// <summary>The player's local time.</summary>
    public DateTime Now => TimeZoneInfo.ConvertTime(UtcNow, TimeZone).DateTime;

    /// <summary>
    /// The server's time. Until the server has reported it, this is the computer's time. It also advances while the window is minimised or the
    /// computer sleeps.
    /// </summary>
    public DateTimeOffset ServerNow
    {
        get => UtcNow + serverOffset;
        set => serverOffset = value - UtcNow;
    }

    /// <summary>The computer's time. A deterministic clock uses a time that advances with the frames only.</summary>
    private DateTimeOffset BaseTime => IsDeterministic ? DateTimeOffset.UnixEpoch + TimeSpan.FromSeconds(RealTime) : DateTimeOffset.UtcNow;

    /// <summary>
    /// Changes the date and time. The game doesn't take this for an absence of the player, as it would after <see cref="SkipAhead"/>.
    /// </summary>
    public void SetNow(DateTimeOffset now)
    {
        var change = now - UtcNow;
        lastFrameTime += change;
        SkipAhead(change);
    }

    /// <summary>Moves the date and time forward without a frame, as if the computer had slept. A negative time sets the clock back.</summary>
    public void SkipAhead(TimeSpan time) => offset += time;

    /// <summary>
    /// Updates <see cref="TimeZone"/>, in case the player has travelled to another time zone. This runs in the background, because it can take longer
    /// than a frame.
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

    /// <summary>Runs an action as if it happened some time ago: <see cref="UtcNow"/> and the times derived from it return an earlier time.</summary>
    internal void RunInPast(TimeSpan timeAgo, Action action)
    {
        pastTime = UtcNow - timeAgo;
        try { action(); }
        finally { pastTime = null; }
    }

    // ---- absence of the player ----

    internal TimeSpan TimeSinceLastFrame => UtcNow - lastFrameTime;

    internal void RestartFrameTimer() => lastFrameTime = UtcNow;
}
