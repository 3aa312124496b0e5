namespace Quillet.Game.Tiles;

/// <summary>The rules of the pairs: two equal tiles go when nothing lies on them and each has a free side.</summary>
/// <param name="cards">The face for each place; -1 leaves it empty.</param>
public sealed class MajiangGame(BoardLayout heap, IReadOnlyList<int> cards) : TileBoard(heap, cards)
{
    /// <summary>A board that is stuck with so few tiles may finish itself.</summary>
    public const int MaxAutoFinishTiles = 6;
    private const int Tries = 200;

    private (Tile Tile, Place Place)[] last = [];

    public bool IsWon => Tiles.Count == 0;
    public IEnumerable<Tile> FreeTiles => Tiles.Where(IsFree);
    /// <summary>Whether there is a pair to take, or nothing left to do.</summary>
    public bool CanGoOn => IsWon || FreeTiles.GroupBy(static tile => tile.Card).Any(static face => face.Count() > 1);

    public bool HasFreeSide(Tile tile) => tile.Place is { } place && !(HasAnyTile(place.Left) && HasAnyTile(place.Right));
    public bool IsFree(Tile tile) => IsOpen(tile) && HasFreeSide(tile);

    public void RemovePair(Tile a, Tile b)
    {
        if (a == b || a.Card != b.Card || !IsFree(a) || !IsFree(b)) throw new InvalidOperationException("Those tiles are no pair");
        last = [(a, a.Place!), (b, b.Place!)];
        RemoveTile(a);
        RemoveTile(b);
    }

    public bool CanUndo => last.Length > 0;

    /// <summary>Puts the last pair back to where it lay.</summary>
    public IReadOnlyList<Tile> Undo()
    {
        var back = last;
        last = [];
        foreach (var (tile, place) in back) PlaceTile(tile, place);
        return [.. back.Select(static one => one.Tile)];
    }

    /// <summary>Clears a tile and its partner from as far below as there is one.</summary>
    public IReadOnlyList<Tile> Magnet(Tile tile, Func<int, int> draw)
    {
        var taken = RemoveWithPartner(tile, draw);
        if (taken.Count > 0) last = [];
        return taken;
    }

    /// <summary>
    /// Deals the faces anew, pair by pair: both tiles can be taken when they get theirs, and count as gone for those after them.
    /// So the order of the deal is a way to clear the board.
    /// </summary>
    /// <param name="waves">The lower tiles wait until all that lay free have a face; so the upper ones belong together.</param>
    /// <returns>That way, as far as the places left allow one.</returns>
    public IReadOnlyList<(Tile First, Tile Second)> DealFaces(bool waves, Func<int, int> draw)
    {
        List<(Tile, Tile)> best = [];
        for (var tries = 0; tries < Tries && best.Count < Tiles.Count / 2; tries++)
            if (Order(waves, draw) is var order && order.Count > best.Count) best = order;
        var faces = Tiles.GroupBy(static tile => tile.Card).SelectMany(static face => Enumerable.Repeat(face.Key, face.Count() / 2));
        var shuffled = CardDeal.Shuffled(faces, draw);
        var rest = Tiles.GroupBy(static tile => tile.Card).Where(static face => face.Count() % 2 == 1).Select(static face => face.Key).ToList();
        best = best[..Math.Min(best.Count, shuffled.Length)];
        foreach (var (index, (first, second)) in best.Index()) first.Card = second.Card = shuffled[index];
        rest.AddRange(shuffled.Skip(best.Count).SelectMany(static face => new[] { face, face }));
        foreach (var tile in Tiles.Except(best.SelectMany(static pair => new[] { pair.Item1, pair.Item2 })))
        {
            var chosen = draw(rest.Count);
            tile.Card = rest[chosen];
            rest.RemoveAt(chosen);
        }
        return best;
    }

    /// <summary>Takes pairs away until none is free, whatever their faces.</summary>
    private List<(Tile, Tile)> Order(bool waves, Func<int, int> draw)
    {
        var order = new List<(Tile, Tile)>();
        var left = new MajiangGame(Layout, [.. Layout.Places.Select(place => FindTile(place) is null ? -1 : 0)]);
        var wave = left.FreeTiles.ToList();
        while (wave.Count > 1)
        {
            var (first, second) = (Draw(), Draw());
            order.Add((FindTile(first.Place!)!, FindTile(second.Place!)!));
            left.RemovePair(first, second);
            if (!waves || wave.Count < 2) wave = [.. left.FreeTiles];
        }
        return order;

        Tile Draw()
        {
            var tile = wave[draw(wave.Count)];
            wave.Remove(tile);
            return tile;
        }
    }
}
