namespace Quillet.Game;

/// <summary>Which hint showed a cell.</summary>
public enum HintType { None, NormalHint, SpecificHint, MultiHint }
