namespace Quillet.Game;

// Says how long the timer has run, and how long it still runs.
public sealed partial class TTimer
{
    /// <summary>The value of <see cref="Duration"/> and <see cref="RemainingTime"/> if the timer never ends.</summary>
    private const float InfiniteDuration = 4294967296f;

    public uint RemainingLoopsCount => LoopsCount - CurrentLoopsCount;

    public float ElapsedTime => (float)exactElapsedTime;
    public float CurrentCycleElapsedTime => (float)CycleTime;
    public float CurrentCycleRemainingTime => (float)Math.Max(0, Interval - CycleTime);
    public float Duration => LoopsCount == INFINITE ? InfiniteDuration : Interval * LoopsCount;
    public float RemainingTime => LoopsCount == INFINITE ? InfiniteDuration : (float)Math.Max(0, (double)Interval * LoopsCount - exactElapsedTime);
}
