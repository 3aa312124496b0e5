namespace Quillet.Game;

/// <summary>A level of the daily puzzle.</summary>
public sealed class DailyGameLevel : GameLevel;
