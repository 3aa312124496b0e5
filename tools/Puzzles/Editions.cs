using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Puzzles;

/// <summary>
/// Other boards for the weeks in which a puzzle game is back: the service sends them in place of those that ship. They are made and
/// judged by the same books, on a copy of the game's content.
/// </summary>
internal static class Editions
{
    public const int Count = 2;
    /// <summary>How often levels that miss the plan are drawn anew.</summary>
    private const int Again = 4;

    private const string Levels = "tile_level_config.txt", Boards = "tile_game_level_asset.txt", Bowls = "tile_3d_level_map.txt";
    private const string Journey = "block_journey_level.txt", Blocks = "block_level.txt";
    private static readonly string[] folders = ["config/tile", "tilegameleveldata", "tile3d"];

    /// <summary>Makes the editions of the games that are named, or of all. One that is there already is only judged again.</summary>
    public static int Run(string[] names)
    {
        foreach (var book in LevelBook.All.Where(book => names.Length == 0 || names.Contains(book.Game)))
            for (book.Edition = 1; book.Edition <= Count; book.Edition++)
            {
                var root = Unpack(".", book, book.Edition);
                var isNew = !Directory.Exists(Sent(".", book, book.Edition));
                if (isNew) book.CreateLevels(root);
                var missed = book.ReplaceUnfitLevels(root);
                for (var again = 1; isNew && missed.Count > 0 && again <= Again; again++)
                {
                    book.CreateLevels(root, missed, again);
                    missed = book.ReplaceUnfitLevels(root);
                }
                Pack(root, book);
                Directory.Delete(root, recursive: true);
            }
        return 0;
    }

    /// <summary>A folder like that of the project, in which the books find an edition as if it were the one that ships.</summary>
    public static string Unpack(string project, LevelBook book, int edition)
    {
        var root = Directory.CreateTempSubdirectory("quillet-edition-").FullName;
        foreach (var folder in folders)
            foreach (var file in Directory.EnumerateFiles(Path.Combine(project, "content", folder), "*", SearchOption.AllDirectories))
                Copy(file, Path.Combine(root, Path.GetRelativePath(project, file)));
        if (!Directory.Exists(Sent(project, book, edition))) return root;
        Copy(Notes(project, book, edition), Path.Combine(root, "tools", "Puzzles", "tries", book.Game + ".txt"));
        var rows = (JArray)Read(Levels).Properties().Single().Value;
        File.WriteAllText(Sheet(root, Table(book)), new JObject { ["dataList"] = rows }.ToString());
        foreach (var (number, board) in Read(Boards)) File.WriteAllText(Path.Combine(root, "content", "tilegameleveldata", number + ".json"), $"{board}");
        foreach (var (number, heap) in Read(Bowls)) File.WriteAllText(Path.Combine(root, "content", "tile3d", "levels", number + ".json"), $"{heap}");
        if (Read(Blocks) is { Count: > 0 } boards) File.WriteAllText(Sheet(root, "BlockLevels"), $"{boards}");
        if (Text(Journey) is { } journey)
            File.WriteAllText(Sheet(root, "BlockJourneyLevel_Sheet1"), new JObject { ["dataList"] = JArray.Parse(journey) }.ToString());
        return root;

        JObject Read(string name) => Text(name) is { } text ? JObject.Parse(text) : [];
        string? Text(string name) => Path.Combine(Sent(project, book, edition), name) is var path && File.Exists(path) ? File.ReadAllText(path) : null;
    }

    /// <summary>As the game asks for it.</summary>
    private static void Pack(string root, LevelBook book)
    {
        var folder = Sent(".", book, book.Edition);
        Directory.CreateDirectory(folder);
        Copy(Path.Combine(root, "tools", "Puzzles", "tries", book.Game + ".txt"), Notes(".", book, book.Edition));
        Write(Levels, new JObject { [$"{PlayMode(book)}"] = new JArray(PuzzlesTool.Rows(root, PlayMode(book))) });
        switch (book.Game)
        {
            case "blocks":
                File.Copy(Sheet(root, "BlockLevels"), Path.Combine(folder, Blocks), overwrite: true);
                Write(Journey, JObject.Parse(File.ReadAllText(Sheet(root, "BlockJourneyLevel_Sheet1")))["dataList"]!);
                break;
            case "3d":
                Write(Bowls, Changed("tile3d/levels"));
                break;
            default:
                Write(Boards, Changed("tilegameleveldata"));
                break;
        }

        void Write(string name, JToken table) => File.WriteAllText(Path.Combine(folder, name), table.ToString(Formatting.None) + "\n");

        JObject Changed(string kind) => new(Directory.EnumerateFiles(Path.Combine(root, "content", kind)).Order(StringComparer.Ordinal)
            .Where(file => File.ReadAllText(file) != File.ReadAllText(Path.Combine("content", kind, Path.GetFileName(file))))
            .Select(static file => new JProperty(Path.GetFileNameWithoutExtension(file), JToken.Parse(File.ReadAllText(file)))));
    }

    private static int PlayMode(LevelBook book) => Array.FindIndex(PuzzlesTool.Games, game => game.Name == book.Game);
    private static string Table(LevelBook book) => PuzzlesTool.Games[PlayMode(book)].Sheet;
    private static string Sheet(string root, string name) => Path.Combine(root, "content", "config", "tile", name + ".json");
    /// <summary>Where the service looks for it.</summary>
    private static string Sent(string project, LevelBook book, int edition) =>
        Path.Combine(project, "content", "service", "tiles", $"{PlayMode(book)}-{edition}");
    private static string Notes(string project, LevelBook book, int edition) =>
        Path.Combine(project, "tools", "Puzzles", "tries", $"{book.Game}-{edition}.txt");

    private static void Copy(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        File.Copy(from, to, overwrite: true);
    }
}
