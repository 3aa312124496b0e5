/*
 * Merges a text of level layouts into a copy of those already held, and swaps the copy in only
 * after every layout passes its check.
 */
using Newtonsoft.Json;

namespace Quillet.Game.Bowl;

/// <summary>The levels of the bowl game that the server has sent. Each replaces the built-in level with the same number.</summary>
public sealed class Tile3DLevelMapData : IConfigData
{
    public Dictionary<int, Tile3dLevelData> Tile3dlevelMapDatas { get; private set; } = [];

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online Tile3DLevelMapData : " + text);
        try
        {
            // With layouts 1 and 2 held, a text with 2 and 3 replaces 2, adds 3 and keeps 1.
            var merged = new Dictionary<int, Tile3dLevelData>(Tile3dlevelMapDatas);
            foreach (var (id, layout) in SheetData.Parse<Dictionary<int, Tile3dLevelData>>(text))
            {
                // Ends in the catch below, so one bad layout rejects the whole text, even layouts
                // already merged.
                if (layout.FindError(Tile3dResLoader.HasModel) is { } error) throw new JsonException($"Layout {id}: {error}");
                merged[id] = layout;
            }
            Tile3dlevelMapDatas = merged;
            return true;
        }
        catch (JsonException error)
        {
            OnLoadError(error.Message);
            return false;
        }
    }

    public void OnLoadError(string error) => Log.Warn("Tile3DLevelMapData Load Error :" + error);
}
