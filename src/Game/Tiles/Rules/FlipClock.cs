namespace Quillet.Game.Tiles;

/// <summary>The clock of the memory game. Each of its stages holds a reward, and the last one goes first.</summary>
/// <param name="stages">In seconds.</param>
public sealed class FlipClock(IReadOnlyList<int> stages)
{
    public float TotalTime { get; } = stages.Sum();
    public float TimeLeft { get; private set; } = stages.Sum();
    public bool IsOver => TimeLeft <= 0;

    /// <summary>The highest stage that would be paid now.</summary>
    public int Stage
    {
        get
        {
            var stage = stages.Count - 1;
            while (stage > 0 && TimeLeft <= GetMinTimeLeft(stage)) stage--;
            return Math.Max(stage, 0);
        }
    }

    /// <summary>From where on its reward is held.</summary>
    public float GetMinTimeLeft(int stage) => stages.Take(stage).Sum();

    public void Advance(float seconds) => TimeLeft = Math.Max(0, TimeLeft - seconds);
    public void SetTimeLeft(float left) => TimeLeft = Math.Clamp(left, 0, TotalTime);
}
