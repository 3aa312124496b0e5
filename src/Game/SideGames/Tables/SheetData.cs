using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game.SideGames;

/// <summary>Loads tables, and combines them with updates from the server.</summary>
public static class SheetData
{
    /// <summary>Loads a table from the game's files. Returns an empty list if the file is missing.</summary>
    public static List<T> Load<T>(string sheet) =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<Sheet<T>>($"config/tile/{sheet}", sheet)?.dataList ?? [];

    /// <summary>Reads a list or dictionary that the server has sent as JSON.</summary>
    /// <exception cref="JsonException">The text isn't valid JSON, or it has null as an entry. Lists inside it can't contain null either.</exception>
    public static T Parse<T>(string text)
    {
        var nullEntry = (JToken.Parse(text) as JContainer)?.Descendants().FirstOrDefault(IsNullEntry);
        if (nullEntry is not null) throw new JsonException($"{nullEntry.Path} must not be null");
        return JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("The text contains no data");

        static bool IsNullEntry(JToken token)
        {
            var isListEntry = token.Parent is JArray;
            var isDictionaryEntry = token.Parent?.Parent == token.Root;
            return token.Type == JTokenType.Null && (isListEntry || isDictionaryEntry);
        }
    }

    /// <summary>Throws an exception with the first error message in the list. Does nothing if the list is empty.</summary>
    /// <exception cref="JsonException">The list isn't empty.</exception>
    public static void ThrowFirstError(IEnumerable<string> errors)
    {
        if (errors.FirstOrDefault() is { } error) throw new JsonException(error);
    }

    /// <summary>Returns an updated copy of a table. Changed rows replace those with the same id, and new rows are added at the end.</summary>
    public static List<T> Merge<T>(IReadOnlyList<T> rows, IEnumerable<T> changedRows, Func<T, int> getId)
    {
        var mergedRows = rows.ToList();
        foreach (var changedRow in changedRows)
        {
            var index = mergedRows.FindIndex(row => getId(row) == getId(changedRow));
            if (index < 0) mergedRows.Add(changedRow);
            else mergedRows[index] = changedRow;
        }
        return mergedRows;
    }

    private sealed class Sheet<T> : BaseSheet<T>;
}
