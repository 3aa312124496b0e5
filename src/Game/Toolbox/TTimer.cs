namespace Quillet.Game;

/// <summary>A timer that calls after each interval, so many times or without end.</summary>
public sealed class TTimer(float interval, uint loopsCount, Action? callback)
{
    public const uint INFINITE = uint.MaxValue;

    private const float Endless = 4294967296f;

    // In double precision: an endless timer would stand still after some days in single.
    private double m_ElapsedTime;

    public float Interval { get; } = Math.Max(interval, 0);
    public uint LoopsCount { get; } = Math.Max(loopsCount, 1);
    public Action? Callback => callback;
    public bool IsPaused { get; set; }
    public uint CurrentLoopsCount { get; private set; }
    public uint RemainingLoopsCount => LoopsCount - CurrentLoopsCount;

    public float ElapsedTime => (float)m_ElapsedTime;
    public float CurrentCycleElapsedTime => (float)CycleTime;
    public float CurrentCycleRemainingTime => (float)Math.Max(0, Interval - CycleTime);
    public float Duration => LoopsCount == INFINITE ? Endless : Interval * LoopsCount;
    public float RemainingTime => LoopsCount == INFINITE ? Endless : (float)Math.Max(0, (double)Interval * LoopsCount - m_ElapsedTime);

    /// <summary>Whether every cycle was called. Time alone doesn't tell: a long frame still owes some.</summary>
    public bool ShouldClear => Callback is null || (LoopsCount != INFINITE && CurrentLoopsCount >= LoopsCount);

    private double CycleTime => m_ElapsedTime - (double)Interval * CurrentLoopsCount;

    /// <summary>Ends one cycle at most, however long the frame was; the next frames make up for the rest.</summary>
    public void Advance(float seconds)
    {
        if (IsPaused || ShouldClear) return;
        m_ElapsedTime += seconds;
        if (CycleTime <= Interval) return;
        CurrentLoopsCount++;
        Callback!();
    }
}
