namespace Quillet.Game.Tiles;

/// <summary>The rules of a game in which the player removes pairs of equal tiles that aren't covered.</summary>
/// <param name="cards">The face of each tile, or -1 for an empty place.</param>
public sealed class TwoCardGame(BoardLayout heap, IReadOnlyList<int> cards) : TileBoard(heap, cards)
{
    public bool IsWon => Tiles.Count == 0;

    /// <summary>Removes a pair.</summary>
    public void Pair(Tile a, Tile b)
    {
        if (a == b || a.Face != b.Face || !IsOpen(a) || !IsOpen(b)) throw new InvalidOperationException("Those tiles are no pair");
        RemoveTile(a);
        RemoveTile(b);
    }

    /// <summary>Removes a tile and another one with the same face, even if that is covered.</summary>
    public IReadOnlyList<Tile> Magnet(Tile tile, Func<int, int> draw) => RemoveWithPartner(tile, draw);

    /// <summary>
    /// Plays the level to the end, to test a new board. If there is no pair of uncovered tiles, it uses a magnet. Tiles that are left at the end can't be
    /// removed at all.
    /// </summary>
    /// <returns>The number of remaining tiles at each use of a magnet.</returns>
    public IReadOnlyList<int> LevelTest(Func<int, int> draw)
    {
        var magnetUses = new List<int>();
        while (!IsWon)
        {
            var open = Tiles.Where(IsOpen).GroupBy(static tile => tile.Face).ToDictionary(static face => face.Key, static face => face.ToList());
            foreach (var face in open.Values.Where(static face => face.Count > 1))
            {
                if (face.Count % 2 == 1) face.RemoveAt(draw(face.Count));
                face.ForEach(RemoveTile);
            }
            if (open.Values.Any(static face => face.Count > 1)) continue;
            if (Tiles.FirstOrDefault(tile => !IsOpen(tile) && open.ContainsKey(tile.Face)) is not { } hidden) break;
            magnetUses.Add(Tiles.Count);
            RemoveTile(open[hidden.Face][0]);
            RemoveTile(hidden);
        }
        return magnetUses;
    }
}
