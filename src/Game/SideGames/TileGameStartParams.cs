namespace Quillet.Game.SideGames;

/// <summary>The reason for opening the start page.</summary>
public enum OpenReason { None, Guide, NewActivity, Normal, LevelPass, LevelFail }

/// <summary>The parameter of the start page.</summary>
/// <param name="PlayingLevel">-1 for none.</param>
public sealed record TileGameStartParams(OpenReason OpenReason = OpenReason.Normal, int PlayingLevel = -1);
