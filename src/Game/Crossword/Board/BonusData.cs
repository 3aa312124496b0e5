namespace Quillet.Game;

/// <summary>The bonus words of the word game.</summary>
public sealed class BonusData;
