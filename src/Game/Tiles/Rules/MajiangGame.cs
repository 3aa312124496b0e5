namespace Quillet.Game.Tiles;

/// <summary>The rules of the game of pairs: the player removes two equal tiles if no other tiles block them.</summary>
/// <param name="faces">The face of the tile at each place. Empty places contain <see cref="TileBoard.NoTile"/>.</param>
public sealed class MajiangGame(BoardLayout layout, IReadOnlyList<int> faces) : TileBoard(layout, faces)
{
    /// <summary>If the player can't take any more pairs, the level can still count as won with up to this many tiles left.</summary>
    public const int MaxAutoFinishTiles = 6;

    /// <summary>The maximum number of attempts to find an order of pairs that clears the whole board. After that, the best order so far is used.</summary>
    private const int MaxDealAttempts = 200;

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

    /// <summary>Puts the last pair that the player took back on the board.</summary>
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

    /// <summary>
    /// Gives the tiles new faces so that the player can clear the board. First it finds an order in which all tiles can be removed in pairs. Then
    /// the two tiles of each pair get the same face.
    /// </summary>
    /// <param name="inWaves">Whether to pair all tiles that are free now before others become free. Equal tiles are then closer together.</param>
    /// <returns>The pairs in the order in which they can be removed. If the whole board can't be cleared, they clear as much of it as possible.</returns>
    public IReadOnlyList<(Tile First, Tile Second)> DealFaces(bool inWaves, Func<int, int> getRandomIndex)
    {
        var pairs = FindLongestClearingOrder(inWaves, getRandomIndex);
        var faceCounts = Tiles.CountBy(static tile => tile.Face).ToList();
        var facesOfPairs = faceCounts.SelectMany(static face => Enumerable.Repeat(face.Key, face.Value / 2));
        var pairFaces = FaceDealer.Shuffle(facesOfPairs, getRandomIndex);
        var remainingFaces = faceCounts.Where(static face => face.Value % 2 == 1).Select(static face => face.Key).ToList();

        pairs = pairs[..Math.Min(pairs.Count, pairFaces.Length)];
        foreach (var (index, (first, second)) in pairs.Index())
        {
            first.Face = pairFaces[index];
            second.Face = pairFaces[index];
        }
        // Tiles without a partner get the remaining faces at random.
        remainingFaces.AddRange(pairFaces.Skip(pairs.Count).SelectMany(static face => new[] { face, face }));
        var tilesInPairs = pairs.SelectMany(static pair => new[] { pair.First, pair.Second });
        DealAtRandom(remainingFaces, Tiles.Except(tilesInPairs), getRandomIndex);
        return pairs;
    }

    private static void DealAtRandom(List<int> faces, IEnumerable<Tile> tiles, Func<int, int> getRandomIndex)
    {
        foreach (var tile in tiles)
        {
            var index = getRandomIndex(faces.Count);
            tile.Face = faces[index];
            faces.RemoveAt(index);
        }
    }

    /// <summary>Searches for an order of pairs that clears the whole board. If there is none, returns the order that removes the most tiles.</summary>
    private List<(Tile First, Tile Second)> FindLongestClearingOrder(bool inWaves, Func<int, int> getRandomIndex)
    {
        List<(Tile First, Tile Second)> longestOrder = [];
        for (var attempt = 0; attempt < MaxDealAttempts && longestOrder.Count < Tiles.Count / 2; attempt++)
        {
            var order = FindClearingOrder(inWaves, getRandomIndex);
            if (order.Count > longestOrder.Count) longestOrder = order;
        }
        return longestOrder;
    }

    /// <summary>Removes random pairs from a copy of the board until no more can be removed. Returns the pairs in this order.</summary>
    private List<(Tile First, Tile Second)> FindClearingOrder(bool inWaves, Func<int, int> getRandomIndex)
    {
        var order = new List<(Tile, Tile)>();
        // All tiles of the copy have the same face, so that any two free tiles make a pair.
        const int anyFace = 0;
        var simulation = new MajiangGame(Layout, [.. Layout.Places.Select(place => FindTile(place) is null ? NoTile : anyFace)]);
        var freeTiles = simulation.FreeTiles.ToList();
        while (freeTiles.Count > 1)
        {
            var first = TakeRandom();
            var second = TakeRandom();
            order.Add((FindTile(first.Place!)!, FindTile(second.Place!)!));
            simulation.RemovePair(first, second);
            if (!inWaves || freeTiles.Count < 2) freeTiles = [.. simulation.FreeTiles];
        }
        return order;

        Tile TakeRandom()
        {
            var tile = freeTiles[getRandomIndex(freeTiles.Count)];
            freeTiles.Remove(tile);
            return tile;
        }
    }
}
