/*
 * Answers questions about timers in the shared list Timers. Each query goes through Find, which
 * gets the position from IndexOf. An unknown callback causes no exception but gives a fallback: 0
 * for settings and counts, -1 for times that pass, and false for states.
 */
namespace Quillet.Game;

// Describes and pauses running timers. A timer is identified by its callback.
public sealed partial class TimersManager
{
    /// <summary>
    /// Adds nothing if the owner is null, and skips timers whose interval isn't positive.
    /// </summary>
    public static void AddTimers(object? owner, IEnumerable<TTimer> timers)
    {
        if (owner is null) return;
        foreach (var timer in timers)
            if (timer.Interval > 0) Timers.Add(new Entry(owner, timer));
    }

    public static float GetInterval(Action callback) => Find(callback)?.Interval ?? 0;
    public static uint GetLoopsCount(Action callback) => Find(callback)?.LoopsCount ?? 0;
    public static uint GetCurrentLoopsCount(Action callback) => Find(callback)?.CurrentLoopsCount ?? 0;
    public static uint GetRemainingLoopsCount(Action callback) => Find(callback)?.RemainingLoopsCount ?? 0;
    public static float GetDuration(Action callback) => Find(callback)?.Duration ?? 0;
    /// <summary>
    /// -1 tells a missing timer from a finished one, because RemainingTime itself never falls below
    /// 0.
    /// </summary>
    public static float GetRemainingTime(Action callback) => Find(callback)?.RemainingTime ?? -1;
    public static float GetElapsedTime(Action callback) => Find(callback)?.ElapsedTime ?? -1;
    public static float GetCurrentCycleElapsedTime(Action callback) => Find(callback)?.CurrentCycleElapsedTime ?? -1;
    public static float GetCurrentCycleRemainingTime(Action callback) => Find(callback)?.CurrentCycleRemainingTime ?? -1;
    public static bool IsTimerActive(Action callback) => Find(callback) is not null;
    public static bool IsTimerPaused(Action callback) => Find(callback)?.IsPaused ?? false;

    public static void SetPaused(Action callback, bool isPaused)
    {
        if (Find(callback) is { } timer) timer.IsPaused = isPaused;
    }

    private static TTimer? Find(Action? callback)
    {
        // A negative index means that no timer has this callback. Otherwise the entry there must
        // not be null, as its Timer is read unchecked.
        var index = IndexOf(callback);
        return index >= 0 ? Timers[index]!.Timer : null;
    }
}
