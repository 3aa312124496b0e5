namespace Quillet.Game.Bowl;

/// <summary>Constants of the bowl game.</summary>
public static partial class Tile3dConst
{
    /// <summary>How many tiles fit into the tray.</summary>
    public const int Capacity = 7;

    /// <summary>How many equal tiles in the tray disappear together.</summary>
    public const int MatchSize = 3;

    /// <summary>If the player pays to continue a lost level, they get at least this much time, in seconds.</summary>
    public const int Tile3DTimeRemain = 60;

    /// <summary>The number of the level that explains the rules. Its tiles don't move.</summary>
    public const int TutorialLayoutId = 20001;

    // The left and the right end of the area with the tiles, in the 3D world
    public static float TileMapMinX => -2.5f;
    public static float TileMapMaxX => 2.5f;
}
