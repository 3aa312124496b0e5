namespace Quillet.Engine;

/// <summary>The scenes by name. One is loaded in place of the others or on top of them, at the start of a frame.</summary>
public sealed class Scenes
{
    /// <summary>In seconds. Up to here they move everything smoothly.</summary>
    private const double Long = 4 * 3600;

    private readonly List<(string Name, Func<Node> Build)> known = [];
    private readonly List<SceneLoad> pending = [];
    private double counted;

    /// <summary>The name of the scene that was loaded last in place of the others.</summary>
    public string Active { get; private set; } = "";
    /// <summary>
    /// For what sways and drifts: goes on from scene to scene, and begins anew with one that comes after hours. The seconds of a game that is never
    /// closed would soon be too many for it.
    /// </summary>
    public float AnimationTime => (float)(Stage.Clock.Time - counted);
    public IEnumerable<string> Names => known.Select(scene => scene.Name);

    /// <summary>A scene stands: its name, and whether it came on top of others.</summary>
    public event Action<string, bool>? Loaded;
    public event Action<string>? Unloaded;
    /// <summary>A scene can't be made. Those before it stay.</summary>
    public event Action<string>? Failed;

    public void Register(string name, Func<Node> build)
    {
        known.RemoveAll(scene => scene.Name == name);
        known.Add((name, build));
    }

    public bool Has(string name) => known.Exists(scene => scene.Name == name);

    public SceneLoad Load(int index, bool onTop = false) => Load(known[index].Name, onTop);

    /// <summary>Loads in the next frames. Held, it stops at 0.9 until it is let go.</summary>
    public SceneLoad Load(string name, bool onTop = false, bool held = false)
    {
        var load = new SceneLoad(name, onTop) { Held = held };
        if (Has(name)) pending.Add(load);
        else
        {
            Log.Error($"There is no scene '{name}'");
            Fail(load);
        }
        return load;
    }

    public void Unload(string name)
    {
        if (Stage.World.Find(name) is not { } scene) return;
        scene.DestroyNow();
        Listeners.Notify(Unloaded, listener => listener(name));
    }

    internal void Update()
    {
        for (var i = 0; i < pending.Count; i++)
        {
            var load = pending[i];
            if (load.Progress < SceneLoad.Ready) load.Progress = Math.Min(load.Progress + 0.45f, SceneLoad.Ready);
            else if (!load.Held) Enter(load);
        }
        pending.RemoveAll(static load => load.IsDone);
    }

    private void Enter(SceneLoad load)
    {
        var before = Active;
        if (!load.OnTop) Active = load.Name;
        if (Make(load.Name) is not { } scene)
        {
            Active = before;
            Fail(load);
            return;
        }
        if (!load.OnTop)
        {
            for (var i = Stage.World.Children.Count - 1; i >= 0; i--)
            {
                var old = Stage.World.Children[i];
                old.DestroyNow();
                Listeners.Notify(Unloaded, listener => listener(old.Name));
            }
            Stage.Pictures.ReleaseUnused();
            if (AnimationTime > Long) counted = Stage.Clock.Time;
        }
        Stage.World.Add(scene);
        load.Progress = 1;
        load.IsDone = true;
        Listeners.Notify(Loaded, listener => listener(load.Name, load.OnTop));
    }

    /// <summary>Before the old scenes go, so that there is always one to look at.</summary>
    private Node? Make(string name)
    {
        try
        {
            var scene = known.Find(scene => scene.Name == name).Build();
            scene.Name = name;
            return scene;
        }
        catch (Exception error)
        {
            Log.Error($"The scene '{name}' failed to load: {error.Message}", error);
            return null;
        }
    }

    private void Fail(SceneLoad load)
    {
        load.IsDone = true;
        Listeners.Notify(Failed, listener => listener(load.Name));
    }
}

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad(string name, bool onTop) : IWaitable
{
    /// <summary>How far a held one comes.</summary>
    public const float Ready = 0.9f;

    public string Name => name;
    public bool OnTop => onTop;
    public float Progress { get; internal set; }
    /// <summary>Whether it waits before its last step.</summary>
    public bool Held { get; set; }
    public bool IsDone { get; internal set; }
}
