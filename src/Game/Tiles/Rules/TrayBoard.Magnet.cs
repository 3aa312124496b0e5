namespace Quillet.Game.Tiles;

// The magnet, a helper that removes three equal tiles.
public sealed partial class TrayBoard
{
    /// <summary>
    /// Removes a tile and two others with the same face, wherever they are. The others are taken from the tray first, then from the board, beginning with
    /// the lowest layer, and then from the columns above the tray.
    /// </summary>
    /// <returns>The removed tiles, beginning with the given one; empty if there aren't three equal tiles.</returns>
    public IReadOnlyList<Tile> UseMagnet(Tile tile, Func<int, int> getRandomIndex)
    {
        var match = FindTilesForMagnet(tile, getRandomIndex);
        if (match.Count < MatchSize) return [];
        foreach (var matchingTile in match) RemoveEverywhere(matchingTile);
        return match;
    }

    /// <summary>Returns a tile and two others with the same face. Returns fewer tiles if there aren't enough.</summary>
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

        // Adds equal tiles in random order until there are three.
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

    /// <summary>Returns whether at least three tiles with this face are left.</summary>
    public bool HasMatch(Tile tile)
    {
        var remaining = tray.Concat(Tiles).Concat(recallColumns.SelectMany(static column => column));
        return remaining.Count(other => other.Face == tile.Face) >= MatchSize;
    }
}
