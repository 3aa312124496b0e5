namespace Quillet.Game.Tiles;

/// <summary>The rules of two equal tiles, wherever they lie open.</summary>
/// <param name="cards">The face for each place; -1 leaves it empty.</param>
public sealed class TwoCardGame(Heap heap, IReadOnlyList<int> cards) : TileBoard(heap, cards)
{
    public bool IsWon => Tiles.Count == 0;

    public void Pair(Tile a, Tile b)
    {
        if (a == b || a.Card != b.Card || !IsOpen(a) || !IsOpen(b)) throw new InvalidOperationException("Those tiles are no pair");
        Take(a);
        Take(b);
    }
}
