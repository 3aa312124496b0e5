namespace Quillet.Game;

public enum GameEvent
{
    ReqestGift = 15,
    SalePopup = 18,
    Login = 33,
}

/// <summary>Something that any feature can ask for by its event.</summary>
public interface ICommand
{
    /// <summary>What the latest dispatch gave along.</summary>
    object? Data { get; set; }
    void Initilize() { }
    void Execute();
    void Release() { }
}

/// <summary>One command for each event; an event without one does nothing.</summary>
public static class CommandBinder
{
    private static readonly PerStage<Dictionary<GameEvent, ICommand>> m_Bindings = new(static () => []);

    public static void AddBinding<T>(GameEvent key) where T : ICommand, new()
    {
        var command = new T();
        command.Initilize();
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
            command.Data = data;
            command.Execute();
        }
        catch (Exception error) { Log.Error($"The command for {key} failed: {error.Message}", error); }
    }
}
