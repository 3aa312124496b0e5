using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game.SideGames;

/// <summary>Functions to load tables and to merge them with updates from the service.</summary>
public static class SheetData
{
    /// <summary>Loads the shipped table. Returns an empty list if it is missing.</summary>
    public static List<T> Load<T>(string sheet) =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<Sheet<T>>($"config/tile/{sheet}", sheet)?.dataList ?? [];

    /// <summary>Parses a list or dictionary from the service.</summary>
    /// <exception cref="JsonException">The text can't be parsed, or one of its entries, or an entry of a list in it, is null.</exception>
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

    /// <summary>Throws an exception with the first error, if there is any.</summary>
    /// <exception cref="JsonException">There is an error.</exception>
    public static void ThrowFirstError(IEnumerable<string> errors)
    {
        if (errors.FirstOrDefault() is { } error) throw new JsonException(error);
    }

    /// <summary>Returns the rows with the changes applied: rows with the same id are replaced, others are added at the end.</summary>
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
