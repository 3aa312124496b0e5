namespace Quillet.Game;

/// <summary>The kinds of map activities, named after what they count.</summary>
public enum ActivityEnum { Combo, Coin, Level, Rank }
