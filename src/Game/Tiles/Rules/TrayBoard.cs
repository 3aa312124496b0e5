namespace Quillet.Game.Tiles;

/// <summary>
/// The board and the rules of the tile game: the player moves tiles into a tray, where three equal tiles disappear. When the tray is full, the level is lost.
/// </summary>
/// <param name="faces">The face of the tile at each place. Empty places contain <see cref="TileBoard.NoTile"/>.</param>
public sealed partial class TrayBoard(BoardLayout layout, IReadOnlyList<int> faces) : TileBoard(layout, faces)
{
    /// <summary>How many tiles fit into the tray.</summary>
    public const int SlotCount = 7;

    /// <summary>How many equal tiles in the tray disappear together.</summary>
    public const int MatchSize = 3;

    /// <summary>Tiles that the player has taken out of the tray lie above it, in this number of columns.</summary>
    public const int ColumnCount = 5;

    private readonly List<Tile> tray = [];
    private readonly List<Tile>[] recallColumns = [.. Enumerable.Range(0, ColumnCount).Select(static _ => new List<Tile>())];

    /// <summary>The tiles in the tray. Equal tiles are next to each other.</summary>
    public IReadOnlyList<Tile> Tray => tray;

    /// <summary>The columns of tiles that the player has taken out of the tray. The player can take the last tile of each column.</summary>
    public IReadOnlyList<IReadOnlyList<Tile>> RecallColumns => recallColumns;

    public bool IsTrayFull => tray.Count >= SlotCount;
    public bool IsWon => RemainingCount == 0;

    /// <summary>The number of tiles that are left in the game.</summary>
    public int RemainingCount => Tiles.Count + tray.Count + recallColumns.Sum(static column => column.Count);

    /// <summary>The tiles that the player can take now.</summary>
    public IEnumerable<Tile> FreeTiles => Tiles.Where(IsOpen).Concat(FreeRecalledTiles);

    /// <summary>The last tile of each column above the tray.</summary>
    private IEnumerable<Tile> FreeRecalledTiles =>
        recallColumns.Where(static column => column.Count > 0).Select(static column => column[^1]);

    private List<Tile> ShortestColumn => recallColumns.MinBy(static column => column.Count)!;

    public bool IsFree(Tile tile) =>
        IsOpen(tile) || Array.Exists(recallColumns, column => column.Count > 0 && column[^1] == tile);

    /// <summary>Returns whether the player has to take another tile before this one.</summary>
    public bool IsCovered(Tile tile)
    {
        if (tile.Place is not null) return !IsOpen(tile);
        return Array.Exists(recallColumns, column => column.Contains(tile) && column[^1] != tile);
    }

    public int CountInTray(int face)
    {
        var count = 0;
        foreach (var tile in tray)
            if (tile.Face == face) count++;
        return count;
    }

    /// <summary>Restores the saved tiles in the tray, and those above it.</summary>
    public void Restore(IEnumerable<(int Column, int Face)> recalledTiles, IEnumerable<int> facesInTray)
    {
        foreach (var (column, face) in recalledTiles) recallColumns[column].Add(new(face));
        tray.AddRange(facesInTray.Select(static face => new Tile(face)));
    }

    /// <summary>Moves a tile into the tray.</summary>
    /// <returns>The three equal tiles that disappear from the tray; empty if there aren't three.</returns>
    public IReadOnlyList<Tile> MoveToTray(Tile tile)
    {
        if (IsTrayFull || !IsFree(tile)) throw new InvalidOperationException("This tile can't be taken");
        RemoveEverywhere(tile);
        var lastEqual = tray.FindLastIndex(other => other.Face == tile.Face);
        tray.Insert(lastEqual >= 0 ? lastEqual + 1 : tray.Count, tile);
        if (CountInTray(tile.Face) < MatchSize) return [];
        var match = tray.FindAll(other => other.Face == tile.Face);
        tray.RemoveAll(match.Contains);
        return match;
    }

    /// <summary>Takes the last tiles out of the tray, and puts them above it.</summary>
    public IReadOnlyList<Tile> Undo(int count = 3)
    {
        var recalledTiles = new List<Tile>();
        while (recalledTiles.Count < count && tray.Count > 0)
        {
            var tile = tray[^1];
            tray.RemoveAt(tray.Count - 1);
            ShortestColumn.Add(tile);
            recalledTiles.Add(tile);
        }
        return recalledTiles;
    }

    /// <summary>Removes a tile from the board, the tray, or the columns above the tray.</summary>
    private void RemoveEverywhere(Tile tile)
    {
        RemoveTile(tile);
        tray.Remove(tile);
        foreach (var column in recallColumns) column.Remove(tile);
    }
}
