using Newtonsoft.Json;

namespace Quillet.Tools.Levels;

/// <summary>The files with the levels of the map, one for each place. Worlds and places are numbered from 0.</summary>
public static class LevelFiles
{
    public const int WorldCount = 18, PlacesPerWorld = 5;

    /// <summary>The number of worlds over which difficulty rises. After them it stays the same.</summary>
    public const int ClimbingWorlds = 10;

    /// <summary>Returns the number of levels of a place. The first place of the map has fewer.</summary>
    public static int GetLevelCount(int world, int place) => (world, place) == (0, 0) ? 12 : 18;

    public static string GetName(int world, int place) => $"level_{world}_{place}";

    /// <param name="root">The folder of the project.</param>
    public static string GetPath(string root, int world, int place) => Path.Combine(root, "content", "level", GetName(world, place) + ".json");

    public static IEnumerable<(int World, int Place)> All =>
        from world in Enumerable.Range(0, WorldCount) from place in Enumerable.Range(0, PlacesPerWorld) select (world, place);

    /// <summary>Writes each level on its own line, so that diffs show which levels changed.</summary>
    public static void Write(string path, IEnumerable<Level> levels) =>
        File.WriteAllText(path, $"{{\"Layouts\":[\n{string.Join(",\n", levels.Select(level => JsonConvert.SerializeObject(level)))}\n]}}\n");

    public static IReadOnlyList<Level> Read(string path) =>
        JsonConvert.DeserializeAnonymousType(File.ReadAllText(path), new { Layouts = Array.Empty<Level>() })!.Layouts;
}
