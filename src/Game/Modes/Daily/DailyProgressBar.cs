namespace Quillet.Game;

/// <summary>Counts the flowers of the day.</summary>
public sealed class DailyProgressBar : Component
{
    /// <summary>To here points fly.</summary>
    public required Node scoreFlowerTrans { get; init; }
    public required ScorePack scorePack { get; init; }
}
