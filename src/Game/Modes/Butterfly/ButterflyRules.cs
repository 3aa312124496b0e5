namespace Quillet.Game;

/// <summary>A square on which a butterfly or a pig can sit, as the rules of a level see it.</summary>
public sealed class Spot
{
    public bool IsShown { get; set; }
    /// <summary>Somebody sits there. Only hidden squares are taken.</summary>
    public bool IsOccupied { get; set; }

    /// <summary>Takes a square for one more: in a word that nobody sits in if there is any, else anywhere. None if all are shown or taken.</summary>
    public static Spot? OccupyRandom(IEnumerable<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> draw)
    {
        var free = spots.Where(static spot => spot is { IsShown: false, IsOccupied: false }).ToList();
        if (free.Count == 0) return null;
        var any = free[draw(free.Count)];
        var taken = words.Where(static word => word.Any(static spot => spot.IsOccupied)).SelectMany(static word => word).ToHashSet();
        free.RemoveAll(taken.Contains);
        var place = free.Count > 0 ? free[draw(free.Count)] : any;
        place.IsOccupied = true;
        return place;
    }
}

/// <summary>A butterfly that was caught.</summary>
/// <param name="Place">Where it sat.</param>
/// <param name="RevealedSpots">The squares whose letters it shows.</param>
/// <param name="RevealedBy">The one that opened its square; none if the player did.</param>
public sealed record Catch(Spot Place, IReadOnlyList<Spot> RevealedSpots, Catch? RevealedBy);

/// <summary>What a caught butterfly looks for: other butterflies never, always, or by chance.</summary>
public enum WantButterfly { MustNone, MustHave, MustRandom }

/// <summary>
/// The rules of a butterfly level, apart from everything that is seen. A word is worth its whole race of catches at once; the
/// board only plays it afterwards. The tool that makes the levels plays them by the same rules.
/// </summary>
/// <param name="spots">All squares, in the order of the grid.</param>
/// <param name="words">The squares of each word.</param>
/// <param name="draw">A chance from 0 up to a limit that is never drawn.</param>
public sealed class ButterflyRules(IReadOnlyList<Spot> spots, IReadOnlyList<IReadOnlyList<Spot>> words, Func<int, int> draw)
{
    private const int OpensByACatch = 2;

    public required int Target { get; init; }
    /// <summary>The most butterflies on the board.</summary>
    public required int MaxButterflies { get; init; }
    /// <summary>The chance in percent that the first one finds another; later ones share it.</summary>
    public required int Rate { get; init; }
    public required int LowestRate { get; init; }

    public int Moves { get; set; }
    public int Caught { get; private set; }
    public WantButterfly Wants { get; set; } = WantButterfly.MustRandom;

    public int ButterflyCount => spots.Count(static spot => spot.IsOccupied);
    public bool IsWon => Caught >= Target;
    /// <summary>Nothing is left to find.</summary>
    public bool IsFull => Hidden == 0;
    /// <summary>Whether the letters that are hidden could still bring all that are missing, with any luck and help.</summary>
    public bool CanBeWon => IsWon || Hidden >= Needed;
    /// <summary>Nothing is left to find, or no moves are, and more couldn't help.</summary>
    public bool IsLost => !IsWon && (IsFull || (Moves < 1 && !CanBeWon));
    public bool NeedsMoves => !IsWon && !IsLost && Moves < 1;

    private int Hidden => spots.Count(static spot => !spot.IsShown);

    /// <summary>
    /// The fewest letters that could bring all that are missing. Each butterfly sits on one, and shows two more when it is caught; only the last
    /// race finds none left to show.
    /// </summary>
    private int Needed
    {
        get
        {
            var (missing, most) = (Target - Caught, Math.Max(MaxButterflies, ButterflyCount));
            return 2 * missing - Math.Min(missing, most) + (missing - 1) / most;
        }
    }

    /// <summary>Shows squares. Every butterfly on them is caught and shows more.</summary>
    /// <param name="certain">Each catch finds another one if there is any.</param>
    public List<Catch> Reveal(IEnumerable<Spot> shown, bool certain = false)
    {
        var race = new List<Catch>();
        Reveal([.. shown], null, certain, race);
        Caught += race.Count;
        return race;
    }

    /// <summary>Puts new butterflies on the board, as many as it still may have after a race.</summary>
    public List<Spot> Refill() => AddButterflies(Math.Min(MaxButterflies, Target - Caught) - ButterflyCount);

    /// <summary>Each looks for a word of its own, and else for any hidden square.</summary>
    public List<Spot> AddButterflies(int count)
    {
        var settled = new List<Spot>();
        while (settled.Count < count && Spot.OccupyRandom(spots, words, draw) is { } place) settled.Add(place);
        return settled;
    }

    private void Reveal(IReadOnlyList<Spot> shown, Catch? by, bool certain, List<Catch> race)
    {
        foreach (var spot in shown) spot.IsShown = true;
        foreach (var spot in shown)
        {
            if (!spot.IsOccupied) continue;
            spot.IsOccupied = false;
            // It counts before it looks around.
            race.Add(null!);
            var place = race.Count - 1;
            var caught = new Catch(spot, Choose(race.Count, certain), by);
            race[place] = caught;
            Reveal(caught.RevealedSpots, caught, certain, race);
        }
    }

    private List<Spot> Choose(int caughtNow, bool certain)
    {
        if (Wants == WantButterfly.MustNone) return Open([.. spots.Where(static spot => spot is { IsShown: false, IsOccupied: false }).Take(OpensByACatch)]);
        var chosen = new List<Spot>();
        var chance = certain ? 100 : Math.Max(Rate / (Caught + caughtNow), LowestRate);
        var another = Wants == WantButterfly.MustHave || draw(100) < chance;
        if (another && Pick(static spot => spot is { IsShown: false, IsOccupied: true }) is { } other) chosen.Add(other);
        while (chosen.Count < OpensByACatch && Pick(spot => !spot.IsShown && !chosen.Contains(spot)) is { } next) chosen.Add(next);
        return Open(chosen);
    }

    private Spot? Pick(Func<Spot, bool> wanted)
    {
        var possible = spots.Where(wanted).ToList();
        return possible.Count == 0 ? null : possible[draw(possible.Count)];
    }

    /// <summary>At once, so that no other butterfly shows them too.</summary>
    private static List<Spot> Open(List<Spot> chosen)
    {
        foreach (var spot in chosen) spot.IsShown = true;
        return chosen;
    }
}
