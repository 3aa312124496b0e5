using Newtonsoft.Json;

namespace Quillet.Game.Tiles;

/// <summary>The boards that the server has sent. Each replaces the built-in board with the same number.</summary>
public sealed class TileGameLevelAssetData : IConfigData
{
    public Dictionary<int, DataAsset> TileGameLevelAssetDatas { get; } = [];

    /// <summary>Returns the board with this number: the server's version or else the built-in one. Returns null if neither can be won.</summary>
    /// <param name="findError">Returns why a board can't be won, or null if it can.</param>
    public DataAsset? Find(int number, Func<DataAsset, string?> findError)
    {
        if (TileGameLevelAssetDatas.TryGetValue(number, out var update))
        {
            var updateError = findError(update);
            if (updateError is null) return update;
            Log.Warn($"Board {number} from the service can't be won, so the shipped board is used: {updateError}");
        }
        var shipped = AppFacade.Instance.GetResourceManager.LoadLocalAsset<DataAsset>($"tilegameleveldata/{number}", $"{number}");
        if (shipped is null) return null;
        var error = shipped.FindError() ?? findError(shipped);
        if (error is null) return shipped;
        Log.Error($"The shipped board {number} can't be won: {error}");
        return null;
    }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online TileGameLevelAssetData : " + text);
        try
        {
            var updates = SheetData.Parse<Dictionary<int, DataAsset>>(text);
            foreach (var (number, board) in updates)
                if (board.FindError() is { } error) throw new JsonException($"Board {number}: {error}");
            foreach (var (number, board) in updates) TileGameLevelAssetDatas[number] = board;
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
