using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>Counts the levels on the map that are open to players. Each world of the map opens in a certain month.</summary>
internal static class OpenLevels
{
    /// <summary>The configuration of the map's worlds.</summary>
    public const string FileName = "../config/LevelLoopConfig_Sheet1.json";

    public static int Count(GameService service)
    {
        var worlds = service.Content.Read(FileName, JsonConvert.DeserializeObject<Map>).dataList;
        var openWorlds = worlds.Count(world => ParseMonth(world.UnLockMonth) <= service.Now.DateTime);
        return new LevelPosition(World: openWorlds, SubWorld: 0, Level: 0).Index;
    }

    private static DateTime ParseMonth(string text) => DateTime.ParseExact(text, "yyyy/M", CultureInfo.InvariantCulture);

    // Only the values that are needed here are read from the file.

    private sealed record Map(World[] dataList);

    /// <param name="UnLockMonth">The month in which the world opens to players, such as "2026/3".</param>
    private sealed record World(string UnLockMonth);
}
