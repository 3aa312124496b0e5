using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Changes to the tables and boards of the puzzle games: the files of "tiles", each under the name that the game asks for. Their
/// versions follow from what is in them, so that to change a price is to write one file. Without one, the game of the week gets the
/// boards that it has not had for longest.
/// </summary>
internal static class TileEndpoints
{
    private const string Folder = "/TileConfig/";
    /// <summary>The games take turns by the week, and each has so many sets of boards with the one that ships.</summary>
    private const int Games = 5, Sets = 3, DaysInAWeek = 7;

    private static readonly DateTimeOffset firstWeek = new(2024, 12, 30, 0, 0, 0, TimeSpan.Zero);

    /// <summary>By their numbers, from 1 on.</summary>
    private static readonly string[] Names =
    [
        "tile_level_config.txt", "tile_open_config.txt", "tile_3d_level_map.txt", "tile_game_level_asset.txt",
        "block_journey_level.txt", "block_pool.txt", "block_generate_logic.txt", "block_level.txt",
    ];

    public static void AddTo(GameService service)
    {
        service.Add("GET", Folder + "tile_version.txt", _ => ServiceResponse.Json(Versions(service)));
        service.Add("GET", Folder + "*", call => Array.IndexOf(Names, call.LastSegment) >= 0 && File.Exists(Path(service, call.LastSegment))
            ? new(200, File.ReadAllBytes(Path(service, call.LastSegment)), "text/plain") : ServiceResponse.NotFound);
    }

    private static Dictionary<int, long> Versions(GameService service) => Names.Index()
        .Where(file => File.Exists(Path(service, file.Item)))
        .ToDictionary(static file => file.Index + 1, file => Version(File.ReadAllBytes(Path(service, file.Item))));

    private static long Version(byte[] file) => BinaryPrimitives.ReadInt64LittleEndian(SHA256.HashData(file)) & long.MaxValue;

    private static string Path(GameService service, string name) =>
        service.GetContentPath("tiles/" + name) is var own && File.Exists(own) ? own : service.GetContentPath($"tiles/{SetOf(service.Now)}/{name}");

    /// <summary>The week's game and its set; there is no folder for the one that ships.</summary>
    private static string SetOf(DateTimeOffset now)
    {
        var week = Math.Max(0, (int)((now - firstWeek).TotalDays / DaysInAWeek));
        return $"{week % Games}-{week / Games % Sets}";
    }
}
