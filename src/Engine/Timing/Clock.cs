namespace Quillet.Engine;

/// <summary>The one clock: the frame's time, the computer's local time and the server's.</summary>
public sealed class Clock
{
    private DateTimeOffset origin;
    private TimeSpan shift;
    private TimeSpan? serverAhead;

    /// <param name="start">What time it is now; the computer's own time if left out.</param>
    /// <param name="steady">The time of day moves only with the frames, as tests and robots want it.</param>
    public Clock(DateTimeOffset? start = null, bool steady = false)
    {
        Steady = steady;
        origin = start ?? DateTimeOffset.UtcNow;
        shift = origin - DateTimeOffset.UtcNow;
    }

    public bool Steady { get; }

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
    public DateTimeOffset UtcNow => Steady ? origin + TimeSpan.FromSeconds(RealTime) : DateTimeOffset.UtcNow + shift;
    /// <summary>The time on the player's wall.</summary>
    public DateTime Now => TimeZoneInfo.ConvertTime(UtcNow, Zone).DateTime;

    /// <summary>The server's time, once it has told it.</summary>
    public DateTimeOffset? Server => UtcNow + serverAhead;

    public void SetServer(DateTimeOffset now) => serverAhead = now - UtcNow;

    /// <summary>Moves the time of day, as a player does who sets the computer's clock.</summary>
    public void SetNow(DateTimeOffset now)
    {
        var by = now - UtcNow;
        origin += by;
        shift += by;
        serverAhead -= by;
    }

    internal void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        Delta = seconds * Scale;
        RealTime += RealDelta;
        Time += Delta;
    }
}
