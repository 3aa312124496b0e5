namespace Quillet.Game;

/// <summary>What activities count.</summary>
public enum ActivityEnum { Combo, Coin, Level, Rank }
