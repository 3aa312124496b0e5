using System.Diagnostics.CodeAnalysis;

namespace Quillet.Engine;

/// <summary>
/// Registers scenes by name and loads them, either in place of the loaded ones or in addition to them. Scenes are loaded at the start of a frame.
/// </summary>
public sealed class Scenes
{
    /// <summary>In seconds. For a longer <see cref="AnimationTime"/>, a float is too coarse to animate smoothly.</summary>
    private const double MaxAnimationTime = 4 * 3600;

    private const float ProgressPerFrame = 0.45f;

    private readonly List<(string Name, Func<Node> Build)> registered = [];
    private readonly List<SceneLoad> pending = [];

    /// <summary>The game time at which <see cref="AnimationTime"/> was 0.</summary>
    private double animationStart;

    /// <summary>The name of the last scene that replaced the others.</summary>
    public string Active { get; private set; } = "";

    /// <summary>
    /// Seconds of game time, for endless animations. After some hours, the time restarts from 0 with the next scene, because a float would become too
    /// imprecise.
    /// </summary>
    public float AnimationTime => (float)(Stage.Clock.Time - animationStart);

    public IEnumerable<string> Names => registered.Select(scene => scene.Name);

    /// <summary>Raised after a scene was loaded, with the scene's name and whether the other scenes stay loaded.</summary>
    public event Action<string, bool>? Loaded;

    /// <summary>Raised with a scene's name after it was destroyed.</summary>
    public event Action<string>? Unloaded;

    /// <summary>Raised with a scene's name if it can't be loaded. The scenes that were loaded before stay.</summary>
    public event Action<string>? Failed;

    /// <param name="build">Creates the scene's nodes each time it is loaded.</param>
    public void Register(string name, Func<Node> build)
    {
        registered.RemoveAll(scene => scene.Name == name);
        registered.Add((name, build));
    }

    public bool Has(string name) => registered.Exists(scene => scene.Name == name);

    /// <summary>Loads a scene by its place in the order of registration.</summary>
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
            if (load.Progress < SceneLoad.ReadyProgress) load.Progress = Math.Min(load.Progress + ProgressPerFrame, SceneLoad.ReadyProgress);
            else if (!load.IsHeld) Complete(load);
        }
        pending.RemoveAll(static load => load.IsDone);
    }

    private void Complete(SceneLoad load)
    {
        // The new scene may read Active while it is built. The old scenes stay until that has succeeded.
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

    /// <summary>Creates a scene's nodes. An error is logged.</summary>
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
