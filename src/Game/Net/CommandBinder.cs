namespace Quillet.Game;

public enum GameEvent
{
    ReqestGift = 15,
    SalePopup = 18,
    Login = 33,
}

/// <summary>An action that runs when a <see cref="GameEvent"/> is dispatched.</summary>
public interface ICommand
{
    /// <summary>The argument that was passed to <see cref="CommandBinder.DispatchBinding"/>.</summary>
    object? Argument { get; set; }

    void Initialize() { }
    void Execute();
    void Release() { }
}

/// <summary>Assigns a command to each event. When an event is dispatched, its command runs.</summary>
public static partial class CommandBinder
{
    private static readonly PerStage<Dictionary<GameEvent, ICommand>> Commands = new(static () => []);

    public static void AddBinding<T>(GameEvent gameEvent) where T : ICommand, new()
    {
        var command = new T();
        command.Initialize();
        Commands.Value[gameEvent] = command;
    }

    public static void RemoveBinding(GameEvent gameEvent)
    {
        if (Commands.Value.Remove(gameEvent, out var command)) command.Release();
    }

    public static void DispatchBinding(GameEvent gameEvent, object? argument = null)
    {
        if (!Commands.Value.TryGetValue(gameEvent, out var command)) return;
        try
        {
            command.Argument = argument;
            command.Execute();
        }
        catch (Exception error) { Log.Error($"The command for {gameEvent} failed: {error.Message}", error); }
    }
}
