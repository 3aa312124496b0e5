namespace Quillet.Game;

/// <summary>A cell of the board as the rules of a level see it. A butterfly, or a pig in a postcard level, can sit on it.</summary>
public sealed class Spot
{
    public bool IsShown { get; set; }

    /// <summary>Whether a butterfly or a pig sits here. Only spots with hidden letters can be occupied.</summary>
    public bool IsOccupied { get; set; }

    /// <summary>Occupies a random free spot and returns it; null if there is none. Prefers words on which nothing sits yet.</summary>
    /// <param name="getRandom">Returns a random number from 0 up to a limit, which is excluded.</param>
    public static Spot? OccupyRandom(IEnumerable<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> getRandom)
    {
        var freeSpots = spots.Where(static spot => spot is { IsShown: false, IsOccupied: false }).ToList();
        if (freeSpots.Count == 0) return null;
        // Drawn even if it isn't needed: the number of draws affects simulations with a fixed seed.
        var fallback = freeSpots[getRandom(freeSpots.Count)];
        var occupiedWords = words.Where(static word => word.Any(static spot => spot.IsOccupied)).SelectMany(static word => word).ToHashSet();
        freeSpots.RemoveAll(occupiedWords.Contains);
        var chosen = freeSpots.Count > 0 ? freeSpots[getRandom(freeSpots.Count)] : fallback;
        chosen.IsOccupied = true;
        return chosen;
    }
}
