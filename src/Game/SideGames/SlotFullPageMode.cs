namespace Quillet.Game.SideGames;

/// <summary>The question over a level that was lost, or is about to be left.</summary>
public enum SlotFullPageMode
{
    NormalFailed, MajiangFailed, Failed, GoBack, RepeatPlay, UseMagnet, Tile3D, GoBack3D, Tile3DTimeup, BlockFailed, Jam3DFailed,
}
