/*
 * Runs the content tools in a temporary folder that looks like the project, and compares what they
 * produce with the shipped content. The constructor builds that folder and makes it the current
 * directory, because the tools and the paths that begin with "." work relative to it. Parts that a
 * test changes are real copies, and the others are links to the project. Dispose restores the
 * directory and deletes the folder.
 */
using Quillet.Tools.Butterflies;
using Quillet.Tools.Check;
using Quillet.Tools.Halloween;
using Quillet.Tools.Levels;
using Quillet.Tools.Postcards;
using Quillet.Tools.Puzzles;
using Quillet.Tools.Quests;
using Quillet.Tools.Tables;

namespace Quillet.Tests.Content;

/// <summary>Generates content again from its sources, in a copy of the project's folder.</summary>
public sealed class GeneratedContentTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quillet-generated-").FullName;
    private readonly string originalDirectory = Environment.CurrentDirectory;

    /// <summary>The folders of content whose files are generated again.</summary>
    private static readonly string[] GeneratedFolders = ["config", "dailylevel", "extraword", "goldpiglevel", "level"];

    private static string Shipped => Path.Combine(ContentTests.Root, "content");

    private string Generated => Path.Combine(folder, "content");

    public GeneratedContentTests()
    {
        // The word list is a copy too, because one test removes a word from it.
        CopyFolder("tools", copiedParts: ["Words"]);
        // These files are copied, because the tools read existing levels before they write them again.
        CopyFolder("content", copiedParts: GeneratedFolders);
        // The current directory belongs to the whole process, so tests that may run at the same
        // time should build their paths from ContentTests.Root.
        Environment.CurrentDirectory = folder;
    }

    /// <summary>Fails if only the sources or only the shipped files were changed.</summary>
    [Fact]
    public void LevelsTablesQuestsAndPuzzlesMatchTheirSources()
    {
        // Each tool returns 0 if it succeeds. Comparing all results at once shows by position
        // which tool failed.
        Assert.Equal([0, 0, 0, 0, 0, 0],
            [LevelsTool.Run([]), DailyLevels.Run([]), PostcardsTool.Run([]), TablesTool.Run([]), QuestsTool.Run([]), PuzzlesTool.Run([])]);

        // The folders began as copies of the shipped ones, so a difference means that a tool wrote
        // something else. A generated file with no shipped counterpart fails too, as it can't be
        // read there.
        Assert.All(GeneratedFolders.SelectMany(name => Directory.GetFiles(Path.Combine(Generated, name), "*", SearchOption.AllDirectories)), file =>
        {
            var shipped = Path.Combine(Shipped, Path.GetRelativePath(Generated, file));
            Assert.Equal(File.ReadAllText(shipped), File.ReadAllText(file));
        });
    }

    /// <summary>Players of all modes keep the levels without the word.</summary>
    [Fact]
    public void RemovedWordIsFoundAndChangesOnlyLevelsThatContainIt()
    {
        var gardenLevels = Enumerable.Range(0, GardenFiles.GardenCount).SelectMany(static garden => GardenFiles.Read(".", garden));
        // The array is filled here, before the word is removed and the tools overwrite the files.
        // Its order of road, daily puzzles, postcards, gardens and nights must be the same as in
        // "after", because levels are compared by index.
        Level[] before = [.. ReadOtherLevels(), .. gardenLevels.Concat(Nights.Read(".")).Select(static level => level.Level)];
        var answers = Path.Combine("tools", "Words", "answers.txt");
        // One space stays behind, so the words on both sides remain separate.
        File.WriteAllText(answers, File.ReadAllText(answers).Replace(" flow ", " "));

        // The levels still contain the word at this point, so each of these checks has to complain
        // about it.
        Assert.All(["levels", "dailypuzzles", "gardens", "halloween", "postcards"], static name =>
            Assert.Contains(ContentCheck.All.Single(check => check.Name == name).FindErrors("."), static error => error.Contains("flow is no word")));
        Assert.Equal([0, 0, 0], [LevelsTool.Run([]), DailyLevels.Run([]), PostcardsTool.Run([])]);
        // The first three kinds are read back from the files just written, while the boards for
        // gardens and nights come straight from their tools.
        Level[] after = [.. ReadOtherLevels(), .. ButterfliesTool.CreateBoards(), .. HalloweenTool.CreateBoards()];

        Assert.Equal(before.Length, after.Length);
        var changedLevels = before.Where((level, i) => !level.Answers.SequenceEqual(after[i].Answers));
        // Both sides select from "before", in its order. They are equal only if each level with
        // the word got other answers and no other level did.
        Assert.Equal(before.Where(HasFlow), changedLevels);
        Assert.DoesNotContain(after, HasFlow);

        static bool HasFlow(Level level) => level.Words.Any(static word => word.Word == "FLOW");
    }

    /// <summary>Returns the levels of the road, the daily puzzles and the postcards.</summary>
    private static IEnumerable<Level> ReadOtherLevels() =>
    [
        .. LevelFiles.All.SelectMany(static place => LevelFiles.Read(LevelFiles.GetPath(".", place.World, place.Place))),
        .. Enumerable.Range(1, DailyLevels.DayCount).Select(static day => DailyLevels.Read(".", day)),
        .. Place.Read(".").SelectMany(static place => LevelFiles.Read(Place.GetPath(".", place))),
    ];

    /// <summary>Copies the given parts of one of the project's folders, and links the others.</summary>
    private void CopyFolder(string name, string[] copiedParts)
    {
        var original = Path.Combine(ContentTests.Root, name);
        Directory.CreateDirectory(Path.Combine(folder, name));
        // Writing through a link would change the project itself, so a folder that a tool writes
        // to must be among the copied parts. Files directly in the original folder are neither
        // linked nor copied.
        foreach (var part in Directory.GetDirectories(original).Where(part => !copiedParts.Contains(Path.GetFileName(part))))
            Directory.CreateSymbolicLink(Path.Combine(folder, name, Path.GetFileName(part)), part);
        foreach (var file in copiedParts.SelectMany(part => Directory.GetFiles(Path.Combine(original, part), "*", SearchOption.AllDirectories)))
        {
            var copy = Path.Combine(folder, name, Path.GetRelativePath(original, file));
            // The file can be in a subfolder that the copy doesn't have yet. An existing folder is
            // no error.
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    public void Dispose()
    {
        // Leave the folder before deleting it, because Windows refuses to delete the current
        // directory of a process. The deletion removes the links but not the folders they point
        // to.
        Environment.CurrentDirectory = originalDirectory;
        Directory.Delete(folder, recursive: true);
    }
}
