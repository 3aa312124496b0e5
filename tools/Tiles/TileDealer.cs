using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>
/// Assigns faces to the tiles of a board. It removes the tiles in a random order that the game allows, and gives the same face to three tiles
/// that follow each other more or less closely in that order. Only a simulation shows how hard the result is.
/// </summary>
internal static class TileDealer
{
    /// <param name="spread">How far apart the three tiles may be in that order, from 0 (one after another) to 1 (anywhere).</param>
    public static int[] Deal(BoardLayout layout, int faces, double spread, Random chance)
    {
        var cards = new int[layout.Places.Count];
        var remaining = GetRemovalOrder(layout, chance);
        var shuffledFaces = Enumerable.Range(0, FaceDealer.FaceCount).ToArray();
        chance.Shuffle(shuffledFaces);
        for (var set = 0; remaining.Count > 0; set++)
        {
            var reach = TrayBoard.MatchSize + (int)(spread * (remaining.Count - TrayBoard.MatchSize));
            for (var tile = 0; tile < TrayBoard.MatchSize; tile++)
            {
                var index = tile == 0 ? 0 : chance.Next(Math.Min(reach - tile, remaining.Count));
                cards[remaining[index].Index] = shuffledFaces[set % faces];
                remaining.RemoveAt(index);
            }
        }
        return cards;
    }

    private static List<Place> GetRemovalOrder(BoardLayout layout, Random chance)
    {
        var order = new List<Place>();
        var left = layout.Places.ToHashSet();
        while (left.Count > 0)
        {
            var free = left.Where(place => !place.Above.Any(left.Contains)).ToArray();
            var next = free[chance.Next(free.Length)];
            left.Remove(next);
            order.Add(next);
        }
        return order;
    }
}
