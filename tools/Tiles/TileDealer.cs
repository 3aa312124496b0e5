using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>
/// Gives the tiles of a heap their faces. It takes the heap apart, and lets the three of a face lie more or less near each other on
/// that way. The number of faces says little of how hard a deal is, so players have to try it.
/// </summary>
internal static class TileDealer
{
    /// <param name="spread">How far apart the three may be: from 0, one after another, to 1, anywhere.</param>
    public static int[] Deal(BoardLayout heap, int faces, double spread, Random chance)
    {
        var cards = new int[heap.Places.Count];
        var way = TakeApart(heap, chance);
        var order = Enumerable.Range(0, CardDeal.FaceCount).ToArray();
        chance.Shuffle(order);
        for (var set = 0; way.Count > 0; set++)
        {
            var reach = NormalGame.MatchSize + (int)(spread * (way.Count - NormalGame.MatchSize));
            for (var tile = 0; tile < NormalGame.MatchSize; tile++)
            {
                var at = tile == 0 ? 0 : chance.Next(Math.Min(reach - tile, way.Count));
                cards[way[at].Index] = order[set % faces];
                way.RemoveAt(at);
            }
        }
        return cards;
    }

    private static List<Place> TakeApart(BoardLayout heap, Random chance)
    {
        var (way, left) = (new List<Place>(), heap.Places.ToHashSet());
        while (left.Count > 0)
        {
            var free = left.Where(place => !place.Above.Any(left.Contains)).ToArray();
            var next = free[chance.Next(free.Length)];
            left.Remove(next);
            way.Add(next);
        }
        return way;
    }
}
