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
