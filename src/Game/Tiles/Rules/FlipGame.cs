namespace Quillet.Game.Tiles;

/// <summary>The result of turning a tile: it is the first of two, or it makes a pair with the first one, or their faces are different.</summary>
public enum FlipResult { First, Pair, Different }

/// <summary>The rules of the memory game: the player turns two tiles. If their faces are equal, they are removed, or else they turn back.</summary>
/// <param name="faces">The face of the tile at each place, or <see cref="TileBoard.NoTile"/>.</param>
public sealed class FlipGame(BoardLayout layout, IReadOnlyList<int> faces) : TileBoard(layout, faces)
{
    public bool IsWon => Tiles.Count == 0;

    /// <summary>The first turned tile, until the player turns the second one.</summary>
    public Tile? TurnedTile { get; private set; }

    /// <summary>Restores the first turned tile of a stored game.</summary>
    public void RestoreTurnedTile(Tile tile) => TurnedTile = tile;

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
