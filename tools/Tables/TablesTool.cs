using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Tables;

/// <summary>Turns the readable tables beside this file into those that the game loads.</summary>
internal static class TablesTool
{
    public static int Run(string[] _)
    {
        var (source, target) = (Path.Combine("tools", "Tables"), Path.Combine("content", "config"));
        var sheets = Path.Combine(source, "sheets");
        foreach (var sheet in Directory.GetFiles(sheets, "*.txt", SearchOption.AllDirectories).Order())
            Write(Path.Combine(target, Path.ChangeExtension(Path.GetRelativePath(sheets, sheet), "json")), Rows(Lines(sheet)));

        var texts = Lines(Path.Combine(source, "texts.txt")).Select(Pair).ToArray();
        var tile = texts.Where(text => IsNumber(text.Key)).ToArray();
        Write(Path.Combine(target, "EN_Google Sheets.json"), texts.Except(tile).Select(text => new JObject { ["Key"] = text.Key, ["Value"] = text.Text }));
        Write(Path.Combine(target, "tile", "LocalizationConfig_Sheet1.json"),
            tile.Select(text => new JObject { ["Id"] = Value(text.Key), ["English"] = text.Text }));
        return 0;
    }

    /// <summary>The first line names the columns.</summary>
    private static IEnumerable<JObject> Rows(string[] lines)
    {
        var columns = Cells(lines[0]);
        foreach (var cells in lines.Skip(1).Select(Cells))
        {
            if (cells.Length != columns.Length) throw new FormatException($"\"{string.Join(" | ", cells)}\" has {cells.Length} cells, not {columns.Length}");
            yield return new JObject(columns.Zip(cells, (column, cell) => new JProperty(column, Value(cell))));
        }
    }

    private static string[] Lines(string path) => [.. File.ReadLines(path).Where(line => line.Length > 0 && line[0] != '#')];

    private static string[] Cells(string line) => line.Split('|', StringSplitOptions.TrimEntries);

    private static (string Key, string Text) Pair(string line) => line.Split(" = ", 2) is [var key, var text]
        ? (key, text)
        : throw new FormatException($"\"{line}\" has no text");

    private static JToken Value(string cell) => cell switch
    {
        "true" => true,
        "false" => false,
        _ when IsNumber(cell) => int.Parse(cell, CultureInfo.InvariantCulture),
        _ when IsFraction(cell) => double.Parse(cell, CultureInfo.InvariantCulture),
        _ => cell,
    };

    /// <summary>Colours such as 012345 are none.</summary>
    private static bool IsNumber(string cell) =>
        int.TryParse(cell, CultureInfo.InvariantCulture, out var number) && number.ToString(CultureInfo.InvariantCulture) == cell;

    private static bool IsFraction(string cell) => cell.Contains('.') && double.TryParse(cell, CultureInfo.InvariantCulture, out _);

    /// <summary>A row a line, so that a change of one row is a change of one line.</summary>
    public static void Write(string path, IEnumerable<JObject> rows)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"{{\"dataList\":[\n{string.Join(",\n", rows.Select(row => row.ToString(Formatting.None)))}\n]}}\n");
        Console.WriteLine(path);
    }
}
