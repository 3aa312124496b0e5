namespace Quillet.Game;

/// <summary>A timer that calls a method repeatedly.</summary>
/// <param name="interval">The time between two calls, in seconds.</param>
/// <param name="loopsCount">The number of calls; <see cref="INFINITE"/> for no limit.</param>
public sealed partial class TTimer(float interval, uint loopsCount, Action? callback)
{
    public const uint INFINITE = uint.MaxValue;

    /// <summary>
    /// The elapsed time in seconds. A double, because a float becomes too imprecise after some days to add the short time of a frame.
    /// </summary>
    private double exactElapsedTime;

    public float Interval { get; } = Math.Max(interval, 0);
    public uint LoopsCount { get; } = Math.Max(loopsCount, 1);
    public Action? Callback => callback;
    public bool IsPaused { get; set; }
    public uint CurrentLoopsCount { get; private set; }

    /// <summary>
    /// Whether the timer has made all its calls and can be removed. Only the number of calls counts, not the time, because some calls may still be
    /// due after a long frame.
    /// </summary>
    public bool ShouldClear => Callback is null || (LoopsCount != INFINITE && CurrentLoopsCount >= LoopsCount);

    private double CycleTime => exactElapsedTime - (double)Interval * CurrentLoopsCount;

    /// <summary>
    /// Moves the timer forward by the time of a frame. The callback is called at most once per frame, so missed calls follow in the next frames.
    /// </summary>
    public void Advance(float seconds)
    {
        if (IsPaused || ShouldClear) return;
        exactElapsedTime += seconds;
        if (CycleTime <= Interval) return;
        CurrentLoopsCount++;
        Callback!();
    }
}
