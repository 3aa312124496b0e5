namespace Quillet.Desktop.Robots;

/// <summary>Measures for how long nothing has changed in the game, to notice that it is stuck.</summary>
internal sealed class IdleTimer
{
    private object? lastState;
    private double lastChangeTime;

    /// <summary>How long the state had been the same when it was last updated, in seconds.</summary>
    public double IdleDuration { get; private set; }

    /// <param name="state">Everything that changes while the game isn't stuck, such as the open dialog and the player's progress.</param>
    /// <param name="time">The current time, in seconds.</param>
    public void Update(object state, double time)
    {
        if (!state.Equals(lastState))
        {
            lastState = state;
            lastChangeTime = time;
        }
        IdleDuration = time - lastChangeTime;
    }
}
