namespace Quillet.Game;

/// <summary>
/// Base class of components that exist once and persist when the scene changes. The first access to <see cref="Instance"/> takes the component of a
/// loaded scene, or creates one on a new node.
/// </summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    private static readonly PerStage<T?> instance_ = new();

    public static T Instance
    {
        get
        {
            if (instance_.Value.OrNull() is { } existing) return existing;
            var instance = FindOrCreate();
            instance_.Value = instance;
            return instance;
        }
    }

    public static T CreateSingleton() => Instance;

    private static T FindOrCreate()
    {
        var found = Stage.World.FindDeep<T>() ?? Stage.Persistent.FindDeep<T>();
        if (found is null) return Stage.Persistent.Add(new Node("SingletonOf" + typeof(T).FullName)).Add<T>();
        if (found.Node.Parent != Stage.Persistent) found.Node.SetParent(Stage.Persistent, keepWorldPosition: true);
        return found;
    }
}

/// <summary>Base class of objects that exist once. The first access to <see cref="Instance"/> creates the object, also after <see cref="Dispose"/>.</summary>
public abstract class Singleton<T> : IDisposable where T : Singleton<T>, new()
{
    private static readonly PerStage<T?> instance = new();

    public static T Instance
    {
        get
        {
            if (instance.Value is { } existing) return existing;
            var created = new T();
            instance.Value = created;
            SingletonPool.Add(created);
            return created;
        }
    }

    public virtual void Dispose()
    {
        instance.Value = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>All objects that <see cref="Singleton{T}"/> has created.</summary>
public static class SingletonPool
{
    private static readonly PerStage<List<IDisposable>> TempList = new(static () => []);

    public static void Add(IDisposable singleton) => TempList.Value.Add(singleton);

    /// <summary>Disposes all of them.</summary>
    public static void DisposeAll()
    {
        foreach (var singleton in TempList.Value) singleton.Dispose();
        TempList.Value.Clear();
    }
}
