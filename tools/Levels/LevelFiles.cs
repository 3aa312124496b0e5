using Newtonsoft.Json;

namespace Quillet.Tools.Levels;

/// <summary>How the levels are shared out over worlds and files.</summary>
public static class LevelFiles
{
    public const int WorldCount = 18, PlacesPerWorld = 5;

    /// <summary>The road climbs through so many worlds. Those after them keep a height at which people like to stay.</summary>
    public const int ClimbingWorlds = 10;

    /// <summary>The very first place is shorter than all others.</summary>
    public static int GetLevelCount(int world, int place) => (world, place) == (0, 0) ? 12 : 18;

    public static string Name(int world, int place) => $"level_{world}_{place}";

    public static IEnumerable<(int World, int Place)> All =>
        from world in Enumerable.Range(0, WorldCount) from place in Enumerable.Range(0, PlacesPerWorld) select (world, place);

    /// <summary>One level a line, so that a change can be read.</summary>
    public static void Write(string path, IEnumerable<Level> levels) =>
        File.WriteAllText(path, $"{{\"Layouts\":[\n{string.Join(",\n", levels.Select(level => JsonConvert.SerializeObject(level)))}\n]}}\n");

    public static IReadOnlyList<Level> Read(string path) =>
        JsonConvert.DeserializeAnonymousType(File.ReadAllText(path), new { Layouts = Array.Empty<Level>() })!.Layouts;
}
