namespace Quillet.Game.SideGames;

/// <summary>Why the start page opens.</summary>
public enum OpenReason { None, Guide, NewActivity, Normal, LevelPass, LevelFail }

/// <summary>The parameters of the start page.</summary>
/// <param name="PlayingLevel">The level that the player has just played, or -1.</param>
public sealed record TileGameStartParams(OpenReason OpenReason = OpenReason.Normal, int PlayingLevel = -1);
