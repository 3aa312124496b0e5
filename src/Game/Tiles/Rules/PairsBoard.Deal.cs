namespace Quillet.Game.Tiles;

// Gives the tiles faces with which the player can clear the board.
public sealed partial class PairsBoard
{
    /// <summary>The maximum number of attempts to find an order of pairs that clears the whole board. After that, the best order so far is used.</summary>
    private const int MaxDealAttempts = 200;

    /// <summary>
    /// Creates a board with random faces. The first random faces may make it impossible to clear the board. So the same faces are distributed again,
    /// in a way that lets the player remove as many pairs as possible.
    /// </summary>
    /// <param name="faceCount">The number of different faces.</param>
    /// <param name="inWaves">See <see cref="DealFaces"/>.</param>
    public static PairsBoard CreateRandom(BoardLayout layout, int faceCount, bool inWaves, Func<int, int> getRandomIndex)
    {
        var board = new PairsBoard(layout, FaceDealer.DealPairs(layout.Places.Count, faceCount, getRandomIndex));
        board.DealFaces(inWaves, getRandomIndex);
        return board;
    }

    /// <summary>
    /// Gives the tiles new faces so that the player can clear the board. First it finds an order in which all tiles can be removed in pairs. Then
    /// the two tiles of each pair get the same face.
    /// </summary>
    /// <param name="inWaves">Whether to pair all tiles that are free now before others become free. Equal tiles are then closer together.</param>
    /// <returns>The pairs in the order in which they can be removed. If the whole board can't be cleared, they clear as much of it as possible.</returns>
    public IReadOnlyList<(Tile First, Tile Second)> DealFaces(bool inWaves, Func<int, int> getRandomIndex)
    {
        var clearingOrder = FindLongestClearingOrder(inWaves, getRandomIndex);
        var faceCounts = Tiles.CountBy(static tile => tile.Face).ToList();
        var facesOfPairs = faceCounts.SelectMany(static face => Enumerable.Repeat(face.Key, face.Value / 2));
        var pairFaces = FaceDealer.Shuffle(facesOfPairs, getRandomIndex);
        var pairs = clearingOrder[..Math.Min(clearingOrder.Count, pairFaces.Length)];
        foreach (var (index, (first, second)) in pairs.Index())
        {
            first.Face = pairFaces[index];
            second.Face = pairFaces[index];
        }

        // The other tiles get the remaining faces at random. If a face is on an odd number of tiles, one of them has no partner.
        var remainingFaces = faceCounts.Where(static face => face.Value % 2 == 1).Select(static face => face.Key).ToList();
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
        var simulation = new PairsBoard(Layout, [.. Layout.Places.Select(place => FindTile(place) is null ? NoTile : anyFace)]);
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
