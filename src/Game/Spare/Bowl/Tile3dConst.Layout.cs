namespace Quillet.Game.Bowl;

// The folders of the levels, and the size of the area with the tiles.
public static partial class Tile3dConst
{
    public const float TileMapWidth = 6, TileMapHeight = 6;
    public const float TrayZ = -7;
    public const string LevelPathRoot = "Assets/Bundles/Tile3D/";
    public const string LevelPath = LevelPathRoot + "{0}/";
    public const string ItemsPath = LevelPathRoot + "Items/";

    public static float TileMapMinZ => -2.5f;
    public static float TileMapMaxZ => 2.5f;
    public static float TileMapMinY => 1;
    public static float TileMapMaxY => 15;
}
