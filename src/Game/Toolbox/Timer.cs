namespace Quillet.Game;

public static class Timer
{
    /// <summary>
    /// Calls an action once after a delay, in seconds of game time. The action isn't called if the owner is destroyed or inactive at that time; use
    /// <see cref="TimersManager"/> to call it even if the owner is inactive.
    /// </summary>
    public static void Schedule(Component? owner, float delay, Action? action)
    {
        if (owner.Exists()) owner.After(delay, () => action?.Invoke());
    }
}
