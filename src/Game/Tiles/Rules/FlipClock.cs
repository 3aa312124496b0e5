namespace Quillet.Game.Tiles;

/// <summary>The clock of the memory game. Each of its stages holds a reward, and the last one goes first.</summary>
/// <param name="stages">In seconds.</param>
public sealed class FlipClock(IReadOnlyList<int> stages)
{
    public float Total { get; } = stages.Sum();
    public float Left { get; private set; } = stages.Sum();
    public bool IsOver => Left <= 0;

    /// <summary>The highest stage that would be paid now.</summary>
    public int Stage
    {
        get
        {
            var stage = stages.Count - 1;
            while (stage > 0 && Left <= Begins(stage)) stage--;
            return Math.Max(stage, 0);
        }
    }

    /// <summary>From where on its reward is held.</summary>
    public float Begins(int stage) => stages.Take(stage).Sum();

    public void Run(float seconds) => Left = Math.Max(0, Left - seconds);
    public void Restart(float left) => Left = Math.Clamp(left, 0, Total);
}
