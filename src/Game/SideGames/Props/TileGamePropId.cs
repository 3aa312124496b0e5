namespace Quillet.Game.SideGames;

/// <summary>
/// The ids of coins, hearts, hints and helpers in the tables and reports of the puzzle games. A new helper gets the number after the highest one.
/// </summary>
public static class TileGamePropId
{
    public const int Quillet_Coin = 10000;
    public const int Quillet_Hint = 10001;
    public const int Quillet_Finger = 10002;
    public const int Quillet_Lightning = 10003;
    public const int TILE_HEART_ID = 19001;

    // Helpers in the tile game
    /// <summary>Undo: takes some tiles out of the tray.</summary>
    public const int TILE_REVOCATION_ID = 19002;

    public const int TILE_MAGNETITE_ID = 19003;
    public const int TILE_SHUFFLE_ID = 19004;
    // Helpers in the memory game
    public const int TILE_FLIPHINT_ID = 19006;
    public const int TILE_TIMEFREEZE_ID = 19007;

    /// <summary>Shows the faces of all tiles for a moment.</summary>
    public const int TILE_FLIPSHOWBLOCK_ID = 19008;

    // Helpers in the game of pairs
    /// <summary>The flashlight. It darkens tiles that the player can't take.</summary>
    public const int TILE_RESTORE_ID = 19009;

    public const int TILE_MAGNETNEW_ID = 19010;
    public const int TILE_HINTNEW_ID = 19011;

    // Helpers in the bowl game
    public const int TILE3D_MAGNET = 19020;
    public const int TILE3D_REVERT = 19021;
    public const int TILE3D_SHUFFLE = 19022;
    public const int TILE3D_FROZEN = 19023;

    // Helpers in the block game
    public const int BLOCK_SHUFFLE = 19024;
    public const int BLOCK_ROTATE = 19025;
    public const int BLOCK_BOMB = 19026;

    // Helpers in a game that doesn't exist yet
    public const int JAM3D_SHUFFLE = 19027;
    public const int JAM3D_REPLACE = 19028;
    public const int JAM3D_REVERT = 19029;
}
