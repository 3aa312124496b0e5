namespace Quillet.Game;

/// <summary>A level on the map that can't be played.</summary>
public sealed class MapSpecialLevel : MapBaseLevel;
