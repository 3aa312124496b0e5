using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Sends files that replace those shipped with the puzzle games: any file in the folder "tiles", and new boards for the puzzle game of this week. These
/// are the boards that players haven't had for the longest time.
/// </summary>
internal static class TileEndpoints
{
    private const string BasePath = "/TileConfig/";

    /// <summary>The number of puzzle games. Each week, another one can be played.</summary>
    private const int GameCount = 5;

    /// <summary>How many sets of boards each puzzle game has, including the set that ships with the game.</summary>
    private const int SetCount = 3;

    private const int DaysPerWeek = 7;

    private static readonly DateTimeOffset FirstWeek = new(2024, 12, 30, 0, 0, 0, TimeSpan.Zero);

    /// <summary>The files that can be replaced. The game identifies each by its position in this list, so the order can't change.</summary>
    private static readonly string[] FileNames =
    [
        "tile_level_config.txt", "tile_open_config.txt", "tile_3d_level_map.txt", "tile_game_level_asset.txt",
        "block_journey_level.txt", "block_pool.txt", "block_generate_logic.txt", "block_level.txt",
    ];

    public static void AddTo(GameService service)
    {
        service.AddEndpoint("GET", BasePath + "tile_version.txt", _ => GetVersions(service));
        service.AddEndpoint("GET", BasePath + "*", request => GetFile(service, request.LastSegment));
    }

    private static ServiceResponse GetFile(GameService service, string name)
    {
        if (!FileNames.Contains(name)) return ServiceResponse.NotFound;
        var path = GetPath(service, name);
        return File.Exists(path) ? new(200, File.ReadAllBytes(path), "text/plain") : ServiceResponse.NotFound;
    }

    /// <summary>Returns the versions of all files that replace a shipped one. The keys are positions in <see cref="FileNames"/>, from 1.</summary>
    private static Dictionary<int, long> GetVersions(GameService service)
    {
        var versions = new Dictionary<int, long>();
        foreach (var (index, name) in FileNames.Index())
        {
            var path = GetPath(service, name);
            if (File.Exists(path)) versions.Add(index + 1, ComputeVersion(File.ReadAllBytes(path)));
        }
        return versions;
    }

    /// <summary>Computes a file's version from its content, so that every change results in a new version.</summary>
    private static long ComputeVersion(byte[] file) => BinaryPrimitives.ReadInt64LittleEndian(SHA256.HashData(file)) & long.MaxValue;

    /// <summary>Returns the path of the file that replaces a shipped one. The file may not exist.</summary>
    private static string GetPath(GameService service, string name)
    {
        var operatorFile = service.Content.GetPath("tiles/" + name);
        return File.Exists(operatorFile) ? operatorFile : service.Content.GetPath($"tiles/{GetBoardFolder(service.Now)}/{name}");
    }

    /// <summary>
    /// Returns the folder with the boards of this week's puzzle game. For example, "4-1" has set 1 of game 4. Set 0 ships with the game and has no folder.
    /// </summary>
    private static string GetBoardFolder(DateTimeOffset now)
    {
        var week = Math.Max(0, (int)((now - FirstWeek).TotalDays / DaysPerWeek));
        var game = week % GameCount;
        var timesPlayedBefore = week / GameCount;
        return $"{game}-{timesPlayedBefore % SetCount}";
    }
}
