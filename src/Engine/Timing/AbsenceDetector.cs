namespace Quillet.Engine;

/// <summary>Notices that the player was away for long while the window kept the focus, because the computer slept or nobody used it.</summary>
internal sealed class AbsenceDetector
{
    /// <summary>If two frames are further apart than this, the computer was asleep.</summary>
    private static readonly TimeSpan SleepThreshold = TimeSpan.FromMinutes(1);

    /// <summary>If there is no input for longer than this, the player was away from the computer.</summary>
    private static readonly TimeSpan IdleThreshold = TimeSpan.FromMinutes(10);

    /// <summary>The <see cref="Clock.RealTime"/> of the player's last input.</summary>
    private double lastInputTime;

    /// <summary>Forgets how long the player has been away, so that the same absence isn't reported again.</summary>
    public void Restart()
    {
        Stage.Clock.RestartFrameTimer();
        lastInputTime = Stage.Clock.RealTime;
    }

    /// <summary>
    /// Returns how long the player was away before this frame; null if the player wasn't. Must be called in each frame. The absence is negative if the
    /// computer's clock was set back.
    /// </summary>
    public TimeSpan? FindAbsence()
    {
        var absence = Stage.Clock.TimeSinceLastFrame;
        if (Stage.Input.HasNewInput)
        {
            var idleTime = TimeSpan.FromSeconds(Stage.Clock.RealTime - lastInputTime);
            if (absence.Duration() < SleepThreshold && idleTime > IdleThreshold) absence = idleTime;
            lastInputTime = Stage.Clock.RealTime;
        }
        return absence.Duration() < SleepThreshold ? null : absence;
    }
}
