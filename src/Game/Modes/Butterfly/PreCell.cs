namespace Quillet.Game;

/// <summary>Marks a cell whose letter is shown from the start of the level.</summary>
public sealed class PreCell;
