namespace Quillet.Game;

/// <summary>A cell of the board in the rules of a level. A butterfly can sit on it, or a pig in levels with pigs.</summary>
public sealed class Spot
{
    public bool IsShown { get; set; }

    /// <summary>Whether a butterfly or a pig sits on this cell. Only cells with hidden letters can be occupied.</summary>
    public bool IsOccupied { get; set; }

    /// <summary>Chooses a random free cell, marks it as occupied and returns it; null if there is none. Prefers words without occupied cells.</summary>
    /// <param name="getRandom">Returns a random number that is at least 0 and less than the argument.</param>
    public static Spot? OccupyRandom(IEnumerable<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> getRandom)
    {
        var freeSpots = spots.Where(static spot => spot is { IsShown: false, IsOccupied: false }).ToList();
        if (freeSpots.Count == 0) return null;
        // This random number is always drawn, even if it isn't needed, so that simulations with a fixed seed keep their results.
        var fallback = freeSpots[getRandom(freeSpots.Count)];
        var occupiedWords = words.Where(static word => word.Any(static spot => spot.IsOccupied)).SelectMany(static word => word).ToHashSet();
        freeSpots.RemoveAll(occupiedWords.Contains);
        var chosen = freeSpots.Count > 0 ? freeSpots[getRandom(freeSpots.Count)] : fallback;
        chosen.IsOccupied = true;
        return chosen;
    }
}
