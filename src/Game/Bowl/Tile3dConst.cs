namespace Quillet.Game.Bowl;

/// <summary>The measures of the 3D game.</summary>
public static class Tile3dConst
{
    /// <summary>Slots of the tray.</summary>
    public const int Capacity = 7;
    /// <summary>Equal tiles that make a match.</summary>
    public const int Group = 3;
    /// <summary>Seconds that play goes on for when the time was up.</summary>
    public const int Tile3DTimeRemain = 60;
    /// <summary>The layout on which the rules are taught. Nothing falls there.</summary>
    public const int TutorialLayoutId = 20001;

    public const float TileMapWidth = 6, TileMapHeight = 6;
    public const float TileEmiliteAreaZ = -7;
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
