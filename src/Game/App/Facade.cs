namespace Quillet.Game;

/// <summary>Stores the game's managers by name. They continue to exist when the scene changes.</summary>
public partial class Facade
{
    private static readonly PerStage<Dictionary<string, Component>> Managers = new(static () => []);
    private static readonly PerStage<Node> GameManagerPerStage =
        new(static () => Stage.Persistent.Find("GameManager") ?? Stage.Persistent.Add(new Node("GameManager")));

    public static Node AppGameManager => GameManagerPerStage.Value;

    /// <summary>Returns the manager with the given name. Creates it if it doesn't exist yet.</summary>
    public T AddManager<T>(string name) where T : Component, new()
    {
        if (GetManager<T>(name) is { } registered) return registered;
        var manager = AppGameManager.Add<T>();
        Managers.Value[name] = manager;
        return manager;
    }

    public T? GetManager<T>(string name) where T : Component =>
        Managers.Value.TryGetValue(name, out var manager) ? (T)manager : null;
}
