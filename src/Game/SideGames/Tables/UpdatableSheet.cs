using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>A table that the server can update. Changed rows replace those with the same id, and new rows are added.</summary>
/// <param name="sheet">The name of the table's file in "config/tile".</param>
/// <param name="findErrors">Returns a message for each error in the updated table. If there are any, the update is ignored.</param>
/// <param name="loadedEvent">An event that is raised after each download, even if the update was ignored.</param>
public class UpdatableSheet<T>(
    string sheet, Func<T, int> getId, Func<IReadOnlyList<T>, IEnumerable<string>> findErrors, string loadedEvent) : IConfigData
{
    /// <summary>The current rows of the table.</summary>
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
