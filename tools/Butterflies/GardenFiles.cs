using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Butterflies;

/// <summary>The files with the levels of the gardens, one for each garden. They last for half a year.</summary>
internal static class GardenFiles
{
    public const int GardenCount = 30, LevelsPerGarden = 9;

    public static string GetPath(string root, int garden) => Path.Combine(root, "content", "butterflylevel", $"butterfly_level_{garden}.json");

    public static void Write(int garden, IEnumerable<GardenLevel> levels) =>
        File.WriteAllText(GetPath(".", garden), $"{{\"Layouts\":[\n{string.Join(",\n", levels.Select(static level => level.ToJson()))}\n]}}\n");

    public static GardenLevel[] Read(string root, int garden) =>
    [
        .. JObject.Parse(File.ReadAllText(GetPath(root, garden)))["Layouts"]!.Cast<JObject>()
            .Select((json, index) => MarkTutorials(GardenLevel.Read(json), garden, index)),
    ];

    /// <summary>Marks the first four levels of the first garden, which teach the game.</summary>
    public static GardenLevel MarkTutorials(GardenLevel level, int garden, int index) =>
        level with { IsTutorial = (garden, index) is (0, < 4), IsChainTutorial = (garden, index) is (0, 3) };
}
