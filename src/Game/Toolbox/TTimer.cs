namespace Quillet.Game;

/// <summary>A timer that calls back after each interval, for a number of times or forever.</summary>
/// <param name="interval">In seconds.</param>
/// <param name="loopsCount">The number of calls; <see cref="INFINITE"/> for no limit.</param>
public sealed class TTimer(float interval, uint loopsCount, Action? callback)
{
    public const uint INFINITE = uint.MaxValue;

    /// <summary>Reported as the duration of a timer without a limit.</summary>
    private const float InfiniteDuration = 4294967296f;

    /// <summary>A double, since adding a frame's time to a float has no effect any more after some days.</summary>
    private double exactElapsedTime;

    public float Interval { get; } = Math.Max(interval, 0);
    public uint LoopsCount { get; } = Math.Max(loopsCount, 1);
    public Action? Callback => callback;
    public bool IsPaused { get; set; }
    public uint CurrentLoopsCount { get; private set; }
    public uint RemainingLoopsCount => LoopsCount - CurrentLoopsCount;

    public float ElapsedTime => (float)exactElapsedTime;
    public float CurrentCycleElapsedTime => (float)CycleTime;
    public float CurrentCycleRemainingTime => (float)Math.Max(0, Interval - CycleTime);
    public float Duration => LoopsCount == INFINITE ? InfiniteDuration : Interval * LoopsCount;
    public float RemainingTime => LoopsCount == INFINITE ? InfiniteDuration : (float)Math.Max(0, (double)Interval * LoopsCount - exactElapsedTime);

    /// <summary>Whether the timer has ended. Counts calls instead of time, since calls may still be due after a long frame.</summary>
    public bool ShouldClear => Callback is null || (LoopsCount != INFINITE && CurrentLoopsCount >= LoopsCount);

    private double CycleTime => exactElapsedTime - (double)Interval * CurrentLoopsCount;

    /// <summary>Adds a frame's time. Calls back at most once per frame; if more calls are due after a long frame, they follow in the next frames.</summary>
    public void Advance(float seconds)
    {
        if (IsPaused || ShouldClear) return;
        exactElapsedTime += seconds;
        if (CycleTime <= Interval) return;
        CurrentLoopsCount++;
        Callback!();
    }
}
