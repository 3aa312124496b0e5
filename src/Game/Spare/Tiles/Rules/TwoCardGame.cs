namespace Quillet.Game.Tiles;

/// <summary>The rules of two equal tiles, wherever they lie open.</summary>
/// <param name="cards">The face for each place; -1 leaves it empty.</param>
public sealed class TwoCardGame(BoardLayout heap, IReadOnlyList<int> cards) : TileBoard(heap, cards)
{
    public bool IsWon => Tiles.Count == 0;

    public void Pair(Tile a, Tile b)
    {
        if (a == b || a.Card != b.Card || !IsOpen(a) || !IsOpen(b)) throw new InvalidOperationException("Those tiles are no pair");
        RemoveTile(a);
        RemoveTile(b);
    }

    /// <summary>Clears a tile and its partner, wherever that lies.</summary>
    public IReadOnlyList<Tile> Magnet(Tile tile, Func<int, int> draw) => RemoveWithPartner(tile, draw);

    /// <summary>Clears the board by itself, for whoever makes one. It asks for a magnet where no two equal tiles lie open.</summary>
    /// <returns>How many tiles were left each time that it did. What isn't cleared then never can be.</returns>
    public IReadOnlyList<int> LevelTest(Func<int, int> draw)
    {
        var helped = new List<int>();
        while (!IsWon)
        {
            var open = Tiles.Where(IsOpen).GroupBy(static tile => tile.Card).ToDictionary(static face => face.Key, static face => face.ToList());
            foreach (var face in open.Values.Where(static face => face.Count > 1))
            {
                if (face.Count % 2 == 1) face.RemoveAt(draw(face.Count));
                face.ForEach(RemoveTile);
            }
            if (open.Values.Any(static face => face.Count > 1)) continue;
            if (Tiles.FirstOrDefault(tile => !IsOpen(tile) && open.ContainsKey(tile.Card)) is not { } hidden) break;
            helped.Add(Tiles.Count);
            RemoveTile(open[hidden.Card][0]);
            RemoveTile(hidden);
        }
        return helped;
    }
}
