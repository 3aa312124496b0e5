namespace Quillet.Game.Tiles;

/// <summary>
/// The rules of the tile game, without any display: the player moves tiles into a tray, in which three equal tiles clear each other. The
/// level is lost when the tray is full. The page, robots and tools use this class.
/// </summary>
/// <param name="faces">The face of the tile at each place, or <see cref="TileBoard.NoTile"/>.</param>
public sealed partial class NormalGame(BoardLayout layout, IReadOnlyList<int> faces) : TileBoard(layout, faces)
{
    /// <summary>The number of slots in the tray.</summary>
    public const int SlotCount = 7;

    /// <summary>The number of equal tiles that clear each other.</summary>
    public const int MatchSize = 3;

    /// <summary>The number of columns above the tray, for tiles that the player has taken back.</summary>
    public const int ColumnCount = 5;

    private readonly List<Tile> tray = [];
    private readonly List<Tile>[] recallColumns = [[], [], [], [], []];

    /// <summary>The tiles in the tray. Equal faces are next to each other.</summary>
    public IReadOnlyList<Tile> Tray => tray;

    /// <summary>The tiles that the player has taken back from the tray lie above it in columns. The last tile of each column can be taken again.</summary>
    public IReadOnlyList<IReadOnlyList<Tile>> RecallColumns => recallColumns;

    public bool IsTrayFull => tray.Count >= SlotCount;
    public bool IsWon => RemainingCount == 0;

    /// <summary>The number of tiles that aren't cleared yet.</summary>
    public int RemainingCount => Tiles.Count + tray.Count + recallColumns.Sum(static column => column.Count);

    /// <summary>The tiles that the player can take.</summary>
    public IEnumerable<Tile> FreeTiles =>
        Tiles.Where(IsOpen).Concat(recallColumns.Where(static column => column.Count > 0).Select(static column => column[^1]));

    private List<Tile> ShortestColumn => recallColumns.MinBy(static column => column.Count)!;

    public bool IsFree(Tile tile) => IsOpen(tile) || Array.Exists(recallColumns, column => column.Count > 0 && column[^1] == tile);

    /// <summary>Returns whether another tile on the board or in the same column has to be taken first.</summary>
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

    /// <summary>Restores the stored tiles in the tray and above it.</summary>
    public void Restore(IEnumerable<(int Column, int Face)> recalledTiles, IEnumerable<int> facesInTray)
    {
        foreach (var (column, face) in recalledTiles) recallColumns[column].Add(new(face));
        tray.AddRange(facesInTray.Select(static face => new Tile(face)));
    }

    /// <summary>Moves a free tile into the tray.</summary>
    /// <returns>The three tiles that cleared each other; empty if there was no match.</returns>
    public IReadOnlyList<Tile> MoveToTray(Tile tile)
    {
        if (IsTrayFull || !IsFree(tile)) throw new InvalidOperationException("This tile can't be taken");
        Remove(tile);
        var lastEqual = tray.FindLastIndex(other => other.Face == tile.Face);
        tray.Insert(lastEqual >= 0 ? lastEqual + 1 : tray.Count, tile);
        if (CountInTray(tile.Face) < MatchSize) return [];
        var match = tray.FindAll(other => other.Face == tile.Face);
        tray.RemoveAll(match.Contains);
        return match;
    }

    /// <summary>Takes the last tiles of the tray back. Each moves to the shortest column above the tray.</summary>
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

    /// <summary>
    /// Removes a tile and two equal ones, wherever they are. They are taken from the tray first, then from the board, the lowest floor first, and
    /// then from the columns above the tray.
    /// </summary>
    /// <returns>The removed tiles, beginning with the given one; empty if there aren't three equal tiles.</returns>
    public IReadOnlyList<Tile> UseMagnet(Tile tile, Func<int, int> getRandomIndex)
    {
        var match = FindTilesForMagnet(tile, getRandomIndex);
        if (match.Count < MatchSize) return [];
        foreach (var matchingTile in match) Remove(matchingTile);
        return match;
    }

    /// <summary>Returns a tile and two equal ones, or fewer if there aren't enough.</summary>
    private List<Tile> FindTilesForMagnet(Tile tile, Func<int, int> getRandomIndex)
    {
        var match = new List<Tile> { tile };
        match.AddRange(tray.Where(HasSameFace));
        var floors = Tiles.Where(HasSameFace).GroupBy(static other => other.Place!.Floor).OrderBy(static floor => floor.Key);
        foreach (var floor in floors) AddRandomly(floor);
        for (var row = recallColumns.Max(static column => column.Count) - 1; row >= 0; row--)
        {
            var tilesInRow = recallColumns.Where(column => column.Count > row).Select(column => column[row]);
            AddRandomly(tilesInRow.Where(HasSameFace));
        }
        return match;

        bool HasSameFace(Tile other) => other != tile && other.Face == tile.Face;

        // Adds tiles in random order until the match is complete.
        void AddRandomly(IEnumerable<Tile> equalTiles)
        {
            var candidates = equalTiles.ToList();
            while (match.Count < MatchSize && candidates.Count > 0)
            {
                var index = getRandomIndex(candidates.Count);
                (candidates[0], candidates[index]) = (candidates[index], candidates[0]);
                match.Add(candidates[0]);
                candidates.RemoveAt(0);
            }
        }
    }

    /// <summary>Returns whether there are enough equal tiles for a magnet.</summary>
    public bool HasMatch(Tile tile)
    {
        var remaining = tray.Concat(Tiles).Concat(recallColumns.SelectMany(static column => column));
        return remaining.Count(other => other.Face == tile.Face) >= MatchSize;
    }

    /// <summary>Removes a tile from wherever it is.</summary>
    private void Remove(Tile tile)
    {
        RemoveTile(tile);
        tray.Remove(tile);
        foreach (var column in recallColumns) column.Remove(tile);
    }
}
