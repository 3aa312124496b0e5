namespace Quillet.Game.Tiles;

/// <summary>
/// The countdown of the memory game. Its time is divided into stages. When a stage runs out, the player can no longer get its reward. The last
/// stage runs out first.
/// </summary>
/// <param name="stages">The duration of each stage in seconds.</param>
public sealed class FlipClock(IReadOnlyList<int> stages)
{
    public float TotalTime { get; } = stages.Sum();
    public float TimeLeft { get; private set; } = stages.Sum();
    public bool IsOver => TimeLeft <= 0;

    /// <summary>The highest stage whose reward the player gets if the level is won now. All lower stages pay too.</summary>
    public int ReachedStage
    {
        get
        {
            var stage = stages.Count - 1;
            while (stage > 0 && TimeLeft <= GetMinTimeLeft(stage)) stage--;
            return Math.Max(stage, 0);
        }
    }

    /// <summary>Returns the time left at which a stage has run out.</summary>
    public float GetMinTimeLeft(int stage) => stages.Take(stage).Sum();

    public void Advance(float seconds) => TimeLeft = Math.Max(0, TimeLeft - seconds);
    public void SetTimeLeft(float seconds) => TimeLeft = Math.Clamp(seconds, 0, TotalTime);
}
