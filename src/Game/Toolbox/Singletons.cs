namespace Quillet.Game;

/// <summary>
/// Base class for components that exist only once. The first access to <see cref="Instance"/> creates the component, unless a scene already contains
/// it. It continues to exist when the scene changes.
/// </summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    private static readonly PerStage<T?> InstancePerStage = new();

    public static T Instance
    {
        get
        {
            if (InstancePerStage.Value.OrNull() is { } existing) return existing;
            var instance = FindOrCreate();
            InstancePerStage.Value = instance;
            return instance;
        }
    }

    /// <summary>Creates the component if it doesn't exist yet.</summary>
    public static T CreateSingleton() => Instance;

    private static T FindOrCreate()
    {
        var found = Stage.World.FindDeep<T>() ?? Stage.Persistent.FindDeep<T>();
        if (found is null) return Stage.Persistent.Add(new Node("SingletonOf" + typeof(T).FullName)).Add<T>();
        if (found.Node.Parent != Stage.Persistent) found.Node.SetParent(Stage.Persistent, keepWorldPosition: true);
        return found;
    }
}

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
