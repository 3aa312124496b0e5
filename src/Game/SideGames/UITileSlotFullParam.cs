namespace Quillet.Game.SideGames;

/// <summary>The parameter of <see cref="UITileSlotFull"/>.</summary>
/// <param name="Run">The level that the question is about. The dialog reports the player's answer to it.</param>
/// <param name="leftTile">The number of tiles that were left.</param>
/// <param name="replayCount">How often the player has gone on after a loss in this level.</param>
/// <param name="playTime">Seconds of play.</param>
public sealed record UITileSlotFullParam(LevelRun Run, SlotFullPageMode mode, int leftTile, int replayCount, float playTime);
