namespace Quillet.Game;

/// <summary>The hint that revealed a cell's letter.</summary>
public enum HintType { None, NormalHint, SpecificHint, MultiHint }
