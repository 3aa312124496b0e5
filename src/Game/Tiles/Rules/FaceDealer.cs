namespace Quillet.Game.Tiles;

/// <summary>Gives random pictures, called faces, to the tiles of a board.</summary>
public static class FaceDealer
{
    /// <summary>The number of different pictures that tiles can have.</summary>
    public const int FaceCount = 40;

    /// <summary>Returns a random face for each tile. Each face is on an even number of tiles, so that all tiles have a partner.</summary>
    /// <param name="faceCount">The number of different faces.</param>
    /// <param name="getRandomIndex">Returns a random number that is at least 0 and less than its argument.</param>
    public static int[] DealPairs(int tileCount, int faceCount, Func<int, int> getRandomIndex)
    {
        var faces = Shuffle(Enumerable.Range(0, FaceCount), getRandomIndex).Take(Math.Min(faceCount, tileCount / 2)).ToArray();
        var tilesPerFace = tileCount / faces.Length / 2 * 2;
        // If the tiles can't be divided equally among the faces, the first faces are on two more tiles than the others.
        var extraPairs = (tileCount - tilesPerFace * faces.Length) / 2;
        var dealtFaces = faces.SelectMany((face, index) => Enumerable.Repeat(face, index < extraPairs ? tilesPerFace + 2 : tilesPerFace));
        return Shuffle(dealtFaces, getRandomIndex);
    }

    /// <summary>Returns the items in random order.</summary>
    /// <param name="getRandomIndex">Returns a random number that is at least 0 and less than its argument.</param>
    public static T[] Shuffle<T>(IEnumerable<T> items, Func<int, int> getRandomIndex)
    {
        var shuffled = items.ToArray();
        for (var i = 0; i < shuffled.Length; i++)
        {
            var other = i + getRandomIndex(shuffled.Length - i);
            (shuffled[i], shuffled[other]) = (shuffled[other], shuffled[i]);
        }
        return shuffled;
    }
}
