using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game.SideGames;

/// <summary>
/// A table that ships with the game and that the service can update. Rows of an update replace those with the same id; other rows are added.
/// </summary>
/// <param name="sheet">The name of the table in "config/tile".</param>
/// <param name="findErrors">Validates the table with an update applied. The update is rejected if there are any errors.</param>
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
            var merged = SheetData.Merge(Rows, SheetData.Read<List<T>>(text), getId);
            SheetData.ThrowOnError(findErrors(merged));
            Rows = merged;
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
    public static List<T> Load<T>(string sheet) =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<Sheet<T>>($"config/tile/{sheet}", sheet)?.dataList ?? [];

    /// <summary>Parses a list or dictionary from the service.</summary>
    /// <exception cref="JsonException">The text can't be parsed, or one of its entries, or an entry of a list in it, is null.</exception>
    public static T Read<T>(string text)
    {
        if (JToken.Parse(text) is JContainer root && root.Descendants().FirstOrDefault(IsNullEntry) is { } nullEntry)
            throw new JsonException($"{nullEntry.Path} must not be null");
        return JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("data error");

        bool IsNullEntry(JToken token) => token.Type == JTokenType.Null && (token.Parent is JArray || token.Parent?.Parent == token.Root);
    }

    /// <summary>Throws an exception with the first error, if there is any.</summary>
    /// <exception cref="JsonException">There is an error.</exception>
    public static void ThrowOnError(IEnumerable<string> errors)
    {
        if (errors.FirstOrDefault() is { } error) throw new JsonException(error);
    }

    /// <summary>Returns the rows with the changes applied: rows with the same id are replaced, others are added at the end.</summary>
    public static List<T> Merge<T>(IReadOnlyList<T> rows, IEnumerable<T> changes, Func<T, int> getId)
    {
        var merged = rows.ToList();
        foreach (var change in changes)
        {
            var index = merged.FindIndex(row => getId(row) == getId(change));
            if (index < 0) merged.Add(change);
            else merged[index] = change;
        }
        return merged;
    }

    private sealed class Sheet<T> : BaseSheet<T>;
}
