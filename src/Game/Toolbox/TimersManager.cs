namespace Quillet.Game;

/// <summary>
/// Timers that outlive scenes but not their owners, known by what they call: setting a callback again restarts its
/// timer. They stand still while the window is minimised. They can be set before this component exists, and run
/// once it does.
/// </summary>
public sealed class TimersManager : Component
{
    private static readonly PerStage<List<Entry?>> m_Timers = new(static () => []);

    private bool m_bPaused;

    private static List<Entry?> Timers => m_Timers.Value;

    public static void SetTimer(object? owner, float interval, Action? callback) => SetTimer(owner, interval, 1, callback);
    public static void SetTimer(object? owner, float interval, uint loopsCount, Action? callback) =>
        SetTimer(owner, new TTimer(interval, loopsCount, callback));
    public static void SetLoopableTimer(object? owner, float interval, Action? callback) =>
        SetTimer(owner, interval, TTimer.INFINITE, callback);

    public static void SetTimer(object? owner, TTimer? timer)
    {
        if (owner is null || timer is not { Callback: not null, Interval: > 0 }) return;
        ClearTimer(timer.Callback);
        Timers.Add(new Entry(owner, timer));
    }

    public static void AddTimers(object? owner, IEnumerable<TTimer> timers)
    {
        if (owner is null) return;
        foreach (var timer in timers)
            if (timer.Interval > 0) Timers.Add(new Entry(owner, timer));
    }

    public static void ClearTimer(Action? callback)
    {
        // Left as a hole, since the table may be in the middle of a walk.
        var at = IndexOf(callback);
        if (at >= 0) Timers[at] = null;
    }

    public static float Interval(Action callback) => Find(callback)?.Interval ?? 0;
    public static uint LoopsCount(Action callback) => Find(callback)?.LoopsCount ?? 0;
    public static uint CurrentLoopsCount(Action callback) => Find(callback)?.CurrentLoopsCount ?? 0;
    public static uint RemainingLoopsCount(Action callback) => Find(callback)?.RemainingLoopsCount ?? 0;
    public static float Duration(Action callback) => Find(callback)?.Duration ?? 0;
    public static float RemainingTime(Action callback) => Find(callback)?.RemainingTime ?? -1;
    public static float ElapsedTime(Action callback) => Find(callback)?.ElapsedTime ?? -1;
    public static float CurrentCycleElapsedTime(Action callback) => Find(callback)?.CurrentCycleElapsedTime ?? -1;
    public static float CurrentCycleRemainingTime(Action callback) => Find(callback)?.CurrentCycleRemainingTime ?? -1;
    public static bool IsTimerActive(Action callback) => Find(callback) is not null;
    public static bool IsTimerPaused(Action callback) => Find(callback)?.IsPaused ?? false;

    public static void SetPaused(Action callback, bool pause)
    {
        if (Find(callback) is { } timer) timer.IsPaused = pause;
    }

    protected override void OnPause(bool paused) => m_bPaused = paused;

    protected override void OnUpdate()
    {
        if (m_bPaused) return;
        var timers = Timers;
        timers.RemoveAll(static entry => entry is null);
        var count = timers.Count;
        for (var i = 0; i < count; i++)
        {
            if (timers[i] is not { } entry) continue;
            if (entry.OwnerLives) Advance(entry.Timer);
            if ((!entry.OwnerLives || entry.Timer.ShouldClear) && timers[i] == entry) timers[i] = null;
        }
    }

    /// <summary>A fault in what one timer calls takes no time from the others.</summary>
    private static void Advance(TTimer timer)
    {
        try { timer.Advance(Stage.Clock.Delta); }
        catch (Exception error) { KeelLog.Log.Exception(error); }
    }

    private static TTimer? Find(Action? callback) => IndexOf(callback) is var at and >= 0 ? Timers[at]!.Timer : null;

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
        private readonly WeakReference owner = new(owner);

        public TTimer Timer => timer;
        public bool OwnerLives => owner.Target is { } target and not EngineObject { Destroyed: true };
    }
}
