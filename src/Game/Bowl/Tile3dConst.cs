namespace Quillet.Game.Bowl;

/// <summary>Constants of the bowl game.</summary>
public static class Tile3dConst
{
    /// <summary>How many tiles fit into the tray.</summary>
    public const int Capacity = 7;

    /// <summary>How many equal tiles in the tray disappear together.</summary>
    public const int MatchSize = 3;

    /// <summary>If the player pays to continue a lost level, they get at least this much time, in seconds.</summary>
    public const int Tile3DTimeRemain = 60;

    /// <summary>The number of the level that explains the rules. Its tiles don't move.</summary>
    public const int TutorialLayoutId = 20001;

    public const float TileMapWidth = 6, TileMapHeight = 6;
    public const float TrayZ = -7;
    public const string LevelPathRoot = "Assets/Bundles/Tile3D/";
    public const string LevelPath = LevelPathRoot + "{0}/";
    public const string ItemsPath = LevelPathRoot + "Items/";

    public static float TileMapMinX => -2.5f;
    public static float TileMapMaxX => 2.5f;
    public static float TileMapMinZ => -2.5f;
    public static float TileMapMaxZ => 2.5f;
    public static float TileMapMinY => 1;
    public static float TileMapMaxY => 15;
}
