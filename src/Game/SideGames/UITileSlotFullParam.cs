namespace Quillet.Game.SideGames;

/// <summary>The parameters of the dialog after a loss, or before the player leaves a level.</summary>
/// <param name="LevelRun">The current level. The dialog calls it with the player's answer.</param>
/// <param name="TilesLeft">The number of tiles that were left.</param>
/// <param name="PlayOnCount">How often the player has continued this level after a loss.</param>
/// <param name="PlayTime">How long the player has played the level, in seconds.</param>
public sealed record UITileSlotFullParam(LevelRun LevelRun, SlotFullPageMode Question, int TilesLeft, int PlayOnCount, float PlayTime);
