using Quillet.Tools.Puzzles;
using Quillet.Tools.Quests;
using Quillet.Tools.Tables;

namespace Quillet.Tests.Content;

/// <summary>Generates content again from its sources. The test fails if only the sources or only the shipped files were changed.</summary>
public sealed class GeneratedContentTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-generated-").FullName;
    private readonly string originalDirectory = Environment.CurrentDirectory;

    private static string Shipped => Path.Combine(ContentTests.Root, "content");

    [Fact]
    public void TablesQuestsAndPuzzlesMatchTheirSources()
    {
        Directory.CreateSymbolicLink(Path.Combine(folder, "tools"), Path.Combine(ContentTests.Root, "tools"));
        var content = Directory.CreateDirectory(Path.Combine(folder, "content")).FullName;
        foreach (var part in Directory.GetDirectories(Shipped).Where(static part => Path.GetFileName(part) != "config"))
            Directory.CreateSymbolicLink(Path.Combine(content, Path.GetFileName(part)), part);
        // These files are copied, because the puzzle tool reads the rows of levels that were tried out before it writes them again.
        foreach (var file in Directory.GetFiles(Path.Combine(Shipped, "config"), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(content, Path.GetRelativePath(Shipped, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        Environment.CurrentDirectory = folder;
        Assert.Equal([0, 0, 0], [TablesTool.Run([]), QuestsTool.Run([]), PuzzlesTool.Run([])]);

        var generated = Directory.GetFiles(Path.Combine(content, "config"), "*", SearchOption.AllDirectories);
        Assert.All(generated, file =>
        {
            var shipped = Path.Combine(Shipped, Path.GetRelativePath(content, file));
            Assert.Equal(File.ReadAllText(shipped), File.ReadAllText(file));
        });
    }

    public void Dispose()
    {
        Environment.CurrentDirectory = originalDirectory;
        Directory.Delete(folder, recursive: true);
    }
}
