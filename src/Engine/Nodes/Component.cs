namespace Quillet.Engine;

/// <summary>
/// A behaviour that is attached to a node. <see cref="OnCreate"/> is called when the node first becomes active, <see cref="OnStart"/> before the first
/// update, and <see cref="OnUpdate"/> in every frame while the component is enabled. Exceptions in these methods are logged and don't affect other
/// components.
/// </summary>
public abstract class Component : EngineObject
{
    private bool enabled = true;
    private bool isCreated;
    private bool isStarted;

    /// <summary>Whether the component is one of the <see cref="Stage.ActiveComponents"/>, which are updated in every frame.</summary>
    private bool isRunning;

    public Node Node { get; internal set; } = null!;

    /// <summary>Whether the component runs while its node is active.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            UpdateActiveState();
        }
    }

    public override bool ActiveInHierarchy => !IsDestroyed && Node is { ActiveInHierarchy: true };

    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>
    /// Starts a coroutine and runs it up to its first wait. The coroutine is stopped when the component is destroyed or its node is deactivated.
    /// </summary>
    public Coroutine StartCoroutine(IEnumerator<Wait> steps) => Stage.Coroutines.Start(this, steps);

    /// <summary>
    /// Calls a method once after some seconds of game time. It isn't called if the component is destroyed or its node deactivated before that.
    /// </summary>
    public Coroutine After(float seconds, Action callback) => StartCoroutine(Coroutine.Delayed(seconds, callback));

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>Called when the window is minimised (true) or restored (false).</summary>
    protected virtual void OnPause(bool paused) { }

    /// <summary>
    /// Called when the window gains (true) or loses (false) the keyboard focus. If the player was away while the window kept the focus, for example
    /// because the computer slept, this is called with false and then with true.
    /// </summary>
    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnQuit() { }

    /// <summary>Creates, enables or disables the component to match <see cref="Enabled"/> and the node's activity.</summary>
    internal void UpdateActiveState()
    {
        if (IsDestroyed || Node is null) return;
        if (Node.ActiveInHierarchy && !isCreated)
        {
            isCreated = true;
            InvokeSafely(OnCreate);
        }
        SetRunning(isCreated && enabled && Node.ActiveInHierarchy && !IsDestroyed);
    }

    private void SetRunning(bool shouldRun)
    {
        if (shouldRun == isRunning) return;
        isRunning = shouldRun;
        if (shouldRun)
        {
            Stage.ActiveComponents.Add(this);
            InvokeSafely(OnEnable);
        }
        else
        {
            Stage.ActiveComponents.Remove(this);
            InvokeSafely(OnDisable);
        }
    }

    internal void Update()
    {
        try
        {
            if (!isStarted)
            {
                isStarted = true;
                OnStart();
                // OnStart may have disabled or destroyed the component.
                if (!isRunning) return;
            }
            OnUpdate();
        }
        catch (Exception error) { LogError(error); }
    }

    internal void LateUpdate()
    {
        // If a component was enabled after all OnUpdate calls of this frame, it starts in the next frame.
        if (!isStarted) return;
        try { OnLateUpdate(); }
        catch (Exception error) { LogError(error); }
    }

    /// <param name="value">The argument of <see cref="OnPause"/> or <see cref="OnFocus"/>.</param>
    internal void Notify(AppEvent appEvent, bool value)
    {
        try
        {
            if (appEvent == AppEvent.Pause) OnPause(value);
            else if (appEvent == AppEvent.Focus) OnFocus(value);
            else OnQuit();
        }
        catch (Exception error) { LogError(error); }
    }

    internal override void DestroyCore()
    {
        SetRunning(false);
        // OnDisable may already have destroyed this component.
        if (IsDestroyed) return;
        IsDestroyed = true;
        Stage.Coroutines.StopAll(this);
        if (isCreated) InvokeSafely(OnDestroy);
        Node.RemoveComponent(this);
    }

    private void InvokeSafely(Action callback)
    {
        try { callback(); }
        catch (Exception error) { LogError(error); }
    }

    private void LogError(Exception error) => Log.Error($"{GetType().Name} on '{Node.Path}' failed: {error.Message}", error);
}

internal enum AppEvent { Pause, Focus, Quit }
