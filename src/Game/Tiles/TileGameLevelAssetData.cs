using Newtonsoft.Json;

namespace Quillet.Game.Tiles;

/// <summary>The boards that the service has sent. Each replaces the shipped board with the same number.</summary>
public sealed class TileGameLevelAssetData : IConfigData
{
    public Dictionary<int, DataAsset> TileGameLevelAssetDatas { get; } = [];

    /// <summary>Returns a board from the service, or else the shipped one. Returns null if there is none, or none that can be won.</summary>
    /// <param name="level">The number of the board.</param>
    /// <param name="findError">Returns why a board can't be won in the game that needs it, or null if it can.</param>
    public DataAsset? Find(int level, Func<DataAsset, string?> findError)
    {
        if (TileGameLevelAssetDatas.TryGetValue(level, out var update))
        {
            if (findError(update) is not { } updateError) return update;
            Log.Warn($"Board {level} from the service can't be won, so the shipped board is used: {updateError}");
        }
        var shipped = AppFacade.Instance.GetResourceManager.LoadLocalAsset<DataAsset>($"tilegameleveldata/{level}", $"{level}");
        if (shipped is null) return null;
        if ((shipped.FindError() ?? findError(shipped)) is not { } error) return shipped;
        Log.Error($"The shipped board {level} can't be won: {error}");
        return null;
    }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online TileGameLevelAssetData : " + text);
        try
        {
            var updates = SheetData.Read<Dictionary<int, DataAsset>>(text);
            foreach (var (level, board) in updates)
                if (board.FindError() is { } error) throw new JsonException($"Board {level}: {error}");
            foreach (var (level, board) in updates) TileGameLevelAssetDatas[level] = board;
            return true;
        }
        catch (JsonException error)
        {
            OnLoadError(error.Message);
            return false;
        }
    }

    public void OnLoadError(string error) => Log.Warn("TileGameLevelAssetData Load Error :" + error);
}
