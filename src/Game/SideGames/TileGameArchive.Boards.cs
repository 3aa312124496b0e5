using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>A saved tile on the board. The names of the properties are part of the saved data.</summary>
/// <param name="card">The number of the picture on the tile.</param>
/// <param name="index">The number of the tile's place on the board.</param>
/// <param name="isPropShow">Whether a hint has shown this tile to the player.</param>
public sealed record CacheBlockData(int card, int floor, int index, int posId, bool isLook, float y, bool isPropShow)
{
    public static CacheBlockData From(Tile tile, bool isPropShow = false) =>
        new(tile.Face, tile.Place!.Floor, tile.Place.Index, tile.Place.PositionId, tile.Place.IsInMainPart, tile.Place.Y, isPropShow);
}

/// <summary>
/// A saved tile that the player has taken out of the tray. Such tiles lie in columns above the tray. The names of the properties are part of
/// the saved data.
/// </summary>
/// <param name="col">The tile's column above the tray.</param>
/// <param name="card">The number of the picture on the tile.</param>
public sealed record CacheWithdrawBlockData(int col, int index, int card);

// Saves the tiles of a level, so that the player can return to the level from another page. Methods that read a list return null if nothing
// valid is saved.
public static partial class TileGameArchive
{
    /// <summary>Returns the saved tiles on the board.</summary>
    public static List<CacheBlockData>? GetCreateBlockData() =>
        UPlayerPrefs.GetObject<List<CacheBlockData>?>(PrefKeys.TileGameCreateDataList, null);

    public static void SetCreateBlockData(IEnumerable<CacheBlockData>? tiles) =>
        Store(PrefKeys.TileGameCreateDataList, tiles);

    /// <summary>Returns the saved tiles that the player has taken out of the tray.</summary>
    public static List<CacheWithdrawBlockData>? GetWithdrawBlockData() =>
        UPlayerPrefs.GetObject<List<CacheWithdrawBlockData>?>(PrefKeys.TileGameWithdrawDataList, null);

    public static void SetWithdrawBlockData(IEnumerable<CacheWithdrawBlockData>? tiles) =>
        Store(PrefKeys.TileGameWithdrawDataList, tiles);

    /// <summary>Returns the saved tiles in the tray, as the numbers of their pictures.</summary>
    public static List<int>? GetSelectBlockData() =>
        UPlayerPrefs.GetObject<List<int>?>(PrefKeys.TileGameSelectDataList, null);

    public static void SetSelectBlockData(IEnumerable<int>? faces) => Store(PrefKeys.TileGameSelectDataList, faces);

    /// <summary>Returns the saved time that is left in the memory game, in seconds. Returns -1 if nothing is saved.</summary>
    public static float GetRemainingTime() => UPlayerPrefs.GetFloat(PrefKeys.TileGameRemainingTime, -1);

    public static void SetRemainingTime(float secondsLeft) =>
        UPlayerPrefs.SetFloat(PrefKeys.TileGameRemainingTime, secondsLeft);

    /// <summary>Returns the place of the tile that lies face up in the saved memory game. Returns -1 if there is none.</summary>
    public static int GetSelectedBlock() => UPlayerPrefs.GetInt(PrefKeys.TileGameFlipSelected, -1);

    public static void SetSelectedBlock(int placeIndex) => UPlayerPrefs.SetInt(PrefKeys.TileGameFlipSelected, placeIndex);

    private static void Store<T>(string key, IEnumerable<T>? items) =>
        UPlayerPrefs.SetString(key, items is null ? "null" : StoredJson.Serialize(items));
}
