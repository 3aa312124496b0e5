namespace Quillet.Game;

public static class Timer
{
    /// <summary>
    /// Calls once after so many seconds of game time. The call is lost if the owner is gone or inactive by then;
    /// what has to come anyway belongs to <see cref="TimersManager"/>.
    /// </summary>
    public static void Schedule(Component? owner, float delay, Action? task)
    {
        if (owner.Exists()) owner.After(delay, () => task?.Invoke());
    }
}
