namespace Quillet.Engine;

/// <summary>
/// A behaviour on a node. It is created when its node first becomes active, started before its first frame,
/// stepped every frame while it is enabled, and told before it goes. An error in one of these calls is logged
/// and stops nothing else.
/// </summary>
public abstract class Component : EngineObject
{
    private bool enabled = true;
    private bool created;
    private bool started;
    private bool running;

    public Node Node { get; internal set; } = null!;

    /// <summary>Whether it takes part while its node is active.</summary>
    public bool Enabled
    {
        get => enabled;
        set { enabled = value; Refresh(); }
    }

    public override bool ActiveInHierarchy => !Destroyed && Node is { ActiveInHierarchy: true };

    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>Runs at once up to its first wait; ends with this component or when its node is deactivated.</summary>
    public Coroutine StartCoroutine(IEnumerator<Wait> steps) => Stage.Coroutines.Start(this, steps);

    /// <summary>Calls once after so many seconds of game time, if this is still here then.</summary>
    public Coroutine After(float seconds, Action call) => StartCoroutine(Coroutine.Delayed(seconds, call));

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>The window was minimised (true) or came back.</summary>
    protected virtual void OnPause(bool paused) { }
    /// <summary>The window got or lost the keyboard.</summary>
    protected virtual void OnFocus(bool focused) { }
    protected virtual void OnQuit() { }

    /// <summary>Follows the node's activity and the own switch.</summary>
    internal void Refresh()
    {
        if (Destroyed || Node is null) return;
        if (Node.ActiveInHierarchy && !created)
        {
            created = true;
            Guard(OnCreate);
        }
        var wanted = created && enabled && Node.ActiveInHierarchy && !Destroyed;
        if (wanted == running) return;
        running = wanted;
        if (wanted)
        {
            Stage.ActiveComponents.Add(this);
            Guard(OnEnable);
        }
        else
        {
            Stage.ActiveComponents.Remove(this);
            Guard(OnDisable);
        }
    }

    internal void Update()
    {
        try
        {
            if (!started)
            {
                started = true;
                OnStart();
                if (!running) return;
            }
            OnUpdate();
        }
        catch (Exception error) { Fault(error); }
    }

    internal void LateUpdate()
    {
        if (!started) return;
        try { OnLateUpdate(); }
        catch (Exception error) { Fault(error); }
    }

    internal void Notify(AppEvent what, bool value)
    {
        try
        {
            if (what == AppEvent.Pause) OnPause(value);
            else if (what == AppEvent.Focus) OnFocus(value);
            else OnQuit();
        }
        catch (Exception error) { Fault(error); }
    }

    internal override void Remove()
    {
        if (running)
        {
            running = false;
            Stage.ActiveComponents.Remove(this);
            Guard(OnDisable);
        }
        if (Destroyed) return;
        Destroyed = true;
        Stage.Coroutines.StopAll(this);
        if (created) Guard(OnDestroy);
        Node.Forget(this);
    }

    private void Guard(Action call)
    {
        try { call(); }
        catch (Exception error) { Fault(error); }
    }

    private void Fault(Exception error) => Log.Error($"{GetType().Name} on '{Node.Path}' failed: {error.Message}", error);
}

internal enum AppEvent { Pause, Focus, Quit }
