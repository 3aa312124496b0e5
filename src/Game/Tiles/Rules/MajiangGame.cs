namespace Quillet.Game.Tiles;

/// <summary>The rules of the game of pairs: the player takes two equal tiles that are both free.</summary>
/// <param name="faces">The face of the tile at each place, or <see cref="TileBoard.NoTile"/>.</param>
public sealed class MajiangGame(BoardLayout layout, IReadOnlyList<int> faces) : TileBoard(layout, faces)
{
    /// <summary>If no pair can be taken and at most this many tiles are left, the level can count as won.</summary>
    public const int MaxAutoFinishTiles = 6;

    /// <summary>After this many attempts to find an order that clears the whole board, the best one so far is used.</summary>
    private const int MaxDealAttempts = 200;

    /// <summary>The tiles that the player took last, and where they lay. Empty if they can't be returned.</summary>
    private (Tile Tile, Place Place)[] lastPair = [];

    public bool IsWon => Tiles.Count == 0;

    /// <summary>The tiles that the player can take if their partner is free too.</summary>
    public IEnumerable<Tile> FreeTiles => Tiles.Where(IsFree);

    /// <summary>Whether the player can take another pair, or has won.</summary>
    public bool CanContinue => IsWon || FreeTiles.GroupBy(static tile => tile.Face).Any(static face => face.Count() > 1);

    public bool CanUndo => lastPair.Length > 0;

    /// <summary>Returns whether the tile has no neighbour on the left or none on the right.</summary>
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

    /// <summary>Puts the last pair back on the board.</summary>
    public IReadOnlyList<Tile> Undo()
    {
        var restoredPair = lastPair;
        lastPair = [];
        foreach (var (tile, place) in restoredPair) PlaceTile(tile, place);
        return [.. restoredPair.Select(static entry => entry.Tile)];
    }

    /// <summary>Removes a tile together with an equal one, which is taken from the lowest floor that has one.</summary>
    public IReadOnlyList<Tile> UseMagnet(Tile tile, Func<int, int> getRandomIndex)
    {
        var removedTiles = RemoveWithPartner(tile, getRandomIndex);
        if (removedTiles.Count > 0) lastPair = [];
        return removedTiles;
    }

    /// <summary>
    /// Redistributes the faces so that the board can be cleared. First this finds an order in which all tiles can be taken in pairs,
    /// whatever their faces are. Then the two tiles of each pair get the same face.
    /// </summary>
    /// <param name="inWaves">
    /// Whether tiles that become free are only used when all tiles that were free before have a partner. Equal faces are then near each other.
    /// </param>
    /// <returns>The pairs in an order that clears the board, or as much of it as possible.</returns>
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
        // Tiles that are in no pair get the other faces at random.
        remainingFaces.AddRange(pairFaces.Skip(pairs.Count).SelectMany(static face => new[] { face, face }));
        var tilesInPairs = pairs.SelectMany(static pair => new[] { pair.First, pair.Second });
        foreach (var tile in Tiles.Except(tilesInPairs))
        {
            var index = getRandomIndex(remainingFaces.Count);
            tile.Face = remainingFaces[index];
            remainingFaces.RemoveAt(index);
        }
        return pairs;
    }

    /// <summary>Tries random orders until one clears the whole board. If none does, returns the one that removes the most tiles.</summary>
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

    /// <summary>Takes random pairs of free tiles, ignoring their faces, until no pair is left. Returns them in this order.</summary>
    private List<(Tile First, Tile Second)> FindClearingOrder(bool inWaves, Func<int, int> getRandomIndex)
    {
        var order = new List<(Tile, Tile)>();
        // A copy of the board on which all faces are equal.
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
