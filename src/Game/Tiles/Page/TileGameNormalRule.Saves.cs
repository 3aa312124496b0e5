/*
 * Keeps the game as three lists: board tiles (through the base class), tray faces, and recalled
 * tiles with their columns. FinishMove saves them once the board has changed. Restore checks the
 * lists together before it builds a TrayBoard, and on null CreateBoard deals the layout's own
 * faces.
 */
namespace Quillet.Game.Tiles;

// Saves the tile game after each move, and restores it when the player returns to the level.
public sealed partial class TileGameNormalRule
{
    public override void SaveArchive()
    {
        TileGameArchive.SetSelectBlockData(board.Tray.Select(static tile => tile.Face));
        TileGameArchive.SetWithdrawBlockData(board.RecallColumns.SelectMany(CreateSavedTiles));
        base.SaveArchive();
    }

    /// <summary>
    /// Restore reads back only column and face, so the order within a pile rests on the order of
    /// this list.
    /// </summary>
    private static IEnumerable<CacheWithdrawBlockData> CreateSavedTiles(IReadOnlyList<Tile> tiles, int column) =>
        tiles.Select(tile => new CacheWithdrawBlockData(column, index: 0, tile.Face));

    /// <summary>Restores the saved game. Returns null if nothing is saved, or if the saved tiles aren't valid.</summary>
    private static TrayBoard? Restore(BoardLayout layout)
    {
        if (SavedBoard.ReadFaces(layout) is not { } boardFaces) return null;
        if (TileGameArchive.GetSelectBlockData() is not { Count: <= TrayBoard.SlotCount } trayFaces) return null;
        if (TileGameArchive.GetWithdrawBlockData() is not { } recalledTiles) return null;
        // Rejects null entries too, before their card is read below.
        if (recalledTiles.Exists(static tile => !IsValid(tile))) return null;
        var recalledFaces = recalledTiles.Select(static tile => tile.card);
        int[] allFaces = [.. boardFaces.Where(static face => face != TileBoard.NoTile), .. trayFaces, .. recalledFaces];
        if (!CanBeCleared(allFaces)) return null;
        var game = new TrayBoard(layout, boardFaces);
        game.Restore(recalledTiles.Select(static tile => (tile.col, tile.card)), trayFaces);
        return game;
    }

    private static bool IsValid(CacheWithdrawBlockData? tile) => tile is { col: >= 0 and < TrayBoard.ColumnCount };

    /// <summary>
    /// Faces 4, 4, 4, 7, 7 fail, because two 7s can't form a group of three.
    /// </summary>
    private static bool CanBeCleared(int[] faces) =>
        faces.CountBy(static face => face).All(static face => face.Key >= 0 && face.Value % TrayBoard.MatchSize == 0);
}
