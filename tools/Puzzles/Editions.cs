using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Puzzles;

/// <summary>
/// Other boards for the weeks in which a puzzle game returns. The service sends them to games, where they replace the boards that ship.
/// The same <see cref="LevelBook"/>s make and check them, working on a temporary copy of the content.
/// </summary>
internal static class Editions
{
    public const int Count = 2;

    /// <summary>How often levels that don't fit the <see cref="LevelPlan"/> are generated again.</summary>
    private const int MaxRetries = 4;

    // The files of an edition. Games request them by these names.
    private const string LevelTable = "tile_level_config.txt", TileBoards = "tile_game_level_asset.txt", BowlBoards = "tile_3d_level_map.txt";
    private const string BlockGoals = "block_journey_level.txt", BlockBoards = "block_level.txt";

    /// <summary>The folders of the content that contain boards.</summary>
    private static readonly string[] BoardFolders = ["config/tile", "tilegameleveldata", "tile3d"];

    /// <summary>Makes the editions of the given games, or of all. The levels of existing editions are kept unless they no longer fit the plan.</summary>
    public static int Run(string[] names)
    {
        foreach (var book in LevelBook.All.Where(book => names.Length == 0 || names.Contains(book.Game)))
            for (book.Edition = 1; book.Edition <= Count; book.Edition++)
            {
                var root = Unpack(".", book, book.Edition);
                var isNew = !Directory.Exists(GetEditionFolder(".", book, book.Edition));
                if (isNew) book.CreateLevels(root);
                var unfit = book.ReplaceUnfitLevels(root);
                for (var retry = 1; isNew && unfit.Count > 0 && retry <= MaxRetries; retry++)
                {
                    book.CreateLevels(root, unfit, retry);
                    unfit = book.ReplaceUnfitLevels(root);
                }
                Pack(root, book);
                Directory.Delete(root, recursive: true);
            }
        return 0;
    }

    /// <summary>Creates a temporary copy of the project's boards in which the edition replaces those that ship. Returns its folder.</summary>
    public static string Unpack(string project, LevelBook book, int edition)
    {
        var root = Directory.CreateTempSubdirectory("quillet-edition-").FullName;
        foreach (var folder in BoardFolders)
            foreach (var file in Directory.EnumerateFiles(Path.Combine(project, "content", folder), "*", SearchOption.AllDirectories))
                Copy(file, Path.Combine(root, Path.GetRelativePath(project, file)));
        if (!Directory.Exists(GetEditionFolder(project, book, edition))) return root;
        Copy(GetWinCountFile(project, book, edition), Path.Combine(root, "tools", "Puzzles", "tries", book.Game + ".txt"));
        var rows = (JArray)Read(LevelTable).Properties().Single().Value;
        File.WriteAllText(GetSheetFile(root, GetLevelSheet(book)), new JObject { ["dataList"] = rows }.ToString());
        foreach (var (number, board) in Read(TileBoards)) File.WriteAllText(Path.Combine(root, "content", "tilegameleveldata", number + ".json"), $"{board}");
        foreach (var (number, board) in Read(BowlBoards)) File.WriteAllText(Path.Combine(root, "content", "tile3d", "levels", number + ".json"), $"{board}");
        if (Read(BlockBoards) is { Count: > 0 } boards) File.WriteAllText(GetSheetFile(root, "BlockLevels"), $"{boards}");
        if (ReadText(BlockGoals) is { } journey)
            File.WriteAllText(GetSheetFile(root, "BlockJourneyLevel_Sheet1"), new JObject { ["dataList"] = JArray.Parse(journey) }.ToString());
        return root;

        JObject Read(string name) => ReadText(name) is { } text ? JObject.Parse(text) : [];
        string? ReadText(string name)
        {
            var path = Path.Combine(GetEditionFolder(project, book, edition), name);
            return File.Exists(path) ? File.ReadAllText(path) : null;
        }
    }

    /// <summary>Writes the edition to the files that the service sends.</summary>
    private static void Pack(string root, LevelBook book)
    {
        var folder = GetEditionFolder(".", book, book.Edition);
        Directory.CreateDirectory(folder);
        Copy(Path.Combine(root, "tools", "Puzzles", "tries", book.Game + ".txt"), GetWinCountFile(".", book, book.Edition));
        Write(LevelTable, new JObject { [$"{GetPlayMode(book)}"] = new JArray(PuzzlesTool.CreateRows(root, GetPlayMode(book))) });
        switch (book.Game)
        {
            case "blocks":
                File.Copy(GetSheetFile(root, "BlockLevels"), Path.Combine(folder, BlockBoards), overwrite: true);
                Write(BlockGoals, JObject.Parse(File.ReadAllText(GetSheetFile(root, "BlockJourneyLevel_Sheet1")))["dataList"]!);
                break;
            case "3d":
                Write(BowlBoards, ReadChangedBoards("tile3d/levels"));
                break;
            default:
                Write(TileBoards, ReadChangedBoards("tilegameleveldata"));
                break;
        }

        void Write(string name, JToken table) => File.WriteAllText(Path.Combine(folder, name), table.ToString(Formatting.None) + "\n");

        JObject ReadChangedBoards(string kind) => new(Directory.EnumerateFiles(Path.Combine(root, "content", kind)).Order(StringComparer.Ordinal)
            .Where(file => File.ReadAllText(file) != File.ReadAllText(Path.Combine("content", kind, Path.GetFileName(file))))
            .Select(static file => new JProperty(Path.GetFileNameWithoutExtension(file), JToken.Parse(File.ReadAllText(file)))));
    }

    private static int GetPlayMode(LevelBook book) => Array.FindIndex(PuzzlesTool.Games, game => game.Name == book.Game);
    private static string GetLevelSheet(LevelBook book) => PuzzlesTool.Games[GetPlayMode(book)].Sheet;
    private static string GetSheetFile(string root, string name) => Path.Combine(root, "content", "config", "tile", name + ".json");

    /// <summary>The folder from which the service sends the edition.</summary>
    private static string GetEditionFolder(string project, LevelBook book, int edition) =>
        Path.Combine(project, "content", "service", "tiles", $"{GetPlayMode(book)}-{edition}");

    private static string GetWinCountFile(string project, LevelBook book, int edition) =>
        Path.Combine(project, "tools", "Puzzles", "tries", $"{book.Game}-{edition}.txt");

    private static void Copy(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        File.Copy(from, to, overwrite: true);
    }
}
