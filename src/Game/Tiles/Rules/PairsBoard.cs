namespace Quillet.Game.Tiles;

/// <summary>The board and the rules of the game of pairs: the player removes two equal tiles if no other tiles block them.</summary>
/// <param name="faces">The face of the tile at each place. Empty places contain <see cref="TileBoard.NoTile"/>.</param>
public sealed partial class PairsBoard(BoardLayout layout, IReadOnlyList<int> faces) : TileBoard(layout, faces)
{
    /// <summary>If the player can't take any more pairs, the level can still count as won with up to this many tiles left.</summary>
    public const int MaxAutoFinishTiles = 6;

    /// <summary>The last two tiles that the player took, and their places. Empty if the move can't be undone.</summary>
    private (Tile Tile, Place Place)[] lastPair = [];

    public bool IsWon => Tiles.Count == 0;

    /// <summary>The tiles that no other tile blocks.</summary>
    public IEnumerable<Tile> FreeTiles => Tiles.Where(IsFree);

    /// <summary>Whether the player has won or can take another pair.</summary>
    public bool CanContinue => IsWon || FreeTiles.GroupBy(static tile => tile.Face).Any(static face => face.Count() > 1);

    public bool CanUndo => lastPair.Length > 0;

    /// <summary>Returns whether a tile has no neighbour on its left or on its right.</summary>
    public bool HasFreeSide(Tile tile) => tile.Place is { } place && !(HasAnyTile(place.Left) && HasAnyTile(place.Right));

    public bool IsFree(Tile tile) => IsOpen(tile) && HasFreeSide(tile);

    public void RemovePair(Tile a, Tile b)
    {
        var canBeTaken = a != b && a.Face == b.Face && IsFree(a) && IsFree(b);
        if (!canBeTaken) throw new InvalidOperationException("These two tiles can't be taken as a pair");
        lastPair = [(a, a.Place!), (b, b.Place!)];
        RemoveTile(a);
        RemoveTile(b);
    }

    /// <summary>Puts the last pair that the player has taken onto the board again.</summary>
    public IReadOnlyList<Tile> Undo()
    {
        var restoredPair = lastPair;
        lastPair = [];
        foreach (var (tile, place) in restoredPair) PlaceTile(tile, place);
        return [.. restoredPair.Select(static entry => entry.Tile)];
    }

    /// <summary>Removes a tile and another one with the same face, which is taken from the lowest possible layer.</summary>
    public IReadOnlyList<Tile> UseMagnet(Tile tile, Func<int, int> getRandomIndex)
    {
        var removedTiles = RemoveWithPartner(tile, getRandomIndex);
        if (removedTiles.Count > 0) lastPair = [];
        return removedTiles;
    }
}
