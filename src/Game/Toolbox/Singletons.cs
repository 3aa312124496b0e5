namespace Quillet.Game;

/// <summary>The one component of its type: that of a loaded scene, or else one on a node of its own. It outlives scenes.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    private static readonly PerStage<T?> instance_ = new();

    public static T Instance => instance_.Value.OrNull() ?? (instance_.Value = Keep(Stage.World.FindDeep<T>() ?? Stage.Persistent.FindDeep<T>()));

    public static T CreateSingleton() => Instance;

    private static T Keep(T? found)
    {
        if (found is null) return Stage.Persistent.Add(new Node("SingletonOf" + typeof(T).FullName)).Add<T>();
        if (found.Node.Parent != Stage.Persistent) found.Node.SetParent(Stage.Persistent, keepPlace: true);
        return found;
    }
}

/// <summary>The one object of its type, made when it is first asked for; after <see cref="Dispose"/> the next one is.</summary>
public abstract class Singleton<T> : IDisposable where T : Singleton<T>, new()
{
    private static readonly PerStage<T?> instance = new();

    public static T Instance
    {
        get
        {
            if (instance.Value is { } made) return made;
            instance.Value = made = new T();
            SingletonPool.Add(made);
            return made;
        }
    }

    public virtual void Dispose()
    {
        instance.Value = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>Every plain singleton made so far.</summary>
public static class SingletonPool
{
    private static readonly PerStage<List<IDisposable>> TempList = new(static () => []);

    public static void Add(IDisposable singleton) => TempList.Value.Add(singleton);

    public static void Clear()
    {
        foreach (var singleton in TempList.Value) singleton.Dispose();
        TempList.Value.Clear();
    }
}
