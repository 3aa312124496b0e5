namespace Quillet.Game.Tiles;

/// <summary>Chance deals the faces where a board doesn't say them.</summary>
public static class CardDeal
{
    /// <summary>How many faces there are pictures of.</summary>
    public const int FaceCount = 40;

    /// <summary>So many kinds, each an even number of times and about equally often.</summary>
    public static int[] DealPairs(int tiles, int kinds, Func<int, int> draw)
    {
        var faces = Shuffled(Enumerable.Range(0, FaceCount), draw).Take(Math.Min(kinds, tiles / 2)).ToArray();
        var each = tiles / faces.Length / 2 * 2;
        var more = (tiles - each * faces.Length) / 2;
        return Shuffled(faces.SelectMany((face, index) => Enumerable.Repeat(face, index < more ? each + 2 : each)), draw);
    }

    public static T[] Shuffled<T>(IEnumerable<T> items, Func<int, int> draw)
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
