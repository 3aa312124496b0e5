namespace Quillet.Game.SideGames;

/// <summary>The parameter of <see cref="UITileSlotFull"/>.</summary>
/// <param name="LevelRun">The level that the question is about. The dialog reports the player's answer to it.</param>
/// <param name="TilesLeft">The number of tiles that were left.</param>
/// <param name="PlayOnCount">How often the player has gone on after a loss in this level.</param>
/// <param name="PlayTime">Seconds of play.</param>
public sealed record UITileSlotFullParam(LevelRun LevelRun, SlotFullPageMode Question, int TilesLeft, int PlayOnCount, float PlayTime);
