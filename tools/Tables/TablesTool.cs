/*
 * Builds the JSON tables in "content/config" from the text files in "tools/Tables", both relative
 * to the working directory. Each sheet keeps its relative path and becomes rows of typed values,
 * while texts.txt is split by its keys into two tables. Rows of a sheet are parsed lazily while
 * Write joins them, so a malformed row throws before its own table is written, but after the
 * tables of earlier sheets are.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Tables;

/// <summary>Converts the text tables beside this file to the JSON tables that the game loads.</summary>
internal static class TablesTool
{
    public static int Run(string[] _)
    {
        var source = Path.Combine("tools", "Tables");
        var target = Path.Combine("content", "config");
        var sheets = Path.Combine(source, "sheets");
        foreach (var sheet in Directory.GetFiles(sheets, "*.txt", SearchOption.AllDirectories).Order())
            Write(Path.Combine(target, Path.ChangeExtension(Path.GetRelativePath(sheets, sheet), "json")), ParseRows(ReadLines(sheet)));

        var texts = ReadLines(Path.Combine(source, "texts.txt")).Select(ParseText).ToArray();
        // The puzzle games look their texts up by number.
        var numberedTexts = texts.Where(text => IsNumber(text.Key)).ToArray();
        // Except compares key and text together and also drops repeated identical pairs. A key
        // with two different texts stays twice.
        Write(Path.Combine(target, "EN_Google Sheets.json"),
            texts.Except(numberedTexts).Select(text => new JObject { ["Key"] = text.Key, ["Value"] = text.Text }));
        Write(Path.Combine(target, "tile", "LocalizationConfig_Sheet1.json"),
            numberedTexts.Select(text => new JObject { ["Id"] = ParseValue(text.Key), ["English"] = text.Text }));
        return 0;
    }

    /// <summary>The first line holds the column names.</summary>
    private static IEnumerable<JObject> ParseRows(string[] lines)
    {
        // Comments and empty lines are gone by now, so the names may follow a comment.
        var columns = SplitCells(lines[0]);
        foreach (var cells in lines.Skip(1).Select(SplitCells))
        {
            if (cells.Length != columns.Length) throw new FormatException($"\"{string.Join(" | ", cells)}\" has {cells.Length} cells, not {columns.Length}");
            yield return new JObject(columns.Zip(cells, (column, cell) => new JProperty(column, ParseValue(cell))));
        }
    }

    private static string[] ReadLines(string path) => [.. File.ReadLines(path).Where(line => line.Length > 0 && line[0] != '#')];

    private static string[] SplitCells(string line) => line.Split('|', StringSplitOptions.TrimEntries);

    /// <summary>
    /// Splits only at the first " = ", so "a = b = c" gives the key "a" and the text "b = c".
    /// </summary>
    private static (string Key, string Text) ParseText(string line) => line.Split(" = ", 2) is [var key, var text]
        ? (key, text)
        : throw new FormatException($"\"{line}\" has no text");

    /// <summary>
    /// The first match decides: "12" becomes an integer, "1.50" the number 1.5. "3000000000"
    /// doesn't fit an int and has no point, so it stays text, as does an empty cell.
    /// </summary>
    private static JToken ParseValue(string cell) => cell switch
    {
        "true" => true,
        "false" => false,
        _ when IsNumber(cell) => int.Parse(cell, CultureInfo.InvariantCulture),
        _ when IsFraction(cell) => double.Parse(cell, CultureInfo.InvariantCulture),
        _ => cell,
    };

    /// <summary>Whether a cell is an integer. Values with leading zeros, such as the colour 012345, stay text.</summary>
    private static bool IsNumber(string cell) =>
        int.TryParse(cell, CultureInfo.InvariantCulture, out var number) && number.ToString(CultureInfo.InvariantCulture) == cell;

    /// <summary>
    /// The point is required, otherwise "012345" would pass as a number here after IsNumber has
    /// refused it.
    /// </summary>
    private static bool IsFraction(string cell) => cell.Contains('.') && double.TryParse(cell, CultureInfo.InvariantCulture, out _);

    /// <summary>Writes each row on its own line, so that diffs show which rows changed.</summary>
    public static void Write(string path, IEnumerable<JObject> rows)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"{{\"dataList\":[\n{string.Join(",\n", rows.Select(row => row.ToString(Formatting.None)))}\n]}}\n");
        Console.WriteLine(path);
    }
}
