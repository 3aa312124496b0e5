/*
 * Runs the three content tools in a temporary folder and compares the config files there with the
 * shipped ones. The tools are given no paths, so the test rebuilds the layout of the repository
 * and makes it the current directory. Dispose then undoes both.
 */
using Quillet.Tools.Puzzles;
using Quillet.Tools.Quests;
using Quillet.Tools.Tables;

namespace Quillet.Tests.Content;

/// <summary>What ships is what the tools make of their sources: whoever changes only one of the two hears of it.</summary>
public sealed class MadeAgainTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-made-").FullName;
    private readonly string here = Environment.CurrentDirectory;

    private static string Shipped => Path.Combine(ContentTests.Root, "content");

    [Fact]
    public void TablesQuestsAndPuzzlesAreThoseOfTheirSources()
    {
        Directory.CreateSymbolicLink(Path.Combine(folder, "tools"), Path.Combine(ContentTests.Root, "tools"));
        var content = Directory.CreateDirectory(Path.Combine(folder, "content")).FullName;
        // Folders other than config are only linked. Config gets real copies, because the tools
        // write there and would change the shipped files through a link.
        foreach (var part in Directory.GetDirectories(Shipped).Where(static part => Path.GetFileName(part) != "config"))
            Directory.CreateSymbolicLink(Path.Combine(content, Path.GetFileName(part)), part);
        // The rows of levels that were tried out are read before they are written again.
        foreach (var file in Directory.GetFiles(Path.Combine(Shipped, "config"), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(content, Path.GetRelativePath(Shipped, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        Environment.CurrentDirectory = folder;
        Assert.Equal([0, 0, 0], [TablesTool.Run([]), QuestsTool.Run([]), PuzzlesTool.Run([])]);

        var made = Directory.GetFiles(Path.Combine(content, "config"), "*", SearchOption.AllDirectories);
        // A file that a tool adds fails too, since there is no shipped one to read.
        Assert.All(made, file => Assert.Equal(File.ReadAllText(Path.Combine(Shipped, Path.GetRelativePath(content, file))), File.ReadAllText(file)));
    }

    public void Dispose()
    {
        // Leaves the folder first, because some systems refuse to delete the current directory.
        Environment.CurrentDirectory = here;
        Directory.Delete(folder, recursive: true);
    }
}
