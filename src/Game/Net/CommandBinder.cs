namespace Quillet.Game;

public enum GameEvent
{
    ReqestGift = 15,
    SalePopup = 18,
    Login = 33,
}

/// <summary>An action that any feature can start by its <see cref="GameEvent"/>, without a reference to it.</summary>
public interface ICommand
{
    /// <summary>The argument of the latest <see cref="CommandBinder.DispatchBinding"/>.</summary>
    object? Argument { get; set; }

    void Initialize() { }
    void Execute();
    void Release() { }
}

/// <summary>Binds one command to each event. Events without a command are ignored.</summary>
public static class CommandBinder
{
    private static readonly PerStage<Dictionary<GameEvent, ICommand>> m_Bindings = new(static () => []);

    public static void AddBinding<T>(GameEvent key) where T : ICommand, new()
    {
        var command = new T();
        command.Initialize();
        m_Bindings.Value[key] = command;
    }

    public static void RemoveBinding(GameEvent key)
    {
        if (m_Bindings.Value.Remove(key, out var command)) command.Release();
    }

    public static void DispatchBinding(GameEvent key, object? data = null)
    {
        if (!m_Bindings.Value.TryGetValue(key, out var command)) return;
        try
        {
            command.Argument = data;
            command.Execute();
        }
        catch (Exception error) { Log.Error($"The command for {key} failed: {error.Message}", error); }
    }
}
