namespace Quillet.Game;

// Further methods for the assigned commands.
public static partial class CommandBinder
{
    /// <summary>Removes all commands without releasing them.</summary>
    public static void RemoveAllBinding() => Commands.Value.Clear();

    public static ICommand? ResolveBinding(GameEvent gameEvent) => Commands.Value.GetValueOrDefault(gameEvent);
}
