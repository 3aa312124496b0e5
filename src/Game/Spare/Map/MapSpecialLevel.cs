namespace Quillet.Game;

/// <summary>A level that can only be looked at.</summary>
public sealed class MapSpecialLevel : MapBaseLevel;
