namespace Quillet.Game.SideGames;

/// <summary>The questions that <see cref="UITileSlotFull"/> can ask: after a loss, or before the player leaves a level.</summary>
public enum SlotFullPageMode
{
    NormalFailed, MajiangFailed, Failed, GoBack, RepeatPlay, UseMagnet, Tile3D, GoBack3D, Tile3DTimeup, BlockFailed, Jam3DFailed,
}
