namespace Quillet.Game.Tiles;

/// <summary>The rules of a game in which the player removes pairs of equal tiles that aren't covered.</summary>
/// <param name="cards">The face of the tile at each place; -1 for an empty place.</param>
public sealed class TwoCardBoard(BoardLayout layout, IReadOnlyList<int> cards) : TileBoard(layout, cards)
{
    public bool IsWon => Tiles.Count == 0;

    public void RemovePair(Tile a, Tile b)
    {
        if (a == b || a.Face != b.Face || !IsOpen(a) || !IsOpen(b)) throw new InvalidOperationException("Those tiles are no pair");
        RemoveTile(a);
        RemoveTile(b);
    }

    /// <summary>Removes a tile and another one with the same face, even if that is covered.</summary>
    public IReadOnlyList<Tile> RemoveWithMagnet(Tile tile, Func<int, int> draw) => RemoveWithPartner(tile, draw);

    /// <summary>
    /// Plays the level to the end, to test a new board. If there is no pair of uncovered tiles, it uses a magnet. Tiles that are left at the end can't be
    /// removed at all.
    /// </summary>
    /// <param name="draw">Returns a random number from 0 to below its argument.</param>
    /// <returns>The number of remaining tiles at each use of a magnet.</returns>
    public IReadOnlyList<int> LevelTest(Func<int, int> draw)
    {
        var magnetUses = new List<int>();
        while (!IsWon)
        {
            var openTiles = Tiles.Where(IsOpen).GroupBy(static tile => tile.Face).ToDictionary(static face => face.Key, static face => face.ToList());
            if (openTiles.Values.Any(static tiles => tiles.Count > 1)) RemoveOpenPairs(openTiles.Values, draw);
            else
            {
                if (Tiles.FirstOrDefault(tile => !IsOpen(tile) && openTiles.ContainsKey(tile.Face)) is not { } coveredTile) break;
                magnetUses.Add(Tiles.Count);
                RemoveTile(openTiles[coveredTile.Face][0]);
                RemoveTile(coveredTile);
            }
        }
        return magnetUses;
    }

    /// <param name="tilesByFace">The uncovered tiles. Each list contains those with the same face.</param>
    private void RemoveOpenPairs(IEnumerable<List<Tile>> tilesByFace, Func<int, int> draw)
    {
        foreach (var tiles in tilesByFace.Where(static tiles => tiles.Count > 1))
        {
            // A random one of them has no partner.
            if (tiles.Count % 2 == 1) tiles.RemoveAt(draw(tiles.Count));
            tiles.ForEach(RemoveTile);
        }
    }
}
