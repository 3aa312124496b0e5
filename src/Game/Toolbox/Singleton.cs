namespace Quillet.Game;

/// <summary>
/// Base class for objects that exist only once. <see cref="Instance"/> creates the object when needed, even after <see cref="Dispose"/>.
/// </summary>
public abstract class Singleton<T> : IDisposable where T : Singleton<T>, new()
{
    private static readonly PerStage<T?> InstancePerStage = new();

    public static T Instance
    {
        get
        {
            if (InstancePerStage.Value is { } existing) return existing;
            var created = new T();
            InstancePerStage.Value = created;
            SingletonPool.Add(created);
            return created;
        }
    }

    public virtual void Dispose()
    {
        InstancePerStage.Value = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>Lists all objects that <see cref="Singleton{T}"/> has created.</summary>
public static class SingletonPool
{
    private static readonly PerStage<List<IDisposable>> SingletonsPerStage = new(static () => []);

    public static void Add(IDisposable singleton) => SingletonsPerStage.Value.Add(singleton);

    /// <summary>Disposes all singletons. The next access to one of them creates a new object.</summary>
    public static void DisposeAll()
    {
        foreach (var singleton in SingletonsPerStage.Value) singleton.Dispose();
        SingletonsPerStage.Value.Clear();
    }
}
