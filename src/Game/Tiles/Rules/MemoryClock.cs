namespace Quillet.Game.Tiles;

/// <summary>
/// The countdown of the memory game. Its time is divided into stages, one for each reward. When a stage ends, the player can no longer get its reward.
/// </summary>
/// <param name="stages">The duration of each stage in seconds. The last stage runs first.</param>
public sealed class MemoryClock(IReadOnlyList<int> stages)
{
    public float TotalTime { get; } = stages.Sum();
    public float TimeLeft { get; private set; } = stages.Sum();
    public bool IsOver => TimeLeft <= 0;

    /// <summary>The index of the best reward that the player gets for winning the level now. The player gets all rewards before it, too.</summary>
    public int ReachedStage
    {
        get
        {
            var stage = stages.Count - 1;
            while (stage > 0 && TimeLeft <= GetMinTimeLeft(stage)) stage--;
            return Math.Max(stage, 0);
        }
    }

    /// <summary>Returns the time that is left on the clock when a stage ends.</summary>
    public float GetMinTimeLeft(int stage) => stages.Take(stage).Sum();

    public void Advance(float seconds) => TimeLeft = Math.Max(0, TimeLeft - seconds);
    public void SetTimeLeft(float seconds) => TimeLeft = Math.Clamp(seconds, 0, TotalTime);
}
