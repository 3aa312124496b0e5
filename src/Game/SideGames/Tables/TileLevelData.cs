using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>The level tables of all puzzle games. Updates from the service replace or add single levels.</summary>
public sealed class TileLevelData : IConfigData
{
    private readonly Dictionary<int, TileLevelConfig> tables = [];

    /// <summary>Returns the level table of the game with this <see cref="SideGame.PlayMode"/>.</summary>
    public TileLevelConfig GetLevels(int playMode)
    {
        if (tables.TryGetValue(playMode, out var table)) return table;
        var rows = SideGame.FindByPlayMode(playMode) is { } game ? SheetData.Load<TileLevelConfig_Data>(game.LevelSheet) : [];
        return tables[playMode] = new(rows);
    }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online Tile Level Config : " + text);
        try
        {
            var changedTables = SheetData.Read<Dictionary<int, List<TileLevelConfig_Data>>>(text).ToDictionary(
                static game => game.Key, game => new TileLevelConfig(SheetData.Merge(GetLevels(game.Key).Rows, game.Value, static row => row.Id)));
            SheetData.ThrowOnError(changedTables.Values.SelectMany(static table => table.FindErrors()));
            foreach (var (playMode, table) in changedTables) tables[playMode] = table;
        }
        catch (JsonException error)
        {
            OnLoadError(error.Message);
            return false;
        }
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameLoadOnlineLevelConfig);
        return true;
    }

    public void OnLoadError(string error)
    {
        Log.Warn("TileLevelData Load Error :" + error);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameLoadOnlineLevelConfig);
    }
}
