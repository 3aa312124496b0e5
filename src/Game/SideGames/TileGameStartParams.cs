namespace Quillet.Game.SideGames;

/// <summary>Why the start page opens.</summary>
public enum OpenReason { None, Guide, NewActivity, Normal, LevelPass, LevelFail }

/// <summary>What the start page is opened with.</summary>
/// <param name="PlayingLevel">-1 for none.</param>
public sealed record TileGameStartParams(OpenReason OpenReason = OpenReason.Normal, int PlayingLevel = -1);
