using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>A tile on the board.</summary>
/// <param name="index">The number of its place.</param>
public sealed record CacheBlockData(int card, int floor, int index, int posId, bool isLook, float y, bool isPropShow)
{
    public static CacheBlockData From(Tile tile, bool isPropShow = false) =>
        new(tile.Card, tile.Place!.Floor, tile.Place.Index, tile.Place.PosId, tile.Place.IsLook, tile.Place.Y, isPropShow);
}

/// <summary>A tile that was taken back.</summary>
public sealed record CacheWithdrawBlockData(int col, int index, int card);

// The tiles themselves, for a page that comes back after another one took its place. None of them is there when it can't be read.
public static partial class TileGameArchive
{
    public static List<CacheBlockData>? GetCreateBlockData() => UPlayerPrefs.GetObject<List<CacheBlockData>?>(PrefKeys.TileGameCreateDataList, null);
    public static void SetCreateBlockData(IEnumerable<CacheBlockData>? pDataBlocks) => Store(PrefKeys.TileGameCreateDataList, pDataBlocks);

    public static List<CacheWithdrawBlockData>? GetWithdrawBlockData() =>
        UPlayerPrefs.GetObject<List<CacheWithdrawBlockData>?>(PrefKeys.TileGameWithdrawDataList, null);
    public static void SetWithdrawBlockData(IEnumerable<CacheWithdrawBlockData>? pBlockDatas) => Store(PrefKeys.TileGameWithdrawDataList, pBlockDatas);

    /// <summary>The faces in the tray.</summary>
    public static List<int>? GetSelectBlockData() => UPlayerPrefs.GetObject<List<int>?>(PrefKeys.TileGameSelectDataList, null);
    public static void SetSelectBlockData(IEnumerable<int>? pBlockDatas) => Store(PrefKeys.TileGameSelectDataList, pBlockDatas);

    /// <summary>The floors of a level that clears in threes.</summary>
    public static List<FloorInfo>? GetShowItemList() => UPlayerPrefs.GetObject<List<FloorInfo>?>(PrefKeys.TileGameShowItemList, null);
    public static void SetShowItemList(IEnumerable<FloorInfo>? pShowList) => Store(PrefKeys.TileGameShowItemList, pShowList);

    /// <summary>What is left of the memory game's clock; -1 for none.</summary>
    public static float GetRemainingTime() => UPlayerPrefs.GetFloat(PrefKeys.TileGameRemainingTime, -1);
    public static void SetRemainingTime(float pTime) => UPlayerPrefs.SetFloat(PrefKeys.TileGameRemainingTime, pTime);

    /// <summary>The place of the tile that was turned first; -1 for none.</summary>
    public static int GetSelectedBlock() => UPlayerPrefs.GetInt(PrefKeys.TileGameFlipSelected, -1);
    public static void SetSelectedBlock(int posDataIndex) => UPlayerPrefs.SetInt(PrefKeys.TileGameFlipSelected, posDataIndex);

    private static void Store<T>(string key, IEnumerable<T>? items) => UPlayerPrefs.SetString(key, items is null ? "null" : StoredJson.Serialize(items));
}
