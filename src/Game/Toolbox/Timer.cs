namespace Quillet.Game;

public static class Timer
{
    /// <summary>
    /// Calls an action once after a delay in seconds of game time. The call is dropped if the owner has been destroyed or is inactive by then. Use
    /// <see cref="TimersManager"/> for calls that must happen even if the owner is inactive.
    /// </summary>
    public static void Schedule(Component? owner, float delay, Action? action)
    {
        if (owner.Exists()) owner.After(delay, () => action?.Invoke());
    }
}
