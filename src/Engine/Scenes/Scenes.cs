using System.Diagnostics.CodeAnalysis;

namespace Quillet.Engine;

/// <summary>Loads scenes by name. A new scene replaces the loaded ones or is added to them. Scenes are loaded at the start of a frame.</summary>
public sealed class Scenes
{
    /// <summary>The longest <see cref="AnimationTime"/> in seconds. Beyond this, a float is too imprecise for smooth animations.</summary>
    private const double MaxAnimationTime = 4 * 3600;

    /// <summary>How much the progress grows in each frame. It isn't measured, because a scene is created in a single step at the end.</summary>
    private const float ProgressPerFrame = 0.45f;

    private readonly List<(string Name, Func<Node> Build)> registered = [];
    private readonly List<SceneLoad> pending = [];

    /// <summary>The game time at which <see cref="AnimationTime"/> was 0.</summary>
    private double animationStart;

    /// <summary>The name of the current scene. A scene that was loaded in addition to others doesn't count.</summary>
    public string Active { get; private set; } = "";

    /// <summary>
    /// The time for endless animations, in seconds. After some hours, it restarts from 0 with the next scene, because a float would become too
    /// imprecise.
    /// </summary>
    public float AnimationTime => (float)(Stage.Clock.Time - animationStart);

    public IEnumerable<string> Names => registered.Select(scene => scene.Name);

    /// <summary>Raised after a scene was loaded. The arguments are the scene's name, and whether the other scenes stay loaded.</summary>
    public event Action<string, bool>? Loaded;

    /// <summary>Raised after a scene was destroyed. The argument is the scene's name.</summary>
    public event Action<string>? Unloaded;

    /// <summary>Raised if a scene can't be loaded. The argument is the scene's name. The scenes that were loaded before stay.</summary>
    public event Action<string>? Failed;

    /// <param name="build">Creates the scene's nodes each time it is loaded.</param>
    public void Register(string name, Func<Node> build)
    {
        registered.RemoveAll(scene => scene.Name == name);
        registered.Add((name, build));
    }

    public bool Has(string name) => registered.Exists(scene => scene.Name == name);

    /// <summary>Loads a scene by its index. The scenes are numbered in the order in which they were registered.</summary>
    public SceneLoad Load(int index, bool keepOthers = false) => Load(registered[index].Name, keepOthers);

    /// <summary>Loads a scene within the next frames.</summary>
    /// <param name="keepOthers">Whether the loaded scenes stay.</param>
    /// <param name="isHeld">Whether to wait at <see cref="SceneLoad.ReadyProgress"/> until <see cref="SceneLoad.IsHeld"/> is set to false.</param>
    public SceneLoad Load(string name, bool keepOthers = false, bool isHeld = false)
    {
        var load = new SceneLoad(name, keepOthers) { IsHeld = isHeld };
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
        EventInvoker.Notify(Unloaded, listener => listener(name));
    }

    internal void Update()
    {
        for (var i = 0; i < pending.Count; i++)
        {
            var load = pending[i];
            var isReady = load.Progress >= SceneLoad.ReadyProgress;
            if (!isReady) load.Progress = Math.Min(load.Progress + ProgressPerFrame, SceneLoad.ReadyProgress);
            else if (!load.IsHeld) Complete(load);
        }
        pending.RemoveAll(static load => load.IsDone);
    }

    private void Complete(SceneLoad load)
    {
        // The new scene may read Active while it is created. The old scenes are only destroyed if the new one could be created.
        var previous = Active;
        if (!load.KeepsOthers) Active = load.Name;
        if (!TryBuild(load.Name, out var scene))
        {
            Active = previous;
            Fail(load);
            return;
        }
        if (!load.KeepsOthers) UnloadAll();
        Stage.World.Add(scene);
        load.Progress = 1;
        load.IsDone = true;
        EventInvoker.Notify(Loaded, listener => listener(load.Name, load.KeepsOthers));
    }

    private void UnloadAll()
    {
        for (var i = Stage.World.Children.Count - 1; i >= 0; i--)
        {
            var scene = Stage.World.Children[i];
            scene.DestroyNow();
            EventInvoker.Notify(Unloaded, listener => listener(scene.Name));
        }
        Stage.Pictures.ReleaseUnused();
        if (AnimationTime > MaxAnimationTime) animationStart = Stage.Clock.Time;
    }

    /// <summary>Creates a scene's nodes. If that fails, logs the error and returns false.</summary>
    private bool TryBuild(string name, [NotNullWhen(true)] out Node? scene)
    {
        try
        {
            scene = registered.Find(entry => entry.Name == name).Build();
            scene.Name = name;
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"The scene '{name}' failed to load: {error.Message}", error);
            scene = null;
            return false;
        }
    }

    private void Fail(SceneLoad load)
    {
        load.IsDone = true;
        EventInvoker.Notify(Failed, listener => listener(load.Name));
    }
}
