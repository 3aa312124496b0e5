namespace Quillet.Game.Tiles;

/// <summary>Deals random faces to the tiles of a board.</summary>
public static class FaceDealer
{
    /// <summary>The number of different faces that tiles can have.</summary>
    public const int FaceCount = 40;

    /// <summary>Returns a random face for each tile. All faces are on an even number of tiles, and these numbers are as equal as possible.</summary>
    /// <param name="kinds">The number of different faces.</param>
    /// <param name="draw">Returns a random number from 0 to below its argument.</param>
    public static int[] DealPairs(int tileCount, int kinds, Func<int, int> draw)
    {
        var faces = Shuffle(Enumerable.Range(0, FaceCount), draw).Take(Math.Min(kinds, tileCount / 2)).ToArray();
        var tilesPerFace = tileCount / faces.Length / 2 * 2;
        // The first faces get another pair each, until no tile is left.
        var extraPairs = (tileCount - tilesPerFace * faces.Length) / 2;
        return Shuffle(faces.SelectMany((face, index) => Enumerable.Repeat(face, index < extraPairs ? tilesPerFace + 2 : tilesPerFace)), draw);
    }

    /// <param name="draw">Returns a random number from 0 to below its argument.</param>
    public static T[] Shuffle<T>(IEnumerable<T> items, Func<int, int> draw)
    {
        var all = items.ToArray();
        for (var i = 0; i < all.Length; i++)
        {
            var other = i + draw(all.Length - i);
            (all[i], all[other]) = (all[other], all[i]);
        }
        return all;
    }
}
