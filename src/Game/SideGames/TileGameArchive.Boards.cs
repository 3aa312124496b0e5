using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>A stored tile on the board. Its property names are stored.</summary>
/// <param name="card">The tile's face.</param>
/// <param name="index">The number of the tile's place in the board's file.</param>
/// <param name="isPropShow">Whether a hint shows the tile's face in the memory game.</param>
public sealed record CacheBlockData(int card, int floor, int index, int posId, bool isLook, float y, bool isPropShow)
{
    public static CacheBlockData From(Tile tile, bool isPropShow = false) =>
        new(tile.Face, tile.Place!.Floor, tile.Place.Index, tile.Place.PositionId, tile.Place.IsInMainPart, tile.Place.Y, isPropShow);
}

/// <summary>A stored tile that the player took back from the tray. Its property names are stored.</summary>
/// <param name="col">The column above the tray in which the tile lies.</param>
/// <param name="card">The tile's face.</param>
public sealed record CacheWithdrawBlockData(int col, int index, int card);

// The stored tiles of a level. They restore the level when the player returns to it from another page. The getters return null if
// nothing is stored or it can't be read.
public static partial class TileGameArchive
{
    /// <summary>Returns the tiles on the board.</summary>
    public static List<CacheBlockData>? GetCreateBlockData() => UPlayerPrefs.GetObject<List<CacheBlockData>?>(PrefKeys.TileGameCreateDataList, null);

    public static void SetCreateBlockData(IEnumerable<CacheBlockData>? tiles) => Store(PrefKeys.TileGameCreateDataList, tiles);

    /// <summary>Returns the tiles that the player has taken back from the tray.</summary>
    public static List<CacheWithdrawBlockData>? GetWithdrawBlockData() =>
        UPlayerPrefs.GetObject<List<CacheWithdrawBlockData>?>(PrefKeys.TileGameWithdrawDataList, null);

    public static void SetWithdrawBlockData(IEnumerable<CacheWithdrawBlockData>? tiles) => Store(PrefKeys.TileGameWithdrawDataList, tiles);

    /// <summary>Returns the faces of the tiles in the tray.</summary>
    public static List<int>? GetSelectBlockData() => UPlayerPrefs.GetObject<List<int>?>(PrefKeys.TileGameSelectDataList, null);

    public static void SetSelectBlockData(IEnumerable<int>? faces) => Store(PrefKeys.TileGameSelectDataList, faces);

    /// <summary>Returns the seconds that are left in the memory game; -1 if none are stored.</summary>
    public static float GetRemainingTime() => UPlayerPrefs.GetFloat(PrefKeys.TileGameRemainingTime, -1);

    public static void SetRemainingTime(float secondsLeft) => UPlayerPrefs.SetFloat(PrefKeys.TileGameRemainingTime, secondsLeft);

    /// <summary>Returns the place of the tile that the player turned first in the memory game; -1 if there is none.</summary>
    public static int GetSelectedBlock() => UPlayerPrefs.GetInt(PrefKeys.TileGameFlipSelected, -1);

    public static void SetSelectedBlock(int placeIndex) => UPlayerPrefs.SetInt(PrefKeys.TileGameFlipSelected, placeIndex);

    private static void Store<T>(string key, IEnumerable<T>? items) => UPlayerPrefs.SetString(key, items is null ? "null" : StoredJson.Serialize(items));
}
