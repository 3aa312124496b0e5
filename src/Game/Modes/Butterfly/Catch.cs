namespace Quillet.Game;

/// <summary>A butterfly that was caught.</summary>
/// <param name="Spot">The cell on which the butterfly sat.</param>
/// <param name="RevealedSpots">The cells whose letters the butterfly reveals.</param>
/// <param name="RevealedBy">The catch that revealed the letter below this butterfly; null if the player revealed it.</param>
public sealed record Catch(Spot Spot, IReadOnlyList<Spot> RevealedSpots, Catch? RevealedBy);
