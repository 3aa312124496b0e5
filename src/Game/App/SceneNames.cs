/*
 * Keeps the scene names as compile-time constants, so that other code can test the active scene
 * with `is` patterns, which accept no ordinary fields.
 */
namespace Quillet.Game;

/// <summary>The names under which <see cref="Boot"/> registers the scenes.</summary>
public static class SceneNames
{
    public const string Init = "Init";
    public const string Login = "Login";
    /// <summary>
    /// Comparisons use the value, so the active scene matches `Map` when its name is "Map1080".
    /// </summary>
    public const string Map = "Map1080";
    public const string Play = "PlayScene1080P";
    public const string Daily = "DailyGameScene1080P";
    public const string Tournament = "WeekRankGameScene1080P";
    public const string ButterflyMap = "ButterFlyGameMap";
    public const string Butterfly = "ButterFlyGameScene1080P";
    public const string HolidayMap = "HalloweenMap";
    public const string Holiday = "HalloweenGameScene";
    public const string GoldPigMap = "GoldPigMap1080";
    public const string GoldPig = "GoldPigGameScene1080P";
    public const string Tile = "TileGameScene";
}
