namespace Quillet.Desktop.Robots;

/// <summary>Measures for how long nothing has changed in the game, to notice that it is stuck.</summary>
internal sealed class IdleTimer
{
    private object? lastState;
    private double lastChangeTime;

    /// <param name="state">Everything that changes while the game isn't stuck, such as the open dialog and the player's progress.</param>
    /// <param name="time">The current time, in seconds.</param>
    public void Update(object state, double time)
    {
        if (state.Equals(lastState)) return;
        lastState = state;
        lastChangeTime = time;
    }

    /// <summary>Returns for how many seconds the state has been the same.</summary>
    public double GetIdleDuration(double time) => lastState is null ? 0 : time - lastChangeTime;
}
