namespace Quillet.Game;

/// <summary>
/// Runs timers until their owner is destroyed, even if the scene changes. Timers pause while the window is minimised. Setting a timer with the same
/// callback again restarts it. Timers can be set before this component exists, and start when it is created.
/// </summary>
public sealed partial class TimersManager : Component
{
    private static readonly PerStage<List<Entry?>> TimersPerStage = new(static () => []);

    private bool isPaused;

    private static List<Entry?> Timers => TimersPerStage.Value;

    public static void SetTimer(object? owner, float interval, Action? callback) => SetTimer(owner, interval, 1, callback);

    public static void SetLoopableTimer(object? owner, float interval, Action? callback) =>
        SetTimer(owner, interval, TTimer.INFINITE, callback);

    public static void SetTimer(object? owner, float interval, uint loopsCount, Action? callback) =>
        SetTimer(owner, new TTimer(interval, loopsCount, callback));

    /// <summary>Starts a timer. Does nothing if the timer has no callback or no interval.</summary>
    public static void SetTimer(object? owner, TTimer? timer)
    {
        if (owner is null || timer is not { Callback: not null, Interval: > 0 }) return;
        ClearTimer(timer.Callback);
        Timers.Add(new Entry(owner, timer));
    }

    public static void ClearTimer(Action? callback)
    {
        // Only clear the entry here. The list may be in use by `OnUpdate`, which removes empty entries later.
        var index = IndexOf(callback);
        if (index >= 0) Timers[index] = null;
    }

    protected override void OnPause(bool paused) => isPaused = paused;

    protected override void OnUpdate()
    {
        if (isPaused) return;
        var timers = Timers;
        timers.RemoveAll(static entry => entry is null);
        var count = timers.Count;
        for (var i = 0; i < count; i++)
        {
            if (timers[i] is not { } entry) continue;
            if (entry.OwnerExists) Advance(entry.Timer);
            var isFinished = !entry.OwnerExists || entry.Timer.ShouldClear;
            // Only clear the entry if it still contains this timer, because the callback may have changed the list.
            if (isFinished && timers[i] == entry) timers[i] = null;
        }
    }

    /// <summary>Updates a timer. If its callback throws an exception, logs the error, so that the other timers continue.</summary>
    private static void Advance(TTimer timer)
    {
        try { timer.Advance(Stage.Clock.Delta); }
        catch (Exception error) { KeelLog.Log.Exception(error); }
    }

    private static int IndexOf(Action? callback)
    {
        if (callback is null) return -1;
        var timers = Timers;
        for (var i = 0; i < timers.Count; i++)
            if (timers[i]?.Timer.Callback == callback) return i;
        return -1;
    }

    private sealed class Entry(object owner, TTimer timer)
    {
        /// <summary>The owner of the timer. A weak reference, so that the timer doesn't keep the owner in memory.</summary>
        private readonly WeakReference owner = new(owner);

        public TTimer Timer => timer;
        public bool OwnerExists => owner.Target is { } target and not EngineObject { IsDestroyed: true };
    }
}
