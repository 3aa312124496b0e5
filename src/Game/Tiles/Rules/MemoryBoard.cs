namespace Quillet.Game.Tiles;

/// <summary>What happened when the player turned a tile: it was the first of two, or it was the second, and they were equal or different.</summary>
public enum FlipResult { First, Pair, Different }

/// <summary>The board and the rules of the memory game: the player turns two tiles over. Equal tiles are removed, and different ones are turned back.</summary>
/// <param name="faces">The face of the tile at each place. Empty places contain <see cref="TileBoard.NoTile"/>.</param>
public sealed class MemoryBoard(BoardLayout layout, IReadOnlyList<int> faces) : TileBoard(layout, faces)
{
    public bool IsWon => Tiles.Count == 0;

    /// <summary>The first of two tiles that the player turns over. Null when the second one has been turned too.</summary>
    public Tile? TurnedTile { get; private set; }

    /// <summary>Sets the tile that was face up when the game was saved.</summary>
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
