using Quillet.Tools.Levels;
using Quillet.Tools.Puzzles;
using Quillet.Tools.Quests;
using Quillet.Tools.Tables;

namespace Quillet.Tests.Content;

/// <summary>Generates content again from its sources. The test fails if only the sources or only the shipped files were changed.</summary>
public sealed class GeneratedContentTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-generated-").FullName;
    private readonly string originalDirectory = Environment.CurrentDirectory;

    /// <summary>The folders of content whose files are generated again.</summary>
    private static readonly string[] GeneratedFolders = ["config", "dailylevel", "extraword", "level"];

    private static string Shipped => Path.Combine(ContentTests.Root, "content");

    [Fact]
    public void LevelsTablesQuestsAndPuzzlesMatchTheirSources()
    {
        Directory.CreateSymbolicLink(Path.Combine(folder, "tools"), Path.Combine(ContentTests.Root, "tools"));
        var content = Directory.CreateDirectory(Path.Combine(folder, "content")).FullName;
        foreach (var part in Directory.GetDirectories(Shipped).Where(static part => !GeneratedFolders.Contains(Path.GetFileName(part))))
            Directory.CreateSymbolicLink(Path.Combine(content, Path.GetFileName(part)), part);
        // These files are copied, because the tools read existing levels before they write them again.
        foreach (var file in FindGeneratedFiles(Shipped))
        {
            var copy = Path.Combine(content, Path.GetRelativePath(Shipped, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        Environment.CurrentDirectory = folder;
        Assert.Equal([0, 0, 0, 0, 0], [LevelsTool.Run([]), DailyLevels.Run([]), TablesTool.Run([]), QuestsTool.Run([]), PuzzlesTool.Run([])]);

        Assert.All(FindGeneratedFiles(content), file =>
        {
            var shipped = Path.Combine(Shipped, Path.GetRelativePath(content, file));
            Assert.Equal(File.ReadAllText(shipped), File.ReadAllText(file));
        });
    }

    private static IEnumerable<string> FindGeneratedFiles(string content) =>
        GeneratedFolders.SelectMany(name => Directory.GetFiles(Path.Combine(content, name), "*", SearchOption.AllDirectories));

    public void Dispose()
    {
        Environment.CurrentDirectory = originalDirectory;
        Directory.Delete(folder, recursive: true);
    }
}
