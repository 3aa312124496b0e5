using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game.SideGames;

/// <summary>
/// A table that ships with the game and that the service can update. Rows of an update replace those with the same id. Other rows are added.
/// </summary>
/// <param name="sheet">The name of the table in "config/tile".</param>
/// <param name="findErrors">Returns what is wrong with the updated table. If there are any errors, the update is rejected.</param>
/// <param name="loadedEvent">Raised after each download, also if the update was rejected.</param>
public class UpdatableSheet<T>(string sheet, Func<T, int> getId, Func<IReadOnlyList<T>, IEnumerable<string>> findErrors, string loadedEvent) : IConfigData
{
    /// <summary>The current rows. The shipped table is loaded on first use.</summary>
    public List<T> Rows { get => field ??= SheetData.Load<T>(sheet); private set; }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info($"Online {sheet} : {text}");
        try
        {
            var updatedRows = SheetData.Merge(Rows, SheetData.Read<List<T>>(text), getId);
            SheetData.ThrowOnError(findErrors(updatedRows));
            Rows = updatedRows;
        }
        catch (JsonException error)
        {
            OnLoadError(error.Message);
            return false;
        }
        EventDispatcher.TriggerEvent(loadedEvent);
        return true;
    }

    public void OnLoadError(string error)
    {
        Log.Warn($"{sheet} Load Error :{error}");
        EventDispatcher.TriggerEvent(loadedEvent);
    }
}

/// <summary>Functions to load tables and to merge them with updates from the service.</summary>
public static class SheetData
{
    /// <summary>Loads the shipped table. Returns an empty list if it is missing.</summary>
    public static List<T> Load<T>(string sheet) =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<Sheet<T>>($"config/tile/{sheet}", sheet)?.dataList ?? [];

    /// <summary>Parses a list or dictionary from the service.</summary>
    /// <exception cref="JsonException">The text can't be parsed, or one of its entries, or an entry of a list in it, is null.</exception>
    public static T Read<T>(string text)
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
    public static void ThrowOnError(IEnumerable<string> errors)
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
