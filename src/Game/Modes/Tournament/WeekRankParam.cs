namespace Quillet.Game;

/// <summary>How long the steps of a win take in the tournament.</summary>
public sealed class WeekRankParam : Component
{
    /// <summary>Until all stars have flown.</summary>
    public float GetStarTotalTime => 3.4f;
}
