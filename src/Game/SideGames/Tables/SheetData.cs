using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game.SideGames;

/// <summary>A shipped table of rows with ids. What the service sends takes the place of rows with the same id, or comes at the end.</summary>
/// <param name="sheet">What it is called in "config/tile".</param>
/// <param name="faults">What is wrong with a whole table; it is taken only when nothing is.</param>
/// <param name="loaded">The event that tells of a change.</param>
public class SheetData<T>(string sheet, Func<T, int> id, Func<IReadOnlyList<T>, IEnumerable<string>> faults, string loaded) : IConfigData
{
    /// <summary>The rows that hold. They are read when they are first asked for.</summary>
    public List<T> Rows { get => field ??= SheetData.Load<T>(sheet); private set; }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info($"Online {sheet} : {text}");
        try
        {
            var merged = SheetData.Merge(Rows, SheetData.Read<List<T>>(text), id);
            SheetData.ThrowOnError(faults(merged));
            Rows = merged;
        }
        catch (JsonException error)
        {
            OnLoadError(error.Message);
            return false;
        }
        EventDispatcher.TriggerEvent(loaded);
        return true;
    }

    public void OnLoadError(string error)
    {
        Log.Warn($"{sheet} Load Error :{error}");
        EventDispatcher.TriggerEvent(loaded);
    }
}

/// <summary>How tables are read, and joined with what the service sends.</summary>
public static class SheetData
{
    public static List<T> Load<T>(string sheet) =>
        AppFacade.Instance.GetResourceManager.LoadLocalAsset<Sheet<T>>($"config/tile/{sheet}", sheet)?.dataList ?? [];

    /// <exception cref="JsonException">It is something else, or nothing, or a row or an entry of a list is empty.</exception>
    public static T Read<T>(string text)
    {
        if (JToken.Parse(text) is JContainer all
            && all.Descendants().FirstOrDefault(part => part.Type == JTokenType.Null && (part.Parent is JArray || part.Parent?.Parent == all)) is { } empty)
        {
            throw new JsonException($"{empty.Path} is empty");
        }
        return JsonConvert.DeserializeObject<T>(text) ?? throw new JsonException("data error");
    }

    /// <exception cref="JsonException">There is a fault.</exception>
    public static void ThrowOnError(IEnumerable<string> faults)
    {
        if (faults.FirstOrDefault() is { } fault) throw new JsonException(fault);
    }

    public static List<T> Merge<T>(IReadOnlyList<T> rows, IEnumerable<T> changes, Func<T, int> id)
    {
        var merged = rows.ToList();
        foreach (var change in changes)
        {
            var place = merged.FindIndex(row => id(row) == id(change));
            if (place < 0) merged.Add(change);
            else merged[place] = change;
        }
        return merged;
    }

    private sealed class Sheet<T> : BaseSheet<T>;
}
