using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>The levels of all puzzle games. The server can replace or add levels.</summary>
public sealed class TileLevelData : IConfigData
{
    /// <summary>The table of levels of each game. The keys are the games' numbers, see <see cref="SideGame.PlayMode"/>.</summary>
    private readonly Dictionary<int, TileLevelConfig> tables = [];

    /// <summary>Returns the levels of a puzzle game.</summary>
    /// <param name="playMode">The game's number, see <see cref="SideGame.PlayMode"/>.</param>
    public TileLevelConfig GetLevels(int playMode)
    {
        if (tables.TryGetValue(playMode, out var loadedTable)) return loadedTable;
        var rows = SideGame.FindByPlayMode(playMode) is { } game ? SheetData.Load<TileLevelConfig_Data>(game.LevelSheet) : [];
        var table = new TileLevelConfig(rows);
        tables[playMode] = table;
        return table;
    }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online Tile Level Config : " + text);
        try
        {
            var changedTables = new Dictionary<int, TileLevelConfig>();
            foreach (var (playMode, changedRows) in SheetData.Parse<Dictionary<int, List<TileLevelConfig_Data>>>(text))
                changedTables[playMode] = new(SheetData.Merge(GetLevels(playMode).Rows, changedRows, static row => row.Id));
            SheetData.ThrowFirstError(changedTables.Values.SelectMany(static table => table.FindErrors()));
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
