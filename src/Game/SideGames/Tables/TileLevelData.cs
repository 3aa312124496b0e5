using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>The levels of all puzzle games, a table for each. What the service sends changes or adds single levels.</summary>
public sealed class TileLevelData : IConfigData
{
    private readonly Dictionary<int, TileLevelConfig> LevelDatasGather = [];

    /// <summary>The table of the game with that number.</summary>
    public TileLevelConfig GetLevels(int playMode)
    {
        if (LevelDatasGather.TryGetValue(playMode, out var known)) return known;
        var rows = SideGame.FindByPlayMode(playMode) is { } game ? SheetData.Load<TileLevelConfig_Data>(game.LevelSheet) : [];
        return LevelDatasGather[playMode] = new(rows);
    }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online Tile Level Config : " + text);
        try
        {
            var changed = SheetData.Read<Dictionary<int, List<TileLevelConfig_Data>>>(text).ToDictionary(
                static game => game.Key, game => new TileLevelConfig(SheetData.Merge(GetLevels(game.Key).Rows, game.Value, static row => row.Id)));
            SheetData.ThrowOnError(changed.Values.SelectMany(static table => table.FindErrors()));
            foreach (var (playMode, table) in changed) LevelDatasGather[playMode] = table;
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
