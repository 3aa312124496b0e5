namespace Quillet.Game.Tiles;

/// <summary>The result of turning a tile: it is the first of two, or it matches the first one, or it doesn't.</summary>
public enum FlipResult { First, Pair, Different }

/// <summary>The rules of the memory game: the player turns two tiles. If their faces are equal, they are removed, or else they turn back.</summary>
/// <param name="cards">The face of the tile at each place; -1 for an empty place.</param>
public sealed class FlipGame(BoardLayout layout, IReadOnlyList<int> cards) : TileBoard(layout, cards)
{
    public bool IsWon => Tiles.Count == 0;
    /// <summary>The first turned tile, until the player turns the second one.</summary>
    public Tile? TurnedTile { get; private set; }

    /// <summary>Restores the first turned tile of a stored game, or turns it back with null.</summary>
    public void RestoreTurnedTile(Tile? tile) => TurnedTile = tile;

    public FlipResult Flip(Tile tile)
    {
        if (TurnedTile is not { } first)
        {
            TurnedTile = tile;
            return FlipResult.First;
        }
        TurnedTile = null;
        if (first == tile || first.Face != tile.Face) return FlipResult.Different;
        RemoveTile(first);
        RemoveTile(tile);
        return FlipResult.Pair;
    }
}
