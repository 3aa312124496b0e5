namespace Quillet.Game.Tiles;

/// <summary>What a turned tile leads to.</summary>
public enum Turned { First, Pair, Different }

/// <summary>The rules of the memory game: two turned tiles with equal faces are gone, others turn back.</summary>
/// <param name="cards">The face for each place; -1 leaves it empty.</param>
public sealed class FlipGame(Heap heap, IReadOnlyList<int> cards) : TileBoard(heap, cards)
{
    public bool IsWon => Tiles.Count == 0;
    /// <summary>The tile that was turned first and waits for another one.</summary>
    public Tile? Selected { get; private set; }

    /// <summary>Lets the tiles change places.</summary>
    public void Mix(Func<int, int> draw)
    {
        for (var i = 0; i < Tiles.Count - 1; i++)
        {
            var (tile, other) = (Tiles[i], Tiles[i + draw(Tiles.Count - i)]);
            (tile.Card, other.Card) = (other.Card, tile.Card);
        }
    }

    public Turned Turn(Tile tile)
    {
        if (Selected is not { } first)
        {
            Selected = tile;
            return Turned.First;
        }
        Selected = null;
        if (first == tile || first.Card != tile.Card) return Turned.Different;
        Take(first);
        Take(tile);
        return Turned.Pair;
    }
}
