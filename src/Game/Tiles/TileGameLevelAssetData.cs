using Newtonsoft.Json;

namespace Quillet.Game.Tiles;

/// <summary>The boards that the service sent. Each takes the place of the shipped one with the same number.</summary>
public sealed class TileGameLevelAssetData : IConfigData
{
    public Dictionary<int, DataAsset> TileGameLevelAssetDatas { get; } = [];

    /// <summary>None when there is no such board, or none that can be played.</summary>
    /// <param name="fault">Why it can't be won in the game that asks.</param>
    public DataAsset? Find(int level, Func<DataAsset, string?> fault)
    {
        if (TileGameLevelAssetDatas.TryGetValue(level, out var sent))
        {
            if (fault(sent) is not { } why) return sent;
            Log.Warn($"The board {level} of the service can't be won, so the shipped one is played: {why}");
        }
        var shipped = AppFacade.Instance.GetResourceManager.LoadLocalAsset<DataAsset>($"tilegameleveldata/{level}", $"{level}");
        if (shipped is null || (shipped.FindError() ?? fault(shipped)) is not { } wrong) return shipped;
        Log.Error($"The board {level} can't be played: {wrong}");
        return null;
    }

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online TileGameLevelAssetData : " + text);
        try
        {
            var sent = SheetData.Read<Dictionary<int, DataAsset>>(text);
            SheetData.ThrowOnError(sent.Select(static board => board.Value.FindError() is { } fault ? $"Board {board.Key}: {fault}" : null).OfType<string>());
            foreach (var (level, board) in sent) TileGameLevelAssetDatas[level] = board;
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
