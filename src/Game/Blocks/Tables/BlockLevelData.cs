using Newtonsoft.Json;

namespace Quillet.Game.Blocks;

/// <summary>The boards of all levels, by number. What the service sends changes or adds single ones.</summary>
public sealed class BlockLevelData : IConfigData
{
    private Dictionary<int, string> BlockLevelDatas => field ??= AppFacade.Instance.GetResourceManager.LoadLocalAsset<Dictionary<int, string>>("config/tile/BlockLevels", "BlockLevels") ?? [];

    public string LoadBlockLevelById(int id) => BlockLevelDatas.GetValueOrDefault(id, "");

    public bool OnLoadSuccess(string text)
    {
        KeelLog.Log.Info("Online BlockLevelDatas : " + text);
        try
        {
            var boards = SheetData.Read<Dictionary<int, string>>(text);
            SheetData.Refuse(boards.Where(static board => !new ChessboardData().Deserialize(board.Value)).Select(static board => $"Board {board.Key} can't be read"));
            foreach (var (id, board) in boards) BlockLevelDatas[id] = board;
        }
        catch (JsonException error)
        {
            OnLoadError(error.Message);
            return false;
        }
        return true;
    }

    public void OnLoadError(string error) => Log.Warn("BlockLevelDatas Load Error :" + error);
}
