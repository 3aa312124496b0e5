using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>
/// A table that ships with the game and that the service can update. Rows of an update replace those with the same id. Other rows are added.
/// </summary>
/// <param name="sheet">The name of the table in "config/tile".</param>
/// <param name="findErrors">Returns what is wrong with the updated table. If there are any errors, the update is rejected.</param>
/// <param name="loadedEvent">Raised after each download, also if the update was rejected.</param>
public class UpdatableSheet<T>(
    string sheet, Func<T, int> getId, Func<IReadOnlyList<T>, IEnumerable<string>> findErrors, string loadedEvent) : IConfigData
{
    /// <summary>The current rows. The shipped table is loaded on first use.</summary>
    public List<T> Rows { get => field ??= SheetData.Load<T>(sheet); private set; }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info($"Online {sheet} : {text}");
        try
        {
            var updatedRows = SheetData.Merge(Rows, SheetData.Parse<List<T>>(text), getId);
            SheetData.ThrowFirstError(findErrors(updatedRows));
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
