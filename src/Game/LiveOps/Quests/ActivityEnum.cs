namespace Quillet.Game;

/// <summary>The kinds of activities on the map, named after what they count.</summary>
public enum ActivityEnum { Combo, Coin, Level, Rank }
