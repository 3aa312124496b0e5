namespace Quillet.Game.Tiles;

/// <summary>What a turned tile leads to.</summary>
public enum FlipResult { First, Pair, Different }

/// <summary>The rules of the memory game: two turned tiles with equal faces are gone, others turn back.</summary>
/// <param name="cards">The face for each place; -1 leaves it empty.</param>
public sealed class FlipGame(BoardLayout heap, IReadOnlyList<int> cards) : TileBoard(heap, cards)
{
    public bool IsWon => Tiles.Count == 0;
    /// <summary>The tile that was turned first and waits for another one.</summary>
    public Tile? Selected { get; private set; }

    /// <summary>Turns the tile back that was turned first, or takes up one that was stored.</summary>
    public void Select(Tile? tile) => Selected = tile;

    public FlipResult Flip(Tile tile)
    {
        if (Selected is not { } first)
        {
            Selected = tile;
            return FlipResult.First;
        }
        Selected = null;
        if (first == tile || first.Card != tile.Card) return FlipResult.Different;
        RemoveTile(first);
        RemoveTile(tile);
        return FlipResult.Pair;
    }
}
